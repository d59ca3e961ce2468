/*
 * Loads the hero info scene without a server and checks that tapping a skill row changes the
 * heading and the rune list, and that the tabs switch what is shown.
 */
#include "gear/hero/hero_info_screen.h"
#include "kit/window_game.h"

namespace {

constexpr std::string_view firstRune = "Runes/List/Grid/HeroInfoRow(Clone)/title",
                           heading = "Runes/LabelSkillName";

} // namespace

TEST_F(HeadlessGame, TheHeroInfoScreenFollowsWhatIsTapped) {
  LoadScene("HeroInfo");
  Frame(5);
  EXPECT_EQ(TextAt(firstRune), "가나다0 - Lv1");
  EXPECT_EQ(TextAt(heading), "");
  const auto rows = FindObject("UI/Panel_Hero/Skills/List/Grid")->GetAllBelow<UI_HeroInfoRow>();
  ASSERT_EQ(rows.size(), 4);
  // The third row has index 2, which is the digit that must appear in both texts.
  rows[2]->CreateEventOnClick();
  Frame(5);
  EXPECT_EQ(TextAt(heading), "맹령강천2");
  EXPECT_EQ(TextAt(firstRune), "가나다2 - Lv1");

  Tap("Panel_Hero/StatusBtn");
  Frame(3);
  EXPECT_FALSE(IsShown("Panel_Hero/Skills") || IsShown("Panel_Hero/Runes"));
  Tap("Panel_Hero/SkillBtn");
  Frame(3);
  EXPECT_TRUE(IsShown("Panel_Hero/Skills"));
  // Returning to the skills doesn't bring back the runes of the row chosen earlier.
  EXPECT_FALSE(IsShown("Panel_Hero/Runes"));
}
