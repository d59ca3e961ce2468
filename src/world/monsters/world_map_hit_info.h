#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/math.h"

struct CSPACKET_ARCHER_ATTACK;
struct CSPACKET_ARCHER_SKILL_TARGET;
struct CSPACKET_NORMALSTRUCK;
struct Receive_Archer_NormalAttack;
struct Receive_NormalStruck;
struct Receive_SkillArcher_Target;
struct Receive_SkillStrike;

// One target of an attack, with the damage of a single hit.
struct WorldMap_HitInfo_Detail {
  WorldMap_HitInfo_Detail() = default;
  // Records of skills have this type, too.
  WorldMap_HitInfo_Detail(const CSPACKET_NORMALSTRUCK& record, std::uint32_t attackerID, bool isSound,
                          bool isShowInfo, int hitCount);
  WorldMap_HitInfo_Detail(const CSPACKET_ARCHER_ATTACK& record, std::uint32_t attackerID, bool isSound,
                          bool isShowInfo, int hitCount);
  WorldMap_HitInfo_Detail(const CSPACKET_ARCHER_SKILL_TARGET& record, std::uint32_t attackerID, bool isSound,
                          bool isShowInfo, int hitCount);

  // Adjusts the record to the hit with the index `currentHitCount`. A player's `hp` is the health after all
  // hits, so adds the damage of the hits that are still to come. The last hit also takes the remainder of the
  // division.
  void UpdateHP(int currentHitCount, int maxHitCount);

  std::uint32_t attackerID = 0;
  std::uint32_t objectID = 0;
  std::int32_t actionType = 0; // 0 a plain hit, 1 to 3 knocks, 4 a pull
  Vec3 newPos{0};
  std::int32_t damageType = 0;
  // damage of one hit, and the remainder of the division by the number of hits
  std::int32_t damage = 0, remainder = 0;
  std::uint32_t hp = 0; // health after all hits; for a hit on a shield, the shield's points
  std::vector<int> lst_ElementDamage;
  bool isSound = false;
  bool isShowInfo = false; // opens the target frame of the player's hero
};

// Carries a strike from the server's message to the moments at which its hits are shown.
struct WorldMap_HitInfo {
  // `targetObjectID` is the target of the player's own hero.
  WorldMap_HitInfo(const Receive_NormalStruck& message, int maxHitCount, std::uint32_t targetObjectID);
  WorldMap_HitInfo(const Receive_SkillStrike& message, int maxHitCount, std::uint32_t targetObjectID);
  WorldMap_HitInfo(const Receive_Archer_NormalAttack& message, int maxHitCount, std::uint32_t targetObjectID);
  WorldMap_HitInfo(const Receive_SkillArcher_Target& message, int maxHitCount, std::uint32_t targetObjectID);

  // Returns a changed copy of the detail. The list stays as it is.
  WorldMap_HitInfo_Detail ChangeShowInfo(std::size_t index, bool isShowInfo) const;

  std::uint32_t attackerID = 0;
  std::int32_t skillID = 0;
  std::vector<WorldMap_HitInfo_Detail> lst_HitDetail;

 private:
  void AddDetails(const std::vector<CSPACKET_NORMALSTRUCK>& records, int hitCount, std::uint32_t target);
};
