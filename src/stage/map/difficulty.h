#pragma once
#include <algorithm>
#include <cstdint>
#include <string_view>

// A tab of the stage map. In the rows of stages, the same difficulties are counted from 1.
enum class Difficulty : std::int32_t { EASY, HARD, VERY_HARD, HELL, MAX };

// Returns how hard a stage is for a hero: 0 for easy, 1 for fair and 2 for hard. Levels up to a fifth above
// or below the advised one are fair, but at most three levels below. A hero further below loses much more
// health, because monsters do more damage the further their level is above his.
constexpr int HardnessFor(int heroLevel, int advisedLevel) {
  constexpr int mostBelow = 3;
  const int margin = advisedLevel / 5;
  if (heroLevel > advisedLevel + margin) return 0;
  return heroLevel < advisedLevel - std::min(margin, mostBelow) ? 2 : 1;
}

// Keys of the texts for what `HardnessFor` returns.
inline constexpr std::string_view hardnessTexts[] = {"IDS_Difficult_Easy", "IDS_Difficult_Normal",
                                                     "IDS_Difficult_Hard"};
