#include "world/skills/worldmap_pc_all_skill.h"

#include "combat/heroes/pc_skill.h"
#include "combat/skills/skill_object.h"
#include "combat/units/unit_target.h"
#include "engine/animation/animator.h"
#include "protocol/field/combat.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/skill_tables.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/world_map_unit_data.h"
#include "world/travel/quest_guide.h"

COMPONENT(Worldmap_PC_AllSkill);

using Runner = Worldmap_PC_AllSkill;

namespace {

using enum E_PC_State;

struct Family {
  E_PC_State state;
  int mainID;
  std::string_view animation;
};
constexpr Family families[] = {
    {SKILL_HUNDREDLONGCUT, 3106, "Hundredlongcut"},
    {SKILL_ONESWORDCUT, 3109, "Oneswordcut"},
    {SKILL_SWAYINGATTACK, 3112, "Swayingattack"},
    {SKILL_SPIRITTORNADO, 3115, "Spirittornado"},
    {SKILL_BLOODLUST, 3118, "Bloodlust"},
    {SKILL_MACHO_SHIELDCHARGE, 3301, "ShieldCharge"},
    {SKILL_MACHO_BATTLESHOUT, 3304, "BattleShout"},
    {SKILL_MACHO_SHIELDSTAMP, 3307, "ShieldStamp"},
    {SKILL_MACHO_COUNTERATTACK, 3310, "CounterAttack"},
    {SKILL_MACHO_PULLING, 3313, "Pulling"},
    {SKILL_ARCHER_ARROWRAIN, 3401, "ArrowRain"},
    {SKILL_ARCHER_EXPLOSIONARROW, 3404, "ExplosionArrow"},
    {SKILL_ARCHER_SUPPORTINGFIRE, 3407, "SupportingFire"},
    {SKILL_ARCHER_CHAINARROW, 3410, "ChainArrow"},
    {SKILL_ARCHER_CATAPULT, 3413, "Catapult"},
    {SKILL_SORCERER_HEAL, 3501, "Heal"},
    {SKILL_SORCERER_INCREASEPOWER, 3504, "IncreasePower"},
    {SKILL_SORCERER_ICEFOG, 3507, "IceFog"},
    {SKILL_SORCERER_RETURNEDSOUL, 3510, "RetunedSoul"},
    {SKILL_SORCERER_JUDGMENT, 3513, "Judgment"},
};

const Family* FamilyOf(int skillID) {
  const auto found = std::ranges::find(families, Runner::GetSkillState(skillID), &Family::state);
  return found == std::end(families) ? nullptr : found;
}

// Returns null if the skill's family has no handler.
template <class Handler>
Handler HandlerOf(const std::map<int, Handler>& handlers, int skillID) {
  const auto found = handlers.find(Runner::GetMainSkillID(skillID));
  return found == handlers.end() ? nullptr : found->second;
}

CSPACKET_ARCHER_SKILL_NONTARGET CastOf(const CSPACKET_ATTACK& attack) {
  return {attack.objectID, attack.pos, attack.dir, attack.skillID, attack.coolTime};
}

} // namespace

void Runner::Describe(Kind<Runner>& kind) {
  kind.Operation("AniEventAttackStart", &Runner::AniEventAttackStart);
  kind.Operation("AniEvetnAttackEnd", &Runner::AniEvetnAttackEnd);
  // No layout calls this.
  kind.Operation("Skill_RotateFollowChar_Start", &Runner::Skill_RotateFollowChar_Start);
  kind.Operation("Skill_RotateFollowChar_End", &Runner::Skill_RotateFollowChar_End); // no layout calls this
}

void Runner::Initialize(std::int32_t jobID) {
  ResetRegist();
  const auto job = static_cast<E_CHARACTER>(jobID);
  if (job == E_CHARACTER::LONG_SWARD) RegisterSkillWarrior();
  if (job == E_CHARACTER::Macho) RegisterSkillMacho();
  if (job == E_CHARACTER::BOW) RegisterSkillArcher();
  if (job == E_CHARACTER::SORCERER) RegisterSkillSorcerer();
  controller = Object().Get<WorldMap_PC_Controller>();
  unitData = Object().Get<WorldMap_UnitData>();
  skillEffectParent = Object().Find("SkillEffectParent");
  UpdateSpecialSkillCamera();
}

void Runner::ResetRegist() {
  activations.clear();
  deactivations.clear();
  updates.clear();
  sendPackets.clear();
  skillAttacks.clear();
  skillStrikes.clear();
  specialCameras.clear();
}

bool Runner::IsLocalPlayer() const {
  return controller && controller->IsLocalPlayer();
}

Animator& Runner::GetAnimator() const {
  return *controller->animator;
}

// Families and slots.

E_PC_State Runner::GetSkillState(int skillID) {
  const auto family = SkillFamily::Of(skillID);
  return family ? family->animation : NONE;
}

int Runner::GetMainSkillID(int skillID) {
  const Family* family = FamilyOf(skillID);
  return family ? family->mainID : skillID;
}

E_PC_State Runner::GetSkillSlotState(int slot) {
  return slot >= 0 && slot < std::ssize(slotStates) ? slotStates[slot] : NONE;
}

