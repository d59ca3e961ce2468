#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "protocol/hero/hero_records.h"

namespace practice {

struct Hero;

// A hero knows all skills of the class from the start; the client shows those above its level as locked.
struct Skills {
  using Buttons = std::array<std::uint32_t, 5>; // skill ids, 0 where a button is empty

  const Buttons& Chosen() const { return sets[chosenSet]; }

  std::vector<CSPACKET_SKILLINFO> known;
  std::array<Buttons, 5> sets{};
  std::uint8_t chosenSet = 0;
  std::uint32_t spentPoints = 0;
  std::uint32_t boughtPoints = 0;
};

// At their first level, with all that the hero can use on the buttons.
Skills FirstSkills(const Hero& hero);
// Puts what the hero's level has opened on free buttons. True when there was something.
bool FillButtons(const Hero& hero, Skills& skills);

} // namespace practice
