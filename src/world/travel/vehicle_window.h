#pragma once
#include <span>

#include "engine/scene/object.h"

struct VehicleInfo;

// Interface of the window of mounts, to which VehicleManager passes the server's answers.
class VehicleWindow : public Component {
 public:
  static inline Ref<VehicleWindow> instance; // null while the window is closed

  virtual void UpdateAllItem(std::span<const VehicleInfo> vehicles) = 0;
  virtual void UpdateItem(std::int32_t itemID, const VehicleInfo& info, bool itemNameChange) = 0;
  virtual void LevelUp(std::int32_t id, int newLevel) = 0;
  virtual void Change() = 0;
};
