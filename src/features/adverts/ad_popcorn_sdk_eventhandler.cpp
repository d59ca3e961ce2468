// Handles SM_ADVERTISEMENT_REWARD_LIST and SM_ADVERTISEMENT_REWARD, in town and field.
#include "features/adverts/ad_popcorn_sdk_eventhandler.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "core/events/loading.h"
#include "core/helpers/dates.h"
#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/ui_server_time.h"
#include "engine/base/game_time.h"
#include "engine/scene/kind.h"
#include "features/adverts/ad_missions.h"
#include "net/ask_once.h"
#include "net/packet_handlers.h"
#include "net/when_reconnected.h"
#include "player/new_day.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"

COMPONENT(AdPopcornSdkEventhandler);

namespace {

constexpr std::string_view ownTitle = "AdPopcornSdkEventhandler";
// Events above this number go through CompleteWatchAD and start the cool time; event 10 itself
// still does neither.
constexpr int lastEventWithoutQuests = 10;

const auto& Rewards() {
  return TableManager::instance->tableDataMarketingReward;
}

void ShowLog(std::string_view title, std::string_view message) {
  LogMgr::Log(LogEnum::AdPopcornSdk, "[AdPopcornSdk] title: {}, message: {}", title, message);
}

// Logs the reason, and tells the player in plain words that the advertisement doesn't come.
void ShowError(std::string_view title, std::string_view message) {
  ShowLog(title, message);
  ShowAlert(Text("IDS_Ad_Failed"));
}

// Updates the windows that show which advertisements were watched.
void Refresh() {
  PostCommonEvent(CommonEvent::RefreshAdPopcorn);
}
const DailyData watched(Refresh);

// An id without a row gets the plain request too, because CompleteWatchAD would return without
// sending anything.
void ClaimReward(int ad) {
  const auto* row = Rewards().GetData(ad);
  if (row && row->eventID > lastEventWithoutQuests) return CompleteWatchAD(ad);
  RequestAdReward request(WorldMap_CM_Protocol::CM_ADVERTISEMENT_REWARD);
  request.nAdvertisementRewardID = ad;
  AskOnce(request, NoCallbacks());
}

// Shows the loading display for at most five seconds, so that it doesn't stay if no callback of
// the video service comes. Stopping the routine during the wait skips the last line, so whoever
// stops it must close the display or start a new lock.
Routine UpdateRewardLock() {
  CommonMethod::CreateEventOpenLoading();
  co_await Seconds(5);
  CommonMethod::CreateEventCloseLoading();
}

const PacketFamily ads(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  using enum WorldMap_SM_Protocol;
  handlers.On<ReceiveAdRewardList>({SM_ADVERTISEMENT_REWARD_LIST}, [](const ReceiveAdRewardList& list) {
    if (const auto handler = AdPopcornSdkEventhandler::instance)
      handler->SetAdRewardList(list.listAdvertisementInfo);
  });
  handlers.On<ReceiveAdReward>({SM_ADVERTISEMENT_REWARD}, [](const ReceiveAdReward& reward) {
    if (const auto handler = AdPopcornSdkEventhandler::instance)
      handler->AddAdInfo(reward.nAdvertisementRewardID, reward.nRewardTime);
  });
});

} // namespace

void AdPopcornSdkEventhandler::Describe(Kind<AdPopcornSdkEventhandler>& kind) {
  kind.Member("placements", &AdPopcornSdkEventhandler::placements);
  kind.Operation("ShowAd", &AdPopcornSdkEventhandler::ShowAd);
}

void AdPopcornSdkEventhandler::OnCreate() {
  // If the object can't become the lasting instance, it is destroyed before Init, so rewardVideo
  // gets no pointer to it.
  if (!BecomeLastingInstance(*this, instance)) return Object().Destroy();
  Init();
}

void AdPopcornSdkEventhandler::Init() {
  ThisHost().rewardVideo->Initialise(this);
}

void AdPopcornSdkEventhandler::SetUserID(const std::string& userID) {
  ThisHost().rewardVideo->SetUser(userID);
}

