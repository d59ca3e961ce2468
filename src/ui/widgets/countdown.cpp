/*
 * Measures time by the server's clock. LeftUntil rounds up, so 0.2 seconds still count as 1, and
 * the total is 0 only when the moment has come. Deadlines and Countdown both rely on that.
 */
#include "ui/widgets/countdown.h"

#include <algorithm>
#include <cmath>

#include "core/helpers/dates.h"
#include "core/helpers/ui_server_time.h"
#include "engine/widgets/label.h"
#include "ui/widgets/clock_text.h"

COMPONENT(Countdown);

using namespace std::chrono;

// 93784 seconds are 1 day, 2 hours, 3 minutes and 4 seconds.
TimeLeft::TimeLeft(std::int64_t of) : total(std::max<std::int64_t>(of, 0)) {
  days = total / 86400;
  hours = static_cast<int>(total / 3600 % 24);
  minutes = static_cast<int>(total / 60 % 60);
  seconds = static_cast<int>(total % 60);
}

DateTime ServerTimeIn(double seconds) {
  // About a hundred years, because a wrong value from the server could overflow.
  constexpr double mostSeconds = 3e9;
  // fmin and fmax ignore a NaN, so it becomes the upper limit.
  const double held = std::fmax(-mostSeconds, std::fmin(seconds, mostSeconds));
  return UI_ServerTime::ServerNow() + round<milliseconds>(duration<double>(held));
}

TimeLeft LeftUntil(DateTime serverTime) {
  return TimeLeft(ceil<std::chrono::seconds>(serverTime - UI_ServerTime::ServerNow()).count());
}

TimeLeft PassedSince(std::uint64_t seconds) {
  const auto now = static_cast<std::uint64_t>(CommonMethod::GetUtcTimeStamp());
  // The subtraction is unsigned and would wrap for a moment in the future. This gives 0 instead.
  return TimeLeft(static_cast<std::int64_t>(now - std::min(seconds, now)));
}

void Deadlines::Set(std::vector<DateTime> serverTimes) {
  moments = std::move(serverTimes);
  // Called only to remove the passed moments.
  HasPassedOne();
}

bool Deadlines::HasPassedOne() {
  return std::erase_if(moments, [](DateTime moment) { return LeftUntil(moment).total == 0; }) > 0;
}

void Countdown::RunTo(DateTime serverTime, std::function<void()> over) {
  end = serverTime;
  // No total is -1, so the text is written at once.
  shown = -1;
  whenOver = std::move(over);
  OnFrame();
}

void Countdown::OnFrame() {
  if (!end) return;
  const TimeLeft left = LeftUntil(*end);
  if (left.total == shown) return;
  shown = left.total;
  if (const auto label = Object().Get<Label>())
    label->SetText(text ? text(left) : HoursToSeconds(left.total));
  if (left.total > 0) return;
  // Both members are cleared before the call, so `over` can start a new countdown with RunTo.
  end.reset();
  if (const auto over = std::exchange(whenOver, nullptr)) over();
}
