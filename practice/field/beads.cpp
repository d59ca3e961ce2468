// Now and then a slain monster leaves its killer a bead. The fifth completes the row, which begins anew.
#include "engine/base/game_time.h"
#include "practice/field/blows.h"
#include "practice/field/monsters.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/monster_tables.h"

namespace practice {

using enum WorldMap_SM_Protocol;

namespace {

constexpr int beadChance = 20; // in a hundred; a boss always leaves one
constexpr std::uint8_t yellow = 1, purple = 2;

void LeaveBead(Zone& zone, ZoneMonster& slain, ZoneHero* killer) {
  WorldGuest* guest = killer ? zone.GuestOf(killer->objectId) : nullptr;
  const bool isBoss = slain.row.monsterclass > 0;
  if (!guest || (!isBoss && Random(0, 100) >= beadChance)) return;
  const std::uint8_t grade = isBoss ? purple : yellow;
  auto& beads = killer->player->Leader().beads;
  *std::ranges::find(beads, 0) = grade;
  const auto send = [&](auto& message) {
    message.pos = slain.position;
    message.objectID = slain.objectId;
    zone.world.Send(*guest, message);
  };
  if (beads.back() == 0) {
    Receive_BeadInfo row(FIELD_SM_ITEM_BEADINFO);
    row.Bead = beads;
    return send(row);
  }
  beads = {};
  Receive_ItemGet last(FIELD_SM_ITEM_GET);
  last.bead = grade;
  send(last);
}

const FightFeature kills({.monsterDied = LeaveBead});

} // namespace

} // namespace practice
