/*
 * Implements what skill objects share: listing targets, reading table rows, sending hits and
 * returning to a pool. A launch stores the owner and target tag, then looks up the skill's rows,
 * then fires. Trigger events fill lst_targets, from which GetTargets picks those in front of the
 * owner; Strike and StrikeOne pass hits to SkillHitSend, which settles the knock. Stages and
 * fields differ: a stage uses the owner's skill level and handles state attributes here, while a
 * field uses the first level of the grade and leaves those attributes alone.
 */
#include "combat/skills/skill_object.h"

#include "combat/heroes/player_unit_controller2.h"
#include "combat/monsters/monster_state_manager.h"
#include "combat/units/unit_area.h"
#include "combat/units/unit_target.h"
#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "player/items/conversions.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/skill_tables.h"

COMPONENT(SkillObject);

void SkillObject::Describe(Kind<SkillObject>& kind) {
  kind.Member("moveSpeed", &SkillObject::moveSpeed);
  kind.Member("aliveTime", &SkillObject::aliveTime);
}

// Keeps the first sphere found. Later callers search again if there was none at creation.
void SkillObject::FindSphere() {
  if (!sphereCol) sphereCol = Object().GetBelow<SphereCollider>(true);
}

// Entering and leaving use the same test, so change targetTag while the list is empty; otherwise a
// listed object may fail the test when it leaves.
bool SkillObject::Admits(const SceneObject& object) const {
  return !targetTag.empty() && (HasTag(object, targetTag) || IsGadget(object) || targetTag == "all");
}

void SkillObject::OnTriggerEnter(Collider& other) {
  if (!Admits(other.Object())) return;
  // The list is updated before the hook runs, so OnEnter already sees the object in it. A repeated
  // entry doesn't list it twice, but calls OnEnter again.
  ListOnce(lst_targets, other.Object());
  OnEnter(other.Object());
}

void SkillObject::OnTriggerExit(Collider& other) {
  if (!Admits(other.Object())) return;
  std::erase(lst_targets, Ref<SceneObject>(other.Object()));
  OnExit(other.Object());
}

void SkillObject::Initialize(const TableDataSkillInfo& info) {
  ReadKnock(info.reference_id, "Initialize");
}

void SkillObject::SetData(std::int32_t skillId) {
  ReadKnock(skillId, "SetData");
}

void SkillObject::ReadKnock(std::int32_t skillId, std::string_view caller) {
  // Knock values come from the skill's first row, whatever level the owner has. Without a row, the
  // previous values stay.
  const auto* level = FirstSkillLevelRow(skillId);
  if (!level)
    return LogMgr::LogWarning(LogEnum::Default, "[SkillObject : {}] Not Found Skill Data. ID {}", caller,
                              skillId);
  isknock = level->Isknock;
  isknockper = level->IsknockPer;
}

void SkillObject::InitProjectile(EffectType type, float aliveTime_) {
  effectType = type;
  aliveTime = aliveTime_;
}

void SkillObject::Activate(UnitData& data) {
  unitData = data;
  targetTag = data.GetTargetTag_String();
}

void SkillObject::SetCommonSkillData(float range, std::string_view target) {
  targetTag = target;
  FindSphere();
  if (sphereCol) sphereCol->radius = range;
}

void SkillObject::SetSkillInfo(std::int32_t skillId) {
  GlobalUtil::GetCheckWorldmap() ? SetSkillInfo_World(skillId) : SetSKillInfo_Single(skillId);
}

void SkillObject::SetSkillInfo(std::uint32_t targetObjectID_, std::int32_t skillId) {
  targetObjectID = targetObjectID_;
  SetSkillInfo_World(skillId);
}

void SkillObject::SetSKillInfo_Single(std::int32_t skillId) {
  table_data_skill_info = SkillRow(skillId);
  // Check with contains first, because operator[] would add an empty record to the owner's skills.
  // Without an entry, the level row stays unchanged.
  if (unitData && unitData->dic_skillInfo.contains(skillId))
    table_data_skill_level_up = SkillLevelRow(skillId, unitData->dic_skillInfo[skillId].skill_level);
}

void SkillObject::SetSkillInfo_World(std::int32_t skillId) {
  table_data_skill_info = SkillRow(skillId);
  // The owner's own level isn't used here; the row is that of level 1, 6, 11 and so on, depending
  // on the grade.
  if (table_data_skill_info && unitData && unitData->dic_skillInfo.contains(skillId))
    table_data_skill_level_up = SkillLevelRow(skillId, FirstLevelOfGrade(table_data_skill_info->skill_grade));
}

void SkillObject::DisableOutside(Place place) {
  // A derived OnCreate replaces the one of this class, so the sphere is looked up here too.
  FindSphere();
  if (GlobalUtil::GetCheckWorldmap() != (place == Place::Field)) SetEnabled(false);
}

void SkillObject::Launch(UnitData& owner, const Vec3& direction, std::int32_t skillId, int grade) {
  // The order matters: SetSkillInfo reads the owner's skills, which Activate provides, and Fire
  // comes last so that it finds everything set.
  Activate(owner);
  SetData(direction);
  SetSkillInfo(skillId);
  Fire(grade);
}

void SkillObject::PassOn(SkillObject& next, int grade) const {
  // Needs an owner, so Activate must have run on this object.
  next.Launch(*unitData, Object().Forward(), ReferenceId(), grade);
}

void SkillObject::ReturnToPool() {
  const auto effects = EffectManager::instance;
  if (!effects) return;
  if (effectType != EffectType::NONE) return effects->Release(effectType, Object());
  // "Arrow(Clone)" goes to the pool "Arrow". Without the suffix, find returns npos and substr
  // keeps the whole name.
  effects->Release(Object().name.substr(0, Object().name.find("(Clone)")), Object());
}

