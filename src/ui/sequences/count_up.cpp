/*
 * Counts up to a number digit by digit, ones first: 23 shows 1, 2, 3, 13 and 23.
 */
#include "ui/sequences/count_up.h"

Routine CountUp(int number, std::function<void(int reached)> show) {
  constexpr double stepSeconds = 0.05;
  int reached = 0;
  // `place` has 64 bits because a ten-digit number takes it to 10,000,000,000 before the loop
  // ends.
  for (std::int64_t place = 1; reached < number; place *= 10) {
    for (std::int64_t digit = number / place % 10; digit > 0; --digit) {
      reached += static_cast<int>(place);
      show(reached);
      co_await Seconds(stepSeconds);
    }
  }
}
