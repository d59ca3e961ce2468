#pragma once
#include <functional>

#include "engine/scene/component.h"

// Announces the stage before the heroes enter.
class StartBanner : public Component {
 public:
  virtual void Activate(std::function<void()> onComplete) = 0;
};
