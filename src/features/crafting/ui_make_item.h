#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;

// The panel in which items are made.
// Not built yet.
class UI_MakeItem : public Component {
 public:
  static void Describe(Kind<UI_MakeItem>&) {}
  void Activate() { Object().SetActive(true); }
};
