#pragma once
#include "engine/scene/object.h"

// The small map of the hero's surroundings.
// Not built yet.
class UI_WorldMiniMap : public Component {
 public:
  static inline Ref<UI_WorldMiniMap> instance;

  void Enable_SceneChange() {}
  void ClearUI() {}
  void SetAreaName(const std::string& /*name*/, int /*icon*/) {}
};
