#pragma once
#include "engine/drawing/visual.h"

// Fades its model while the model is between the camera and the hero.
class SeeThrough : public Component {
 public:
  static void Describe(Kind<SeeThrough>& kind);
  void OnCreate() override { model = Object().GetBelow<Model>(true); }
  void OnLateFrame() override;

 private:
  bool HidesHero() const;

  Vec3 size{0}; // size in metres of the part that hides the hero; its bottom is at the object's position
  float least = 0.25f; // lowest opacity
  Ref<Model> model;
};
