#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/base/date.h"
#include "engine/scene/kind.h"

class Label;

// Time left until a moment of the server's clock. If a message contains seconds, convert them with
// `ServerTimeIn` and store the moment: the seconds themselves are soon outdated.
struct TimeLeft {
  explicit TimeLeft(std::int64_t seconds);

  std::int64_t total = 0; // never below 0, like the other fields
  std::int64_t days = 0;
  int hours = 0, minutes = 0, seconds = 0; // the rest after the days
  std::int64_t AllHours() const { return days * 24 + hours; } // 1 day and 2 hours are 26
};
DateTime ServerTimeIn(double seconds);
TimeLeft LeftUntil(DateTime serverTime);
TimeLeft PassedSince(std::uint64_t seconds); // time since that moment, given in seconds since 1970

// Moments of the server's clock at which a window's data changes without a message, such as the end of a
// siege or an event. Windows check them in `OnFrame`, and then read their data again.
class Deadlines {
 public:
  void Set(std::vector<DateTime> serverTimes); // leaves out moments that have passed
  bool HasPassedOne(); // returns true only once for each moment

 private:
  std::vector<DateTime> moments;
};

// Shows a countdown in the label on its object: "26:00:07", or what `text` returns.
class Countdown : public Component {
 public:
  static void Describe(Kind<Countdown>&) {}
  void OnFrame() override;

  // `over` runs once: when the time is up, or if the label is hidden then, when it is shown again. For
  // something that has to happen in any case, check the clock instead.
  void RunTo(DateTime serverTime, std::function<void()> over = {});
  void Stop() { end.reset(); }

  std::function<std::string(const TimeLeft& left)> text;

 private:
  std::optional<DateTime> end;
  std::int64_t shown = -1;
  std::function<void()> whenOver;
};
