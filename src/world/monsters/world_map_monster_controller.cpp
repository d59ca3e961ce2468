/*
 * Takes a monster through its repeated uses: `OnCreate` finds its parts once, `Activate` resets it
 * for a new appearance, and `Deactivate` hides and empties it again. In between, movement records
 * wait in `que_move_packet` until `UpdateMoveStateData` can hand them to the state object.
 * `Activate` is also what fetches that object, so methods that read `state` without a check need
 * it to have run. The rest loads skills, answers whether the monster is dead, targeted or able to
 * attack, and shows shields and beads.
 */
#include "world/monsters/world_map_monster_controller.h"

#include "combat/skills/skill_object.h"
#include "combat/units/hash_data.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/queues.h"
#include "core/settings/game_option.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/physics/agent.h"
#include "player/stats/battle_attribute.h"
#include "protocol/hero/buffs.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/world_map_field_manager.h"
#include "world/monsters/world_map_monster_manager.h"
#include "world/skills/world_map_unit_data.h"

using enum E_MonsterState;

COMPONENT(WorldMap_Monster_Controller);

// Registers the methods under the names by which they are called from outside the code, such as by
// events of clips. A renamed method must keep its string here.
void WorldMap_Monster_Controller::Describe(Kind<WorldMap_Monster_Controller>& kind) {
  using Self = WorldMap_Monster_Controller;
  kind.Extends<UnitController>();
  kind.Member("projectileEffectType", &Self::projectileEffectType);
  kind.Operation("NormalAttack", &Self::NormalAttack);
  kind.Operation("AniMonsetSkill_ShortAttack", &Self::AniMonsetSkill_ShortAttack);
  kind.Operation("StartSkill", &Self::StartSkill);
  kind.Operation("AniEventNormalAttack_Effect", &Self::AniEventNormalAttack_Effect);
  kind.Operation("AniEventMonSound", &Self::AniEventMonSound);
  // A second name for the same method, so both events play their sound alike.
  kind.Operation("AniEventSkillSound", &Self::AniEventMonSound);
  kind.Operation("AniEventMonSoundGroup", &Self::AniEventMonSoundGroup);
  kind.Operation("AniEventAnythingEffectPlay", &Self::AniEventAnythingEffectPlay);
  kind.Operation("AniEventRaidSkillMove_Start", &Self::AniEventRaidSkillMove_Start);
  kind.Operation("AniEventRaidSkillMove_Stop", &Self::AniEventRaidSkillMove_Stop);
  kind.Operation("AniEventRaidAttack_Start", &Self::AniEventRaidAttack_Start);
  kind.Operation("AniEventRaidAttack_Hit", &Self::AniEventRaidAttack_Hit);
  kind.Operation("AniEventRaidAttack_Start_RandomRange", &Self::AniEventRaidAttack_Start_RandomRange);
  kind.Operation("AniEventRaidAttack_Normal", &Self::AniEventRaidAttack_Normal);
}

void WorldMap_Monster_Controller::OnCreate() {
  UnitController::OnCreate();
  SceneObject& monster = Object();
  UpdateHashData();
  navMeshAgent = monster.Get<Agent>();
  battleAttribute = monster.Get<BattleAttribute>();
  targetMark = monster.Find("TargetMark");
  skillEffectParent = monster.Find("SkillEffectParent");
  if (const auto body = monster.Find("BodyCollider")) {
    bodyCol = body->Get<CapsuleCollider>();
    body->layer = LayerNamed("Unit_Body");
  }
  // Gives the check collider the shape of the body, which is why the body has to be found first.
  // Without a body collider it keeps its own shape.
  if (const auto check = monster.Find("CheckCollider"); check && bodyCol) {
    CapsuleCollider& capsule = *check->Get<CapsuleCollider>();
    capsule.center = bodyCol->center;
    capsule.height = bodyCol->height;
    capsule.radius = CHECKCOLLIDERRADIUS = bodyCol->radius;
  }
  buffState = monster.GetOrAdd<WorldMap_BuffState>();
  buffState->Initialize(false);
}

void WorldMap_Monster_Controller::OnStart() {
  UnitController::OnStart();
  if (targetMark) targetMark->SetActive(false);
  // Stops slightly inside the attack distance, so that the target is in reach on arrival. A
  // distance of 2 gives 1.9.
  if (navMeshAgent && battleAttribute)
    navMeshAgent->stoppingDistance = battleAttribute->attackDistance - 0.1f;
}

void WorldMap_Monster_Controller::OnEnable() {
  IsDie = ColliderCheck = false;
  // Clean up here: the routines that would do it have ended when the monster was hidden.
  for (const auto& [id, object] : unitData->dic_skillPrefab) {
    if (object) object->SetActive(false); // else the monster repeats its last skill
  }
  RestoreConditionColor();
  Release(EffectType::MONSTER_HIT, m_EffectHitObj);
  Release(EffectType::RAID_BOSS_SHIELD_HIT, m_EffectRechargeShieldHitObj);
}

