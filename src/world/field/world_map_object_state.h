#pragma once
#include <cstdint>
#include <string>

#include "engine/base/math.h"
#include "engine/base/ref.h"

class SceneObject;
enum class E_PC_State : std::int32_t;

// An action that the server has ordered. It waits until its unit is free.
struct WorldMap_ObjectState {
  virtual ~WorldMap_ObjectState() = default;
  virtual std::string Log() const { return {}; }

  std::uint32_t objectID = 0;
  Ref<SceneObject> targetObject;
  Vec3 curPos{0};
  std::int32_t skillID = 0;
};

struct WorldMap_PlayerState : WorldMap_ObjectState {
  std::string Log() const override;

  E_PC_State nextState{};
  Vec2 dir{0}; // zero: the move ends
  Vec2 newPos{0}; // where a roll, a guarded step or a moving attack ends
  float coolTime = 0; // seconds
};
