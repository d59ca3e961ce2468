#pragma once
#include "combat/heroes/states/pc_abstract_state.h"
#include "kit/headless_game.h"

// Heroes of a stage on a level ground, with the shipped tables, effects and a pad.
class HeroGame : public HeadlessGame {
 public:
  HeroGame();

  // Creates a hero who has entered, stands idle and looks along z. Without a pattern, he is made from the one
  // for his class.
  static PlayerUnitController2& Hero(E_CHARACTER heroClass, int jobStep = 1, Ref<SceneObject> pattern = {});
  // Creates a hero of the other team, who does nothing. The player's hero looks at him.
  static PlayerUnitController2& Opponent(const Vec3& position = {0, 0, 1.2f});

  static void Click(E_BUTTONS button);
  static void Hold(E_BUTTONS button, bool isPress);
  // Hits the target as the attacker's weapon would.
  static void Blow(const UnitController& attacker, UnitController& target, int knock = Knock::none);
  // Returns false if it takes longer than a few seconds.
  static bool Reaches(const PlayerUnitController2& hero, E_PC_State state);
};
