#pragma once
#include "engine/scene/object.h"

// Spins its object.
class Ani_Rotate : public Component {
 public:
  static void Describe(Kind<Ani_Rotate>& kind);
  void OnCreate() override;
  void OnFrame() override;

  Vec3 eulerAngles{0}; // degrees in a second
  Vec3 StartAngles{0};
  bool randomStartX = false, randomStartY = false, randomStartZ = false; // any angle more

 private:
  void Turn(const Vec3& degrees);
};
