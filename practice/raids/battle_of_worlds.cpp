#include "practice/raids/battle_of_worlds.h"

#include "practice/chat_service.h"
#include "practice/field/hero_attacks.h"
#include "practice/field/monsters.h"
#include "practice/shared_tables.h"
#include "practice/world/bots/companions.h"
#include "tables/rows/kinds/scene_type.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"

namespace practice {

namespace {

struct Throne {
  std::shared_ptr<ZoneMonster> king; // null until the first visitor comes
  double nextKingAt = 0; // by the server's uptime
};

struct Briefing {
  bool isSent = false;
};

// Returns the king with the highest level that the strongest visitor has reached, or the weakest king if
// there is none.
std::shared_ptr<ZoneMonster> KingFor(const Zone& zone) {
  int level = 0;
  for (const WorldClient& client : zone.world.ClientsIn(zone.place))
    level = std::max(level, client.player->Leader().Level());
  std::shared_ptr<ZoneMonster> best;
  for (const TableDataWorldMapRP* spawn : spawnTable->GetDatas()) {
    const auto king = spawn->regionCode == zone.place.region ? ZoneMonster::Make(*spawn) : nullptr;
    if (!king || !king->IsRaidBoss()) continue;
    const bool isStronger = best && king->row.level > best->row.level;
    if (!best || (isStronger ? king->row.level <= level : best->row.level > level)) best = king;
  }
  return best;
}

// Keeps a king on the field: another one comes a while after his death, and as soon as stronger or weaker
// visitors find one whom nobody has hit.
void SendKing(Zone& zone, double) {
  if (!IsBattleOfWorlds(zone.place)) return;
  constexpr double secondsBetweenKings = 30;
  Throne& throne = zone.place.Of<Throne>();
  const double now = zone.world.Uptime();
  if (throne.king && throne.king->hp == 0) {
    throne = {.king = nullptr, .nextKingAt = now + secondsBetweenKings};
    for (const WorldClient& client : zone.world.ClientsIn(zone.place))
      zone.world.chat.SendNotice(
          *client.player,
          zone.world.realm.InItsTongue("The king has fallen. The next one comes in 30 seconds."));
    return;
  }
  if (now < throne.nextKingAt || (throne.king && !throne.king->foes.empty())) return;
  const auto king = KingFor(zone);
  if (!king || (throne.king && throne.king->row.reference_id == king->row.reference_id)) return;
  if (throne.king) zone.Remove(throne.king->objectId);
  king->direction = {0, -1}; // towards the visitors
  zone.Add(king);
  throne.king = king;
}

void SendAim(WorldService& world, WorldClient& client, double) {
  constexpr double secondsToLookAround = 3; // until the client has opened its windows
  if (!client.place || !IsBattleOfWorlds(*client.place) || client.played < secondsToLookAround ||
      std::exchange(client.Of<Briefing>().isSent, true))
    return;
  world.chat.SendNotice(
      *client.player,
      world.realm.InItsTongue("Beat the Sealed King, straight ahead. All heroes here will help you."));
}

const ZoneFeature kings({.live = SendKing});
const WorldFeature aims([](WorldService& world) { world.OnUpdate(SendAim); });

} // namespace

bool IsBattleOfWorlds(const Place& place) {
  return E_FIELDSCENE_SUBTYPE{place.Scene().subSceneType} == E_FIELDSCENE_SUBTYPE::SEVER_BATTLE;
}

double HelpAgainstKing(WorldService& world, Place& place, Player& person) {
  if (!IsBattleOfWorlds(place)) return 0;
  Zone zone(world, place);
  const auto king = place.Of<Throne>().king;
  const auto hero = zone.Find<ZoneHero>(person.location.objectId);
  return hero && king && king->CanBeHurt() && !king->foes.empty() ? Fight(zone, *hero, *king) : 0;
}

} // namespace practice
