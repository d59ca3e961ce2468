#pragma once
#include "combat/skills/archer/arrow.h"
#include "world/field/world_map_field_manager.h"

struct CSPACKET_NORMALSTRUCK;
struct Receive_SkillStrike;

// An arrow in a field. Follows its target, and shows the server's result when it arrives or expires.
class Arrow_World : public Arrow {
 public:
  static void Describe(Kind<Arrow_World>& kind) { kind.Extends<Arrow>(); }
  void OnCreate() override;
  void OnFrame() override;
  void OnTriggerEnter(Collider& other) override;
  void OnContactEnter(Collider&) override {}

  // Does nothing if the target is unknown. A catapult's arrow shows the hit in `blow`. A hero's arrow shows
  // the next hit in his queue instead.
  void SetTargetInfo(ArrowResult blow, bool ofCatapult = false) override;
  void SetTurretAttack(const CSPACKET_NORMALSTRUCK& record, std::uint32_t attackerID) override;
  void SetDirection() override;
  void Release() override;

 private:
  // Returns the direction to the target, and turns the arrow there.
  Vec3 GetDirection();
  bool TargetIsDead() const;
  void TargetHit() const;

  ArrowResult result;
  Ref<SceneObject> targetTransform;
  FieldObjectType curTargetType = FieldObjectType::NONE;
  bool hit = false;
  bool isCatapult = false;
  Vec3 catapultDirection{0};
};