// Only starts the loading of a video. OnRewardVideoAdLoaded then shows it, and
// OnRewardVideoPlayCompleted claims the reward for the id remembered in rewardAdID. CancelShowAd
// ends the attempt in the failure callbacks as well as after the playback.
void AdPopcornSdkEventhandler::ShowAd(int adID) {
  LogMgr::Log(LogEnum::QuickSDK, "ShowAd {}", adID);
  const AdPopcornEvent event = GetAdPopcornEvent(adID);
  // The placement is set only when the event changes. An id without a row gives None and keeps the
  // placement that was set before.
  if (event != AdPopcornEvent::None && event != adPopcornEvent) {
    adPopcornEvent = event;
    const std::string placement = GetPlacementID(event);
    ThisHost().rewardVideo->SetPlacement(placement);
    ShowLog("ShowAd", fmt::format("adID : {0}, palcementID : {1}, adPopcornEvent : {2}", adID, placement,
                                  NameOf(event)));
  }
  rewardAdID = adID;
  // The lock of an earlier call has to end first, or its close event would remove the new loading
  // display too early.
  rewardLock.Stop();
  rewardLock = StartRoutine(UpdateRewardLock());
  ThisHost().rewardVideo->Load();
}

void AdPopcornSdkEventhandler::CancelShowAd() {
  rewardLock.Stop();
  CommonMethod::CreateEventCloseLoading();
  rewardAdID = noAd;
}

AdPopcornSdkEventhandler::AdPopcornEvent AdPopcornSdkEventhandler::GetAdPopcornEvent(int adID) {
  const auto* row = Rewards().GetData(adID);
  return row ? AdPopcornEvent{row->eventID} : AdPopcornEvent::None;
}

std::string AdPopcornSdkEventhandler::GetPlacementID(AdPopcornEvent event) const {
  using enum AdPopcornEvent;
  // Maps events to positions in `placements`, and some events share one: RepeatMission and
  // Connection both use position 1. If only three placements are configured, WeeklyMission's
  // position 3 gives an empty string instead of a read past the end.
  static const std::map<AdPopcornEvent, std::size_t> places{
      {DailyReset, 0},          {RepeatMission, 1}, {Connection, 1},       {DailyMission, 2},
      {SevenDaysAttendance, 2}, {WeeklyMission, 3}, {AttendancePackage, 3}};
  const auto place = places.find(event);
  return place != places.end() && place->second < placements.size() ? placements[place->second] : "";
}

const TableDataMarketingReward* AdPopcornSdkEventhandler::GetTableDataMarketingReward(int eventID,
                                                                                      int index) {
  // Event and index aren't the table's key, so this tries the ids from 0 up to and including the
  // count. The lowest id wins if several rows match.
  for (int id = 0; id <= Rewards().GetCount(); ++id) {
    if (const auto* row = Rewards().GetData(id); row && row->eventID == eventID && row->index == index)
      return row;
  }
  return nullptr;
}

void AdPopcornSdkEventhandler::SetAdRewardList(std::vector<CPACKET_ADVERTISEMENT_INFO> adRewardList) {
  receivedAdRewardList = std::move(adRewardList);
  Refresh();
}

void AdPopcornSdkEventhandler::AddAdInfo(std::uint32_t adID, std::uint64_t rewardTime) {
  // Removes the old entry first, because GetAdRewardTime takes the first match and would otherwise
  // keep returning the old time.
  std::erase_if(receivedAdRewardList, [adID](const auto& had) { return had.nAdvertisementID == adID; });
  receivedAdRewardList.push_back({adID, rewardTime});
  WatchRepeatAD(adID);
}

void AdPopcornSdkEventhandler::WatchRepeatAD(std::uint32_t adID) {
  const auto* row = Rewards().GetData(static_cast<std::int32_t>(adID));
  if (!row) return;
  // A cool time that is still running isn't extended by another advertisement; a new one starts
  // only after it has reached 0.
  if (row->eventID > lastEventWithoutQuests && GetCoolTime() <= 0) coolUntil = Time().time + ADMAXCOOLTIME;
  Refresh();
}

float AdPopcornSdkEventhandler::GetCoolTime() const {
  // Never negative: if coolUntil is 130, the result is 30 at time 100 and 0 at time 140.
  return static_cast<float>(std::max(coolUntil - Time().time, 0.0));
}

