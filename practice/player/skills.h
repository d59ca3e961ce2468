#pragma once
#include <array>
#include <cstdint>
#include <set>
#include <vector>

#include "practice/memory/state_codec.h"
#include "protocol/hero/hero_records.h"

namespace practice {

struct Hero;

// A hero knows all skills of the class from the start; the client shows those above its level as locked.
struct Skills {
  using Buttons = std::array<std::uint32_t, 5>; // skill ids, 0 where a button is empty

  const Buttons& Chosen() const { return sets[chosenSet]; }
  CSPACKET_SKILLINFO* Find(std::uint32_t id); // null for one that isn't known
  bool HoldsBook(std::uint64_t id) const; // no book may leave the bag while a skill holds it
  // In its place on the buttons, too.
  void Become(CSPACKET_SKILLINFO& skill, std::uint32_t id);
  // What levels of skills and runes have taken.
  std::uint32_t SpentPoints() const;

  void Layout(StateCodec& io);

  std::vector<CSPACKET_SKILLINFO> known;
  std::array<Buttons, 5> sets{};
  std::uint8_t chosenSet = 0;
  std::set<std::uint32_t> takenOff; // by the player: they don't come back to a free button by themselves
  std::uint32_t boughtPoints = 0;
};

// At their first level, with all that the hero can use on the buttons.
Skills FirstSkills(const Hero& hero);
// Whether level and advancement have opened a skill for the buttons.
bool IsForButtons(const Hero& hero, const CSPACKET_SKILLINFO& skill);
// Puts what has been opened on free buttons. True when there was something.
bool FillButtons(const Hero& hero, Skills& skills);

} // namespace practice
