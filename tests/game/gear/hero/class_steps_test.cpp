/*
 * Tests how a hero advances through the class steps in the class window: what the button says for
 * each step, how the result is revealed, and what remains when the reveal is cut short. Each test
 * opens the window at a chosen step, selects an icon and reads the labels or taps the button. The
 * step is kept by both server and client, so the fixture sets both.
 */
#include "gear/hero/ui_upgrade_class.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"

namespace {

constexpr std::string_view window = "UI_UpgradeClass(Clone)", button = "ClassDescription/btn_UpgradeButton";

class ClassSteps : public TownGame {
 public:
  // Writes the step to the server's hero and to the client's status before the page opens. If only
  // one were set, the window would offer a step that the server doesn't expect.
  void Open(std::uint8_t step) {
    Client().player->Leader().jobStep = step;
    UserInfo::instance().GetCurrentCharacterStatus().JobStep = step;
    ::Open(Page::ClassStep);
    Frame(3);
  }
};

} // namespace

TEST_F(ClassSteps, AHeroAdvancesOneStepAtATime) {
  Open(1);
  ExpectGoodLooks(window);
  EXPECT_EQ(TextAt("btn_UpgradeButton/Label"), Text("IDS_Job_Step_Success")) << "his own class";
  Tap("ClassIconGroup/IconStep_3");
  // From step 1, step 3 is out of reach until step 2 is done, while step 2 itself can be taken.
  EXPECT_EQ(TextAt("btn_UpgradeButton/Label"), Text("IDS_Job_Step_Need1"));
  EXPECT_EQ(TextAt("ClassDescription/Lines/Line1/Value"), "A strong blow every 3 seconds");
  Tap("ClassIconGroup/IconStep_2");
  EXPECT_EQ(TextAt("btn_UpgradeButton/Label"), Text("IDS_Job_Step_Title"));
  Tap(button);
  ASSERT_TRUE(InTime([] { return IsShown("Panel_UpgradeResult"); }));
  Back(); // disabled until he has seen the result
  EXPECT_TRUE(IsShown(window));
  Tap("Panel_UpgradeResult/btn_SkipButton");
  Wait(0.6);
  ExpectGoodLooks(window);
  EXPECT_EQ(UserInfo::instance().GetJobStep(), 2);
  Tap("ResultDescription/btn_OkButton");
  Frame(2);
  EXPECT_EQ(TextAt("btn_UpgradeButton/Label"), Text("IDS_Job_Step_Success"));
  Back();
  Frame(2);
  EXPECT_FALSE(IsShown(window));
}

TEST_F(ClassSteps, TheBackKeyOutlivesARevealThatIsCutShort) {
  Open(2);
  Tap("ClassIconGroup/IconStep_3");
  Tap(button);
  ASSERT_TRUE(InTime([] { return IsShown("Panel_UpgradeResult"); }));
  CloseUIAll();
  Frame(3);
  EXPECT_FALSE(IsShown(window));
  EXPECT_TRUE(MayBeInterrupted());
  // The advance from 2 to 3 counts on the server even though the window was closed during the
  // reveal.
  EXPECT_EQ(Client().player->Leader().jobStep, 3);
}

TEST_F(ClassSteps, SkillsShowTheLevelThatTheHeroStillNeeds) {
  constexpr std::string_view first = "AddActiveSkill/spt_SkillIcon_01/lbl_Level",
                             second = "AddActiveSkill/spt_SkillIcon_02/lbl_Level";
  // Level 20 lies below the 30 that the second skill needs, so only that icon shows a level.
  UserInfo::instance().GetCurrentCharacterStatus().Level = 20;
  Open(1);
  Tap("ClassIconGroup/IconStep_2");
  EXPECT_FALSE(IsShown(first));
  EXPECT_EQ(TextAt(second), "Lv.30");
}
