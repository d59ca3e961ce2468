#pragma once
#include <cstdint>
#include <span>
#include <utility>

#include "engine/base/ref.h"

class SceneObject;
class UnitData;

// Values of Hit_Data::isKnock, which the tables also use.
struct Knock {
  static constexpr std::int32_t none = 0, down = 1, out = 2, intoTheAir = 3, pulled = 4;
};

// A hit that is sent to a target. The target calculates the damage from it.
struct Hit_Data {
  static constexpr std::int32_t withoutMotion = -1; // value for `skill_id`: no monster flinches

  Hit_Data() = default;
  Hit_Data(Ref<UnitData> data, Ref<SceneObject> obj, std::int32_t skillID, bool backHold)
      : unitData(data), obj(obj), skill_id(skillID), isBackHold(backHold) {}

  Ref<UnitData> unitData; // the attacker
  // Attacker or target, depending on the sender; the camera shakes if this is the player's hero.
  Ref<SceneObject> obj;
  std::int32_t skill_id = 0; // 0: normal attack
  bool isBackHold = false;
  std::int32_t isKnock = Knock::none;
  std::int32_t combo = 1;
};

// An older type for hits: the attacker's object and data.
using HitPair = std::pair<Ref<SceneObject>, Ref<UnitData>>;

// Returns the object that handles a hit on `target`: the target itself if it has an operation "Hit" (heroes),
// otherwise its parent (a monster's "BodyCollider").
SceneObject& HitReceiver(SceneObject& target);
// Sends a hit; all hits go through here. Calls the target's operation "KnockDownHit" if the hit knocks,
// otherwise "Hit". Does nothing if the target has no such operation.
void SendHit(SceneObject& target, const Hit_Data& hit);
// Sends the hit to all targets that still exist. Plays one sound of the group "Hit" if there are any.
void SendHits(std::span<const Ref<SceneObject>> targets, const Hit_Data& hit);
