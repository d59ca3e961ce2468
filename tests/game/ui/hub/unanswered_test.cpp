/*
 * Measures how long a yes-or-no question waits for an answer. The fixture runs the game in steps
 * of 0.1 seconds and records which callback was called. What counts is the time since the last
 * key: it decides whether the question came by itself or was opened by the player, and how soon it
 * ends.
 */
#include "engine/widgets/tap_target.h"
#include "features/popups/question_popups.h"
#include "kit/window_game.h"
#include "tables/local_text.h"
#include "ui/popups/questions.h"

namespace {

constexpr std::string_view question = "UI_TitlePopup_TwoButton/Frame",
                           timeLeft = "UI_TitlePopup_TwoButton/Frame/SpriteFrame/TimeLeft";

class UnansweredWindowsTest : public WindowGame {
 public:
  void Ask() {
    CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.text = "Go on?",
                                                    .yes = "Yes",
                                                    .no = "No",
                                                    .onYes = [this] { answer = "yes"; },
                                                    .onNo = [this] { answer = "no"; }});
    // Two frames, enough for the question to appear.
    Pass(0.2);
  }
  static void Pass(double seconds) { Frame(static_cast<int>(seconds / 0.1), 0.1); }

  std::string answer;
};

} // namespace

TEST_F(UnansweredWindowsTest, AQuestionThatCameByItselfEndsWithNoIfNobodyAnswers) {
  Pass(5);
  Ask();
  Pass(30);
  EXPECT_TRUE(IsShown(question));
  EXPECT_FALSE(IsShown(timeLeft));
  Pass(20);
  EXPECT_TRUE(IsShown(timeLeft)) << "it counts down";
  // A key in the middle of the countdown starts the wait anew. The question is still there 59
  // seconds after it and gone after 64, with no as the answer.
  Strike(Key('q'));
  Pass(1);
  EXPECT_FALSE(IsShown(timeLeft)) << "the player is there";
  Pass(58);
  EXPECT_TRUE(IsShown(question));
  Pass(5);
  EXPECT_FALSE(IsShown(question));
  EXPECT_EQ(answer, "no");

  answer.clear();
  Ask();
  Pass(20);
  EXPECT_EQ(answer, "no") << "who is away needs less time";

  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.text = "Go on?", .yes = "Yes", .no = "No", .seconds = 5});
  Pass(1.5);
  // After about 1.5 of the 5 seconds some 3.5 are left, which is shown rounded up as 4.
  EXPECT_EQ(TextAt(timeLeft), Text("IDS_Popup_Closes", "4")) << "its own end comes first";
}

TEST_F(UnansweredWindowsTest, AQuestionThatThePlayerHasOpenedStays) {
  Pass(5);
  // The question comes half a second after this key and is therefore taken for the player's own.
  // Even 200 seconds later it has neither closed nor answered.
  Strike(Key('q'));
  Pass(0.5);
  Ask();
  Pass(200);
  EXPECT_TRUE(IsShown(question));
  EXPECT_EQ(answer, "");
}