void WorldMap_Monster_Controller::OnDestroy() {
  Object().Destroy();
}

void WorldMap_Monster_Controller::UpdateHashData() {
  hashData = SharedHashData<MonsterHashData>();
}

// Expects `zenID` to be set already, because the spawn row is looked up by it.
void WorldMap_Monster_Controller::Activate() {
  Object().SetActive(true);
  ActivateBodyCollider(true);
  // A monster that can't move stays without an active agent.
  navMeshAgent->SetEnabled(!noMove);
  IsDie = receiveDie = ColliderCheck = returnMove = false;
  isSkillMove = true;
  unitData->AllDelStateAttribute();
  animator->Reset();
  animator->speed = 1;
  state = Object().Get<WorldMap_Monster_State>();
  state->Initialize();
  navMeshAgent->ForgetPath();
  unitData->targetTag = E_TagDefine::ENEMY;
  const auto* spawn = TableManager::instance->tableDataWorldMapRP.GetData(static_cast<std::int32_t>(zenID));
  // A monster without a spawn row doesn't count as an ally.
  isAlliance = spawn && spawn->alliance == 1;
  InitializeSkinnedMeshRenderers();
}

// The reward is settled before `ClearData`, which sets the monster's IDs to 0 and moves it to the
// origin.
void WorldMap_Monster_Controller::Deactivate(bool stopRoutines) {
  Object().SetActive(false);
  PayReward();
  ClearAllPacket();
  ClearData();
  navMeshAgent->SetEnabled(false);
  if (stopRoutines) StopAllRoutines();
}

void WorldMap_Monster_Controller::ClearAllPacket() {
  que_move_packet.clear();
  que_HitPlayer.clear();
  que_hitPlayerArrow.clear();
}

void WorldMap_Monster_Controller::ClearData() {
  // Must come before the position is reset, because a waiting bead drops where the monster stands.
  ViewBead();
  zenID = objectID = lookTargetID = 0;
  Object().SetPosition(Vec3(0));
  m_WalkSpeed = 0;
  receiveDie = IsDie = awaitsEntrance = false;
  grabInfo = nullptr;
  grabHitCount = 0;
  buffState->AllBuffClear();
}

// An ID of 0 goes into the list as an empty slot without loading anything. A passive skill is
// loaded but gets no entry.
void WorldMap_Monster_Controller::SetMonsterSkill(std::int32_t id) {
  if (id == 0 || !unitData || LoadSkill(id)) m_MySkillList.push_back({id});
}

// Loads the object of a skill. Returns false for a passive skill, which doesn't use a slot.
bool WorldMap_Monster_Controller::LoadSkill(std::int32_t id) {
  unitData->m_skillmanager.init(Object(), SkillManager::ofMonster);
  // The object stays with the monster, so a skill that was loaded before only needs its slot.
  if (unitData->dic_skillPrefab.contains(id)) return true;
  const auto object = unitData->m_skillmanager.LoadSkillPrefabs(id);
  if (object) unitData->dic_skillPrefab[id] = object;
  const auto [known, isNew] = unitData->dic_skillInfo.try_emplace(id);
  Skill_Info& info = known->second;
  // Only a new entry is initialized. An existing one keeps its data.
  if (isNew) info.Initialize(id, 0, -1, 0);
  if (info.skill_type == "passive_character") {
    // For this passive skill `duration` holds the ID of the attribute, not a time. The time is in
    // `durationlifetime`.
    if (info.duration == static_cast<int>(StateAttribute::STAMINA_BARRIER))
      AddStateAttribute(info.duration, info.durationlifetime, info.durationvalue);
    return false;
  }
  const auto skill = object ? object->Get<SkillObject>() : nullptr;
  // A skill without an object or a `SkillObject` still takes its slot.
  if (!skill) return true;
  // The range comes from the skill's first level. Without that row the skill stays in use, but its
  // common data isn't set.
  if (const auto* level = FirstSkillLevelRow(id)) {
    skill->SetCommonSkillData(level->range, "Player");
  } else {
    LogMgr::LogWarning(LogEnum::Default,
                       "[WorldMap_Monster_Controller : SetMonsterSkill] Not Found Skill Data. ID {0}", id);
  }
  return true;
}

void WorldMap_Monster_Controller::UpdateMaxHP(int most) {
  maxHp = most;
  ShowPlateHp(most);
}

// The argument has the opposite sense of the field: 0 lets the monster be held back, and other
// values prevent it.
void WorldMap_Monster_Controller::SetEnableBackHold(int movable) {
  battleAttribute->canBackHold = movable == 0;
}

