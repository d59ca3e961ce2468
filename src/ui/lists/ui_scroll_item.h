#pragma once
#include "engine/scene/kind.h"

// One row of a UI_ScrollView. As the list scrolls, the row is given other records, so it has to set
// everything that it shows. The touch area on its object determines the row's size.
template <class ScrollInfo>
class UI_ScrollItem : public Component {
 public:
  static void Describe(Kind<UI_ScrollItem>&) {}

  virtual void SetScrollItem(const ScrollInfo& /*info*/) {}
};
