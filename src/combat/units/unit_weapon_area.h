#pragma once
#include "combat/units/unit_area.h"

// Which monster a field hero hunts first.
enum class AutoHuntingFindTarget : std::int32_t { NEAR, FAR, HP_LESS, HP_MORE };

// What a unit's weapon, or its senses, reach. Angles are in degrees, half to each side of where it looks.
class UnitWeaponArea : public UnitArea {
 public:
  static void Describe(Kind<UnitWeaponArea>& kind) { kind.Extends<UnitArea>(); }
  void OnCreate() override;
  void OnPhysicsStep() override;
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  // As the list has them, the dead too.
  std::vector<Ref<SceneObject>> GetTargets(float angle) const;
  std::vector<Ref<SceneObject>> GetTargets(float angle, const Vec3& centerPos, float distanceFrom,
                                           float distanceTo) const;
  bool CheckTarget(Ref<SceneObject> _target) const;

  // In stages: the nearest living unit.
  Ref<SceneObject> GetShortDistanceTargetTransform(const Vec3& pos, float angle);
  Ref<SceneObject> GetShortDistanceTargetTransform(const SceneObject& t, float angle = 360);
  void UpdateTargets();
  // Whom the unit's next blow is for: a tower that it faces, whose soldiers come back for as long as it
  // stands, or else the nearest.
  Ref<SceneObject> ChooseTarget(float angle = 360);
  // In fields.
  Ref<SceneObject> GetShortDistanceTargetTransform_World(const Vec3& pos, float angle,
                                                         AutoHuntingFindTarget autoHuntingFindTargetType);
  Ref<SceneObject> GetShortDistanceTargetTransform_World(const SceneObject& _t,
                                                         AutoHuntingFindTarget autoHuntingFindTargetType);
  virtual void UpdateTargets_World();
  bool FindTarget(Ref<SceneObject> _target);
  void SetExcludedTarget(Ref<SceneObject> target) { excludedTarget = target; }

  // After a roll.
  void ClearTargets_OutOfRange();
  // Around a jump.
  void TargetsTriggerOn() {}
  void TargetTriggerOff();

  void SetTriggerRadius(float radius);
  float GetTargetDetectAreaRadius() const { return col ? col->radius : 0; }

  Ref<SphereCollider> col;
  Ref<SceneObject> excludedTarget; // a unit that the field's search skips

 private:
  Vec3 UnitPosition() const;
  bool CollectsGadgets() const;
  void CheckByDistance();
  Routine CollReset();

  int fixedUpdateCount = 0;
  Ref<SceneObject> monsterPool;
};
