#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/date.h"
#include "engine/scene/kind.h"

class Label;

// Stores the server's time for the whole client, and shows it as a clock.
class UI_ServerTime : public Component {
 public:
  static void Describe(Kind<UI_ServerTime>& kind);
  void OnCreate() override;
  void OnEnable() override { StartRoutine(RefreshTime()); }
  void OnDisable() override { StopAllRoutines(); }

  // Sets the server's time and its offset from universal time, in seconds. If the time stamp is 0, uses the
  // device's time.
  static void SetServerTime(std::int64_t serverGmtOffset, std::uint64_t serverUtcTimeStamp);
  // The present time in the server's time zone, and in universal time.
  static DateTime ServerNow();
  static DateTime UniversalNow();
  static DateTime ServerTheday(DateTime theDateTime); // start of that day
  static DateTime ServerToday() { return ServerTheday(ServerNow()); }
  static DateTime ConvertUtcTimeToServerLocalTime(DateTime utcTime);
  // Returns by how much the server's time zone is ahead of universal time, if the server has sent that.
  static std::optional<std::chrono::seconds> AheadOfUniversal();
  // Adds "Server time" to hours of the server, unless the device is in the same time zone.
  static std::string WithZone(const std::string& hours);

 private:
  Routine RefreshTime();

  static inline std::chrono::seconds gmtOffset{0};
  static inline std::optional<DateTime> utcDateTime; // as last sent by the server
  static inline double receiveSeverTime = 0; // TimeWithSleep() when `utcDateTime` was received

  Ref<Label> timeLabel, descLabel;
};
