// A killed monster sometimes leaves its killer a bead. Five beads complete the row and give a box; then a new
// row begins.
#include "engine/base/game_time.h"
#include "practice/field/blows.h"
#include "practice/field/buffs.h"
#include "practice/field/monsters.h"
#include "practice/shared_tables.h"
#include "practice/world/news.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/monster_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

constexpr float beadChance = 20; // in a hundred; a boss always leaves one
constexpr std::uint8_t yellow = 1, purple = 2;
constexpr std::uint32_t boxOfEquipment = 101, boxOfMaterials = 102;

std::uint32_t AddBox(Hero& hero) {
  const std::uint32_t box = Random(0, 2) == 0 ? boxOfEquipment : boxOfMaterials;
  if (hero.boxes.size() < hero.boxSlots) hero.boxes.push_back(box); // if all slots are full, the box is lost
  return box;
}

void GiveBead(WorldService& world, WorldGuest& guest, std::uint8_t grade, const Placing& from) {
  Hero& hero = guest.player->Leader();
  *std::ranges::find(hero.beads, 0) = grade;
  const auto send = [&](auto& message) {
    message.pos = from.position;
    message.objectID = from.objectId;
    world.Send(guest, message);
  };
  if (hero.beads.back() == 0) {
    Receive_BeadInfo row(FIELD_SM_ITEM_BEADINFO);
    row.Bead = hero.beads;
    return send(row);
  }
  hero.beads = {};
  Receive_ItemGet last(FIELD_SM_ITEM_GET);
  last.bead = grade;
  last.itemID = AddBox(hero);
  send(last);
}

void LeaveBead(Zone& zone, ZoneMonster& slain, ZoneHero* killer) {
  WorldGuest* guest = killer ? zone.GuestOf(killer->objectId) : nullptr;
  if (!guest) return;
  const bool isBoss = slain.row.monsterclass > 0;
  const float gain = BuffedGain(guest->player->Leader(), StatusOptionType::BUFF_RESULT_BEAD) / certain;
  if (isBoss || Random(0.0f, 100.0f) < beadChance * (1 + gain))
    GiveBead(zone.world, *guest, isBoss ? purple : yellow,
             {.objectId = slain.objectId, .position = slain.position});
}

const FightFeature beadsOfSlain({.monsterDied = LeaveBead});
const News bead("bead", [](WorldService& world, WorldGuest& guest) {
  GiveBead(world, guest, yellow, guest.player->placing);
});

} // namespace

} // namespace practice
