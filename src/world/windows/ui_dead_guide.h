#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;

// Suggests ways to grow stronger to a hero who has been revived.
// Not built yet.
class UI_DeadGuide : public Component {
 public:
  static void Describe(Kind<UI_DeadGuide>&) {}

  void Initialize() {}
};
