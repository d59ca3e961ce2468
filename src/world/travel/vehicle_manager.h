#pragma once
#include <cstdint>

#include "engine/scene/component.h"

template <class T>
class Kind;

// A mount; without an id there is none.
struct VehicleInfo {
  std::int32_t id = 0;
  std::string prefabName{};
};

// Not built yet.
class VehicleManager : public Component {
 public:
  static void Describe(Kind<VehicleManager>&) {}

  VehicleInfo GetVehicleInfo(std::int32_t /*id*/) const { return {}; }
  int GetGroupID(std::int32_t id) const;
};
