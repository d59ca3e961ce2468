#pragma once
#include "engine/scene/object.h"

// Offers one group of goods. With nothing to offer it closes itself.
// Not built yet.
class UI_PopupStore : public Component {
 public:
  static void Describe(Kind<UI_PopupStore>&) {}

  void Init(int /*group*/) { CloseEvent(); }
  void OpenPopupStore(int /*group*/) { CloseEvent(); }
  void CloseEvent();
};
