/*
 * Tests a reveal that plays a routine and then shows its result, whether the routine ends, is
 * skipped, fails or is interrupted by hiding. The fixture logs the steps, the result and the
 * closing of a window below into one list, so order and repetition show up in one comparison. Play
 * also presses the back key at once: while the reveal runs, the press must not reach the window
 * below.
 */
#include <gmock/gmock.h>

#include "kit/errors.h"
#include "kit/window_game.h"
#include "ui/hub/back_entry.h"
#include "ui/sequences/reveal.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class RevealTest : public WindowGame {
 public:
  RevealTest() {
    Interface(R"(<object at="Result" active="0"/>
                 <Reveal at="Result" skipButton="Result/Skip"/>
                 <button at="Result/Skip" size="200 60" click="Skip"/>)");
    reveal = FindObject("UI")->Find("Result")->Get<Reveal>();
    below.Open(UI_STATE::MAIL, {hub, [this] { seen.push_back("closed"); }});
  }
  Routine Steps() {
    seen.push_back("first");
    co_await Seconds(1);
    seen.push_back("second");
  }
  static Routine Fail() {
    co_await NextFrame();
    throw std::runtime_error("a step failed");
  }
  void Play() {
    reveal->Play(Steps(), [this] { seen.push_back("result"); });
    Back();
  }
  std::vector<std::string> Seen() { return std::exchange(seen, {}); }

  Ref<Reveal> reveal;
  std::vector<std::string> seen;
  // Declared after `seen` and so destroyed before it, because the callback of this entry writes
  // into that list.
  BackEntry below;
};

} // namespace

TEST_F(RevealTest, ShowsItsResultOnceHoweverItIsReached) {
  Play();
  Wait(1.1);
  EXPECT_THAT(Seen(), ElementsAre("first", "second", "result"));
  EXPECT_FALSE(IsShown("Result/Skip"));
  Play();
  Tap("Result/Skip");
  Wait(1.1);
  // The wait is longer than the routine's pause of one second, so "second" would be in the list if
  // skipping had left the routine running.
  EXPECT_THAT(Seen(), ElementsAre("first", "result"));
  Play();
  reveal->Object().SetActive(false);
  // The result owed by an interrupted reveal comes when its object is active again, and comes
  // once.
  reveal->Object().SetActive(true);
  EXPECT_THAT(Seen(), ElementsAre("first", "result"));
  // The error has to be announced before the routine throws in its second frame. The result must
  // still follow.
  ExpectError("a step failed");
  reveal->Play(Fail(), [this] { seen.push_back("result"); });
  Wait(0.2);
  EXPECT_THAT(Seen(), ElementsAre("result"));
}

TEST_F(RevealTest, GivesTheBackKeyBackHoweverItEnds) {
  Play();
  EXPECT_THAT(Seen(), ElementsAre("first"));
  reveal->Object().SetActive(false);
  Back();
  EXPECT_THAT(Seen(), ElementsAre("closed"));
  // The back key has closed the entry, so it is opened anew for the second round.
  below.Open(UI_STATE::MAIL, {hub, [this] { seen.push_back("closed"); }});
  Play();
  reveal->Object().Destroy();
  Back();
  // A destroyed reveal shows no result any more, but it must still give up the back key.
  EXPECT_THAT(Seen(), ElementsAre("first", "closed"));
}
