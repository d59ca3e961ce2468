#pragma once
#include <cstdint>

#include "player/items/shared_item.h"

// What decides a hero's fights, in whole numbers as the windows show them.
struct HeroFigures {
  std::int64_t attack = 0, health = 0, defence = 0, power = 0;

  bool operator==(const HeroFigures&) const = default;
};

// The player's hero before and after a step, both times in the best equipment that he owns.
struct StepPreview {
  // Returns true if the hero loses power, or deals less damage until he falls. Ignores a loss that nobody
  // would notice.
  bool IsWeaker() const;

  HeroFigures now, later;
};

// Previews a step that uses up some equipment, and gives or changes other pieces. A changed piece has the
// same unique id as the stored one.
StepPreview PreviewStep(const SharedItems& lost, const SharedItems& gained);
