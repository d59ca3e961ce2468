#pragma once
#include "engine/scene/object.h"

// The frame of the hero's target.
// Not built yet.
class UI_MonsterInfo_MMO : public Component {
 public:
  static inline Ref<UI_MonsterInfo_MMO> instance;

  void Enable_SceneChange() {}
};
