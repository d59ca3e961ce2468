#pragma once
#include "world/skills/field_projectile.h"

// The bomb that an explosion arrow leaves on its target. It ticks, and then bursts. The server decides whom
// that hurts.
class WorldMap_ExplosionArrow_Marker : public FieldProjectile {
 public:
  static void Describe(Kind<WorldMap_ExplosionArrow_Marker>& kind) { kind.Extends<FieldProjectile>(); }
  void OnFrame() override;

  void SetMarker(Ref<SceneObject> target, std::uint32_t objectID);
  void Fire(int grade) override { Arm(grade, 0, 0.5f, 1); }
  // Starts the bomb on a unit that the first blast has hit.
  void SecondFire(int grade, int step) { Arm(grade, step, 1, 0.5f); }
  // `grade` counts from 0.
  static void PlaySound(int grade, int step);

 private:
  void Arm(int grade, int step, float seconds, float shareOfRange);
  void Burst() const;

  int skillGrade = 0, stepCount = 0;
};
