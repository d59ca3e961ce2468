#pragma once
#include <string>

#include "engine/base/format.h"

// "03:07".
template <class Number>
std::string MinutesAndSeconds(Number seconds) {
  return fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
}

// "26:03:07".
template <class Number>
std::string HoursToSeconds(Number seconds) {
  return fmt::format("{:02}:{}", seconds / 3600, MinutesAndSeconds(seconds % 3600));
}