// Also works before the first `Activate`, when there is no state yet, and then returns false.
bool WorldMap_Monster_Controller::IsDead() const {
  return state && state->curState == DIE;
}

// Wider than `IsDead`: it already holds when the server has announced the death, when no health is
// left or while the monster is hidden, even if the DIE state hasn't begun.
bool WorldMap_Monster_Controller::IsObjectDie() const {
  return IsDead() || unitData->hp < 1 || receiveDie || !Object().Shown();
}

bool WorldMap_Monster_Controller::PossibleAttackState() const {
  return !IsKnockedOrStunned(state->curState) && state->curState != PULLED;
}

Ref<SceneObject> WorldMap_Monster_Controller::TargetMarker() const {
  return Object().Find("SkillEffectParent/ButtEffect/FX_Marker001");
}

// Goes by the visible marker and not by an ID, so a monster without a marker never counts as
// targeted.
bool WorldMap_Monster_Controller::IsTargeted() const {
  const auto marker = TargetMarker();
  return marker && marker->Active();
}

bool WorldMap_Monster_Controller::IsEffectVisible() const {
  return WorldMap_MonsterManager::IsEffectVisible() || IsTargeted();
}

// Below the highest setting, the attacker must be the local player and the monster his target.
// Hits by other players on the same target show no effects.
bool WorldMap_Monster_Controller::IsEffectVisible(std::uint32_t attackerID) const {
  return WorldMap_MonsterManager::IsEffectVisible() ||
         (WorldMap_FieldManager::instance->CheckLocalPlayer(attackerID) && IsTargeted());
}

// Only the first slot counts. A timed skill further back in the list has no influence.
bool WorldMap_Monster_Controller::SkillToDie() const {
  return !m_MySkillList.empty() && SkillIsOfType(m_MySkillList.front().skill_id, "monster_timeattack");
}

// Applies at most one record for each call, in the order of arrival. A record that doesn't fit the
// current state stays at the front and holds up those behind it.
void WorldMap_Monster_Controller::UpdateMoveStateData() {
  if (que_move_packet.empty()) return;
  // A copy, because `pop_front` destroys the element before `ChangeState` uses it.
  const WorldMap_MonsterState record = que_move_packet.front();
  const E_MonsterState now = state->curState;
  // Outside IDLE a record passes only if it repeats the current state, and only for knocks, stuns,
  // PULLED and BATTLE_ATTACK. A second BATTLE_ATTACK during an attack is applied at once, while a
  // PULLED record would wait there for IDLE.
  const bool goesOn = record.nextState == now && (!PossibleAttackState() || now == BATTLE_ATTACK);
  if (now != IDLE && !goesOn) return;
  que_move_packet.pop_front();
  state->ChangeState(record);
}

void WorldMap_Monster_Controller::AddStateAttribute(int buffID, float lifeTime, float value) {
  if (const auto data = Object().Get<WorldMap_UnitData>()) data->AddStateAttribute(buffID, lifeTime, value);
}

// Of the idle shield, the crash and the end, only the requested effect remains visible. Other
// types are ignored.
void WorldMap_Monster_Controller::SetBuffEffect(EffectType type) {
  using enum EffectType;
  if (!buffState || (type != RAID_BOSS_SHIELD && type != RAID_BOSS_SHIELD_CRASH)) return;
  const auto show = [&](EffectType effect, bool shown) {
    buffState->SetEffect(effect, effect == RAID_BOSS_SHIELD ? "Shield_Idle" : "Shield_Crash", {}, shown, 1);
  };
  buffState->SetEffect(RAID_BOSS_SHIELD_END, "Shield_End", {}, false, 1);
  // Hides the counterpart first, so that the idle shield and the crash don't overlap.
  show(type == RAID_BOSS_SHIELD ? RAID_BOSS_SHIELD_CRASH : RAID_BOSS_SHIELD, false);
  show(type, true);
}

void WorldMap_Monster_Controller::ViewBead() {
  // Drops one bead for each call, the oldest first.
  if (!que_newBead.empty()) DropBead(*this, TakeOldest(que_newBead), Object().Position());
}

void DropBead(const UnitController& unit, int grade, const Vec3& place) {
  if (grade <= 0) return;
  // Grade 1 is the yellow stone itself, and grade 3 lies two values after it. The order of these
  // effects in `EffectType` must therefore follow the grades.
  unit.FetchEffect(EffectType{static_cast<int>(EffectType::MONSTER_QUESTSTONEYELLOW) + grade - 1}, place,
                   noRotation, true);
  SoundManager::Play(SoundDefine::FX::MMO_BEAD_DROP);
}
