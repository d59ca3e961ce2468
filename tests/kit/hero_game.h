#pragma once
#include "combat/heroes/states/pc_abstract_state.h"
#include "kit/headless_game.h"

// Heroes of a stage on a level ground, with the shipped tables, effects and a pad.
class HeroGame : public HeadlessGame {
 public:
  HeroGame();

  // He has entered, stands idle and looks along z. Without a pattern he is made from that of his class.
  static PlayerUnitController2& Hero(E_CHARACTER heroClass, int jobStep = 1, Ref<SceneObject> pattern = {});
  // One of the other team who does nothing, and whom the player's hero looks at.
  static PlayerUnitController2& Opponent(const Vec3& position = {0, 0, 1.2f});

  static void Click(E_BUTTONS button);
  static void Hold(E_BUTTONS button, bool isPress);
  // As the attacker's blow would arrive.
  static void Blow(const UnitController& attacker, UnitController& target, int knock = Knock::none);
  // False when it takes longer than a few seconds.
  static bool Reaches(const PlayerUnitController2& hero, E_PC_State state);
};
