/*
 * Checks matching, replacing and case folding on UTF-8 text, where a letter may take several
 * bytes.
 */
#include "engine/base/pattern.h"

#include "kit/log_lines.h"

TEST(Pattern, KnowsTheLettersOfAllScripts) {
  const Pattern foreign("[^a-zA-Z0-9가-힣_]");
  EXPECT_FALSE(foreign.In("검사_Knight7"));
  EXPECT_TRUE(foreign.In("검사 7"));
  EXPECT_TRUE(foreign.In("剣士"));
  EXPECT_TRUE(Pattern("^\\w{2}$").In("검사"));
  EXPECT_FALSE(Pattern("x").In("\xFF"));
  EXPECT_THROW(Pattern("[a"), std::invalid_argument);
}

TEST(Pattern, ReplacesEveryMatch) {
  EXPECT_EQ(Pattern("\\s+").Replace(" 검 \u3000 사\n", ""), "검사");
  // The stray byte at the end is no valid UTF-8, yet it must come through unchanged. $1 is the
  // matched digit and $$ a plain dollar sign.
  EXPECT_EQ(Pattern("(\\d)").Replace("1,2\xFF", "[$1$$]"), "[1$],[2$]\xFF");
  EXPECT_EQ(Pattern("a").Replace("aa", std::string(200, 'x')), std::string(400, 'x'));
  const LogLines log;
  // Group 7 does not exist, so the text stays as it is and one line is logged.
  EXPECT_EQ(Pattern("a").Replace("a", "$7"), "a");
  EXPECT_EQ(log.lines.size(), 1u);
}

TEST(Pattern, FoldsTheCapitalsOfAllScripts) {
  EXPECT_EQ(FoldCapitals("Sword 검 ÉCLAIR ЖУК ΑΒΓ"), "sword 검 éclair жук αβγ");
}
