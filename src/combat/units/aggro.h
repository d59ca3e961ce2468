#pragma once
#include <array>
#include <optional>

#include "engine/scene/object.h"

// Figure: earned by blows. Time: a seal stone's lure, which outranks all blows.
enum class eAggroType : std::int32_t { None, Figure, Time, Num };

// How much of a threat somebody is to a monster.
struct Aggro {
  eAggroType type = eAggroType::None;
  Ref<SceneObject> transform;
  float value = 0;
};

// Decides whom a monster of a stage goes after.
class AggroController {
 public:
  static constexpr float update_time = 2; // seconds between two choices

  void Init();
  // Adds to what that source has of the kind.
  void SetAggro(const Aggro& aggro_);
  void Update();
  void TargetReset();
  // None only when there is no hero at all.
  Ref<SceneObject> GetTarget();
  void ReleaseAggro(const Aggro& aggro_);
  void ReleaseAggro();

 private:
  std::vector<Aggro>& ListOf(eAggroType type) { return dic_aggro.at(static_cast<std::size_t>(type)); }

  float remained_time = 0;
  std::optional<Aggro> cur_aggro;
  std::array<std::vector<Aggro>, static_cast<std::size_t>(eAggroType::Num)> dic_aggro; // the oldest first
};
