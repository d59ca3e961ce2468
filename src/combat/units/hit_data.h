#pragma once
#include <cstdint>
#include <span>
#include <utility>

#include "engine/base/ref.h"

class SceneObject;
class UnitData;

// The values of Hit_Data::isKnock, as the tables have them.
struct Knock {
  static constexpr std::int32_t none = 0, down = 1, out = 2, intoTheAir = 3, pulled = 4;
};

// One blow on its way to a target, which works out the damage from it.
struct Hit_Data {
  static constexpr std::int32_t withoutMotion = -1; // a skill_id at which no monster flinches

  Hit_Data() = default;
  Hit_Data(Ref<UnitData> data, Ref<SceneObject> obj, std::int32_t skillID, bool backHold)
      : unitData(data), obj(obj), skill_id(skillID), isBackHold(backHold) {}

  Ref<UnitData> unitData; // the attacker
  Ref<SceneObject> obj; // the camera shakes when this is the player's hero
  std::int32_t skill_id = 0; // 0 for a plain attack
  bool isBackHold = false;
  std::int32_t isKnock = Knock::none;
  std::int32_t combo = 1;
};

// The older form of a blow: the attacker's object and its data.
using HitPair = std::pair<Ref<SceneObject>, Ref<UnitData>>;

// Who takes a blow at a collider's object: that object when it answers "Hit" (a hero), else its parent (a
// monster's "BodyCollider").
SceneObject& HitReceiver(SceneObject& target);
// The one way in which a blow is delivered: as "KnockDownHit" when it knocks, else as "Hit". Nobody has to
// answer.
void SendHit(SceneObject& target, const Hit_Data& hit);
// To all that are still there, with one sound of the group "Hit" when there was any.
void SendHits(std::span<const Ref<SceneObject>> targets, const Hit_Data& hit);
