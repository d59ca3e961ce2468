#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/date.h"
#include "engine/base/enum_names.h"
#include "engine/host/host.h"
#include "engine/scene/object.h"
#include "protocol/account/adverts_and_coupons.h"

struct TableDataMarketingReward;

// Shows rewarded advertisements, claims their rewards, and remembers when the player has received them. An
// advertisement's id is that of its row of rewards. There is only one object of this class. It outlives the
// scenes.
class AdPopcornSdkEventhandler : public RewardVideoListener {
 public:
  NAMED_MEMBER_ENUM(AdPopcornEvent, std::int32_t, None = 0, Connection = 1060000001,
                    SevenDaysAttendance = 910000001, DailyReset = 3, AttendancePackage = 100000,
                    RepeatMission = 11, DailyMission = 12, WeeklyMission = 13)

  static inline Ref<AdPopcornSdkEventhandler> instance;
  static constexpr float ADMAXCOOLTIME = 20; // seconds

  static void Describe(Kind<AdPopcornSdkEventhandler>& kind);
  void OnCreate() override;

  void Init();
  static void SetUserID(const std::string& userID);

  void ShowAd(int adID);
  void CancelShowAd();
  static AdPopcornEvent GetAdPopcornEvent(int adID);
  std::string GetPlacementID(AdPopcornEvent event) const;
  static const TableDataMarketingReward* GetTableDataMarketingReward(int eventID, int index);

  // The rewards that the player has received. Times are seconds since 1970.
  void SetAdRewardList(std::vector<CPACKET_ADVERTISEMENT_INFO> adRewardList);
  void AddAdInfo(std::uint32_t adID, std::uint64_t rewardTime);
  void WatchRepeatAD(std::uint32_t adID);
  // Seconds until the next advertisement of a mission can be watched.
  float GetCoolTime() const;
  // Returns 0 if the player has never received that reward.
  std::uint64_t GetAdRewardTime(int adID) const;
  // Returns true if the player has received the reward in its current period, for example this week.
  bool IsRewarded(const TableDataMarketingReward& row, DateTime serverStartDateTime) const;
  static bool IsRewarded(int adID, DateTime serverStartDateTime, DateTime serverEndDateTime,
                         std::uint64_t lastRewardTimeSeconds);

  void OnInitializationFinished() override;
  void OnRewardVideoAdLoaded() override;
  void OnRewardVideoAdLoadFailed(int code, const std::string& message) override;
  void OnRewardVideoAdOpened() override;
  void OnRewardVideoAdOpenFailed() override;
  void OnRewardVideoAdClosed() override;
  void OnRewardVideoPlayCompleted(int adNetworkNo, bool completed) override;
  void OnRewardVideoAdClicked() override;

 private:
  static constexpr int noAd = -1;

  double coolUntil = 0; // game time at which GetCoolTime reaches 0

  std::vector<std::string> placements; // the four placements that the advertising service has issued
  std::vector<CPACKET_ADVERTISEMENT_INFO> receivedAdRewardList;
  int rewardAdID = noAd; // the advertisement that is being shown
  AdPopcornEvent adPopcornEvent = AdPopcornEvent::None; // event whose placement the service has loaded
  RoutineHandle rewardLock;
};
