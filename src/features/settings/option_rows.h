#pragma once
#include <span>
#include <string_view>
#include <vector>

class GameOption;

// A row of the settings in which the player chooses one of several options.
struct OptionRow {
  enum class Acts { WhenMarked, OnEveryChange, OnClick };

  std::vector<std::string_view> toggles; // toggle buttons; the index of each is the option's value
  int (*shown)(const GameOption&);
  void (*choose)(GameOption&, int value);
  Acts acts = Acts::WhenMarked;
};

std::span<const OptionRow> GameRows();
// Returns all rows except the one for the talisman, which UI_PopupOption handles because it is only saved on
// closing.
std::span<const OptionRow> BattleRows();