int Runner::GetSkillSlotIndex(int skillID) const {
  for (int slot = 0; slot < std::ssize(slotStates); ++slot) {
    if (unitData->skill_ID[slot] == skillID || unitData->special_skillID[slot] == skillID) return slot;
  }
  return -1;
}

// The request and its answers.

void Runner::SendSkillPacket(int skillID) {
  LookTarget();
  if (const auto send = HandlerOf(sendPackets, skillID)) return (this->*send)(skillID);
  controller->pcState->SendSkillAttackPacket(skillID);
}

void Runner::SkillAttack(const Packet& packet, int skillID) {
  const auto handler = HandlerOf(skillAttacks, skillID);
  handler ? (this->*handler)(packet) : DefaultSkillAttack(packet, skillID);
}

void Runner::SkillStrike(const Packet& packet, int skillID) {
  const auto handler = HandlerOf(skillStrikes, skillID);
  handler ? (this->*handler)(packet) : DefaultSkillStrike(packet);
}

void Runner::DefaultSkillAttack(const Packet& packet, int skillID) {
  auto step = ChangePlayerState(*packet);
  if (!step) return;
  step->nextState = GetSkillSlotState(GetSkillSlotIndex(skillID));
  unitData->currentSkillSection = unitData->currentSkillHitCount = 0;
  TurnAlong(Object(), step->dir);
  controller->pcState->ChangeState(*step);
}

WorldMap_PlayerState Runner::StepOf(const CSPACKET_ARCHER_SKILL_NONTARGET& cast) const {
  WorldMap_PlayerState step;
  step.objectID = cast.objectID;
  step.curPos = controller->AtOwnHeight(cast.pos);
  step.skillID = cast.skillID;
  step.nextState = GetSkillSlotState(GetSkillSlotIndex(cast.skillID));
  step.dir = {cast.dir.x, cast.dir.z};
  step.coolTime = static_cast<float>(cast.coolTime) * 0.1f;
  return step;
}

std::optional<WorldMap_PlayerState> Runner::ChangePlayerState(const ReceivePacket& packet) const {
  const auto* answer = dynamic_cast<const Receive_SkillAttack*>(&packet);
  if (!answer) return {};
  auto step = StepOf(CastOf(answer->info));
  step.nextState = SKILL_A;
  return step;
}

void Runner::LookTarget(Ref<SceneObject> target) {
  if (!target) target = controller->GetTargetMonster();
  if (target && !controller->IsInWeaponArea(target)) target = nullptr;
  const Vec3 way = target ? target->Position() - Object().Position() : Object().Forward();
  TurnAlong(Object(), {way.x, way.z});
  if (IsLocalPlayer()) controller->UpdateTargetEffect(target);
}

// Start, frames and end of a skill.

void Runner::SkillStart(int skillID_, bool isSpecial_) {
  controller->underWay.Answered();
  const auto* skill = SkillRow(skillID_);
  if (!skill) return;
  skillID = unitData->currentUseSkillID = skillID_;
  if (unitData->dic_skillInfo.contains(skillID)) range = unitData->dic_skillInfo[skillID].range;
  skillGrade = skill->skill_grade != 0 ? skill->skill_grade : 3;
  stateName = SkillStateName(*skill);
  lastIndex = LastEffectIndex(*skill);
  isSpecial = isSpecial_;
  skillState = GetSkillState(skillID);

  if (GetMainSkillID(skillID) != counterAttack) PlaySkillClip();
  if (IsLocalPlayer() && QuestGuide::instance)
    QuestGuide::instance->Exception_ShowGuideUI(
        false, isSpecial ? eQuestIdTutorial::USE_SKILL_SPECIAL : eQuestIdTutorial::USE_SKILL_THRICE);
  if (const auto start = HandlerOf(activations, skillID)) (this->*start)(nullptr);
}

bool Runner::PlaySkillClip() {
  const auto* skill = SkillRow(skillID);
  if (!skill) return false;
  GetAnimator().Set("SkillState", static_cast<float>(skill->animationParamater) * perTenThousand);
  GetAnimator().Set("State", static_cast<int>(skillState));
  GetAnimator().Play(stateName);
  return true;
}

bool Runner::HasPlayedSkillClip() const {
  return GetAnimator().HasPlayed(stateName);
}

void Runner::SkillUpdate() {
  const auto update = HandlerOf(updates, skillID);
  update ? (this->*update)() : DefaultUpdate();
}

void Runner::DefaultUpdate() {
  if (HasPlayedSkillClip()) controller->pcState->ChangeStateForce(IDLE, true);
  if (!skillEffectTransform) return;
  if (followsPosition) skillEffectTransform->SetLocalPosition(Object().LocalPosition());
  if (followsRotation) skillEffectTransform->SetLocalRotation(HeadingOf(Object().LocalRotation()));
}

void Runner::SkillDeactive(Record state) {
  if (std::exchange(isSpecial, false)) DeactiveSpecialCamera();
  const auto end = HandlerOf(deactivations, skillID);
  end ? (this->*end)(state) : DeactiveDefault(state);
}

void Runner::DeactiveDefault(Record) {
  Worldmap_PC_State& machine = *controller->pcState;
  machine.InitSkillPartIndex();
  machine.SendUpdatePosition();
  machine.ResetAttack(true);
  HitEventForce();
}
