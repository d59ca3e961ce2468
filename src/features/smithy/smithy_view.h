#pragma once
#include "features/smithy/ui_smithy_data.h"

// Base class of the parts of the smithy's scene. UI_SmithyManager calls Show after each change.
class SmithyView : public Component {
 public:
  virtual void Show(const UI_SmithyData& data) = 0;
};
