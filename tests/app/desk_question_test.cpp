/*
 * Checks that a question at the desk outlives a change of scene, passes on the index of the tapped
 * choice and then removes its window.
 */
#include "app/desk_question.h"

#include "engine/widgets/label.h"
#include "kit/headless_game.h"

TEST_F(HeadlessGame, AsksThePersonAtTheDesk) {
  // No choice has the index 9, so the test fails if the callback never runs.
  std::size_t answer = 9;
  DeskQuestion::Ask("Who signs in?", {"Player 1", "Player 2", "Cancel"}, [&](std::size_t i) { answer = i; });
  LoadScene("Empty"); // the window survives the change of scene
  Wait(0.3);
  EXPECT_EQ(FindObject("DeskQuestion/Frame/Question")->Get<Label>()->Text(), "Who signs in?");
  Tap("DeskQuestion/Frame/Choices/Player 2");
  EXPECT_EQ(answer, 1u);
  EXPECT_FALSE(FindObject("DeskQuestion"));
  EXPECT_THAT(log, testing::IsEmpty());
}
