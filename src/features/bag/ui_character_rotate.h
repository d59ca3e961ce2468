#pragma once
#include "engine/scene/component.h"

class Camera;
template <class T>
class Kind;

// Lets a finger turn a figure.
// Not built yet.
class UI_CharacterRotate : public Component {
 public:
  static void Describe(Kind<UI_CharacterRotate>&) {}

  void ActiveRotate() {}
  void DeactiveRotate() {}
  void CharacterZoomInit(Ref<Camera> /*_camera*/) {}

  float lerpSpeed = 0;
  float rotationSpeed = 0;
};
