#pragma once
#include "engine/scene/kind.h"

// One row of a UI_ScrollView. It is given another record whenever the list moves on, so it sets all that it
// shows. The touch area on its object gives the row its size.
template <class ScrollInfo>
class UI_ScrollItem : public Component {
 public:
  static void Describe(Kind<UI_ScrollItem>&) {}

  virtual void SetScrollItem(const ScrollInfo& /*info*/) {}
};
