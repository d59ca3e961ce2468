/*
 * Tests that a countdown aims at a moment of the server's clock instead of adding up frames.
 * Changing the phone's clock or hiding the label for hours must therefore not shift the time left.
 */
#include "ui/widgets/countdown.h"
#include "core/helpers/ui_server_time.h"
#include "kit/window_game.h"

namespace {

class CountdownTest : public HeadlessGame {
 public:
  CountdownTest() {
    Interface(R"(<label at="Left" size="200 40"/> <Countdown at="Left"/>)");
    countdown = FindObject("UI")->Find("Left")->Get<Countdown>();
  }

  Ref<Countdown> countdown;
  int ends = 0;
};

} // namespace

TEST_F(CountdownTest, RunsToAMomentOfTheServersClockWhateverThePhonesSays) {
  UI_ServerTime::SetServerTime(9 * 3600, 1'000'000);
  countdown->RunTo(ServerTimeIn(26 * 3600 + 7), [this] { ++ends; });
  // Hours run on past 24 and do not turn into days.
  EXPECT_EQ(TextAt("Left"), "26:00:07");
  SetClock(DateTime(std::chrono::hours(5)));
  countdown->Object().SetActive(false);
  // A single frame of 26 hours passes while the label is hidden, which leaves 7 seconds of the 26
  // hours and 7.
  Frame(1, 26 * 3600);
  countdown->Object().SetActive(true);
  Frame();
  EXPECT_EQ(TextAt("Left"), "00:00:07");
  countdown->text = [](const TimeLeft& left) { return fmt::format("{} s", left.seconds); };
  Wait(10);
  EXPECT_EQ(TextAt("Left"), "0 s");
  // Three seconds past the end the callback has still run just once.
  EXPECT_EQ(ends, 1);
}
