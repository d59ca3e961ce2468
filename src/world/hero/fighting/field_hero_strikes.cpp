// The hits of a hero, from the server's message to the moment at which his clip shows them. The hits are
// stored in their targets. The hero stores, for each strike point, which targets to notify.

#include "combat/skills/archer/arrow_launchers.h"
#include "core/effects/effect_type.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/queues.h"
#include "hud/ui_combo.h"
#include "protocol/field/combat.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/any_field_hero.h"
#include "world/messages/field_receivers.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

// The count depends on the section stored in WorldData, so that section must be set before hits
// are split or queued.
int AnyFieldHero::SectionHitCount(std::int32_t skillID) const {
  return TableManager::instance->GetCurSectionHitCount(skillID, WorldData().currentSkillSection);
}

int AnyFieldHero::GetSkillHitCountAllSum(std::int32_t skillID) {
  return Worldmap_PC_AllSkill::GetSkillHitCountAllSum(skillID);
}

WorldMap_PlayerState AnyFieldHero::ActionRecord(E_PC_State state, const Vec3& pos, Vec2 dir,
                                                std::int32_t skillID) const {
  WorldMap_PlayerState record;
  record.objectID = objectID;
  record.nextState = state;
  record.curPos = pos;
  record.dir = dir;
  record.skillID = skillID;
  return record;
}

void AnyFieldHero::PlayAttack(const WorldMap_PlayerState& record) {
  if (!IsKnocked()) pcState->ChangeState(record);
  // If the hero already is in the requested state, the attack counts as played and the combo data
  // stays. Otherwise, for example when he is knocked, the code below clears it.
  if (GetState() == record.nextState) return;
  // Forget a step that can't be played, or it would block the next press.
  pcState->nextCombo = 0;
  pcState->isNext = false;
  underWay.EndOf(AttackUnderWay::Kind::Blow, AttackUnderWay::Kind::Charge);
}

void AnyFieldHero::ResetCharge() {
  isCharge = IsBTypeAttack = false;
  underWay.EndOf(AttackUnderWay::Kind::Charge);
  // Equal times make the measured length of the press zero, so an old press can't count as a long
  // one.
  btnPressStartTime = btnPressEndTime = Time().time;
}

void AnyFieldHero::CancelCharge() {
  ResetCharge();
  Object().Send("StopCharging");
}

void AnyFieldHero::SetAttackPacket(const CSPACKET_ATTACK& attack) {
  // The state stays NONE until SetAttackStrike fills it in. That method plays this record, so this
  // one must run first for the same attack.
  normalAttack =
      ActionRecord(E_PC_State::NONE, AtOwnHeight(attack.pos), {attack.dir.x, attack.dir.z}, attack.skillID);
  WorldData().currentSkillHitCount = WorldData().currentSkillSection = 0;
}

// A knocked hero can't show the attack's clip, so his hits are applied at once. Otherwise they are
// stored first and the state changes afterwards, so that the clip finds them when it reaches a
// strike point.
void AnyFieldHero::SetAttackStrike(const std::shared_ptr<Receive_NormalStruck>& attack) {
  normalAttack.nextState = pcState->GetAttackState(attack->skillID);
  if (IsKnocked()) {
    NormalAttackStrike_Force(*attack);
  } else if (GetState() != E_PC_State::ACTIVATE_GADGET) {
    TargetStrike({*attack, SectionHitCount(attack->skillID), CurrentTargetID()});
    // The hits of a roll are already stored here, but the roll isn't started from this message.
    if (normalAttack.nextState == E_PC_State::ROLL) return;
  }
  PlayAttack(normalAttack);
}

