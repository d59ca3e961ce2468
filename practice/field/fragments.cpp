// A killed monster sometimes leaves its killer a memory fragment. A boss always leaves several.
#include "engine/base/game_time.h"
#include "practice/field/blows.h"
#include "practice/field/monsters.h"
#include "practice/world/news.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/monster_tables.h"

namespace practice {

namespace {

constexpr int fragmentChance = 15; // in a hundred, except for bosses
constexpr std::uint32_t ofBoss = 5;

struct Fragments {
  static constexpr std::string_view savedAs = "fragments";
  void Layout(StateCodec& io) { io(count); }

  std::uint32_t count = 0;
};

void Tell(WorldService& world, WorldGuest& guest, vector2 from) {
  Receive_MFragmentInfo info(WorldMap_SM_Protocol::FIELD_SM_ITEM_MFRAGMENTINFO);
  info.count = guest.player->Leader().Of<Fragments>().count;
  info.pos = from;
  world.Send(guest, info);
}

void Give(WorldService& world, WorldGuest& guest, std::uint32_t count, vector2 from) {
  guest.player->Leader().Of<Fragments>().count += count;
  Tell(world, guest, from);
}

void LeaveFragment(Zone& zone, ZoneMonster& slain, ZoneHero* killer) {
  WorldGuest* guest = killer ? zone.GuestOf(killer->objectId) : nullptr;
  const bool isBoss = slain.row.monsterclass > 0;
  if (guest && (isBoss || Random(0, 100) < fragmentChance))
    Give(zone.world, *guest, isBoss ? ofBoss : 1, slain.position);
}

const FightFeature fragmentsOfSlain({.monsterDied = LeaveFragment});
const WorldFeature fragments([](WorldService& world) {
  // Sends only the count.
  world.OnEntry([](WorldService& server, WorldGuest& guest) { Tell(server, guest, {}); });
});
const News fragment("fragment", [](WorldService& world, WorldGuest& guest) {
  Give(world, guest, 1, guest.player->placing.position);
});

} // namespace

} // namespace practice
