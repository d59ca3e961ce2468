#pragma once
#include <cstdint>
#include <vector>

// What the event board hears of its roulettes, as the value of events under EMK_EVENTBOARD.

struct EventparamRouletteResult {
  std::int32_t rouletteID = 0; // what was won
  std::int64_t mileageValue = 0; // held afterwards
};

struct EventparamRoulette6Result {
  std::int32_t rouletteID = 0;
  std::int64_t mileageValue = 0;
  std::vector<std::uint32_t> lst_items{};
};

struct EventparamFreeRouletteInfo {
  std::int32_t freeRouletteCount = 0, freeRouletteMaxCount = 0;
};

struct EventparamRoulette6Info {
  std::uint32_t groupid = 0;
  std::int32_t freeRouletteCount = 0, freeRouletteMaxCount = 0;
  std::uint64_t nextPlayTime = 0;
  std::uint32_t DailyPlayQty = 0, DailyPlayMax = 0;
  std::uint64_t WorldPlayQty = 0;
};
