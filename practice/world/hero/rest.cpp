// A hero who rests in the town gains experience and gold until he walks away.
#include "practice/world/hero/hero_load.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/map_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr double rewardInterval = 10;
constexpr std::uint64_t expPerLevel = 5;
constexpr std::uint64_t goldPerLevel = 3; // a night brings about as much as half an hour of play
constexpr float leeway = 1; // metres that a hero can move before his rest ends

struct Rest {
  bool isOn = false;
  vector2 spot;
  double sinceReward = 0;
};

void SetRest(WorldService& world, WorldClient& client, bool on) {
  client.Of<Rest>() = {on, client.player->location.position};
  Receive_HeroRest state(SM_HERO_RESTGAME_INFO);
  state.bisRest = on;
  world.Send(client, state);
}

void AskToRest(WorldService& world, WorldClient& client, Place& place, const Request_HeroRest& request) {
  if (!place.Scene().restFunction) return world.Refuse(client, request, Refusal::NotHere);
  SetRest(world, client, request.bisRest);
}

void RewardRest(WorldService& world, WorldClient& client) {
  Hero& hero = client.player->Leader();
  const int level = hero.Level();
  Receive_Hero_RestGame_Reward reward(SM_HERO_RESTGAME_REWARD);
  reward.nExp = expPerLevel * level;
  reward.nGold = hero.Earn(goldPerLevel * level, reward.nExp);
  if (hero.Level() > level) {
    Receive_Hero_Levelup levelUp(LOBBY_SM_HERO_LEVELUP);
    levelUp.objectID = client.player->location.objectId;
    world.Send(client, levelUp);
    SendLevelGains(world, client);
  }
  world.Send(client, reward);
}

void KeepResting(WorldService& world, WorldClient& client, double seconds) {
  Rest& rest = client.Of<Rest>();
  if (!rest.isOn || !client.place) return;
  if (Distance(rest.spot, client.player->location.position) > leeway) return SetRest(world, client, false);
  rest.sinceReward += seconds;
  if (rest.sinceReward < rewardInterval) return;
  rest.sinceReward = 0;
  RewardRest(world, client);
}

const WorldFeature rest([](WorldService& world) {
  world.On(CM_HERO_RESTGAME, AskToRest);
  world.OnUpdate(KeepResting);
});

} // namespace

} // namespace practice