// Each target gets one stored hit per strike point, and the queue gets one list of targets per
// strike point. With 2 targets and 3 hits, AddHit runs 6 times and SaveHitTarget appends 3 lists
// of 2 IDs.
void AnyFieldHero::TargetStrike(const WorldMap_HitInfo& info) {
  const int hits = SectionHitCount(info.skillID);
  for (const WorldMap_HitInfo_Detail& detail : info.lst_HitDetail) {
    for (int hit = 0; hit < hits; ++hit) {
      WorldMap_HitInfo_Detail shown = detail;
      // The index starts at 0 here, so three hits are numbered 0, 1 and 2. The forced variants
      // below count from 1.
      shown.UpdateHP(hit, hits);
      TheField().AddHit(shown);
    }
  }
  SaveHitTarget(info);
}

void AnyFieldHero::SaveHitTarget(const WorldMap_HitInfo& info) {
  std::vector<std::uint32_t> targets;
  for (const WorldMap_HitInfo_Detail& detail : info.lst_HitDetail) {
    // Targets that the field doesn't know as a monster or a player are left out, as nobody could
    // be notified of the strike.
    if (TheField().CheckMonster(detail.objectID) || TheField().CheckPlayer(detail.objectID))
      targets.push_back(detail.objectID);
  }
  if (!targets.empty())
    hitTargetListQueue.insert(hitTargetListQueue.end(), SectionHitCount(info.skillID), targets);
}

// One call stands for one strike point and uses up one list. An empty queue is normal, for example
// when the attack hit nobody. The combo grows by one per struck target, so a blow on 3 targets
// counts 3.
void AnyFieldHero::ObjectHit(bool /*isSkill*/) {
  if (hitTargetListQueue.empty()) return;
  for (const std::uint32_t struck : TakeOldest(hitTargetListQueue)) {
    TheField().Strike(struck);
    CountCombo(objectID);
  }
}

// This strike doesn't wait for a clip: its hits are stored and then released at once, together
// with those still waiting from earlier attacks.
void AnyFieldHero::ShowStrike(const Receive_SkillStrike& strike) {
  TargetStrike(WorldMap_HitInfo(strike, 1, 0));
  ObjectHitForce();
}

void AnyFieldHero::ObjectHitForce() {
  if (!WorldMap_FieldManager::instance) return; // the scene is ending
  // Arrows that weren't fired become stored hits first, because the loop below can release only
  // what TargetStrike has put into the queue.
  while (!longAttackNormalQueue.empty())
    TargetStrike({*TakeOldest(longAttackNormalQueue), 1, CurrentTargetID()});
  // The count is read once, before ObjectHit begins to take entries away.
  for (int left = GetObjectHitCount(); left > 0; --left) ObjectHit(false);
}

void AnyFieldHero::NormalAttackStrike_Force(const Receive_NormalStruck& attack) {
  const int hits = GetSkillHitCountAllSum(attack.skillID);
  if (hits == 0) {
    LogMgr::LogWarning(LogEnum::Default,
                       "[WorldMap_PC_Controller : NormalAttackStrike] Not Found Skill Hit Information");
  }
  // Hits are numbered from 1 to the total over all sections, and bypass the queue of strike
  // points. Without hit data or targets, nothing happens.
  for (int hit = 1; hit <= hits && !attack.lst_Hit.empty(); ++hit) {
    TheField().MonsterNormalAttackHits(attack, attack.skillID, hit, hits, isLocalPlayer);
    TheField().PlayerNormalHit_PK(attack, attack.skillID, hit, hits, isLocalPlayer);
  }
}

void AnyFieldHero::SetAttack_Long(const std::shared_ptr<Receive_Archer_NormalAttack>& longAttack) {
  const CSPACKET_ARCHER_ATTACK& shot = longAttack->info;
  longAttackNormalQueue.push_back(longAttack);
  WorldData().currentSkillSection = 0;
  // The shot is already in the queue, so the forced strike includes it together with older ones.
  if (IsKnocked()) SetAttack_Long_Strike_Force();
  PlayAttack(ActionRecord(pcState->GetAttackState(shot.skillID), AtOwnHeight(shot.curPos),
                          {shot.curDir.x, shot.curDir.z}, shot.skillID));
}

