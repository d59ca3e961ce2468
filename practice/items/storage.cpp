// Slots of the bag, and the storage that all heroes of a player share.
#include "practice/items/storage.h"

#include "practice/items/item_use.h"
#include "practice/shop/shop.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/trade.h"
#include "protocol/items/account_storage.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const TwoKeyTable<TableDataWealthCost> slotPrices("Kestrix/Wealth_Cost");

constexpr std::int32_t bagSlots = 51000001, storageSlots = 51000002; // groups of prices

// The storage belongs to the Player, not to a Hero, which is how his heroes share it. It uses the
// same Bag type as a hero, so one function can move items in either direction. Gold is kept apart,
// since a Bag here holds only items.
struct Storage {
  static constexpr std::string_view savedAs = "storage";
  void Layout(StateCodec& io) { io(bag, gold); }

  Bag bag;
  std::uint64_t gold = 0;
};

Storage& StorageOf(Player& player) {
  Storage& storage = player.Of<Storage>();
  // A size of 0 means that the storage was never used, and it then gets the starting size from the
  // class of the leading hero. Code in this file reaches the storage through this function,
  // because a size of 0 would leave no room and make prices wrong.
  if (storage.bag.size == 0)
    storage.bag.size = static_cast<std::uint16_t>(player.Leader().Class().warehouse_int);
  return storage;
}

// Returns the price of the next slots. Each slot has the price of the first row that includes its number, or
// of the last row.
ItemAmount PriceOfSlots(std::int32_t group, int owned, int count) {
  // The group must have at least one row, as front() and back() are used, and its rows must be
  // sorted by cost_count, since the first match wins. The currency of the first row applies to the
  // whole price.
  const auto rows = slotPrices->GetGroupData(group);
  ItemAmount price(rows.front()->wealth_type, 0);
  // Slots are priced one by one, because a purchase can span several rows. Take rows up to slot 30
  // at 10 and up to slot 40 at 20: with 29 slots owned, buying 2 costs 10 for slot 30 and 20 for
  // slot 31, so 30 in all. Slot 41 would also cost 20.
  for (int place = owned + 1; place <= owned + count; ++place) {
    const auto row =
        std::ranges::find_if(rows, [place](const auto* row) { return row->cost_count >= place; });
    price.count += (row == rows.end() ? rows.back() : *row)->cost_value;
  }
  return price;
}

// Refuses the request and returns false if the slots can't be bought.
bool BuySlots(WorldService& world, WorldClient& client, const RequestPacket& request, std::int32_t group,
              Bag& bag, int count, int limit) {
  // A purchase that would go past the limit is refused as a whole and not cut down, unlike the use
  // of a ticket. The sum is an int, so it can't wrap around at 16 bits.
  if (count == 0 || bag.size + count > limit) {
    world.Refuse(client, request, Refusal::FullyGrown);
    return false;
  }
  // The price depends on the old size, so the bag may grow only after the payment. Trade has
  // refused the request itself when it fails.
  if (!Trade(world, client, request, {.price = {PriceOfSlots(group, bag.size, count)}})) return false;
  bag.size = static_cast<std::uint16_t>(bag.size + count);
  return true;
}

void WidenBag(WorldService& world, WorldClient& client, const Request_Inven_Equip_BuySlot& request) {
  Hero& hero = client.player->Leader();
  // BuySlots has already sent the refusal when it returns false, so nothing more is sent here.
  if (!BuySlots(world, client, request, bagSlots, hero.bag, request.buySlot_qty, hero.Class().inven_limit))
    return;
  Receive_Inven_Equip_BuySlot answer(SM_INVEN_EQUIP_BUYSLOT);
  answer.info = {hero.bag.size, hero.purse.Amount(WealthType::Crystal)};
  world.Send(client, answer);
}

void WidenStorage(WorldService& world, WorldClient& client, const Request_Awarehouse_Slot_Buy& request) {
  Bag& bag = StorageOf(*client.player).bag;
  const int limit = client.player->Leader().Class().warehouse_limit;
  if (!BuySlots(world, client, request, storageSlots, bag, request.nSlotQty, limit)) return;
  Receive_Awarehouse_Slot_Buy answer(SM_AWAREHOUSE_SLOT_BUY);
  // nSlotQty is the number of slots just bought, while nFinalBuySlotQty is the new size of the
  // whole storage.
  answer.nSlotQty = request.nSlotQty;
  answer.nFinalBuySlotQty = bag.size;
  world.Send(client, answer);
}

