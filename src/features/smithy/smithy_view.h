#pragma once
#include "features/smithy/ui_smithy_data.h"

// A part of the smithy's scene. The window calls it whenever something has changed.
class SmithyView : public Component {
 public:
  virtual void Show(const UI_SmithyData& data) = 0;
};
