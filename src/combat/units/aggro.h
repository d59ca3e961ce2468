#pragma once
#include <array>
#include <optional>

#include "engine/scene/object.h"

// Reasons for a monster to attack a target. Figure: the target has hit the monster. Time: the target is a
// seal stone, which lures monsters and always comes first.
enum class eAggroType : std::int32_t { None, Figure, Time, Num };

// How much a monster wants to attack somebody.
struct Aggro {
  eAggroType type = eAggroType::None;
  Ref<SceneObject> transform;
  float value = 0;
};

// Chooses the target of a monster in a stage.
class AggroController {
 public:
  static constexpr float update_time = 2; // seconds between two choices

  void Init();
  // Adds the value to the target's earlier value of the same type.
  void SetAggro(const Aggro& aggro);
  void Update();
  void TargetReset();
  // Returns null only if there is no hero at all.
  Ref<SceneObject> GetTarget();
  void ReleaseAggro(const Aggro& aggro);
  void ReleaseAggro();

 private:
  const std::vector<Aggro>& ListOf(eAggroType type) const {
    return aggroByTarget.at(static_cast<std::size_t>(type));
  }
  std::vector<Aggro>& ListOf(eAggroType type) { return aggroByTarget.at(static_cast<std::size_t>(type)); }

  float remainedTime = 0;
  std::optional<Aggro> currentAggro;
  // Targets for each type, oldest first.
  std::array<std::vector<Aggro>, static_cast<std::size_t>(eAggroType::Num)> aggroByTarget;
};
