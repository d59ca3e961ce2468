#include "protocol/items/inventory.h"
#include "practice/world/hero_load.h"
#include "practice/world/news.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/skill_books.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

template <class Key, class Record>
std::vector<Record> Listed(const std::map<Key, Record>& records) {
  std::vector<Record> list;
  for (const auto& [key, record] : records) list.push_back(record);
  return list;
}

void ListAgain(WorldService& world, WorldGuest& guest, const Request_HERO_INVENINFO&) {
  // Also send skills and tokens again, because the new lists clear which books are used and which pieces are
  // tokens.
  for (const auto send : {SendInventory, SendSkills, SendTokens}) send(world, guest);
}

// Debug command: fills the bag with plain swords.
void FillBag(WorldService& world, WorldGuest& guest) {
  Hero& hero = guest.player->Leader();
  while (!hero.bag.IsFull()) hero.bag.AddPiece(hero.VariantOf(11011001));
  for (const auto send : {SendInventory, SendSkills, SendTokens}) send(world, guest);
}

const WorldFeature inventory([](WorldService& world) {
  world.On(LOBBY_CM_HERO_INVENINFO, ListAgain);
  world.On(FIELD_CM_HERO_INVENINFO, ListAgain);
});
const News fullBag("full-bag", FillBag);

} // namespace

void SendInventory(WorldService& world, WorldGuest& guest) {
  Hero& hero = guest.player->Leader();
  const Bag& bag = hero.bag;
  Receive_Inven_Equip_Info pieces(SM_INVEN_EQUIP_INFO);
  pieces.m_list = Listed(bag.pieces);
  std::erase_if(pieces.m_list, [&hero](const auto& piece) { return IsUnlockedToken(hero, piece.uniqueID); });
  world.Send(guest, pieces);
  Receive_Inven_Count_Info stacks(SM_INVEN_COUNT_INFO);
  stacks.item_info = Listed(bag.stacks);
  world.Send(guest, stacks);
  SendBooks(world, guest);
}

void SendBooks(WorldService& world, WorldGuest& guest) {
  Receive_Inven_SkillBook_Info books(SM_INVEN_SKILLBOOK_INFO);
  books.list = Listed(guest.player->Leader().bag.books);
  world.Send(guest, books);
}

void SendItemCount(WorldService& world, WorldGuest& guest, std::uint32_t item, int change) {
  Receive_ItemCountChanged left(guest.Either(LOBBY_SM_ITEM_COUNTCHANGED, FIELD_SM_ITEM_COUNTCHANGED));
  left.itemID = item;
  left.value = change;
  left.itemCount = guest.player->Leader().bag.Count(item);
  world.Send(guest, left);
}

void ChangeItems(WorldService& world, WorldGuest& guest, std::uint32_t item, int amount) {
  guest.player->Leader().bag.AddToStack(item, amount);
  SendItemCount(world, guest, item, amount);
}

void SendQuickSlots(WorldService& world, WorldGuest& guest) {
  Receive_Hero_Quickslot_Infos slots(SM_HERO_QUICKSLOT_INFOS);
  for (const auto& [slot, item] : guest.player->Leader().bag.quickSlots)
    slots.lst_quickInfo.push_back({slot, item});
  world.Send(guest, slots);
}

} // namespace practice
