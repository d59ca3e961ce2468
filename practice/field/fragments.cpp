// A killed monster sometimes leaves each of its hunters a memory fragment. A boss always leaves several.
#include "engine/base/game_time.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/field/rewards.h"
#include "practice/world/debug_commands.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/monster_tables.h"

namespace practice {

namespace {

constexpr int fragmentChance = 15; // percent, except for bosses
constexpr std::uint32_t ofBoss = 5;

// Belongs to a single hero, not to the player: the functions below reach it through the leader.
// `Layout` names what is saved under the `savedAs` key.
struct Fragments {
  static constexpr std::string_view savedAs = "fragments";
  void Layout(StateCodec& io) { io(count); }

  std::uint32_t count = 0;
};

// Sends the hero's whole count, not the gain, together with the position that the fragments come
// from.
void SendFragments(WorldService& world, WorldClient& client, vector2 from) {
  Receive_MFragmentInfo info(WorldMap_SM_Protocol::FIELD_SM_ITEM_MFRAGMENTINFO);
  info.count = client.player->Leader().Of<Fragments>().count;
  info.pos = from;
  world.Send(client, info);
}

// The count must be raised before it is sent, or the client would show the old total.
void Give(WorldService& world, WorldClient& client, std::uint32_t count, vector2 from) {
  client.player->Leader().Of<Fragments>().count += count;
  SendFragments(world, client, from);
}

void LeaveFragments(Zone& zone, ZoneMonster& slain, ZoneHero* killer) {
  const bool isBoss = slain.row.monsterclass > 0;
  for (const auto& hunter : HuntersOf(zone, slain, killer)) {
    WorldClient* client = zone.ClientOf(hunter->objectId);
    // Each hunter has a roll of his own, so one kill may reward some and not others. A boss skips
    // the roll: three hunters with clients get 5 each, 15 in all.
    if (client && (isBoss || Random(0, 100) < fragmentChance))
      Give(zone.world, *client, isBoss ? ofBoss : 1, slain.position);
  }
}

const FightFeature fragmentsOfSlain({.monsterDied = LeaveFragments});
const WorldFeature fragments([](WorldService& world) {
  // Sends only the count.
  world.OnEntry([](WorldService& server, WorldClient& client) { SendFragments(server, client, {}); });
});
// Gives one fragment without a roll, as if it came from where the hero stands.
const DebugCommand fragment("fragment", [](WorldService& world, WorldClient& client) {
  Give(world, client, 1, client.player->location.position);
});

} // namespace

} // namespace practice
