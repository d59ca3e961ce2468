#pragma once
#include <cstdint>

struct Receive_SkillStrike;

// The blows of one strike in a field, as the server decided them. Not built yet.
struct WorldMap_HitInfo {
  WorldMap_HitInfo(const Receive_SkillStrike& /*strike*/, int /*hitCount*/,
                   std::uint32_t /*targetObjectID*/) {}
};
