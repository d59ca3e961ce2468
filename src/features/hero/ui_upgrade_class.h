#pragma once
#include "engine/scene/component.h"

// The window in which a hero advances in his class.
// Not built yet.
class UI_UpgradeClass : public Component {
 public:
  static inline Ref<UI_UpgradeClass> instance;

  void UpdateAllUI() {}
  void Initialize() {}
};
