// The archer's five skills, each with a request and an answer of its own, and the sorcerer's judgment.
#include "combat/heroes/pc_skill.h"
#include "combat/units/unit_target.h"
#include "combat/units/unit_weapon_area.h"
#include "core/helpers/queues.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_gimmick_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_hit_info.h"
#include "world/skills/explosion_marker.h"
#include "world/skills/struck_records.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

using Runner = Worldmap_PC_AllSkill;

// Handlers are stored under the id of a family's first skill. Steps that a family doesn't set
// here, such as the strikes of arrow rain and chain arrow, have no handler of their own. The
// catapult's times have one entry for each of its three levels.
void Runner::RegisterSkillArcher() {
  sendPackets[arrowRain] = &Runner::SendSkillArrowRain;
  skillAttacks[arrowRain] = &Runner::SkillAttackArrowRain;

  sendPackets[catapult] = &Runner::SendSkillCatapult;
  skillAttacks[catapult] = &Runner::SkillAttackCatapult;
  skillStrikes[catapult] = &Runner::SkillStrikeCatapult;
  activations[catapult] = &Runner::ActivateCatapult;
  deactivations[catapult] = &Runner::DeactivateCatapult;
  catapultActiveTimes = {{catapult, 0}, {catapult + 1, 0}, {catapult + 2, 0}};

  sendPackets[supportingArrow] = &Runner::SendSkillSupportingArrow;
  skillAttacks[supportingArrow] = &Runner::SkillAttackSupportingArrow;
  skillStrikes[supportingArrow] = &Runner::SkillStrikeSupportingArrow;

  sendPackets[explosionArrow] = &Runner::SendSkillExplosionArrow;
  skillAttacks[explosionArrow] = &Runner::SkillAttackExplosionArrow;
  skillStrikes[explosionArrow] = &Runner::SkillStrikeExplosionArrow;

  sendPackets[chainArrow] = &Runner::SendSkillChainArrow;
  skillAttacks[chainArrow] = &Runner::SkillAttackChainArrow;
  deactivations[chainArrow] = &Runner::DeactivateChainArrow;
}

void Runner::RegisterSkillSorcerer() {
  skillStrikes[judgment] = &Runner::SkillStrikeJudgement;
}

// Functions that the archer's skills share.

std::uint32_t Runner::TargetID() const {
  return WorldMap_FieldManager::GetTargetObjectID(controller->GetTargetMonster());
}

void Runner::BeginSections(int skillID) {
  unitData->currentUseSkillID = skillID;
  unitData->currentSkillSection = unitData->currentSkillHitCount = 0;
  // SectionHits depends on the current section, so the section has to be reset first.
  unitData->maxHitCount = SectionHits(skillID);
}

// Returns the skill's state. Also makes the skill's target the hero's current target.
WorldMap_PlayerState Runner::AimedStepOf(const CSPACKET_ARCHER_SKILL_TARGET& cast) {
  auto step = StepOf({cast.objectID, cast.pos, cast.dir, cast.skillID, cast.coolTime});
  controller->target = step.targetObject = WorldMap_FieldManager::instance->GetTarget(cast.targetID);
  return step;
}

void Runner::StartAimedSkill(const WorldMap_PlayerState& step) {
  // Other players' heroes turn to the target, or along the sent direction if there is none. The
  // player's own hero keeps his direction.
  if (!IsLocalPlayer()) step.targetObject ? LookTarget(step.targetObject) : TurnAlong(Object(), step.dir);
  controller->pcState->ChangeState(step);
}

// Arrow rain. The answer contains the hits of the first arrows.

void Runner::SendSkillArrowRain(int skillID) {
  const auto target = controller->GetTargetMonster();
  // A target at exactly the radius is already out of reach. The request is still sent then, but
  // with target 0.
  const bool inReach = target && glm::distance(target->Position(), Object().Position()) <
                                     controller->weaponArea->GetTargetDetectAreaRadius();
  controller->pcState->SendSkill_Target(skillID, inReach ? TargetID() : 0);
}

void Runner::SkillAttackArrowRain(const Packet& packet) {
  const auto answer = std::dynamic_pointer_cast<Receive_SkillArcher_Target>(packet);
  if (!answer) return;
  const auto step = AimedStepOf(answer->info);
  // The counters must be reset before the first hits are handed over, and both must happen before
  // the state starts its clip.
  BeginSections(step.skillID);
  controller->TargetStrike({*answer, 1, answer->info.targetID});
  StartAimedSkill(step);
}

