#pragma once
#include <string_view>

#include "engine/base/enum_names.h"

class SceneObject;

// The side that a unit attacks.
NAMED_ENUM(E_TagDefine, std::int32_t, PLAYER = 1, ENEMY)

// Returns the tag of that side's colliders: "player" or "enemy".
std::string_view TagOf(E_TagDefine side);
// Ignores letter case.
bool HasTag(const SceneObject& object, std::string_view tag);
inline bool IsGadget(const SceneObject& object) {
  return HasTag(object, "gadget");
}
