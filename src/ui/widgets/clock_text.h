#pragma once
#include <string>

#include "engine/base/format.h"

// "03:07".
template <class Number>
std::string MinutesAndSeconds(Number seconds) {
  return fmt::format("{:02}:{:02}", seconds / 60, seconds % 60);
}
