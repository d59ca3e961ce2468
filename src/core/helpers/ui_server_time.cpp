/*
 * Derives the server's present time from one time stamp and the time that has passed since.
 * SetServerTime stores the stamp, the offset and the moment of receipt in static fields, so the
 * other static functions work without a clock on screen. Until it is called, they fall back on the
 * device's time. The component itself only shows ServerNow while it is enabled.
 */
#include "core/helpers/ui_server_time.h"

#include <fmt/format.h>

#include "core/helpers/dates.h"
#include "engine/base/frame_clock.h"
#include "engine/widgets/label.h"
#include "tables/local_text.h"

COMPONENT(UI_ServerTime);

void UI_ServerTime::Describe(Kind<UI_ServerTime>& kind) {
  kind.Widget("Frame/TimeLabel", &UI_ServerTime::timeLabel);
  kind.Widget("Frame/DescLabel", &UI_ServerTime::descLabel);
}

void UI_ServerTime::OnCreate() {
  descLabel->SetText(Text("IDS_Kestrix_ServerTime"));
}

Routine UI_ServerTime::RefreshTime() {
  while (true) {
    timeLabel->SetText(Format("{0:yyyy-MM-dd HH:mm:ss}", ServerNow()));
    // Each pass reads the time anew, so late wake-ups don't add up. The loop ends only when
    // OnDisable stops the routine.
    co_await Seconds(1);
  }
}

void UI_ServerTime::SetServerTime(std::int64_t serverGmtOffset, std::uint64_t serverUtcTimeStamp) {
  utcDateTime = serverUtcTimeStamp != 0 ? CommonMethod::ConvertTimeStampToDateTime(serverUtcTimeStamp)
                                        : ::UniversalNow();
  gmtOffset = std::chrono::seconds(static_cast<std::int32_t>(serverGmtOffset));
  // Has to be taken together with `utcDateTime`, because UniversalNow adds the time since this
  // moment to it.
  receiveSeverTime = TimeWithSleep();
}

DateTime UI_ServerTime::ServerNow() {
  return utcDateTime ? ConvertUtcTimeToServerLocalTime(UniversalNow()) : LocalNow();
}

// The server's clock continues while the game is paused or slowed, and while the computer sleeps.
DateTime UI_ServerTime::UniversalNow() {
  if (!utcDateTime) return ::UniversalNow();
  // If 12:00:00 was received at 100 and TimeWithSleep() is now 160.5, the result is 12:01:00.500.
  const std::chrono::duration<double> since(TimeWithSleep() - receiveSeverTime);
  return *utcDateTime + std::chrono::round<std::chrono::milliseconds>(since);
}

DateTime UI_ServerTime::ServerTheday(DateTime theDateTime) {
  using namespace std::chrono;
  // Keeps the fraction of the second: 13:45:10.250 becomes 00:00:00.250.
  return floor<days>(theDateTime) + (theDateTime - floor<seconds>(theDateTime));
}

DateTime UI_ServerTime::ConvertUtcTimeToServerLocalTime(DateTime utcTime) {
  return utcTime + gmtOffset;
}

std::optional<std::chrono::seconds> UI_ServerTime::AheadOfUniversal() {
  return utcDateTime ? std::optional(gmtOffset) : std::nullopt;
}

std::string UI_ServerTime::WithZone(const std::string& hours) {
  const DateTime now = UniversalNow();
  // Both conversions use the same `now`; two readings of the clock could differ by milliseconds
  // and make equal zones look different.
  const bool isSame = !utcDateTime || ToLocal(now) == ConvertUtcTimeToServerLocalTime(now);
  return isSame ? hours : fmt::format("{} ({})", hours, Text("IDS_Kestrix_ServerTime"));
}
