#pragma once
#include "engine/base/math.h"
#include "engine/scene/object.h"

struct IconInfo {
  int iconType = 0;
  float position_x = 0, position_y = 0, position_z = 0;
  int objectID = 0;
  int status = 0;
};

// The small map of the hero's surroundings.
// Not built yet.
class UI_WorldMiniMap : public Component {
 public:
  static inline Ref<UI_WorldMiniMap> instance;

  void Enable_SceneChange() {}
  void ClearUI() {}
  bool IsAreaContain(const Vec3& /*position*/) const { return false; }
  void SetZoneNumber(int /*zone*/) {}
  void SetAreaName(const std::string& /*name*/, int /*icon*/) {}
  void UpdateSafeZone(bool /*isSafe*/) {}
  bool UpdateIconUnit(int /*id*/, const Vec3& /*position*/) { return false; } // whether it has an icon
};
