#pragma once
#include <functional>
#include <string>

#include "engine/base/date.h"
#include "engine/scene/kind.h"

class Label;

// What is left until a moment of the server's clock. Messages that name seconds begin with `ServerTimeIn`,
// and keep the moment, not the seconds: those are wrong as soon as time goes on.
struct TimeLeft {
  explicit TimeLeft(std::int64_t seconds);

  std::int64_t total = 0; // never below 0, as are all of these
  std::int64_t days = 0;
  int hours = 0, minutes = 0, seconds = 0; // beside the days
  std::int64_t AllHours() const { return days * 24 + hours; } // 26 hours are 26
};
DateTime ServerTimeIn(double seconds);
TimeLeft LeftUntil(DateTime serverTime);
TimeLeft PassedSince(std::uint64_t seconds); // after the beginning of 1970

// Counts down in the label on its object: "26:00:07", or as `text` words it.
class Countdown : public Component {
 public:
  static void Describe(Kind<Countdown>&) {}
  void OnFrame() override;

  // `over` runs once: when the time is up, or as soon as the label is seen after that. What must happen
  // unseen too asks the clock.
  void RunTo(DateTime serverTime, std::function<void()> over = {});
  void Stop() { end.reset(); }

  std::function<std::string(const TimeLeft& left)> text;

 private:
  std::optional<DateTime> end;
  std::int64_t shown = -1;
  std::function<void()> whenOver;
};
