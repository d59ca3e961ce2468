#pragma once
#include <cstdint>
#include <string>

// The signed-in account.
struct RES_INIT {
  std::string NickName;
  std::int32_t LeaderCharater = 0;
  std::int32_t tutorialPlay = 0; // 1 once the first tutorial is over
  bool firstLogin = false; // the first of the day
  std::uint16_t attendNormal = 0;
  std::uint16_t attendContinue = 0;
};
