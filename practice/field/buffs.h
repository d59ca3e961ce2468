#pragma once
#include "practice/field/zone.h"

// Not built yet: nobody has a buff.
namespace practice {

struct Buff {
  std::uint16_t id = 0;
  double seconds = 0;
  float value = 0;
};

inline void GiveBuff(Zone&, std::uint32_t /*objectId*/, Buff) {}
inline bool HasBuff(const Zone&, std::uint32_t /*objectId*/, std::uint16_t /*buffId*/) {
  return false;
}

} // namespace practice
