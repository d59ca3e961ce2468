#pragma once
#include "engine/scene/object.h"

// Chooses the target of a hero in a stage whom the AI controls.
class UnitTarget : public Component {
 public:
  static void Describe(Kind<UnitTarget>&) {}

  void UpdateTargetEnemy() { targetEnemy = SearchEnemy() ? FindNearEnemy() : nullptr; }
  Ref<SceneObject> SearchEnemy() const; // returns the first living enemy
  Ref<SceneObject> FindNearEnemy() const;
  // Returns the distance between the two bodies, or -1 if it can't be measured.
  float GetBetweenDistance(Ref<SceneObject> target) const;
  // Returns -1 if the enemy is too close, 0 if he is in range, 1 if he is too far away.
  int CheckEnabledAttack(Ref<SceneObject> enemy, float minDis, float maxDis) const;
  void UpdateCharacterDirection();
  static bool CheckDieTarget(Ref<SceneObject> tempTarget);

  Ref<SceneObject> targetEnemy;

 private:
  bool IsEnemySide() const;
  std::vector<Ref<SceneObject>> OpposingHeroes() const;
};

// Turns the unit about the vertical axis to face that point.
void FaceOnGround(SceneObject& unit, const Vec3& point);
// Turns the unit about the vertical axis to a direction on the map.
void TurnAlong(SceneObject& unit, Vec2 direction);
inline Vec3 OnGround(const Vec3& way) {
  return {way.x, 0, way.z};
}
// Returns a vector of length 1, or 0 if both points are the same.
Vec3 DirectionTo(const Vec3& from, const Vec3& to);
