#pragma once
#include "engine/physics/collider.h"
#include "engine/physics/navigation.h"

// How a hero or a monster of a stage is drawn up to who pulls it.

// Next to the puller, on the unit's side.
Vec3 PlaceBeforePuller(const SceneObject& unit, Ref<CapsuleCollider> body, const SceneObject& puller);
bool IsCutOffFrom(const SceneObject& unit, const Vec3& place, AreaMask areas);
// One frame's way. True when it is there.
bool DrawTowards(SceneObject& unit, const Vec3& place);
bool StopsPull(const Collider& met);