// Catapult. It appears when the server has created it. The skill's clip doesn't build it.

void Runner::SendSkillCatapult(int skillID) {
  constexpr double leastPause = 1.5;
  // catapultCoolTime holds the time of the last request, not a duration. After a request at 10.0
  // s, one at 11.2 s is dropped and one at 11.5 s is sent. A dropped one doesn't extend the pause,
  // but it has to end underWay, since no answer will come for it.
  if (Time().time - catapultCoolTime < leastPause) return controller->underWay.End();
  controller->pcState->SendSkill_NoneTarget(skillID);
  catapultCoolTime = Time().time;
}

void Runner::SkillAttackCatapult(const Packet& packet) {
  const auto answer = std::dynamic_pointer_cast<Receive_SkillArcher>(packet);
  if (!answer) return;
  // Must be set before ChangeState, because the clip starts with the state and would otherwise
  // create its own objects.
  animationEventSkip = true;
  WorldMap_FieldManager::instance->gimmickMgr->AddOwnerInfo(controller->objectID, answer->info.skillID);
  // If the skill doesn't begin, its end can't reset this, and later clips would create no skill objects.
  if (!controller->pcState->ChangeState(StepOf(answer->info))) animationEventSkip = false;
}

void Runner::ActivateCatapult(Record) {
  catapultActiveTimes[GetCatapultSkillID(skillID)] = Time().time;
}

// Maps a skill to the key of its level in catapultActiveTimes: level 2 gives catapult + 1. A
// special form shares the entry of its level. Skills of other families give 0.
int Runner::GetCatapultSkillID(int skillID) {
  return GetMainSkillID(skillID) == catapult ? catapult + SkillFamily::Of(skillID)->level - 1 : 0;
}

// Supporting arrow. The server decides when its volleys hit.

void Runner::SendSkillSupportingArrow(int skillID) {
  controller->pcState->SendSkill_NoneTarget(skillID);
}

void Runner::SkillAttackSupportingArrow(const Packet& packet) {
  const auto answer = std::dynamic_pointer_cast<Receive_SkillArcher>(packet);
  if (!answer) return;
  const auto step = StepOf(answer->info);
  BeginSections(step.skillID);
  // Turns the player's own hero, too, unlike StartAimedSkill. There is no target to face, so the
  // server's direction counts.
  TurnAlong(Object(), step.dir);
  controller->pcState->ChangeState(step);
}

void Runner::SkillStrikeSupportingArrow(const Packet& packet) {
  // Shows the hits at once instead of queueing them for the clip, which may be over by the time a
  // volley lands.
  if (const auto strike = std::dynamic_pointer_cast<Receive_SkillStrike>(packet))
    Striker{controller->objectID, Object()}.Volley(*strike);
}

// Explosion arrow. The server decides when it bursts. The first blast puts bombs on the other units that it
// hits.

void Runner::SendSkillExplosionArrow(int skillID) {
  controller->target_transform = controller->GetTargetMonster();
  controller->pcState->SendSkill_Target(skillID, TargetID());
}

// Sets up everything that later strikes need: the main target, the step and the grade. This has to
// be done before the state starts. The grade counts from 0, so explosionArrow + 2 gives 2, the
// highest normal grade.
void Runner::SkillAttackExplosionArrow(const Packet& packet) {
  const auto answer = std::dynamic_pointer_cast<Receive_SkillArcher_Target>(packet);
  if (!answer) return;
  explosionTargetPacket = answer;
  explosionArrowStepCount = 0;
  packetQueue.clear();
  skillGrade = answer->info.skillID - explosionArrow;
  StartAimedSkill(AimedStepOf(answer->info));
}

void Runner::SkillStrikeExplosionArrow(const Packet& packet) {
  const auto strike = std::dynamic_pointer_cast<Receive_SkillStrike>(packet);
  if (!strike) return;
  // Without an answer there is no main target, so the records are shown as plain hits and no bombs
  // are placed.
  if (!explosionTargetPacket) {
    for (const CSPACKET_SKILLSTRUCK& record : strike->lst_info) AttackHit(record);
    return;
  }
  Explosion(*strike, explosionTargetPacket->info.targetID, explosionArrowStepCount);
  // Set only after Explosion, which has to see 0 for the first blast. Later blasts all count as
  // step 1.
  explosionArrowStepCount = 1;
}

