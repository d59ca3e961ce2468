#pragma once
#include <array>
#include <cstdint>
#include <set>
#include <vector>

#include "practice/memory/state_codec.h"
#include "protocol/hero/hero_records.h"

struct TableDataSkillLevelUp;

namespace practice {

struct Hero;

// A hero's skills. He has all skills of his class from the start; the client shows those above his level as
// locked.
struct Skills {
  using Buttons = std::array<std::uint32_t, 5>; // ids of the skills on the buttons; 0: empty button

  const Buttons& Chosen() const { return sets[chosenSet]; }
  CSPACKET_SKILLINFO* Find(std::uint32_t id); // null if the hero doesn't have that skill
  // True if a skill contains that book, which then has to stay in the bag.
  bool HoldsBook(std::uint64_t id) const;
  // Returns true if another skill has to be trained first.
  bool IsHeldBack(const CSPACKET_SKILLINFO& skill);
  // Returns the row with the price of the next level, or null if the skill can't rise any more.
  const TableDataSkillLevelUp* NextLevel(const CSPACKET_SKILLINFO& skill) const;
  // Raises the skill by a level. After its last level, it becomes the skill of the next grade.
  void Raise(CSPACKET_SKILLINFO& skill);
  // Replaces a skill by the one with the given id, also on the buttons.
  void Become(CSPACKET_SKILLINFO& skill, std::uint32_t id);
  // Returns the points spent on levels of skills and runes.
  std::uint32_t SpentPoints() const;

  void Layout(StateCodec& io);

  std::vector<CSPACKET_SKILLINFO> known;
  std::array<Buttons, 5> sets{};
  std::uint8_t chosenSet = 0;
  // Skills that the player has removed from a button; they aren't put back automatically.
  std::set<std::uint32_t> takenOff;
  std::uint32_t boughtPoints = 0;
};

// Returns the skills of a new hero at their first level. Those that he can use are on the buttons.
Skills FirstSkills(const Hero& hero);
// Returns true if the hero's level and job step are high enough to use the skill.
bool HasOpened(const Hero& hero, const CSPACKET_SKILLINFO& skill);
// Returns true if the hero's level and job step are high enough to put the skill on a button.
bool IsForButtons(const Hero& hero, const CSPACKET_SKILLINFO& skill);
// Puts newly opened skills on empty buttons. Returns true if there were any.
bool FillButtons(const Hero& hero, Skills& skills);

} // namespace practice
