// A killed monster sometimes leaves each of its hunters a bead. Five beads complete the row and give a box;
// then a new row begins.
#include "engine/base/game_time.h"
#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/field/rewards.h"
#include "practice/shared_tables.h"
#include "practice/world/debug_commands.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/monster_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

constexpr float beadChance = 20; // percent; a boss always leaves one
constexpr std::uint8_t yellow = 1, purple = 2;
constexpr std::uint32_t boxOfEquipment = 101, boxOfMaterials = 102;

// Returns the box even if it was lost, so the player's message names it either way.
std::uint32_t AddBox(Hero& hero) {
  const std::uint32_t box = Random(0, 2) == 0 ? boxOfEquipment : boxOfMaterials;
  if (hero.boxes.size() < hero.boxSlots) hero.boxes.push_back(box); // if all slots are full, the box is lost
  return box;
}

// The row must have a free slot, because the result of the search is used unchecked. Clearing the
// row below as soon as it is full keeps this true.
void GiveBead(WorldService& world, WorldClient& client, std::uint8_t grade, const HeroLocation& from) {
  Hero& hero = client.player->Leader();
  *std::ranges::find(hero.beads, 0) = grade;
  const auto send = [&](auto& message) {
    message.pos = from.position;
    message.objectID = from.objectId;
    world.Send(client, message);
  };
  // Beads fill the row from the front, so a zero in the last slot means that it isn't complete:
  // beads one to four end here.
  if (hero.beads.back() == 0) {
    Receive_BeadInfo row(FIELD_SM_ITEM_BEADINFO);
    row.Bead = hero.beads;
    return send(row);
  }
  // The completing bead isn't sent as a row. Its message carries the bead and the box together.
  hero.beads = {};
  Receive_ItemGet last(FIELD_SM_ITEM_GET);
  last.bead = grade;
  last.itemID = AddBox(hero);
  send(last);
}

void LeaveBead(const Zone& zone, const ZoneMonster& slain, const ZoneHero& hunter) {
  WorldClient* client = zone.ClientOf(hunter.objectId);
  if (!client) return;
  const bool isBoss = slain.row.monsterclass > 0;
  // The gain raises the chance in proportion: with a gain of 0.5, 20 percent becomes 20 * 1.5 = 30
  // percent.
  const float gain = BuffedGain(client->player->Leader(), StatusOptionType::BUFF_RESULT_BEAD) / certain;
  if (isBoss || Random(0.0f, 100.0f) < beadChance * (1 + gain))
    GiveBead(zone.world, *client, isBoss ? purple : yellow,
             {.objectId = slain.objectId, .position = slain.position});
}

// Hunters roll separately, so one kill can give beads to several heroes or to none.
const FightFeature beadsOfSlain({.monsterDied = [](Zone& zone, ZoneMonster& slain, ZoneHero* killer) {
  for (const auto& hunter : HuntersOf(zone, slain, killer)) LeaveBead(zone, slain, *hunter);
}});
// There is no monster here, so the bead comes from the player's own position.
const DebugCommand bead("bead", [](WorldService& world, WorldClient& client) {
  GiveBead(world, client, yellow, client.player->location);
});

} // namespace

} // namespace practice
