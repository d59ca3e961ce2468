#pragma once
#include <string_view>

#include "kit/practice_game.h"

// A game that goes the player's own road against the practice server, in English, from the title's sign-in
// button on. Each step ends at the next stop. A test of town or field needs only
//   ASSERT_NO_FATAL_FAILURE(EnterTownAsVeteran());
class RoadGame : public PracticeGame {
 public:
  enum class Who { Newcomer, Veteran }; // "Player 1" has no heroes; "Player 2" has four grown ones

  RoadGame();

  // To the worlds.
  static void SignIn(Who who);
  // From their list to the heroes.
  static void ChooseWorld(std::string_view name = "Birch");
  // Asks for a hero of the class that is shown.
  static void MakeHero(std::string_view nickname);
  static void AwaitTown();

  // The whole road. The classes count from 0, in the order of their cards.
  static void EnterTownAsNewcomer(int heroClass = 0);
  static void EnterTownAsVeteran(int heroClass = 0);

  // Taps the object at the end of that path, once it is shown.
  static void TapWhenShown(std::string_view path);
  // Says yes to the common popup with a title and two buttons.
  static void Confirm();
};
