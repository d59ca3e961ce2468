#pragma once
#include <optional>
#include <vector>

#include "engine/physics/collider.h"
#include "engine/physics/navigation.h"

// Functions for skills that pull heroes or monsters to their user in a stage.

// Chooses a free place on one of two rings around a hero, if possible on the side where the unit is.
// `offset` and the result are relative to the hero. Adds the place to `occupied`. Returns `nullopt` if
// all places are taken.
std::optional<Vec3> GetPulledPosition(std::vector<int>& occupied, const Vec3& offset);
// Returns the place next to the puller, on the side where the unit is.
Vec3 PlaceBeforePuller(const SceneObject& unit, Ref<CapsuleCollider> body, const SceneObject& puller);
bool IsCutOffFrom(const SceneObject& unit, const Vec3& place, AreaMask areas);
// Moves the unit for one frame. Returns true if it has arrived.
bool DrawTowards(SceneObject& unit, const Vec3& place);
bool StopsPull(const Collider& met);

namespace CommonMethod {

// Places around the hero that are taken by pulled monsters. Skills that pull clear the list first.
inline std::vector<int> _temp_occupation_position;

} // namespace CommonMethod
