#pragma once
#include "combat/units/unit_area.h"

// Which monster a hero in a field attacks first.
enum class AutoHuntingFindTarget : std::int32_t { NEAR, FAR, HP_LESS, HP_MORE };

// The area that a unit's weapon or senses reach. Angles are in degrees, half to each side of its direction.
class UnitWeaponArea : public UnitArea {
 public:
  static void Describe(Kind<UnitWeaponArea>& kind) { kind.Extends<UnitArea>(); }
  void OnCreate() override;
  void OnPhysicsStep() override;
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  // Return the listed targets, including dead ones.
  std::vector<Ref<SceneObject>> GetTargets(float angle) const;
  std::vector<Ref<SceneObject>> GetTargets(float angle, const Vec3& centerPos, float distanceFrom,
                                           float distanceTo) const;
  bool CheckTarget(Ref<SceneObject> target) const;

  // Returns the nearest living unit of a stage, or null.
  Ref<SceneObject> GetShortDistanceTargetTransform(const Vec3& pos, float angle);
  Ref<SceneObject> GetShortDistanceTargetTransform(const SceneObject& t, float angle = 360);
  void UpdateTargets();
  // Chooses the target of the unit's next attack. Prefers a tower in front of the unit, because soldiers keep
  // coming as long as it stands. Otherwise returns the nearest unit.
  Ref<SceneObject> ChooseTarget(float angle = 360);
  // Returns the unit of a field that the player's automatic hunting prefers, or null.
  Ref<SceneObject> GetShortDistanceTargetTransform_World(const Vec3& pos, float angle,
                                                         AutoHuntingFindTarget autoHuntingFindTargetType);
  Ref<SceneObject> GetShortDistanceTargetTransform_World(const SceneObject& t,
                                                         AutoHuntingFindTarget autoHuntingFindTargetType);
  virtual void UpdateTargets_World();
  bool FindTarget(Ref<SceneObject> target);
  void SetExcludedTarget(Ref<SceneObject> target) { excludedTarget = target; }

  // Removes targets that are out of range. Call it after a roll.
  void ClearTargets_OutOfRange();
  // Called when a jump attack starts and when it ends. The start does nothing, because the area has its
  // targets already.
  void TargetsTriggerOn() {}
  void TargetTriggerOff();

  void SetTriggerRadius(float radius);
  float GetTargetDetectAreaRadius() const { return col ? col->radius : 0; }

  Ref<SphereCollider> col;
  Ref<SceneObject> excludedTarget; // unit that the search in fields skips

 private:
  Vec3 UnitPosition() const;
  bool CollectsGadgets() const;
  void CheckByDistance();
  Routine RestartCollider();

  int fixedUpdateCount = 0;
  Ref<SceneObject> monsterPool;
};