std::optional<Refusal> UseBagTicket(ItemUse& use) {
  Hero& hero = use.client.player->Leader();
  const int size = hero.bag.size + use.item.consum_value * use.count;
  // Only a bag that is already at its limit refuses the ticket. If there is room for a part of the
  // slots, the rest is lost: with 95 slots, a limit of 100 and a ticket for 10, the bag ends at
  // 100.
  if (hero.bag.size >= hero.Class().inven_limit) return Refusal::FullyGrown;
  hero.bag.size = static_cast<std::uint16_t>(std::min(size, hero.Class().inven_limit));
  Receive_Inven_Equip_AddSlot_ByUseItem more(SM_INVEN_EQUIP_ADDSLOT_BYUSEITEM);
  more.finalInvenSlotQty = hero.bag.size;
  use.world.Send(use.client, more);
  return std::nullopt;
}

std::optional<Refusal> UseStorageTicket(ItemUse& use) {
  Bag& bag = StorageOf(*use.client.player).bag;
  const int limit = use.client.player->Leader().Class().warehouse_limit;
  if (bag.size >= limit) return Refusal::FullyGrown;
  // The new size is cut to the limit, as with the bag.
  const int size = std::min(bag.size + use.item.consum_value * use.count, limit);
  Receive_Awarehouse_Slot_Buy more(SM_AWAREHOUSE_SLOT_BUY);
  // This reports the real growth, not the value of the ticket: from 95 slots to a limit of 100 it
  // is 5, even for a ticket of 10. It has to be computed before the next line overwrites bag.size.
  more.nSlotQty = static_cast<std::uint16_t>(size - bag.size);
  more.nFinalBuySlotQty = bag.size = static_cast<std::uint16_t>(size);
  use.world.Send(use.client, more);
  return std::nullopt;
}

// A ware that isn't in the material table is no ticket. Together with RefuseUselessTicket, this is
// registered below as a rule for sales.
bool IsStorageTicket(const Ware& ware) {
  const auto* item = materialTable->GetData(ware.item);
  return item && ItemKind{item->type} == ItemKind::STORAGE_EXPAND_TICKET;
}

// No hero of the player could use the ticket, because all of them share the storage.
void RefuseUselessTicket(Sale& sale) {
  Player& player = *sale.client.player;
  // This is the same limit as in UseStorageTicket, so a ticket that could not be used is refused
  // at the sale already. In other cases the sale's refusal is left untouched.
  if (StorageOf(player).bag.size >= player.Leader().Class().warehouse_limit)
    sale.refusal = Refusal::FullyGrown;
}

// The maps are keyed by ID, but the records themselves go into the answer, so only the values are
// copied.
void ListStored(WorldService& world, WorldClient& client, const Request_Awarehouse_Item_Info&) {
  const Storage& storage = StorageOf(*client.player);
  Receive_Awarehouse_Item_Info answer(SM_AWAREHOUSE_ITEM_INFO);
  answer.nAwrehouseSize = storage.bag.size;
  answer.nAwarhouseGold = storage.gold;
  std::ranges::copy(storage.bag.pieces | std::views::values, std::back_inserter(answer.listEquipItems));
  std::ranges::copy(storage.bag.stacks | std::views::values, std::back_inserter(answer.listCountItems));
  std::ranges::copy(storage.bag.books | std::views::values, std::back_inserter(answer.listSkillBookItems));
  world.Send(client, answer);
}

void KeepGold(WorldService& world, WorldClient& client, const Request_Awarehouse_Gold_Keep& request) {
  // The trade has a price but no goods: it only takes the gold from the purse, and fails if that
  // isn't possible. The storage gets the gold afterwards.
  if (!Trade(world, client, request, {.price = {ItemAmount(WealthType::Gold, request.nKeepGld)}})) return;
  Receive_Awarehouse_Gold_Keep answer(SM_AWAREHOUSE_GOLD_KEEP);
  answer.nKeepGold = request.nKeepGld;
  // The compound assignment adds the gold and also yields the new total for the answer.
  answer.nAwarehouseFinalGold = StorageOf(*client.player).gold += request.nKeepGld;
  answer.nCharFinalGold = client.player->Leader().purse.Amount(WealthType::Gold);
  world.Send(client, answer);
}

// Takes gold from the storage. Gold for which the purse has no room stays there.
void TakeGold(WorldService& world, WorldClient& client, const Request_Awarehouse_Gold_Take& request) {
  Storage& storage = StorageOf(*client.player);
  if (request.nTakeGold > storage.gold) return world.Refuse(client, request, Refusal::NotAffordable);
  const Purse& purse = client.player->Leader().purse;
  Receive_Awarehouse_Gold_Take answer(SM_AWAREHOUSE_GOLD_TAKE);
  // The amount is cut to what fits. If the player asks for 500 and the purse has room for 200, he
  // gets 200, and 300 of them stay in the storage. The answer carries the reduced amount.
  answer.nTakeGold = std::min<std::uint64_t>(request.nTakeGold, purse.RoomFor(WealthType::Gold));
  // The storage is reduced only after the purse has received the gold, so a failed trade loses
  // nothing.
  if (!Trade(world, client, request, {.goods = {ItemAmount(WealthType::Gold, answer.nTakeGold)}})) return;
  answer.nAwarehouseFinalGold = storage.gold -= answer.nTakeGold;
  answer.nCharFinalGold = purse.Amount(WealthType::Gold);
  world.Send(client, answer);
}

