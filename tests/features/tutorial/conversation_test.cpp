/*
 * Checks how conversations take hold of the screen and let it go again: the curtain against
 * touches, lines that go on by themselves or by a tap, skipping, and the callback at the end. The
 * fixture's Open() starts a popup conversation whose callback counts in finished, so a test can
 * tell one ending from none or two. The narrator's UI_Conversation is a separate window, which its
 * tests copy into the interface before using it.
 */
#include "engine/scene/assets.h"
#include "engine/widgets/button.h"
#include "engine/widgets/tap_target.h"
#include "features/tutorial/conversation_trigger.h"
#include "features/tutorial/ui_conversation.h"
#include "kit/window_game.h"
#include "stage/run/main.h"
#include "stage/run/single_dungeon_data.h"
#include "tables/local_text.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/quest_popups.h"
#include "ui/popups/questions.h"
#include "ui/popups/ui_controll_input_limitation.h"

namespace CM = CommonMethod;

namespace {

class Conversations : public WindowGame {
 public:
  Conversations() { Frame(2); }
  void Open(std::int32_t group, DialogType type = DialogType::DIALOG_MMO) {
    CM::CreateEventOpenPopupConversation(group, [this] { ++finished; }, type, 0);
  }

  int finished = 0;
};

// The curtain counts who has raised it: 1, 2, 1, 0. The extra lowering has to stay at 0, because
// from -1 the last raise would reach only 0 and leave the curtain down.
TEST_F(Conversations, TheCurtainStaysUntilAllHaveLoweredIt) {
  const std::pair<bool, bool> steps[] = {{true, true},   {true, true},   {false, true},
                                         {false, false}, {false, false}, {true, true}};
  for (const auto& [raise, shown] : steps) {
    CM::CreateEventControllInputLimitation(raise, 0.5f);
    Frame();
    EXPECT_EQ(IsShown("UI_ControllInputLimitation"), shown);
  }
}

TEST_F(Conversations, ATouchThatWasMeantForWhatHasGoneHitsTheCurtain) {
  UI_ControllInputLimitation::CatchLateTouch();
  // The curtain comes down by itself between 0.3 and 0.6 seconds, with nobody lowering it.
  Wait(0.3);
  EXPECT_TRUE(IsShown("UI_ControllInputLimitation"));
  Wait(0.3);
  EXPECT_FALSE(IsShown("UI_ControllInputLimitation"));
}

TEST_F(Conversations, LinesFollowByThemselvesWhileTheGameIsPaused) {
  SceneObject& hidden = NewObject("Scenery");
  hidden.tag = "CutsceneHideObject";
  // Stops the game's time, so the lines can only go on if they are timed by something else.
  Time().scale = 0;
  Open(1);
  for (int number = 1; number <= 3; ++number) {
    // Looks at each line halfway through its 600 frames. Three lines take 1800 frames, and 30 more
    // are enough for the end.
    Frame(300);
    EXPECT_EQ(
        TextAt(number < 3 ? "LeftSpeaker/Label" : "RightSpeaker/Label") + "_" + TextAt("Title/LabelContent"),
        CM::WithCommas(TableManager::instance->tableConversation_Quest.GetData(1, number)->text));
    // Objects with this tag are hidden for as long as the conversation runs, and are shown again
    // once it ends.
    EXPECT_FALSE(hidden.Active());
    Frame(300);
  }
  Frame(30);
  EXPECT_EQ(finished, 1);
  EXPECT_TRUE(hidden.Active());
  EXPECT_FALSE(hub.IsPopup());
}

TEST_F(Conversations, ABossIsNotSkippedByTheBlowsThatHeInterrupts) {
  Open(1030, DialogType::DIALOG_SINGLE);
  // The skip button ignores touches after one second and accepts them after two, so blows still
  // being tapped don't skip the boss.
  for (const bool takesTaps : {false, true}) {
    Wait(1);
    EXPECT_EQ(FindShown("UI_Conversation2/Skip")->Get<Button>()->Touchable(), takesTaps);
  }
  Tap("UI_Conversation2/Skip");
  Wait(0.5);
  EXPECT_EQ(finished, 1);
}

TEST_F(Conversations, TheBackKeyAndAnUnknownGroupEndItOnce) {
  Open(1);
  Wait(1);
  Back();
  EXPECT_EQ(finished, 1);
  // A group without lines must still call back. Otherwise whoever waits for the conversation would
  // wait for good.
  Open(9999);
  Frame(3);
  EXPECT_EQ(finished, 2);
  EXPECT_FALSE(IsShown("UI_Conversation2"));
  EXPECT_FALSE(hub.IsPopup());
}

TEST_F(Conversations, ATapFinishesTheTypingAndTheNextOneGoesOn) {
  // The copy brings UI_Conversation::instance into being, which the next line needs.
  LoadTemplate("Prefabs/InGame/UI_Conversation")->CopyUnder(Interface(""));
  UI_Conversation::instance->SetConversation(101);
  const std::string& line = TableManager::instance->tableConversation.GetData(101, 1)->text;
  Wait(0.2);
  // After 0.2 seconds only the beginning of the line is typed. The first tap completes it, and the
  // second closes the window, since nothing follows in this group.
  EXPECT_TRUE(line.starts_with(TextAt("lbl_Main_Text")) && line != TextAt("lbl_Main_Text"));
  Tap("spt_Main_Frame");
  EXPECT_EQ(TextAt("lbl_Main_Text"), line);
  Tap("spt_Main_Frame");
  Frame();
  EXPECT_FALSE(IsShown("spt_Main_Frame"));
}

TEST_F(Conversations, TheNarratorTellsOfANewStageOnce) {
  LoadTemplate("Prefabs/InGame/UI_Conversation")->CopyUnder(Interface(""));
  SingleDungeonData::instance().PlayStage = Main::stageId = 101;
  // Only the first round speaks. Clearing PlayStageDic stands for a new sign-in, and the narrator
  // must keep silent even then, so that dictionary can't be the only place where the stage is
  // remembered.
  for (const auto& [signsInAnew, speaks] : {std::pair{false, true}, {false, false}, {true, false}}) {
    if (signsInAnew) SingleDungeonData::instance().PlayStageDic.clear();
    // Closes what the round before may have left open, so the check sees only what this trigger
    // has started.
    CM::CreateEventClosePopupConversation();
    Frame(2);
    NewObject("Trigger").Add<ConversationTrigger>().StartConversation();
    EXPECT_EQ(IsShown("spt_Main_Frame"), speaks);
  }
}

} // namespace
