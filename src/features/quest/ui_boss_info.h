#pragma once
#include "engine/scene/component.h"

// When and where bosses appear.
// Not built yet.
class UI_BossInfo : public Component {
 public:
  static inline Ref<UI_BossInfo> instance;

  void OpenPopup(int /*npcID*/) {}
};
