/*
 * Holds the outcome of one stage as plain values, with zeros and "not cleared" as defaults; the
 * shorter constructor leaves grade and time at 0.
 */
#pragma once
#include <cstdint>

// The player's result in a stage.
struct StageInfo {
  StageInfo() = default;
  StageInfo(std::int32_t id, std::int32_t score, bool isclear) : ID(id), Score(score), IsClear(isclear) {}
  StageInfo(std::int32_t id, std::int32_t score, std::int32_t clearGrade, std::int32_t clearTime,
            bool isclear)
      : ID(id), Score(score), ClearGrade(clearGrade), ClearTime(clearTime), IsClear(isclear) {}

  std::int32_t ID = 0, Score = 0, ClearGrade = 0, ClearTime = 0;
  bool IsClear = false;
};