std::uint64_t AdPopcornSdkEventhandler::GetAdRewardTime(int adID) const {
  const auto had = std::ranges::find(receivedAdRewardList, static_cast<std::uint32_t>(adID),
                                     &CPACKET_ADVERTISEMENT_INFO::nAdvertisementID);
  // 0 stands for no reward received, and IsRewarded relies on that.
  return had == receivedAdRewardList.end() ? 0 : had->nGetTime;
}

bool AdPopcornSdkEventhandler::IsRewarded(const TableDataMarketingReward& row,
                                          DateTime serverStartDateTime) const {
  const std::uint64_t last = GetAdRewardTime(row.reference_id);
  if (last == 0) return false;
  // A row with resetDay 7 counts from this week's Monday and doesn't use resetSeconds. Other rows
  // count from the given date plus resetSeconds: with 3600, the period starts one hour after that
  // date.
  const DateTime start = row.resetDay == 7
                             ? CommonMethod::GetThisWeekMonday(serverStartDateTime)
                             : DateTime(serverStartDateTime + std::chrono::seconds(row.resetSeconds));
  return IsRewarded(row.reference_id, start, start + std::chrono::days(row.resetDay), last);
}

bool AdPopcornSdkEventhandler::IsRewarded(int adID, DateTime serverStartDateTime, DateTime serverEndDateTime,
                                          std::uint64_t lastRewardTimeSeconds) {
  const DateTime universal = CommonMethod::ConvertTimeStampToDateTime(lastRewardTimeSeconds);
  // The received time is in UTC and the period in the server's local time, so it must be converted
  // before the comparison.
  const DateTime reward = UI_ServerTime::ConvertUtcTimeToServerLocalTime(universal);
  const auto text = [](DateTime date) { return FormatDate(date, "yyyy-MM-dd HH:mm:ss"); };
  ShowLog("IsRewarded",
          fmt::format("adID : {0}, start : {1}, end : {2}, reward : {3}, utcReward : {4}", adID,
                      text(serverStartDateTime), text(serverEndDateTime), text(reward), text(universal)));
  // A reward exactly at the start counts for the period. The end is used only in the log.
  return serverStartDateTime <= reward;
}

void AdPopcornSdkEventhandler::OnInitializationFinished() {
  ShowLog(ownTitle, "OnInitializationFinished");
}

void AdPopcornSdkEventhandler::OnRewardVideoAdLoaded() {
  ShowLog(ownTitle, "OnRewardVideoAdLoaded");
  // This also happens if loading took longer than the lock's five seconds, so the video can start
  // after the loading display has gone.
  ThisHost().rewardVideo->Show();
}

void AdPopcornSdkEventhandler::OnRewardVideoAdLoadFailed(int code, const std::string& message) {
  CancelShowAd();
  ShowError("OnRewardVideoAdLoadFailed", fmt::format("code : {0}, error : {1}", code, message));
}

void AdPopcornSdkEventhandler::OnRewardVideoAdOpened() {
  ShowLog(ownTitle, "OnRewardVideoAdOpened");
}

void AdPopcornSdkEventhandler::OnRewardVideoAdOpenFailed() {
  CancelShowAd();
  ShowError(ownTitle, "OnRewardVideoAdOpenFailed");
}

// Closing the video changes no state. The claim and the cleanup are left to
// OnRewardVideoPlayCompleted.
void AdPopcornSdkEventhandler::OnRewardVideoAdClosed() {
  ShowLog(ownTitle, "OnRewardVideoAdClosed");
}

void AdPopcornSdkEventhandler::OnRewardVideoAdClicked() {
  ShowLog(ownTitle, "OnRewardVideoAdClicked");
}

void AdPopcornSdkEventhandler::OnRewardVideoPlayCompleted(int adNetworkNo, bool completed) {
  ShowLog(ownTitle, "OnRewardVideoPlayCompleted.Start");
  ShowLog(ownTitle, fmt::format("OnRewardVideoPlayCompleted.Param {} {}", adNetworkNo, completed));
  // Copies the id into the lambda, because CancelShowAd resets rewardAdID right afterwards and the
  // claim may wait for the connection. A video that wasn't completed claims nothing but is still
  // cleaned up.
  if (completed && rewardAdID != noAd) WhenReconnected([ad = rewardAdID] { ClaimReward(ad); });
  CancelShowAd();
}
