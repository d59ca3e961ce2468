// The hits of a skill come in up to five sections. The server sends them section by section, on request.
#include <numeric>

#include "combat/skills/skill_info.h"
#include "core/helpers/log_mgr.h"
#include "protocol/field/combat.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_hit_info.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

using Runner = Worldmap_PC_AllSkill;

namespace {

// Tries the level keys 1, 6 and 0 in this order and takes the first row that exists. A warning is
// logged only if all three are missing.
const TableDataSkillLevelUp* AttackData(int skillID) {
  for (const int level : {1, 6, 0}) {
    if (const auto* row = SkillLevelRow(skillID, level)) return row;
  }
  LogMgr::LogWarning(LogEnum::Default,
                     "[WorldMap_PC_State_Attack : AttackEnemys] Not Found Skill Attack Data. ID {0}",
                     skillID);
  return nullptr;
}

} // namespace

// The result points into the table row, so the caller doesn't own it. It is null for a skill
// without a row.
const Runner::Sections* Runner::GetSkillHitCount(int skillID) {
  const auto* row = AttackData(skillID);
  return row ? &row->hitCount : nullptr;
}

int Runner::GetSkillHitCountAllSum(int skillID) {
  const Sections* hits = GetSkillHitCount(skillID);
  // Adds up all sections: {3, 2, 0, 0, 0} gives 5.
  return hits ? std::reduce(hits->begin(), hits->end()) : 0;
}

int Runner::SectionHits(int skillID) const {
  return TableManager::instance->GetCurSectionHitCount(skillID, unitData->currentSkillSection);
}

void Runner::BeginSections(int skillID) {
  // Must run before the first hit of a cast is counted, or counting would go on from the section
  // where the previous skill stopped.
  unitData->currentUseSkillID = skillID;
  unitData->currentSkillSection = unitData->currentSkillHitCount = 0;
}

// Hits that the clip shows.

void Runner::Strike(const Receive_SkillStrike& strike) {
  const int hits = SectionHits(strike.skillID);
  // A strike for a section without hits is ignored.
  if (hits == 0) return;
  controller->TargetStrike({strike, hits, WorldMap_FieldManager::GetTargetObjectID(controller->target)});
}

// Shows and counts a hit. Returns true if a further section begins with the next one.
bool Runner::CountHit() {
  // With sections of 2 and 3 hits, the first hit returns false. The second completes section 0,
  // moves on to section 1 with a count of 0 and returns true. Three hits later section 2 has none,
  // so the result is false and the section stays.
  ++unitData->currentSkillHitCount;
  controller->ObjectHit(false);
  const int counted = unitData->currentUseSkillID, next = unitData->currentSkillSection + 1;
  if (unitData->currentSkillHitCount < SectionHits(counted)) return false;
  if (TableManager::instance->GetCurSectionHitCount(counted, next) < 1) return false;
  unitData->currentSkillSection = next;
  unitData->currentSkillHitCount = 0;
  return true;
}

void Runner::SkillStrike() {
  // The next section is requested as soon as the last hit of the current one is shown, so that its
  // strike can arrive before the clip needs it.
  if (CountHit()) controller->pcState->SendSkillStrikePacket(skillID);
}

void Runner::SkillArrowRainSecondPacket() {
  if (CountHit()) controller->pcState->SendTargetSkillStrikePacket(skillID);
}

void Runner::HitEventForce() {
  controller->ObjectHitForce();
}

// Hits that wait in the queue.

void Runner::SetSkillStrike(const Packet& packet) {
  // A strike that arrives while the object isn't shown is dropped and can't turn up later.
  if (Object().Shown()) packetQueue.push_back(packet);
}

std::deque<Runner::Packet> Runner::TakeSkillStrikes() {
  return std::exchange(packetQueue, {});
}

std::shared_ptr<Receive_SkillStrike> Runner::GetSkillStrikePacket() {
  if (packetQueue.empty()) return {};
  auto strike = std::dynamic_pointer_cast<Receive_SkillStrike>(packetQueue.front());
  if (!strike) return {};
  packetQueue.pop_front();
  // The strike has already left the queue here, so one without attack data is used up and not
  // returned.
  const Sections* hits = GetSkillHitCount(strike->skillID);
  if (!hits) return {};
  ++unitData->currentSkillHitCount;
  const int next = unitData->currentSkillSection + 1;
  // Each strike taken finishes a section, however many hits that section has. With {1, 1, 0, 0,
  // 0}, the first strike requests section 1 and the second requests nothing. In the last section
  // `next` equals the size, and the first test prevents a read past the end.
  if (next >= std::ssize(*hits) || (*hits)[next] < 1) return strike;
  controller->pcState->SendSkillStrikePacket(strike->skillID);
  unitData->currentSkillSection = next;
  unitData->currentSkillHitCount = 0;
  return strike;
}
