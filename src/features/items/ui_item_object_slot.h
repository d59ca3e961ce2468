#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;

// A slot that shows an item.
// Not built yet.
class UI_ItemObjectSlot : public Component {
 public:
  static void Describe(Kind<UI_ItemObjectSlot>&) {}
};
