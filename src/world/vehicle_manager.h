#pragma once
#include <cstdint>

#include "engine/component.h"

// A mount; without an id there is none.
struct VehicleInfo {
  std::int32_t id = 0;
};

class VehicleManager : public Component {
 public:
  VehicleInfo GetVehicleInfo(std::int32_t /*id*/) const { return {}; }
};
