#pragma once
#include <optional>
#include <vector>

#include "engine/physics/collider.h"
#include "engine/physics/navigation.h"

// How a hero or a monster of a stage is drawn up to who pulls it.

// A free place on one of two rings around a hero, from where he stands; on the side from which the unit comes
// if there is one. It is then among those that are occupied. None when all are.
std::optional<Vec3> GetPulledPosition(std::vector<int>& occupied, const Vec3& offset);
// Next to the puller, on the unit's side.
Vec3 PlaceBeforePuller(const SceneObject& unit, Ref<CapsuleCollider> body, const SceneObject& puller);
bool IsCutOffFrom(const SceneObject& unit, const Vec3& place, AreaMask areas);
// One frame's way. True when it is there.
bool DrawTowards(SceneObject& unit, const Vec3& place);
bool StopsPull(const Collider& met);

namespace CommonMethod {

// Pulled monsters each take a place near the hero, on the side that they come from; none is left when all
// are occupied. A skill that pulls empties the list first.
inline std::vector<int> _temp_occupation_position;

} // namespace CommonMethod
