#pragma once
#include "engine/drawing/visual.h"

// Fades its model while that stands between the camera and the hero.
class SeeThrough : public Component {
 public:
  static void Describe(Kind<SeeThrough>& kind);
  void OnCreate() override { model = Object().GetBelow<Model>(true); }
  void OnLateFrame() override;

 private:
  bool HidesHero() const;

  Vec3 size{0}; // of what hides him, in metres; it stands on the object's place
  float least = 0.25f; // to which it fades
  Ref<Model> model;
};
