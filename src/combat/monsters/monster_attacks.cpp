/*
 * Turns a monster's attacks and skills into hits, missiles, summoned monsters, effects and sounds.
 * A normal attack strikes the targets listed by the weapon area or sends a projectile at the
 * unit's target, depending on the attack type. A skill takes two steps: StartSkill prepares the
 * skill's object while the monster is in a skill state, and StrikeWithSkill finds the loaded
 * object again and makes it hit. Both read the skill from the unit's slots, which Summon can
 * empty.
 */
#include "combat/fight_director.h"
#include "combat/fight_teacher.h"
#include "combat/monsters/monster_state_abstract.h"
#include "combat/monsters/monster_voice.h"
#include "combat/skills/monster_missiles.h"
#include "combat/units/unit_target.h"
#include "combat/units/unit_weapon_area.h"
#include "core/helpers/log_mgr.h"
#include "core/resources/resource_manager.h"
#include "core/sound/sound_manager.h"
#include "tables/rows/skill_tables.h"

using enum E_MonsterState;

void MonsterStateManager::NormalAttack(float angle) {
  if (battleAttribute->attackType == E_Monster_Attack_Type::Long) return LongAttack(angle);
  // An angle of 0 stands for the default: NormalAttack(0) strikes with 180, NormalAttack(90) with
  // 90.
  ShortAttack(angle == 0 ? 180 : angle);
}

void MonsterStateManager::ShortAttack(float angle) {
  if (curState == DIE || !unit->weaponArea) return;
  const std::int32_t first = unit->unitData->skill_ID[0];
  // Skill 0 makes this a plain hit. Only a tower whose first skill has a table row hits with that
  // skill.
  const std::int32_t skill =
      battleAttribute->monsterType == MonsterType::TOWER && SkillRow(first) ? first : 0;
  // Check the distance again: the area may still list a hero who has just left the marked ground.
  const float reach = unit->weaponArea->GetTargetDetectAreaRadius();
  for (const auto& target : unit->weaponArea->GetTargets(angle, Object().Position(), 0, reach)) {
    if (target && target->Shown()) SendHit(*target, {unit->unitData, target, skill, false});
  }
}

void MonsterStateManager::LongAttack(float) {
  const auto target = unit->target();
  if (battleAttribute->attackType != E_Monster_Attack_Type::Long || !target) return;
  if (battleAttribute->monsterType == MonsterType::TOWER) {
    const std::int32_t skill = unit->unitData->skill_ID[0];
    const auto effect = unit->FetchEffect(SkillEffectName(skill, 1), target->Position(), Object().Rotation());
    if (!effect) return;
    // A tower's shot appears at the target, not at the tower. The component is added only if the
    // effect lacks one.
    TowerProjectile& strike = effect->GetOrAdd<TowerProjectile>();
    return strike.Activate({unit->unitData, target, skill, false}, Aim(*target, strike.targetAngle));
  }
  // Turn before the missile is set up: it copies this rotation, and Aim measures the target's
  // angle from the new forward direction.
  FaceOnGround(Object(), target->Position());
  const auto missile = FetchMissile();
  if (!missile) return;
  const auto weapon = battleAttribute->weaponPoint;
  missile->Object().SetPosition(weapon ? weapon->Position() : Object().Position());
  missile->Object().SetRotation(Object().Rotation());
  missile->Activate({unit->unitData, target, 0, false}, Aim(*target, missile->targetAngle));
}

// Returns the direction of a shot: to the target if it is within that angle, otherwise straight ahead.
Vec3 MonsterStateManager::Aim(const SceneObject& target, float targetAngle) {
  const Vec3 direction = DirectionTo(Object().Position(), target.Position());
  // The angle covers both sides: with a targetAngle of 60, a target 20 degrees off is aimed at,
  // while one 30 degrees off gets a shot straight ahead. A targetAngle of 0 always shoots straight
  // ahead.
  if (Angle(direction, Object().Forward()) >= targetAngle / 2) return Object().Forward();
  FaceOnGround(Object(), target.Position());
  return direction;
}

Ref<Projectile> MonsterStateManager::FetchMissile() {
  const auto spent = std::ranges::find_if(
      missiles, [](Ref<Projectile> missile) { return missile && !missile->Object().Active(); });
  // Reuse an inactive missile first. A new copy is made only if the list holds none, so the list
  // doesn't grow with each shot.
  if (spent != missiles.end()) return *spent;
  const auto original = ResourceManager::instance().LoadPrefabWithAssets(battleAttribute->projectile);
  if (!original || !original->Get<Projectile>()) return {};
  return missiles.emplace_back(original->Copy()->Get<Projectile>());
}

void MonsterStateManager::StartSkill() {
  const MonsterSkillInfo* slot = unit->Skill(SkillSlot());
  if ((curState != BATTLE_SHORT_SKILL && curState != BATTLE_LONG_SKILL) || !slot) return;
  const std::int32_t id = slot->skill_id;
  UnitData& data = *unit->unitData;
  data.currentUseSkillID = id;
  const auto object = data.FetchPrefab(id, SkillManager::ofMonster);
  // An active object means that this skill is still running, so it isn't started a second time.
  if (!object || object->Active()) return;

  if (!FirstSkillLevelRow(id))
    LogMgr::LogWarning(LogEnum::Default, "[MonsterStateManager : LongAttack] Not Found Skill Data. ID {0}",
                       id);
  BeginSkillKind(id, *object);
  const bool shows = !SkillIsOfType(id, "montser_targetaoe"); // skills of this type appear at their target
  const SceneObject& place = SkillEffectT ? *SkillEffectT : Object();
  data.SetActiveSkill(id, place.Position(), place.Rotation(), shows, shows);

  const auto tutorial = FightTeacher::Running();
  if (!tutorial) return;
  if (unit->IsTutorialEscape) tutorial->MonsterAttackStop(true);
  if (const auto target = unit->target())
    unit->FetchEffect(EffectType::TUTORIAL_BOSS_ALARM, target->Position(), noRotation, true);
}

