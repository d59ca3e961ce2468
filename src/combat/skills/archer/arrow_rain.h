#pragma once
#include "combat/skills/archer/archer_projectile.h"

// Hits everybody in its sphere twice. The second hit knocks them out.
class ArrowRain : public ArcherProjectile {
 public:
  static void Describe(Kind<ArrowRain>& kind);
  void OnCreate() override;
  void OnFrame() override;

  void Fire(int grade) override;

 protected:
  virtual void Attack(bool knock);

 private:
  int arrow_rain_grade = 0; // 0 to 2
  float attackTime = 0; // seconds since Fire
  int attackCount = 0;
};
