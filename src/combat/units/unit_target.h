#pragma once
#include "engine/scene/object.h"

// Chooses whom a hero of a stage fights when he fights by himself.
class UnitTarget : public Component {
 public:
  static void Describe(Kind<UnitTarget>&) {}

  void UpdateTargetEnemy() { targetEnemy = SearchEnemy() ? FindNearEnemy() : nullptr; }
  Ref<SceneObject> SearchEnemy() const; // the first that lives
  Ref<SceneObject> FindNearEnemy() const;
  // The gap between the two bodies; -1 for what can't be measured.
  float GetBetweenDistance(Ref<SceneObject> _target) const;
  // -1 too close, 0 in range, 1 too far.
  int CheckEnabledAttack(Ref<SceneObject> enemy, float minDis, float maxDis) const;
  void UpdateCharacterDirection();
  static bool CheckDieTarget(Ref<SceneObject> _temptarget);

  Ref<SceneObject> targetEnemy;

 private:
  bool IsEnemySide() const;
  std::vector<Ref<SceneObject>> OpposingHeroes() const;
};

// Turns the unit about its upright axis to face that point.
void FaceOnGround(SceneObject& unit, const Vec3& point);
// The same, for a direction on the map.
void TurnAlong(SceneObject& unit, Vec2 direction);
inline Vec3 OnGround(const Vec3& way) {
  return {way.x, 0, way.z};
}
// Of length 1, or 0 when the two points are the same.
Vec3 DirectionTo(const Vec3& from, const Vec3& to);
