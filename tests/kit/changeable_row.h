#pragma once
#include <ranges>
#include <utility>
#include <vector>

#include "kit/headless_game.h"

// Returns a row of a shipped table, so that the test can change it. All tests of a process share these rows,
// so the next game restores the row when it begins.
template <class Row>
Row& ChangeableRow(const Row* row) {
  static std::vector<std::pair<Row*, Row>> changed; // with the usual values
  [[maybe_unused]] static const bool isListed = [] {
    HeadlessGame::putBackStatics.push_back([] {
      for (auto& [place, usual] : changed | std::views::reverse) *place = usual;
      changed.clear();
    });
    return true;
  }();
  return *changed.emplace_back(const_cast<Row*>(row), *row).first;
}
