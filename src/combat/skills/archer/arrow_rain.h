#pragma once
#include "combat/skills/archer/archer_projectile.h"

// Falls twice on all in its sphere, and throws them the second time.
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
  float attack_time = 0; // since it was fired
  int attack_count = 0;
};
