#include "core/sound/sound_manager.h"
#include "engine/scene/object.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/town/world_map_pc_lobby_controller.h"

// Receives the events of a mount's clips. The mount's parent is its rider, if it has one.
class Vehicle : public Component {
 public:
  static void Describe(Kind<Vehicle>& kind) {
    kind.Operation("AniEvent_StepSound", &Vehicle::AniEvent_StepSound);
    kind.Operation("AniEventPlaySound", &Vehicle::AniEventPlaySound);
  }

  void AniEvent_StepSound() const {
    const auto rider = Object().Parent();
    if (!rider) return;
    if (const auto hero = rider->Get<WorldMap_PC_LobbyController>()) hero->AniEvent_PlayFootStepSound();
    if (const auto hero = rider->Get<WorldMap_PC_Controller>()) hero->PlayFootStepSound();
  }

  void AniEventPlaySound(std::string_view name) const { SoundManager::Play(name); }
};

COMPONENT(Vehicle);
