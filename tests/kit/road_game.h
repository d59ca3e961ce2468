#pragma once
#include <string_view>

#include "kit/practice_game.h"

// A game that a player starts at the title's sign-in button, against the practice server and in English. Each
// step ends where the player has to choose again. A test of town or field needs only
//   ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran());
class RoadGame : public PracticeGame {
 public:
  enum class Who { Newcomer, Veteran }; // "Player 1" has no heroes; "Player 2" has four grown ones

  RoadGame();

  // Goes from the title to the list of worlds.
  static void SignIn(Who who);
  // Goes from the list of worlds to the heroes.
  static void ChooseWorld(std::string_view name = "Birch");
  // Creates a hero of the class that is shown.
  static void MakeHero(std::string_view nickname);
  static void AwaitTown();

  // Both functions go all the way from the title to the town. Classes are counted from 0, in the order of
  // their cards.
  static void EnterTownAsNewcomer(int heroClass = 0);
  static void EnterTownAsVeteran(int heroClass = 0);

  // Waits until an object at the end of that path is shown, and taps it.
  static void TapWhenShown(std::string_view path);
  // Taps yes on the common popup with a title and two buttons.
  static void Confirm();
};
