/*
 * Gives rewards for watching adverts, at most once in the period that the reward's table row sets.
 * Watching and claiming are separate requests: CountWatch only counts towards the row's quest,
 * while RewardAd gives the items and stores the time. That saved time is what IsHad checks and
 * what SendAdRewards reports to the client.
 */
#include "practice/player/tables.h"
#include "practice/shop/shop.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/quests/missions.h"
#include "practice/world/trade.h"
#include "protocol/account/adverts_and_coupons.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/event_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataMarketingReward> rewards("Kestrix/Marketing_Reward");

struct AdRewards {
  static constexpr std::string_view savedAs = "ad rewards";
  void Layout(StateCodec& io) { io(times); }

  std::map<std::uint32_t, std::uint64_t> times; // seconds since 1970, by row
};

// Returns true if the player has had the reward in its present period, as the client calculates that.
bool IsHad(const WorldService& world, const TableDataMarketingReward& reward, std::uint64_t last) {
  constexpr int week = 7;
  const auto today = world.Today();
  // The difference of weekdays is 0 to 6 days, so a weekly period begins on Monday at midnight: on
  // a Wednesday it goes back 2 days, on a Sunday 6.
  const DateTime begin = reward.resetDay == week
                             ? DateTime(today - (std::chrono::weekday(today) - std::chrono::Monday))
                             : DateTime(today) + std::chrono::seconds(reward.resetSeconds);
  // Turns the saved seconds into the world's own time by going back from now by the reward's age.
  // A time of 0, for a reward never taken, lands in 1970 and so before the period.
  return world.Now() - std::chrono::seconds(world.SecondsSince1970() - last) >= begin;
}

void RewardAd(WorldService& world, WorldClient& client, const RequestAdReward& request) {
  const auto* reward = rewards->GetData(static_cast<std::int32_t>(request.nAdvertisementRewardID));
  if (!reward) return world.Refuse(client, request, Refusal::NotOwned);
  // Creates a time of 0 for a first claim. The row is checked beforehand, so unknown ids leave no
  // entry.
  std::uint64_t& last = client.player->Of<AdRewards>().times[request.nAdvertisementRewardID];
  if (IsHad(world, *reward, last)) return world.Refuse(client, request, Refusal::NotAgainToday);
  Give(world, client, {ItemAmount(reward->itemTableID, reward->itemCount)});
  ReceiveAdReward answer(SM_ADVERTISEMENT_REWARD);
  answer.nAdvertisementRewardID = request.nAdvertisementRewardID;
  // Writes through the reference into the saved times, so the client and the next check get the
  // same moment.
  answer.nRewardTime = last = MomentOfToday(world);
  world.Send(client, answer);
}

void CountWatch(WorldService& world, WorldClient& client, const RequestAdWatch& request) {
  const auto* reward = rewards->GetData(static_cast<std::int32_t>(request.nAdvertisementRewardID));
  if (reward) CountAd(world, *client.player, reward->questID);
}

const WorldFeature ads([](WorldService& world) {
  world.On(CM_ADVERTISEMENT_REWARD, RewardAd);
  world.On(CM_ADVERTISEMENT_WATCH, CountWatch);
});

} // namespace

void SendAdRewards(WorldService& world, WorldClient& client) {
  ReceiveAdRewardList list(SM_ADVERTISEMENT_REWARD_LIST);
  // Taken by reference, so a lowered time is also kept, not only sent.
  for (auto& [id, time] : client.player->Of<AdRewards>().times) {
    time = std::min(time, MomentOfToday(world)); // in case the clock was wrong before
    list.listAdvertisementInfo.push_back({id, time});
  }
  world.Send(client, list);
}

} // namespace practice
