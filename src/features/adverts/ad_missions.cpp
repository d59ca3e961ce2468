/*
 * Connects missions to their rows in the marketing reward table and decides whether an
 * advertisement counts as watched. A mission without a row doesn't count, even with the pass. With
 * a row, the buff of the pass is enough; otherwise the SDK handler compares the last reward with
 * the current period, and without a handler the answer is no. CompleteWatchAD starts from the
 * row's id instead and sends the requests.
 */
#include "features/adverts/ad_missions.h"

#include "core/helpers/ui_server_time.h"
#include "features/adverts/ad_popcorn_sdk_eventhandler.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "protocol/account/adverts_and_coupons.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/event_tables.h"
#include "tables/table_manager.h"
#include "world/hero/common_hero.h"
#include "world/messages/receivers.h"

using Ads = AdPopcornSdkEventhandler;

namespace {

constexpr int ADSKIPPASS_ID = 517; // buff that the pass gives

const TableDataMarketingReward* AdOf(const QuestInfo& mission) {
  const auto rows = TableManager::instance->tableDataMarketingReward.GetDatas();
  const auto row = std::ranges::find(rows, mission.QuestID, &TableDataMarketingReward::questID);
  return row == rows.end() ? nullptr : *row;
}

bool IsRewarded(const TableDataMarketingReward& row) {
  return Ads::instance && Ads::instance->IsRewarded(row, UI_ServerTime::ServerToday());
}

template <class Request>
Request About(WorldMap_CM_Protocol id, int adID) {
  Request request(id);
  request.nAdvertisementRewardID = static_cast<std::uint32_t>(adID);
  return request;
}

} // namespace

int GetADTableIdx(const QuestInfo& mission) {
  const auto* row = AdOf(mission);
  return row ? row->reference_id : -1;
}

bool IsActiveAdSkipPass() {
  constexpr std::int32_t noGroup = 0;
  const auto* hero = WorldHero();
  return hero && hero->CheckGroupBuffID(ADSKIPPASS_ID, noGroup);
}

bool IsAdWatched(const QuestInfo& mission) {
  const auto* row = AdOf(mission);
  return row && (IsActiveAdSkipPass() || IsRewarded(*row));
}

// Reports to the server that the player has watched an advertisement. Also requests the reward if he hasn't
// got it in this period.
void CompleteWatchAD(int adID) {
  const auto* row = TableManager::instance->tableDataMarketingReward.GetData(adID);
  if (!row) return;
  // Read once before the requests, so that both decisions below rest on the same state.
  const bool isRewarded = IsRewarded(*row);
  if (!isRewarded)
    AskOnce(About<RequestAdReward>(WorldMap_CM_Protocol::CM_ADVERTISEMENT_REWARD, adID), NoCallbacks());
  SendRequest(About<RequestAdWatch>(WorldMap_CM_Protocol::CM_ADVERTISEMENT_WATCH, adID));
  // Needed only when no reward was requested. Otherwise the server's answer reaches AddAdInfo,
  // which calls WatchRepeatAD itself.
  if (isRewarded && Ads::instance) Ads::instance->WatchRepeatAD(static_cast<std::uint32_t>(adID));
}
