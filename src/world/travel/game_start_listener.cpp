#include "engine/physics/collider.h"
#include "world/private_lobby/lobby.h"
#include "world/travel/local_hero.h"

namespace {

// A place in the player's own lobby. If the hero walks into it, he goes to the town without a question.
class GameStartListener : public Component {
 public:
  static void Describe(Kind<GameStartListener>&) {}

  void OnTriggerEnter(Collider& other) override {
    if (IsTaggedPlayer(other) && Lobby::instance) Lobby::instance->OnClickWorldMap();
  }
};

COMPONENT(GameStartListener);

} // namespace