// The caller doesn't say what kind of item the ID belongs to, so all four tables are asked. A row
// with a warehouse_use other than 0 bars the item, and so does an ID that no table knows.
bool MayBeStored(std::int32_t id) {
  const auto isOpen = [id](const auto& table) {
    const auto* row = table->GetData(id);
    return row && row->warehouse_use == 0;
  };
  return isOpen(equipmentTable) || isOpen(materialTable) || isOpen(upgradeItemTable) ||
         isOpen(skillBookTable);
}

// The ID must belong to a piece or a book in the hero's bag, which Keep checks first. An ID that
// isn't a piece is taken for a book, and books.at throws if there is none.
std::optional<Refusal> WhyNotKeep(const Hero& hero, std::uint64_t id) {
  const auto piece = hero.bag.pieces.find(id);
  const bool isPiece = piece != hero.bag.pieces.end();
  // A piece is in use while its equipSet isn't 0, and a book while the hero's skills hold it.
  // Storing either would leave the hero with something that is no longer in his bag.
  if ((isPiece && piece->second.equipSet != 0) || hero.skills.HoldsBook(id)) return Refusal::ItemWorn;
  if (hero.bag.tokens.contains(id))
    return Refusal::NotUsable; // other heroes could take it out as plain equipment
  if (!MayBeStored(isPiece ? piece->second.itemID : hero.bag.books.at(id).nID)) return Refusal::NotUsable;
  return std::nullopt;
}

// Moves a piece or a book. The client does the same when it gets the answer.
template <class Answer>
void Move(WorldService& world, WorldClient& client, const auto& request, auto& from, auto& to,
          Answer answer) {
  // Extracting the node moves the record without copying it, and removes it from the source in the
  // same step. The callers must have checked that the ID is there, because an absent one would
  // give an empty node and still send the answer. The ID must also be new to the target, as insert
  // doesn't replace an entry.
  to.insert(from.extract(request.nItemDBIdx));
  answer.nItemDBIdx = request.nItemDBIdx;
  world.Send(client, answer);
}

// `kind` is a pointer to a member of Bag, either its pieces or its books, so one template serves
// both. The request and answer types differ only in their names and IDs here.
template <class Request, class Answer, WorldMap_SM_Protocol id, auto kind>
void Keep(WorldService& world, WorldClient& client, const Request& request) {
  Hero& hero = client.player->Leader();
  Bag& storage = StorageOf(*client.player).bag;
  // Ownership is checked first because WhyNotKeep relies on it. Everything is checked before Move,
  // which can't refuse.
  if (!(hero.bag.*kind).contains(request.nItemDBIdx)) return world.Refuse(client, request, Refusal::NotOwned);
  if (storage.IsFull()) return world.Refuse(client, request, Refusal::NoMoreRoom);
  if (const auto refusal = WhyNotKeep(hero, request.nItemDBIdx))
    return world.Refuse(client, request, *refusal);
  Move(world, client, request, hero.bag.*kind, storage.*kind, Answer(id));
}

// The reverse of Keep, with the roles of the two bags exchanged. WhyNotKeep isn't asked, since its
// rules concern only what goes into the storage.
template <class Request, class Answer, WorldMap_SM_Protocol id, auto kind>
void Take(WorldService& world, WorldClient& client, const Request& request) {
  Bag &bag = client.player->Leader().bag, &storage = StorageOf(*client.player).bag;
  if (!(storage.*kind).contains(request.nItemDBIdx)) return world.Refuse(client, request, Refusal::NotOwned);
  if (bag.IsFull()) return world.Refuse(client, request, Refusal::BagFull);
  Move(world, client, request, storage.*kind, bag.*kind, Answer(id));
}