void SkillObject::FlyOn() {
  Object().SetPosition(Object().Position() + Object().Forward() * moveSpeed * Time().delta);
}

std::int32_t SkillObject::ReferenceId() const {
  return table_data_skill_info ? table_data_skill_info->reference_id : 0;
}

int SkillObject::Grade() const {
  return CommonMethod::GetSkillGradeFromSkillID(ReferenceId());
}

float SkillObject::Range() const {
  return table_data_skill_level_up ? table_data_skill_level_up->range : 0;
}

float SkillObject::StatusLife() const {
  return table_data_skill_level_up ? static_cast<float>(table_data_skill_level_up->status_lifeTime) : 0;
}

float SkillObject::HitInterval(int hitCount) const {
  // For example, effects of 1.9 s with 4 hits give (1.9 + 0.1) / 4 = 0.5 s. A count of 0 is
  // treated as 1 to avoid a division by zero.
  return (GlobalUtil::GetParticleSystemDuration(Object()) + 0.1f) / static_cast<float>(std::max(hitCount, 1));
}

void SkillObject::GrantStatus(Ref<UnitData> unit, float seconds) const {
  const auto* level = table_data_skill_level_up;
  if (unit && unitData && level && !GlobalUtil::GetCheckWorldmap())
    unit->AddStateAttribute(*unitData, ReferenceId(), level->status_id, seconds, level->status_value);
}

void SkillObject::WithdrawStatus(Ref<UnitData> unit) const {
  // Unlike GrantStatus, this needs no owner, because the removal names just the status.
  if (unit && table_data_skill_level_up && !GlobalUtil::GetCheckWorldmap())
    unit->DelStateAttribute(table_data_skill_level_up->status_id);
}

void SkillObject::StrikeOne(SceneObject& target, std::int32_t knock) {
  if (!unitData) return;
  unitData->currentUseSkillID = ReferenceId();
  Hit_Data hit(unitData, Object(), ReferenceId(), false);
  hit.isKnock = knock;
  SkillHitSend(target, hit, false);
}

void SkillObject::SkillHitSend(SceneObject& struck, Hit_Data tempdata, bool isclear) {
  const bool knocks = RollChance(static_cast<float>(isknockper));
  // A knock that the caller chose takes precedence. Otherwise, with isknockper at 2500, about one
  // hit in four gets isknock.
  if (tempdata.isKnock < 1) tempdata.isKnock = knocks ? isknock : Knock::none;
  tempdata.obj = HitReceiver(struck);
  SendHit(struck, tempdata);
  SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
  // Pass false for `isclear` while looping over lst_targets, since clearing it would invalidate
  // the loop.
  if (isclear) lst_targets.clear();
}

// Takes the list by value, so a hit that changes lst_targets, for example by hiding this object,
// can't disturb the loop.
void SkillObject::Strike(std::vector<Ref<SceneObject>> targets, std::int32_t skillId) {
  for (const auto& target : targets) {
    if (target) SkillHitSend(*target, {unitData, Object(), skillId, false}, false);
  }
  if (!targets.empty()) SoundManager::PlayOneOf(SoundDefine::FX_GROUP::HIT);
}

std::vector<Ref<SceneObject>> SkillObject::GetTargets(float angle) const {
  std::vector<Ref<SceneObject>> targets;
  if (!unitData) return targets;
  const SceneObject& owner = unitData->Object();
  for (const auto& target : lst_targets) {
    // The angle is measured from the owner, not from this object, and ignores height. With `angle`
    // at 90, a target up to 45 degrees to either side passes.
    if (target && Angle(OnGround(target->Position() - owner.Position()), owner.Forward()) <= angle / 2)
      targets.push_back(target);
  }
  return targets;
}

bool SkillObject::GetMonsterAlive(const SceneObject& object) {
  // Searches upwards, so a body collider below the unit works as well. A state machine, if there
  // is one, decides before the unit's controller.
  if (const auto machine = object.GetAbove<MonsterStateManager>())
    return machine->curState != E_MonsterState::DIE;
  if (const auto unit = object.GetAbove<UnitController>()) return !unit->IsDead(); // units in fields
  return true; // a thing without a state, such as a training dummy
}

Ref<SceneObject> SkillObject::GetTargetTransformInController(const SceneObject& t) {
  const auto hero = t.Get<PlayerUnitController2>();
  return hero ? hero->SkillTarget() : nullptr;
}

std::vector<Ref<SkillObject>> SkillObjectsOf(Ref<SceneObject> effect) {
  if (!effect) return {};
  auto parts = effect->GetAll<SkillObject>();
  // Drops the parts that DisableOutside has switched off, so a template with a class for each
  // place yields the one that fits.
  std::erase_if(parts, [](Ref<SkillObject> part) { return !part->Enabled(); });
  return parts;
}

void SizeGroundMark(SceneObject& effect, std::int32_t skillId) {
  const auto* level = FirstSkillLevelRow(skillId);
  // The mark's radius is 1 m, so the reach serves directly as the scale: a reach of 4 gives a
  // radius of 4 m. Effects without a mark stay as they are.
  if (const auto mark = effect.Find("Mark"); mark && level) mark->SetLocalScale(Vec3(level->MonsterReach()));
}

void EffectTransform(SceneObject& effect, const TableDataBaseInfoSkillEffect& row) {
  // These values are relative to the effect's parent.
  effect.SetLocalPosition(row.position);
  effect.SetLocalEuler(row.rotation);
  effect.SetLocalScale(row.scale);
}