void MonsterStateManager::BeginSkillKind(std::int32_t id, SceneObject& object) {
  if (const auto skill = object.Get<SkillObject>()) {
    skill->SetData(id);
    skill->Activate(*unit->unitData);
    skill->SetData(Object().Forward());
    const auto* level = FirstSkillLevelRow(id);
    if (SkillIsOfType(id, "monster_projectile") && level && level->range > 0)
      skill->MonSkillProjectile(object);
    if (SkillIsOfType(id, "monster_guidedmissile")) skill->MonSkill_Target(unit->target(), Object());
  }
  // The type monster_passaction strikes at once with an angle of 360 and also rushes. The type
  // monster_targetaction only rushes here, and StrikeWithSkill can end that rush after its blow.
  const bool passes = SkillIsOfType(id, "monster_passaction");
  if (passes) StrikeWithSkill(SkillSlot(), 360);
  if (passes || SkillIsOfType(id, "monster_targetaction")) SetRush(true);
}

void MonsterStateManager::SetRush(bool on) {
  Current()->ChangeIsMove(on);
}

void MonsterStateManager::StrikeWithSkill(std::size_t slot, float angle) {
  if (!unit->Skill(slot)) return;
  // Keep a copy of the id: Summon may set the slot's id to 0, and the code below still needs it.
  const std::int32_t id = unit->Skill(slot)->skill_id;
  const bool isLong = slot == MonsterController::longSkill;
  if (IsSummonSkill(id)) {
    Summon(slot);
    // A short summoning skill is finished here. A long one goes on and also strikes with its
    // object.
    if (!isLong) return;
  }

  const auto object = unit->unitData->LoadedPrefab(id);
  const auto skill = object ? object->GetBelow<SkillObject>(true) : nullptr;
  if (!skill) return;
  const bool followsBody = object->Parent() == SkillEffectT;
  // An object attached to SkillEffectT strikes from where it is, as does a long skill of another
  // type than montser_targetaoe. That type goes to the branch below, which first moves the object
  // to the target's present position.
  if (followsBody || (isLong && !SkillIsOfType(id, "montser_targetaoe"))) {
    skill->MonOneAttack(angle);
    if (followsBody && isLong && SkillIsOfType(id, "monster_targetaction")) SetRush(false);
  } else if (const auto target = unit->target(); target && isLong) {
    object->SetPosition(target->Position());
    object->SetActive(true);
    skill->PlayContinuousAttack();
    unit->unitData->ReleaseLater(*object);
  }
}

void MonsterStateManager::Summon(std::size_t slot) {
  MonsterSkillInfo& skill = *unit->Skill(slot);
  int& summoned = unit->Summoned(slot);
  // Stay within the limit: with summoncount 3, summoncountMax 5 and 4 already summoned, 1 appears.
  // The outer max gives 0, not a negative count, if the limit is already exceeded.
  const int count = std::max(std::min(skill.summoncount, skill.summoncountMax - summoned), 0);
  summoned += count;
  // Id 0 marks the slot as empty, so Skill returns null for it and the skill can't start again.
  // The other fields stay valid for the call below.
  if (SkillIsOfType(skill.skill_id, "monster_summononce")) skill.skill_id = 0;
  SummonMonsterSpawn(skill.summonindex, count);
}

void MonsterStateManager::SummonMonsterSpawn(int index, int count) {
  if (FightDirector::instance) FightDirector::instance->SummonMonster(index, count, *unit);
}

void MonsterStateManager::AniEventAttackEffect() {
  if (effectT) unit->FetchEffect(EffectType::YACHA_SKILL_01, effectT->Position(), Object().Rotation(), true);
}

void MonsterStateManager::AniEventTowerShortAttackEffect() {
  const std::int32_t skill = unit->unitData->skill_ID[0];
  if (battleAttribute->monsterType == MonsterType::TOWER && SkillIsOfType(skill, "tower_attack_short"))
    unit->FetchEffect(SkillEffectName(skill), Object().Position(), Object().Rotation());
}

void MonsterStateManager::AniEventMon_ShortSkillEffect() {
  if (effectT && unit->Skill(MonsterController::shortSkill))
    unit->FetchEffect(EffectType::YACHA_SKILL_WAVE, effectT->Position(), noRotation, true);
}

void MonsterStateManager::AniEventLongSkillEffect() {
  if (!effectT) return;
  for (const float turn : {-45.0f, 0.0f, 45.0f}) {
    // The waves fan out around the vertical axis: a monster facing 90 degrees sends them at 45, 90
    // and 135.
    const auto wave = unit->FetchEffect(EffectType::YACHA_SKILL_GROUND, effectT->Position(),
                                        FromEuler(Object().Euler() + up * turn), true);
    if (const auto skill = wave ? wave->GetBelow<YachaSkillA>() : nullptr) skill->Activate(*unit->unitData);
  }
}

void MonsterStateManager::AniEventSound(EffectType type) {
  if (type == EffectType::YACHA_SKILL_01) SoundManager::Play("Boss_Attack");
  if (type == EffectType::YACHA_SKILL_WAVE) SoundManager::Play("Boss_Skill2");
  if (type == EffectType::YACHA_SKILL_GROUND) SoundManager::Play("Boss_Skill1");
}

void MonsterStateManager::AniEventMonSound(const std::string& name) {
  SoundManager::Play(name);
}

void MonsterStateManager::AniEventMonSoundGroup(const std::string& groupName) {
  PlayMonsterSounds(Object(), groupName);
}