std::uint32_t AnyFieldHero::GetTargetObjectID(bool isLong) const {
  return isLong && !longAttackNormalQueue.empty() ? longAttackNormalQueue.front()->info.targetID : 0;
}

// Monsters are searched before players. The result is also kept in `target`, which stays unchanged
// if no shot is waiting.
Ref<SceneObject> AnyFieldHero::GetLongAttackTarget() {
  if (longAttackNormalQueue.empty()) return {};
  const auto monster = TheField().GetMonster(GetTargetObjectID(true));
  return target = monster ? monster : TheField().GetPlayer(GetTargetObjectID(true));
}

// The start point is searched once and then kept. A model without one shoots from effectPos.
Vec3 AnyFieldHero::ArrowStart() {
  if (!arrowStartPos) arrowStartPos = Object().Find("EffectPos/AttackArrow");
  return (arrowStartPos ? arrowStartPos : effectPos)->Position();
}

void AnyFieldHero::ArcherNormalAttack() {
  const auto flash = FetchEffectOptionIgnore(EffectType::ARCHER_NORMAL_ARROW_LAUNCHER, ArrowStart(),
                                             Object().Rotation(), true);
  const auto launcher = flash ? flash->Get<ArrowLauncher>() : nullptr;
  if (!launcher) return;
  // The arrow's arrival triggers the hit, which is stored in the target.
  launcher->SetTargetInfo({.targetObjectID = GetTargetObjectID(true)});
  // The shot may leave the queue only now, because GetTargetObjectID above reads the target from
  // its front.
  if (!longAttackNormalQueue.empty())
    TargetStrike({*TakeOldest(longAttackNormalQueue), 1, CurrentTargetID()});
  launcher->SetPower(unitData);
  launcher->Fire();
}

// The number of calls is fixed at the start: with 3 shots and 1 to keep, two are fired. The loop
// ends even if a launcher is missing and a shot stays in the queue.
void AnyFieldHero::FireArrows(std::size_t kept) {
  for (std::size_t queued = longAttackNormalQueue.size(); queued > kept; --queued) ArcherNormalAttack();
}

void AnyFieldHero::SetAttack_Long_Strike_Force() {
  // The queue is emptied before the hits are applied, so no shot can be struck twice. A shot
  // without a target gets 0 hits and only resets the skill in use.
  for (const auto& shot : std::exchange(longAttackNormalQueue, {})) {
    const int hits = shot->info.targetID == 0 ? 0 : GetSkillHitCountAllSum(shot->info.skillID);
    for (int hit = 1; hit <= hits; ++hit) {
      if (TheField().MonsterNormalAttackLong(*shot, shot->info.skillID, hit, hits, isLocalPlayer)) break;
    }
    unitData->currentUseSkillID = 0;
  }
}

void AnyFieldHero::SetSkill(const std::shared_ptr<ReceivePacket>& skillAttack, int skillID) {
  const auto* row = TableManager::instance->tableBaseCharacter.GetData(unitData->unitId);
  // The demon form's skill isn't passed on here; SkillStrike treats it separately too.
  if (row && skillID != row->demonformID) pcState->allSkill->SkillAttack(skillAttack, skillID);
}

void AnyFieldHero::SkillStrike(const std::shared_ptr<ReceivePacket>& skillStrike, int skillID) {
  const auto* row = TableManager::instance->tableBaseCharacter.GetData(unitData->unitId);
  if (!row) return;
  if (skillID != row->demonformID) return pcState->allSkill->SkillStrike(skillStrike, skillID);
  // The strike of the demon form is kept for later instead of being played. A message of another
  // type leaves the stored one as it was.
  if (auto roar = std::dynamic_pointer_cast<Receive_SkillStrike>(skillStrike))
    demonformRoar = std::move(roar);
}
