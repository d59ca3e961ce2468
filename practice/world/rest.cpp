// A hero who rests in the town gains experience and gold until he walks away.
#include "practice/world/hero_load.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/map_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr double rewardInterval = 10;
constexpr std::uint64_t expPerLevel = 5;
constexpr std::uint64_t goldPerLevel = 10;
constexpr float leeway = 1; // metres

struct Rest {
  bool isOn = false;
  vector2 spot;
  double sinceReward = 0;
};

void SetRest(WorldService& world, WorldGuest& guest, bool on) {
  // Replacing the whole state also sets sinceReward back to 0, so a repeated request to rest
  // starts the wait again. The position stored here is the one KeepResting measures from.
  guest.Of<Rest>() = {on, guest.player->placing.position};
  Receive_HeroRest state(SM_HERO_RESTGAME_INFO);
  state.bisRest = on;
  world.Send(guest, state);
}

void AskToRest(WorldService& world, WorldGuest& guest, Place& place, const Request_HeroRest& request) {
  // The place must allow rest for either value of bisRest, so a request to stop is refused there
  // as well.
  if (!place.Scene().restFunction) return world.Refuse(guest, request, Refusal::NotHere);
  SetRest(world, guest, request.bisRest);
}

void RewardRest(WorldService& world, WorldGuest& guest) {
  Hero& hero = guest.player->Leader();
  // Read before Earn, which can raise the level. The reward is counted from this old level, and
  // the comparison below finds the gain. At level 7 the hero gets 35 experience and passes 70 gold
  // to Earn.
  const int level = hero.Level();
  Receive_Hero_RestGame_Reward reward(SM_HERO_RESTGAME_REWARD);
  reward.nExp = expPerLevel * level;
  reward.nGold = hero.Earn(goldPerLevel * level, reward.nExp);
  if (hero.Level() > level) {
    Receive_Hero_Levelup levelUp(LOBBY_SM_HERO_LEVELUP);
    levelUp.objectID = guest.player->placing.objectId;
    world.TellAll(*guest.place, levelUp);
    SendLevelGains(world, guest);
  }
  world.Send(guest, reward);
}

void KeepResting(WorldService& world, WorldGuest& guest, double seconds) {
  Rest& rest = guest.Of<Rest>();
  // RewardRest dereferences guest.place when the hero gains a level, so a guest without a place
  // must not get that far.
  if (!rest.isOn || !guest.place) return;
  if (Distance(rest.spot, guest.player->placing.position) > leeway) return SetRest(world, guest, false);
  rest.sinceReward += seconds;
  if (rest.sinceReward < rewardInterval) return;
  // Time beyond the ten seconds is dropped, so one long update gives a single reward.
  rest.sinceReward = 0;
  RewardRest(world, guest);
}

const WorldFeature rest([](WorldService& world) {
  world.On(CM_HERO_RESTGAME, AskToRest);
  world.OnUpdate(KeepResting);
});

} // namespace

} // namespace practice
