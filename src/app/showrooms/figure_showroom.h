#pragma once
#include "engine/scene/object.h"

// Shows one group of figures or scenery at a time, from where the group's child "Eye" stands.
class FigureShowroom : public Component {
 public:
  static void Describe(Kind<FigureShowroom>& kind);

  void OnStart() override { Show(0); }
  void Show(int group);

  Ref<SceneObject> eye, groups;
};

// A figure that repeats one of the shared motions, or holds still in it.
class Exhibit : public Component {
 public:
  static void Describe(Kind<Exhibit>& kind);

  void OnEnable() override;

  std::string state = "Stand";
  float heldAt = -1; // 0 to 1; below 0 it moves
};
