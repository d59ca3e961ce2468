#pragma once
#include <span>
#include <string_view>
#include <vector>

class GameOption;

// A row of the settings in which the player marks one of several choices.
struct OptionRow {
  enum class Acts { WhenMarked, OnEveryChange, OnClick };

  std::vector<std::string_view> toggles; // each stands for its index
  int (*shown)(const GameOption&);
  void (*choose)(GameOption&, int value);
  Acts acts = Acts::WhenMarked;
};

std::span<const OptionRow> GameRows();
// But for the talisman, which the window keeps for its close button.
std::span<const OptionRow> BattleRows();
