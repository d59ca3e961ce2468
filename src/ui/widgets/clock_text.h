#pragma once
#include <string>

#include "engine/base/format.h"

// Returns minutes and seconds: "03:07" for 187.
template <class Number>
std::string MinutesAndSeconds(Number seconds) {
  return fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
}

// Returns hours, minutes and seconds: "26:03:07".
template <class Number>
std::string HoursToSeconds(Number seconds) {
  return fmt::format("{:02}:{}", seconds / 3600, MinutesAndSeconds(seconds % 3600));
}