// Moves a part of a stack, or all of it. The answer contains no amounts, so they are sent in separate
// messages.
void MoveStack(WorldService& world, WorldClient& client, const auto& request, Bag& from, Bag& to,
               WorldMap_SM_Protocol answer) {
  const std::uint32_t id = request.nItemId;
  const int count = request.nItemQty;
  if (count == 0 || from.Count(id) < count) return world.Refuse(client, request, Refusal::NotOwned);
  // This applies in both directions, so a stack whose item may not be stored can't be taken out
  // either.
  if (!MayBeStored(id)) return world.Refuse(client, request, Refusal::NotUsable);
  // The ID of the answer also tells the direction, which decides the refusals and signs below.
  const bool isKept = answer == SM_AWAREHOUSE_COUNT_KEEP;
  // An existing stack takes no new slot, so a full target is a problem only for an item that it
  // doesn't hold yet.
  if (to.Count(id) == 0 && to.IsFull())
    return world.Refuse(client, request, isKept ? Refusal::NoMoreRoom : Refusal::BagFull);
  // The move is refused as a whole if the target stack would grow too large; it isn't split or cut
  // down.
  if (to.Count(id) + count > Bag::largestStack) return world.Refuse(client, request, Refusal::StackFull);
  // Both stacks change only after the last check, so a refusal leaves them untouched, and the
  // total of both bags stays the same.
  from.AddToStack(id, -count);
  to.AddToStack(id, count);
  world.Send(client, answer);
  const Bag& storage = StorageOf(*client.player).bag;
  // The sign is seen from the storage, and the hero's bag gets the opposite one below. Keeping 5
  // items sends +5 for the storage and -5 for the bag; taking 5 sends -5 and +5.
  const int change = isKept ? count : -count;
  Receive_Awarehouse_CountItem_Qty_Changed stored(SM_AWAREHOUSE_COUNTITEM_QTY_CHANGED);
  stored.nItemId = id;
  stored.nValue = change;
  // nItemQty is the new total in the storage, while nValue above is only the difference.
  stored.nItemQty = static_cast<std::uint16_t>(storage.Count(id));
  world.Send(client, stored);
  SendItemCount(world, client, id, -change);
}

// This and TakeStack differ only in which bag is the source and in the answer. Both must be
// swapped together, since MoveStack reads the direction from the answer.
void KeepStack(WorldService& world, WorldClient& client, const Request_Awarehouse_Count_Keep& request) {
  MoveStack(world, client, request, client.player->Leader().bag, StorageOf(*client.player).bag,
            SM_AWAREHOUSE_COUNT_KEEP);
}

void TakeStack(WorldService& world, WorldClient& client, const Request_Awarehouse_Count_Take& request) {
  MoveStack(world, client, request, StorageOf(*client.player).bag, client.player->Leader().bag,
            SM_AWAREHOUSE_COUNT_TAKE);
}

const UsableItem bagTickets({ItemKind::INVEN_EXPEND_TICKET}, UseBagTicket);
const UsableItem storageTickets({ItemKind::STORAGE_EXPAND_TICKET}, UseStorageTicket);
// Applies RefuseUselessTicket to the wares that IsStorageTicket accepts.
const SpecialWares ticketsOnSale(IsStorageTicket, RefuseUselessTicket);
// Pieces and books use the same two templates. The type of the request, that of the answer, the
// answer's ID and the Bag member must fit together in each line.
const WorldFeature storages([](WorldService& world) {
  world.On(CM_INVEN_EQUIP_BUYSLOT, WidenBag);
  world.On(CM_AWAREHOUSE_ITEM_INFO, ListStored);
  world.On(CM_AWAREHOUSE_SLOT_BUY, WidenStorage);
  world.On(CM_AWAREHOUSE_GOLD_KEEP, KeepGold);
  world.On(CM_AWAREHOUSE_GOLD_TAKE, TakeGold);
  world.On(CM_AWAREHOUSE_EQUIP_KEEP, Keep<Request_Awarehouse_Equip_Keep, Receive_Awarehouse_Equip_Keep,
                                          SM_AWAREHOUSE_EQUIP_KEEP, &Bag::pieces>);
  world.On(CM_AWAREHOUSE_EQUIP_TAKE, Take<Request_Awarehouse_Equip_Take, Receive_Awarehouse_Equip_Take,
                                          SM_AWAREHOUSE_EQUIP_TAKE, &Bag::pieces>);
  world.On(CM_AWAREHOUSE_COUNT_KEEP, KeepStack);
  world.On(CM_AWAREHOUSE_COUNT_TAKE, TakeStack);
  world.On(CM_AWAREHOUSE_SKILLBOK_KEEP,
           Keep<Request_Awarehouse_SkillBook_Keep, Receive_Awarehouse_SkillBook_Keep,
                SM_AWAREHOUSE_SKILLBOOK_KEEP, &Bag::books>);
  world.On(CM_AWAREHOUSE_SKILLBOK_TAKE,
           Take<Request_Awarehouse_SkillBook_Take, Receive_Awarehouse_SkillBook_Take,
                SM_AWAREHOUSE_SKILLBOOK_TAKE, &Bag::books>);
});

} // namespace

// Compares the table ID of the equipment, not the unique ID of one piece, so any copy counts.
// Stacks and books aren't searched. The player can't be const, because StorageOf may set up the
// storage first.
bool IsInStorage(Player& player, std::int32_t equipment) {
  return std::ranges::any_of(StorageOf(player).bag.pieces, [equipment](const auto& held) {
    return std::cmp_equal(held.second.itemID, equipment);
  });
}

} // namespace practice
