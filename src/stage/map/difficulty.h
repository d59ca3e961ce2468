#pragma once
#include <cstdint>
#include <string_view>

// A tab of the stage map. In the rows of stages, the same difficulties are counted from 1.
enum class Difficulty : std::int32_t { EASY, HARD, VERY_HARD, HELL, MAX };

// Returns how hard a stage is for a hero: 0 for easy, 1 for fair and 2 for hard. Levels up to a fifth above
// or below the advised one are fair.
constexpr int HardnessFor(int heroLevel, int advisedLevel) {
  const int margin = advisedLevel / 5;
  if (heroLevel > advisedLevel + margin) return 0;
  return heroLevel < advisedLevel - margin ? 2 : 1;
}

// Same for a trial, but exactly a fifth below its level is hard.
constexpr int HardnessOfTrial(std::int64_t heroLevel, std::int64_t trialLevel) {
  if (5 * heroLevel > 6 * trialLevel) return 0;
  return 5 * heroLevel > 4 * trialLevel ? 1 : 2;
}

// Keys of the texts for these grades.
inline constexpr std::string_view hardnessTexts[] = {"IDS_Difficult_Easy", "IDS_Difficult_Normal",
                                                     "IDS_Difficult_Hard"};
