#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;

// Lets a finger turn a figure.
// Not built yet.
class UI_CharacterRotate : public Component {
 public:
  static void Describe(Kind<UI_CharacterRotate>&) {}

  float lerpSpeed = 0;
  float rotationSpeed = 0;
};
