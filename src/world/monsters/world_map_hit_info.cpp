/*
 * Converts the server's strike messages into a list of details, one for each struck target, with
 * the damage already divided by the number of hits. The constructors for the different records
 * share `Cut`, and messages with a list of struck targets go through `AddDetails`. These also
 * decide which detail makes the sound and which one opens the target frame. `UpdateHP` later fits
 * a detail to one particular hit.
 */
#include "world/monsters/world_map_hit_info.h"

#include "core/global_util.h"
#include "protocol/field/combat.h"
#include "world/field/world_map_field_manager.h"

namespace {

// The record types name the target and its place differently, so the callers pass both. The other
// fields have the same names in all three. `actionType` stays 0 here.
template <class Record>
WorldMap_HitInfo_Detail Cut(const Record& record, std::uint32_t struckID, vector2 place,
                            std::uint32_t attackerID, bool isSound, bool isShowInfo, int hitCount) {
  WorldMap_HitInfo_Detail hit;
  hit.attackerID = attackerID;
  hit.objectID = struckID;
  hit.newPos = GlobalUtil::GetWorldPosition(place.x, place.z);
  hit.damageType = record.damageType;
  // A damage of 100 in 3 hits gives 33 for each and a remainder of 1. A count of 0 gives no damage
  // instead of a division by zero.
  hit.damage = hitCount > 0 ? record.damage / hitCount : 0;
  hit.remainder = hitCount > 0 ? record.damage % hitCount : 0;
  hit.hp = record.hp;
  hit.lst_ElementDamage = GlobalUtil::ElementDamageSetting(record.lstElementDamage, hitCount);
  hit.isSound = isSound;
  hit.isShowInfo = isShowInfo;
  return hit;
}

} // namespace

WorldMap_HitInfo_Detail::WorldMap_HitInfo_Detail(const CSPACKET_NORMALSTRUCK& record, std::uint32_t attacker,
                                                 bool sounds, bool showsInfo, int hitCount)
    : WorldMap_HitInfo_Detail(
          Cut(record, record.objectID, record.newPos, attacker, sounds, showsInfo, hitCount)) {
  actionType = record.actionType;
}

WorldMap_HitInfo_Detail::WorldMap_HitInfo_Detail(const CSPACKET_ARCHER_ATTACK& record, std::uint32_t attacker,
                                                 bool sounds, bool showsInfo, int hitCount)
    : WorldMap_HitInfo_Detail(
          Cut(record, record.targetID, record.curPos, attacker, sounds, showsInfo, hitCount)) {}

WorldMap_HitInfo_Detail::WorldMap_HitInfo_Detail(const CSPACKET_ARCHER_SKILL_TARGET& record,
                                                 std::uint32_t attacker, bool sounds, bool showsInfo,
                                                 int hitCount)
    : WorldMap_HitInfo_Detail(
          Cut(record, record.targetID, record.pos, attacker, sounds, showsInfo, hitCount)) {}

// With 3 hits of 30 and a final `hp` of 400, a player's detail shows 460, 430 and 400 for the
// indices 0, 1 and 2. For other targets `hp` stays as it is. The method changes the detail in
// place, so each hit needs a fresh copy.
void WorldMap_HitInfo_Detail::UpdateHP(int currentHitCount, int maxHitCount) {
  const auto field = WorldMap_FieldManager::instance;
  if (field && field->CheckPlayer(objectID))
    hp += static_cast<std::uint32_t>(damage) * static_cast<std::uint32_t>(maxHitCount - currentHitCount - 1);
  if (currentHitCount + 1 == maxHitCount) damage += remainder;
}

WorldMap_HitInfo::WorldMap_HitInfo(const Receive_NormalStruck& message, int maxHitCount,
                                   std::uint32_t targetObjectID)
    : attackerID(message.attackerID), skillID(message.skillID) {
  AddDetails(message.lst_Hit, maxHitCount, targetObjectID);
}

WorldMap_HitInfo::WorldMap_HitInfo(const Receive_SkillStrike& message, int maxHitCount,
                                   std::uint32_t targetObjectID)
    : attackerID(message.attackerID), skillID(message.skillID) {
  AddDetails(message.lst_info, maxHitCount, targetObjectID);
}

// The message has a single target, which therefore both sounds and shows its data. The hero's own
// target doesn't matter here.
WorldMap_HitInfo::WorldMap_HitInfo(const Receive_Archer_NormalAttack& message, int maxHitCount, std::uint32_t)
    : attackerID(message.info.objectID), skillID(message.info.skillID) {
  lst_HitDetail.emplace_back(message.info, attackerID, true, true, maxHitCount);
}

WorldMap_HitInfo::WorldMap_HitInfo(const Receive_SkillArcher_Target& message, int maxHitCount, std::uint32_t)
    : attackerID(message.info.objectID), skillID(message.info.skillID) {
  // The target that was aimed at comes first and is the only one with sound and target frame.
  lst_HitDetail.emplace_back(message.info, attackerID, true, true, maxHitCount);
  for (const auto& record : message.lst_targets)
    lst_HitDetail.emplace_back(record, attackerID, false, false, maxHitCount);
}

void WorldMap_HitInfo::AddDetails(const std::vector<CSPACKET_NORMALSTRUCK>& records, int hitCount,
                                  std::uint32_t target) {
  for (const auto& record : records) {
    // Must be read before the detail is added. It limits the sound to the first target of the
    // strike.
    const bool isFirst = lst_HitDetail.empty();
    lst_HitDetail.emplace_back(record, attackerID, isFirst, record.objectID == target, hitCount);
  }
  // If the hero's target wasn't struck, the first detail opens the frame instead. With records for
  // 7 and 9, target 9 marks the second and target 5 falls back to the first. The check for empty
  // records protects the access to index 0.
  if (!records.empty() && std::ranges::none_of(lst_HitDetail, &WorldMap_HitInfo_Detail::isShowInfo))
    lst_HitDetail[0] = ChangeShowInfo(0, true);
}

WorldMap_HitInfo_Detail WorldMap_HitInfo::ChangeShowInfo(std::size_t index, bool isShowInfo) const {
  // `at` throws `std::out_of_range` for an index beyond the list.
  WorldMap_HitInfo_Detail copy = lst_HitDetail.at(index);
  copy.isShowInfo = isShowInfo;
  return copy;
}
