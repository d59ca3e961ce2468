/*
 * Tells the client what the leading hero has: pieces, stacks, skill books, single item counts and
 * quick slots. The lists are built from the bag at the moment of the call, so callers must change
 * the bag first and send afterwards. `SendInventory` sends pieces, stacks and books as three
 * packets, in that order. Where a full list is sent again, skills and tokens follow it.
 */
#include "protocol/items/inventory.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/skill_books.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Copies the values of a map into a list, in the order of their keys. The copy can be changed
// without touching the bag.
template <class Key, class Record>
std::vector<Record> Listed(const std::map<Key, Record>& records) {
  std::vector<Record> list;
  for (const auto& [key, record] : records) list.push_back(record);
  return list;
}

void ListAgain(WorldService& world, WorldClient& client, const Request_HERO_INVENINFO&) {
  // Also send skills and tokens again, because the new lists clear which books are used and which pieces are
  // tokens.
  for (const auto send : {SendInventory, SendSkills, SendTokens}) send(world, client);
}

// Debug command: fills the bag with plain swords.
void FillBag(WorldService& world, WorldClient& client) {
  Hero& hero = client.player->Leader();
  while (!hero.bag.IsFull()) hero.bag.AddPiece(hero.VariantOf(11011001));
  for (const auto send : {SendInventory, SendSkills, SendTokens}) send(world, client);
}

const WorldFeature inventory([](WorldService& world) {
  world.On(LOBBY_CM_HERO_INVENINFO, ListAgain);
  world.On(FIELD_CM_HERO_INVENINFO, ListAgain);
});
const DebugCommand fullBag("full-bag", FillBag);

} // namespace

void SendInventory(WorldService& world, WorldClient& client) {
  Hero& hero = client.player->Leader();
  const Bag& bag = hero.bag;
  Receive_Inven_Equip_Info pieces(SM_INVEN_EQUIP_INFO);
  pieces.m_list = Listed(bag.pieces);
  // In this edition, unlocked tokens are left out of the list. They stay in the bag, since only
  // the copy is filtered.
  if (world.edition == e_Server_Mode::KW)
    std::erase_if(pieces.m_list,
                  [&hero](const auto& piece) { return IsUnlockedToken(hero, piece.uniqueID); });
  world.Send(client, pieces);
  Receive_Inven_Count_Info stacks(SM_INVEN_COUNT_INFO);
  stacks.item_info = Listed(bag.stacks);
  world.Send(client, stacks);
  SendBooks(world, client);
}

void SendBooks(WorldService& world, WorldClient& client) {
  Receive_Inven_SkillBook_Info books(SM_INVEN_SKILLBOOK_INFO);
  books.list = Listed(client.player->Leader().bag.books);
  world.Send(client, books);
}

// Reports a change that has already been made: `change` is passed on as it is, while the total is
// read from the bag now. The packet id depends on whether the client is in the lobby or in the
// field.
void SendItemCount(WorldService& world, WorldClient& client, std::uint32_t item, int change) {
  Receive_ItemCountChanged left(client.Either(LOBBY_SM_ITEM_COUNTCHANGED, FIELD_SM_ITEM_COUNTCHANGED));
  left.itemID = item;
  left.value = change;
  left.itemCount = client.player->Leader().bag.Count(item);
  world.Send(client, left);
}

// Changes the stack first, because `SendItemCount` reads the new total. Adding 3 to a stack of 5
// reports a change of 3 and a count of 8.
void ChangeItems(WorldService& world, WorldClient& client, std::uint32_t item, int amount) {
  client.player->Leader().bag.AddToStack(item, amount);
  SendItemCount(world, client, item, amount);
}

// The bag keeps the slot of an item that is left out here, so a later call lists it again once the
// hero has more of that item.
void SendQuickSlots(WorldService& world, WorldClient& client) {
  Receive_Hero_Quickslot_Infos slots(SM_HERO_QUICKSLOT_INFOS);
  const Bag& bag = client.player->Leader().bag;
  for (const auto& [slot, item] : bag.quickSlots) {
    // Leave out an item that is used up: the client only puts another one into an empty slot.
    if (bag.Count(item) > 0) slots.lst_quickInfo.push_back({slot, item});
  }
  world.Send(client, slots);
}

} // namespace practice
