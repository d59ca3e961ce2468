#pragma once
#include "engine/scene/component.h"

// Holds all that is shown over a stage.
// Not built yet.
class UIManager : public Component {
 public:
  static inline Ref<UIManager> instance;
};
