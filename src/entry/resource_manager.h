#pragma once
#include "engine/component.h"

// Pools of objects that appear often.
class ResourceManager : public Component {
 public:
  static inline Ref<ResourceManager> instance;

  void AllDeletePool() {}
};
