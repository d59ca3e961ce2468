// Records for features that don't exist yet. This file makes sure that they compile.
#include "core/helpers/multi_sorted_dictionary.h"
#include "gear/hero/hero_info_entries.h"
#include "gear/upgrade/level_up_info.h"

namespace {

// Equals() looks at nothing but the record's own id: a different skilllevel still counts as the
// same skill, and a null argument gives false.
TEST(HeroInfoEntries, AreTheSameByTheirOwnIdAlone) {
  stSkillInfo skill, otherSkill;
  skill.skill_id = otherSkill.skill_id = 3106;
  otherSkill.skilllevel = 9;
  EXPECT_TRUE(skill.Equals(&otherSkill));
  otherSkill.skill_id = 3107;
  EXPECT_FALSE(skill.Equals(&otherSkill));
  EXPECT_FALSE(skill.Equals(nullptr));

  // The differing skill_id must not matter to a rune, whose own id is rune_id.
  stRuneInfo rune, otherRune;
  rune.rune_id = otherRune.rune_id = 4;
  otherRune.skill_id = 3106;
  EXPECT_TRUE(rune.Equals(&otherRune));
  otherRune.rune_id = 5;
  EXPECT_FALSE(rune.Equals(&otherRune));
  EXPECT_FALSE(rune.Equals(nullptr));
}

// Key 2 sorts before key 1 because of std::greater, while its values stay as pushed, 'b' before
// 'a'.
TEST(MultiSortedDictionary, KeepsEveryValueOfAKeyInTheOrderAsked) {
  MultiSortedDictionary<int, char, std::greater<>> sorted;
  sorted[1].push_back('c');
  sorted[2].push_back('b');
  sorted[2].push_back('a');
  EXPECT_EQ(sorted.begin()->second, (std::vector{'b', 'a'}));
}

} // namespace
