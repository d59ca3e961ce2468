#pragma once
#include "engine/host/store.h"

// The region in which the hero is, a row of the table World_Region. It is stored with the settings.
inline std::int32_t PresentRegion() {
  return Store().GetInt("RegionCode");
}

inline void SetPresentRegion(std::int32_t region) {
  Store().SetInt("RegionCode", region);
}