// The main target is hit first. If the first blast doesn't list it, its hit is taken from the
// answer. Take main target 7 and a strike on 5 and 9: in step 0, all three are hit, and from grade
// 2 on, 5 and 9 get bombs. In step 1, only 5 and 9 are hit, without new bombs.
void Runner::Explosion(const Receive_SkillStrike& strike, std::uint32_t mainTargetID, int stepCount) {
  const auto named = std::ranges::find(strike.lst_info, mainTargetID, &CSPACKET_SKILLSTRUCK::objectID);
  if (named != strike.lst_info.end()) {
    AttackHit(*named);
  } else if (stepCount == 0) {
    AttackHit(MainHitOf(explosionTargetPacket->info));
  }
  for (const CSPACKET_SKILLSTRUCK& record : strike.lst_info) {
    // The main target has had its hit above, so it is skipped here. A record that AttackHit
    // couldn't show gets no bomb either.
    if (record.objectID == mainTargetID || !AttackHit(record)) continue;
    if (stepCount == 0 && skillGrade >= 2) PutSecondMarker(record.objectID);
  }
}

bool Runner::AttackHit(const CSPACKET_SKILLSTRUCK& record) {
  return Striker{controller->objectID, Object()}.Hit(record);
}

void Runner::PutSecondMarker(std::uint32_t objectID) {
  // The unit may have left the field since the server sent the strike.
  const auto target = WorldMap_FieldManager::instance->GetTarget(objectID);
  if (!target) return;
  const auto effect = controller->FetchEffect(EffectType::SKILL_ARCHER_EXPLOSION_MARKER, target->Position(),
                                              noRotation, false);
  const auto marker = effect ? effect->Get<WorldMap_ExplosionArrow_Marker>() : nullptr;
  if (!marker) return;
  // The marker needs its caster, skill and target before SecondFire starts it. The step count is
  // still 0 during the first blast, so the bomb starts with step 1.
  marker->Activate(*unitData);
  marker->SetData(Object().Forward());
  marker->SetSkillInfo(skillID);
  marker->SetMarker(target, objectID);
  marker->SecondFire(skillGrade, explosionArrowStepCount + 1);
  SoundManager::Play(SoundDefine::FX::EXPLOSION_READY);
}

// Chain arrow. The answer contains all hits, which wait until the arrow arrives.

void Runner::SendSkillChainArrow(int skillID) {
  controller->pcState->SendSkill_Target(skillID, TargetID());
}

void Runner::SkillAttackChainArrow(const Packet& packet) {
  const auto answer = std::dynamic_pointer_cast<Receive_SkillArcher_Target>(packet);
  if (!answer) return;
  chainArrowTargetObjectID = answer->info.targetID;
  // Queued before the state starts, so that the clip's arrow finds its answer. A queue keeps the
  // answers of quick casts in order.
  archerTargetPacketQueue.push_back(answer);
  StartAimedSkill(AimedStepOf(answer->info));
}

// Hands out each answer once, oldest first, or null if none is waiting. Whoever takes it has to
// show its hits.
Runner::Packet Runner::GetSkillPacketArcherTarget() {
  return archerTargetPacketQueue.empty() ? nullptr : TakeOldest(archerTargetPacketQueue);
}

// An answer that is still waiting here means that no arrow has taken it, for example because the
// clip was interrupted. Its hits are then shown without an arrow.
void Runner::DeactivateChainArrow(Record) {
  const auto unshot = std::dynamic_pointer_cast<Receive_SkillArcher_Target>(GetSkillPacketArcherTarget());
  if (!unshot) return;
  // Start with the first section: an earlier skill may have left one that this skill doesn't have.
  unitData->currentSkillSection = 0;
  const int hits = SectionHits(unshot->info.skillID);
  // The answer has already left the queue, so a skill without hits can't pass it on to the next
  // cast.
  if (hits == 0) return;
  controller->TargetStrike({*unshot, hits, unshot->info.targetID});
  // TargetStrike only hands the hits over. No clip is left to trigger them, so they are forced out
  // now.
  HitEventForce();
}

// Judgment. It hits when the server says that its orb has burst.

void Runner::SkillStrikeJudgement(const Packet& packet) {
  // The strike has to be stored first, because ObjectHit then shows what is stored, without
  // waiting for the clip.
  DefaultSkillStrike(packet);
  controller->ObjectHit(true);
}
