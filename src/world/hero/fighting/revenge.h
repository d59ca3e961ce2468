#pragma once
#include "engine/base/ref.h"

class SceneObject;
class WorldMap_PC_Controller;

// Asks the player whether his hero strikes back at another player's hero who has hit him.
class Revenge {
 public:
  explicit Revenge(WorldMap_PC_Controller& owner) : hero(owner) {}

  // Asks at most once in 30 seconds. Strikes back without a question if the player has chosen that in the
  // settings.
  void Offer(Ref<SceneObject> unit);
  // Closes the question, because the hero has died.
  void Withdraw();

 private:
  void Take();

  WorldMap_PC_Controller& hero; // owns this object
  Ref<SceneObject> attacker; // null unless the player is being asked
  double lastHit = -1e9; // time
};
