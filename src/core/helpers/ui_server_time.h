#pragma once
#include <cstdint>

#include "engine/base/date.h"
#include "engine/scene/kind.h"

class Label;

// Keeps the server's time for the whole client, and shows it as a clock.
class UI_ServerTime : public Component {
 public:
  static void Describe(Kind<UI_ServerTime>& kind);
  void OnCreate() override;
  void OnEnable() override { StartRoutine(RefreshTime()); }
  void OnDisable() override { StopAllRoutines(); }

  // Both in seconds; a stamp of 0 takes the device's time.
  static void SetServerTime(std::int64_t serverGmtOffset, std::uint64_t serverUtcTimeStamp);
  // In the server's time zone, and in universal time.
  static DateTime ServerNow();
  static DateTime UniversalNow();
  static DateTime ServerTheday(DateTime theDateTime); // when that day began
  static DateTime ServerToday() { return ServerTheday(ServerNow()); }
  static DateTime ConvertUtcTimeToServerLocalTime(DateTime utcTime);

 private:
  Routine RefreshTime();

  static inline std::chrono::seconds gmtOffset{0};
  static inline std::optional<DateTime> utcDateTime; // as last told
  static inline double receiveSeverTime = 0; // when that was

  Ref<Label> timeLabel, descLabel;
};
