/*
 * Follows the result screen of a stage through its steps: title, time, experience, stars, gold and
 * reward items. Play builds the screen, hands it the result and starts it, while a listener on the
 * in-game event collects the play count sent at the end. The tests then either wait for a certain
 * widget to appear or skip, and compare the digits on show. Two further tests drive single steps
 * without the whole screen.
 */
#include <gmock/gmock.h>

#include "kit/window_game.h"
#include "player/items/item_info.h"
#include "stage/results/ui_sequence_manager.h"
#include "stage/run/in_game_manager.h"
#include "stage/run/stage_result_info.h"
#include "tables/local_text.h"
#include "ui/popups/ui_common.h"

namespace {

class ResultSequenceTest : public WindowGame {
 public:
  ResultSequenceTest() {
    // 3'725 seconds are 62 minutes and 5 seconds, which the screen shows as the digits 6205,
    // without hours.
    result.ClearTime = 3'725;
    result.Exp = 1'205;
    result.Gold = 1'500;
    result.ClearGrade = 2;
    result.lst_reward_item = {MakeItem(50000001), MakeItem(50000002)};
    result.singleDungeonPlayData.playCount = 7;
    EventManager::instance()
        .CreateEventObject(eEventMainKey::EMK_INGAME, InGameManager::InGameEvent::OpenPlayCountUI,
                           hub.Object())
        .SetEventFunc(EventOwner<CommonEvent>(), 0, [this](EventParam& event) {
          ends.push_back(event.param.As<EventParamInGamePlayCount>().playCount);
        });
  }
  void Play(bool cleared) {
    steps = Interface(R"(<include template="Prefabs/OutGame/OutGame_Common/Result_Sequence" at="Result"/>)")
                ->GetBelow<UI_SequenceManager>();
    // The steps take their values from here, so the data has to be set before Activate starts
    // them.
    steps->SetData(result, cleared);
    steps->Activate();
  }
  // Joins the digits from the highest place, 6, down to the units at 0. A place that is not shown
  // adds nothing, so 1'205 reads "1205" and not "0001205".
  static std::string Digits(std::string_view row) {
    std::string digits;
    for (int place = 6; place >= 0; --place) digits += TextAt(fmt::format("{}/Digit{}", row, place));
    return digits;
  }
  // Advances in steps of a sixtieth of a second, so the test stops close to the moment when the
  // widget appears. A failed ASSERT leaves this helper only; the test itself goes on.
  static void WaitFor(std::string_view path) {
    ASSERT_TRUE(Within(10, [path] { return IsShown(path); }, 1.0 / 60));
  }

  CommonClass::StageResultInfo result;
  Ref<UI_SequenceManager> steps;
  std::vector<int> ends;
};

} // namespace

TEST_F(ResultSequenceTest, PlaysStepByStepAndTellsOfItsEndTwice) {
  Play(true);
  EXPECT_TRUE(IsShown("Title/Cleared"));
  WaitFor("Exp/Digit1");
  EXPECT_EQ(Digits("Time"), "6205");
  EXPECT_EQ(TextAt("Exp/Digit0"), "5");
  // Digits appear from the units upwards: of 1'205 the 5 and the 0 are there, and the 2 is still
  // to come.
  EXPECT_FALSE(IsShown("Exp/Digit2"));
  WaitFor("Stars/Star2");
  EXPECT_EQ(Digits("Exp"), "1205");
  EXPECT_EQ(TextAt("Gold/Value"), "1,500");
  EXPECT_TRUE(ends.empty());
  WaitFor("Appear/ItemObjectSlot_Big");
  // The first notice comes with the reward items, the second within the next four seconds, both
  // with the play count 7.
  EXPECT_EQ(ends, std::vector{7});
  Wait(4);
  EXPECT_EQ(ends, (std::vector{7, 7}));
  EXPECT_FALSE(IsShown("Stars/Star3"));
}

TEST_F(ResultSequenceTest, ALostStageHasNoTimeAndNoStars) {
  result.Exp = 0;
  Play(false);
  Wait(3);
  EXPECT_TRUE(IsShown("Title/Failed"));
  // The result still holds a clear time of 3'725, but a lost stage must not show it.
  EXPECT_EQ(Digits("Time"), "0000");
  EXPECT_EQ(Digits("Exp"), "0");
  EXPECT_FALSE(IsShown("Stars/Star1"));
}

TEST_F(ResultSequenceTest, SkippingShowsAllAndTooLongANumberIsNines) {
  result.Exp = 123'456'789;
  Play(true);
  steps->Skip();
  Frame(7);
  // Nine digits do not fit into seven places, so the row is filled with nines instead of showing a
  // cut number.
  EXPECT_EQ(Digits("Exp"), "9999999");
  // Skipping must not swallow the notices: both have been sent within seven frames.
  EXPECT_EQ(ends.size(), 2);
}

TEST_F(ResultSequenceTest, AGroupWithoutAValueShowsNothing) {
  const auto ui =
      Interface(R"(<UI_SequenceManager><lst_Sequence step="G"/></UI_SequenceManager><object at="G/Only"/>
    <UI_SequenceObjectVisibleGroup at="G" sequenceType="MY_NICKNAME" obj_Text="G/Only"/>)");
  const auto step = ui->Get<UI_SequenceManager>()->GetSuequence(E_Result_Sequence::MY_NICKNAME);
  step->SetData(UI_SequenceManager::GetData(step->sequenceType, result, true), true);
  step->Activate();
  EXPECT_FALSE(IsShown("G/Only"));
}

TEST_F(ResultSequenceTest, AnArenaResultShowsItsTitleAndTheBonusesOfTheTier) {
  const auto ui = Interface(R"(<label at="Win" text="W"/><label at="Lose" text="L"/><label at="Tier"/>
    <label at="Bonus"/><UI_Sequence_PVE_ResultInfo at="Step" title_win="Win" title_lose="Lose" lb_tierName="Tier"
    lb_option_2="Bonus"/>)");
  UI_Sequence& step = *ui->GetBelow<UI_Sequence>();
  step.SetData(std::int64_t{2}, 1, 0);
  step.Activate();
  // A hidden label reads as empty text, so the single "L" proves that the losing title is shown
  // and the winning one is not.
  EXPECT_EQ(TextAt("Win") + TextAt("Lose"), "L");
  EXPECT_EQ(TextAt("Tier"), Text("IDS_Tier_2"));
  EXPECT_THAT(TextAt("Bonus"), testing::HasSubstr("4%"));
}
