#pragma once
#include "engine/scene/object.h"

// Shows one group of figures or scenery at a time. The camera is at the group's child "Eye".
class FigureShowroom : public Component {
 public:
  static void Describe(Kind<FigureShowroom>& kind);

  void OnStart() override { Show(0); }
  void Show(int group);

  Ref<SceneObject> eye, groups;
};

// A figure that repeats one of the shared motions, or stands still at one moment of it.
class Exhibit : public Component {
 public:
  static void Describe(Kind<Exhibit>& kind);

  void OnEnable() override;

  std::string state = "Stand";
  float heldAt = -1; // moment of the motion from 0 to 1; below 0: the figure moves
};
