/*
 * Presses the buttons of the event showroom and compares its journal with the expected lines,
 * which shows who heard which event and in what order.
 */
#include <gmock/gmock.h>

#include "engine/widgets/label.h"
#include "kit/headless_game.h"

using EventShowroomTest = HeadlessGame;

TEST_F(EventShowroomTest, TellsWhoHearsWhat) {
  LoadScene("Events");
  Frame(3);
  for (const std::string button : {"Post", "Open", "AtOnce", "Message", "Victory"})
    Tap("UI/Posters/" + button);
  Frame();
  const std::string journal = FindObject("UI/Journal/Lines")->Get<Label>()->Text();
  std::size_t at = 0;
  for (const char* line : {"Posted hello", "B hears hello", "C hears hello", "A hears hello", "B is closed",
                           "Ran hurry", "Popup Notice: The gate is open. (Enter)", "Victory",
                           "Cover with alpha 0.4", "Tooltip: Well done!"}) {
    // Each search starts where the last line was found, so the lines must come in this order,
    // though others may stand between them.
    at = journal.find(line, at);
    ASSERT_NE(at, journal.npos) << line << " in\n" << journal;
  }
  EXPECT_THAT(log, testing::IsEmpty());
}
