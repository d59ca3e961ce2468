#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/math.h"

struct Receive_SkillStrike;

// One hit on one unit.
// Not built yet.
struct WorldMap_HitInfo_Detail {
  std::uint32_t attackerID = 0;
  std::uint32_t objectID = 0;
  std::int32_t actionType = 0;
  Vec3 newPos{0};
  std::int32_t damageType = 0;
  std::int32_t damage = 0;
  std::uint32_t hp = 0;
  std::vector<std::int32_t> lst_ElementDamage;
  bool isSound = false, isShowInfo = false;
};

// The hits of a strike that are still to be shown.
struct WorldMap_HitInfo {
  WorldMap_HitInfo() = default;
  WorldMap_HitInfo(const Receive_SkillStrike&, int /*hitCount*/, std::uint32_t /*targetObjectID*/) {}

  std::uint32_t attackerID = 0;
  std::int32_t skillID = 0;
  std::vector<WorldMap_HitInfo_Detail> lst_HitDetail;
};
