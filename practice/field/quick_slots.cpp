// Slots for potions and talismans. Players fill them anywhere, and use them in fields.
#include "practice/field/buffs.h"
#include "practice/field/zone.h"
#include "practice/shared_tables.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "protocol/field/combat.h"
#include "protocol/hero/skills.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Two handlers share the hero's map of quick slots, from slot number to item id. Change fills or
// empties an entry, and UseSlot consumes one item of the entry, starts the slot's cooling time and
// applies the item's effect. An empty slot has no entry in the map, so a lookup also tells whether
// it is filled. Cooling times are kept apart from the map, per client and slot.
constexpr std::uint16_t slots = 4;
constexpr std::int32_t slowPotion = 15, instantPotion = 16; // kinds of items
constexpr std::uint16_t slowHealingBuff = 4;

// The codes run on from the first: nothingLeft is 9410, stillCooling 9411, cannotBeUsed 9412. A
// new value in the middle would shift those after it.
enum SlotRefusal { noSuchSlot = 9409, nothingLeft, stillCooling, cannotBeUsed };

// Times belong to the slot and not to the item, so another item put into a cooling slot has to
// wait as well.
struct CoolingSlots {
  std::array<double, slots> until{}; // when each slot can be used again, as a value of WorldClient::played
};

void Heal(Zone& zone, ZoneHero& hero, std::uint32_t amount) {
  const std::uint32_t before = hero.Hp();
  hero.SetHp(before + amount);
  Receive_RecoveryHP recovery(FIELD_SM_HERO_RECOVERHP);
  recovery.objectID = hero.objectId;
  recovery.finalHP = hero.Hp();
  // Taken from the health after SetHp, so clients see what the hero really gained, even if that is
  // less than the amount.
  recovery.recoveryValue = recovery.finalHP - before;
  zone.SendToWatchers(hero.objectId, recovery);
}

void Apply(Zone& zone, ZoneHero& hero, const TableDataMaterialItem& item) {
  constexpr std::uint32_t potionsForFullHealth = 5; // the table's value is the least that a potion heals
  // With 4000 maximum health and a table value of 500, the potion heals 800.
  if (item.type == instantPotion)
    return Heal(zone, hero, std::max<std::uint32_t>(item.consum_value, hero.MaxHp() / potionsForFullHealth));
  const std::uint16_t buff = item.type == slowPotion ? slowHealingBuff : BuffWithStatus(item.consum_statusID);
  GiveBuff(zone, hero.objectId,
           {.id = buff, .seconds = double(item.consum_time), .value = float(item.consum_value)});
}

bool Heals(const TableDataMaterialItem& item) {
  return item.type == slowPotion || item.type == instantPotion;
}

// Returns the item that replaces `used` in the slot when the bag has no more of it, or 0. A potion is
// replaced by another one. Otherwise a hero on AUTO would die with potions in his bag. Talismans differ too
// much.
std::uint32_t Successor(const Bag& bag, const TableDataMaterialItem& used) {
  if (!Heals(used)) return 0;
  // Takes the first match in the bag's order, so an instant potion can follow a slow one.
  for (const auto& [id, stack] : bag.stacks) {
    const auto* item = materialTable->GetData(static_cast<std::int32_t>(id));
    if (item && Heals(*item)) return id;
  }
  return 0;
}

// A region without a row allows potions, but a deep wound forbids them everywhere.
bool MayHeal(const Zone& zone, const ZoneHero& hero) {
  const auto* region = regionTable->GetData(zone.place.region);
  return (!region || region->usePotion == 1) && !HasBuff(zone, hero.objectId, deepWoundBuff);
}

void UseSlot(WorldService& world, WorldClient& client, Place& place, const Request_Use_QuickSlot& request) {
  Zone zone(world, place);
  Bag& bag = client.player->Leader().bag;
  if (!bag.quickSlots.contains(request.slotID)) return world.Refuse(client, request, noSuchSlot);
  const std::uint32_t itemId = bag.quickSlots.at(request.slotID);
  const auto* item = materialTable->GetData(static_cast<std::int32_t>(itemId));
  // A reference, so the assignment below starts the cooling time. Refused requests return before
  // it and cost nothing.
  double& ready = client.Of<CoolingSlots>().until.at(request.slotID);
  if (!item || bag.Count(itemId) < 1) return world.Refuse(client, request, nothingLeft);
  if (client.played < ready) return world.Refuse(client, request, stillCooling);
  const auto hero = zone.HeroOf(client);
  if (!hero || hero->Hp() == 0 || (Heals(*item) && !MayHeal(zone, *hero)))
    return world.Refuse(client, request, cannotBeUsed);

  ready = client.played + item->consum_coolTime;
  Trade(world, client, {.price = {ItemAmount(itemId)}});
  // Has to follow the trade: the count must already lack the item just used.
  const std::uint32_t next = bag.Count(itemId) > 0 ? itemId : Successor(bag, *item);
  bag.quickSlots[request.slotID] = next;
  if (next == 0) bag.quickSlots.erase(request.slotID);
  Apply(zone, *hero, *item);
  Receive_Hero_Quickslot_Info slot(SM_HERO_QUICKSLOT_INFO);
  slot.quickSlotInfo = {request.slotID, next, std::uint32_t(item->consum_coolTime)};
  world.Send(client, slot);
}

void Change(WorldService& world, WorldClient& client, const Request_QuickSlot_Change& request) {
  Bag& bag = client.player->Leader().bag;
  // Also keeps slot numbers within the array of cooling times, whose at() throws beyond 3.
  if (request.slotID >= slots) return world.Refuse(client, request, noSuchSlot);
  if (request.itemID != 0 && bag.Count(request.itemID) < 1) return world.Refuse(client, request, nothingLeft);
  // Item 0 means that the slot is to be emptied, so nothing is stored after this.
  bag.quickSlots.erase(request.slotID);
  if (request.itemID != 0) bag.quickSlots[request.slotID] = request.itemID;
  const bool inField = request.protocol == FIELD_CM_HERO_QUICKSLOTCHANGE;
  Receive_QuickSlot_Change change(inField ? FIELD_SM_HERO_QUICKSLOTCHANGE : LOBBY_SM_HERO_QUICKSLOTCHANGE);
  change.slotID = request.slotID;
  change.itemID = request.itemID;
  world.Send(client, change);
  if (request.itemID != 0) CountFor(world, *client.player, eQuestIdTutorial::EQUIP_POTION);
}

const WorldFeature quickSlots([](WorldService& world) {
  world.On(FIELD_CM_HERO_USE_QUICKSLOT, UseSlot);
  // Both messages share one handler, which picks the reply by the request's protocol.
  world.On(FIELD_CM_HERO_QUICKSLOTCHANGE, Change);
  world.On(LOBBY_CM_HERO_QUICKSLOTCHANGE, Change);
});

} // namespace

} // namespace practice
