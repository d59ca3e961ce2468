/*
 * Decides what hits, knocks, damage over time and death do to a monster, and keeps its name plate
 * and the health panel in step with its hp. For an ordinary monster, a hit picks a reaction, goes
 * to the state that is then current, and ends in ConcludeHit, which chooses death, stun or freeze.
 * Bosses take their damage in BossHit instead. Die ends a life, and its routine later returns the
 * object to the spawn manager; OnEnable prepares it for the next life.
 */
#include "combat/monsters/monster_controller.h"

#include "combat/cameras/hero_camera.h"
#include "combat/cutscenes/cut_scene_event_manager.h"
#include "combat/fight_director.h"
#include "combat/fight_teacher.h"
#include "combat/monsters/monster_state_manager.h"
#include "combat/monsters/spawn_manager.h"
#include "combat/team/character_manager.h"
#include "combat/team/move_effect.h"
#include "combat/team/soul_manager.h"
#include "combat/units/hash_data.h"
#include "combat/units/hit_colliders.h"
#include "combat/units/unit_detect_area.h"
#include "combat/units/unit_target.h"
#include "core/effects/effect_type.h"
#include "core/global_util.h"
#include "core/pools/pool_manager.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/physics/agent.h"
#include "hud/in_game_events.h"
#include "hud/stage/ui_monster_info.h"
#include "hud/ui_damage.h"
#include "hud/ui_world_map_monster_nick_name.h"
#include "player/account/user_info.h"
#include "player/stats/status_data.h"
#include "tables/local_text.h"
#include "tables/rows/monster_tables.h"
#include "tables/table_manager.h"

COMPONENT(MonsterController);

using enum E_MonsterState;

namespace {

bool UsesSkill(E_MonsterState state) {
  return state == BATTLE_SHORT_SKILL || state == BATTLE_LONG_SKILL;
}

E_MonsterState StateOfKnock(std::int32_t knock) {
  constexpr E_MonsterState states[] = {NONE, KNOCKDOWN, KNOCKOUT, KNOCKFLOATAIR, PULLED};
  // The table's order must match the numbers in isKnock: 2 gives KNOCKOUT, and a number outside
  // the table, such as -1 or 5, gives NONE.
  return knock >= 0 && knock < std::ssize(states) ? states[knock] : NONE;
}

} // namespace

void ShakeStageCamera(float power) {
  if (const auto camera = HeroCamera::Current()) camera->OnShake(10, power, false);
}

void MonsterController::Describe(Kind<MonsterController>& kind) {
  kind.Extends<UnitController>();
  kind.Operation("Killed", &MonsterController::Killed);
  kind.Operation("EventAniKeySound", &MonsterController::EventAniKeySound);
  kind.Operation("MonsterEventAni_AppearStart", &MonsterController::MonsterEventAni_AppearStart);
  kind.Operation("MonsterEventAni_AppearEnd", &MonsterController::MonsterEventAni_AppearEnd);
  kind.Operation("AniEventAnythingEffectPlay", &MonsterController::AniEventAnythingEffectPlay);
  // Animations that the monster also uses in fields contain these events. Ignore them.
  for (const char* name :
       {"AniEventNormalAttack_Effect", "AniEventRaidAttack_Normal", "AniEventRaidAttack_Start", "SetShadow"})
    kind.Operation(name, &MonsterController::Ignore);
}

void MonsterController::OnCreate() {
  UnitController::OnCreate();
  hashData = SharedHashData<MonsterHashData>();
  navMeshAgent = Object().Get<Agent>();
  stateMgr = Object().Get<MonsterStateManager>();
  bodyCol = Object().Find("BodyCollider")->Get<CapsuleCollider>();
  targetMark = Object().Find("TargetMark");
  // The check collider is optional, unlike the body collider, and takes over its measurements so
  // that the two agree.
  if (const auto check = Object().Find("CheckCollider")) {
    CapsuleCollider& capsule = *check->Get<CapsuleCollider>();
    capsule.center = bodyCol->center;
    capsule.radius = bodyCol->radius;
    capsule.height = bodyCol->height;
    capsule.direction = bodyCol->direction;
  }
}

void MonsterController::OnEnable() {
  aggro_controller.Init();
  // The plate must be there before Setinfo, which writes the name only if it finds one.
  AttachHpBar();
  Setinfo();
  IsDie = ColliderCheck = false;
}

void MonsterController::OnStart() {
  UnitController::OnStart();
  ShowTargetMark(false);
  // Stop a little nearer than the attack distance. A target at a wall stands beyond the navigation mesh, and
  // would otherwise be out of reach.
  constexpr float offMesh = 0.5f;
  // An attackDistance of 2, for example, makes the monster stop at 1.5.
  navMeshAgent->stoppingDistance = battleAttribute()->attackDistance - offMesh;
  Setinfo();
}

void MonsterController::OnFrame() {
  aggro_controller.Update();
  m_AttackCoolTime += Time().delta;
  m_MonSkillCool += Time().delta;
}

MonsterSkillInfo* MonsterController::Skill(std::size_t slot) {
  // The pointer leads into m_MySkillList, so don't keep it: DieRoutine clears the list. Id 0
  // counts as an empty slot.
  return slot < m_MySkillList.size() && m_MySkillList[slot].skill_id != 0 ? &m_MySkillList[slot] : nullptr;
}

bool MonsterController::SkillToDie() const {
  return !m_MySkillList.empty() && SkillIsOfType(m_MySkillList[shortSkill].skill_id, "monster_timeattack");
}

void MonsterController::Hit(const Hit_Data& hitData) {
  if (!stateMgr->IsActivate || IsDie || !hitData.unitData) return;
  aggro_controller.SetAggro({eAggroType::Figure, hitData.unitData->Object(), 1});
  Hit();
  // The attacker has already drawn aggro here, but in these states a monster about to explode
  // skips the state changes below.
  if (IsBlowingUp() && (UsesSkill(stateMgr->curState) || stateMgr->curState == HIT_NOMOTION)) return;

  ShowHitEffect();
  if (!IsBoss()) {
    // Change the state first, so that the hit goes to the state that reacts to it. ConcludeHit
    // then judges the hp that is left.
    stateMgr->ChangeState(ReactionTo(hitData));
    stateMgr->StateHit(hitData);
  } else if (!IsBlowingUp()) {
    BossHit(hitData);
  }
  ConcludeHit(hitData);
}

// Returns the monster's reaction to the hit, or NONE if it continues with its present action.
E_MonsterState MonsterController::ReactionTo(const Hit_Data& hit) const {
  const E_MonsterState state = stateMgr->curState;
  const bool barrier = unitData->m_unitstate_skill.IsStaminabarrier;
  if (IsBlowingUp() || IsBoss() || battleAttribute()->monsterType == MonsterType::TOWER) return NONE;
  // The order of these checks matters. In CHASE with a barrier the monster just runs on, while in
  // IDLE with a barrier the next check gives HIT_NOMOTION.
  if (state == HIT_NOMOTION || state == BACKHOLD || UsesSkill(state) || (barrier && state == CHASE))
    return NONE;
  if (state == BATTLE_ATTACK || barrier) return HIT_NOMOTION;
  if (battleAttribute()->hitType == E_Monster_Hit_Type::HIT_PASS || hit.skill_id == Hit_Data::withoutMotion)
    return HIT_NOMOTION;
  return IsKnockedOrStunned(state) || state == FREEZE ? NONE : HIT;
}

void MonsterController::ConcludeHit(const Hit_Data& hit) {
  if (IsBlowingUp()) {
    unitData->AllDelStateAttribute();
    return stateMgr->ChangeState(IDLE);
  }
  const UnitState_Skill& flags = unitData->m_unitstate_skill;
  // Death comes before stun, and stun before freeze: a monster that is both stunned and at 0 hp
  // dies.
  stateMgr->ChangeState(unitData->hp < 1 ? DIE : flags.IsSturn ? STUN : flags.IsFreeze ? FREEZE : NONE);
  const auto team = CharacterManager::instance;
  if (team && hit.obj && hit.obj == team->GetCurrentCharacter()) ShakeStageCamera(0.02f);
}

void MonsterController::KnockDownHit(const Hit_Data& hitData) {
  const auto tutorial = FightTeacher::Running();
  // IsPastHarm comes last because it can also remove the state attributes. A knock that is refused
  // for another reason leaves them alone.
  if (stateMgr->curState == BACKHOLD || !hitData.unitData || (tutorial && tutorial->TeachesGrab()) ||
      IsPastHarm())
    return;
  const E_MonsterState knocked = StateOfKnock(hitData.isKnock);
  // A barrier, or a monster that has no such state, turns the knock into an ordinary hit. The copy
  // has isKnock cleared, so the states see no knock either.
  if (unitData->m_unitstate_skill.IsStaminabarrier || !stateMgr->HasState(knocked)) {
    Hit_Data plain = hitData;
    plain.isKnock = Knock::none;
    return Hit(plain);
  }

  Hit();
  stateMgr->ChangeState(knocked);
  if (hpBar) hpBar->SetHp(unitData->hp, unitData->maxHp);
  stateMgr->StateHit(hitData);
  ShowHitEffect();
}

void MonsterController::BossHit(const Hit_Data& hitData) {
  const HitOutcome outcome = TakeHit(hitData, {.rollsImmunity = true, .neverCritical = IsTutorialHold});
  CheckBossLesson();
  UpdateUIDamage(outcome.damage, outcome.critical);
  // While barrierHP is 1 or more, hpBefore is passed twice, so the panel shows no loss. The bar
  // over the monster still reads the real hp.
  ShowHp(outcome.hpBefore, unitData->m_unitstate_skill.barrierHP < 1 ? unitData->hp : outcome.hpBefore);
}

void MonsterController::CheckBossLesson() const {
  const auto tutorial = FightTeacher::Running();
  if (!tutorial) return;
  const float health = unitData->GetHPUIGage();
  // One call takes one step at most: if bossEventCheck is unset, a blow from 0.8 down to 0.4
  // reports only the escape lesson, and the second step needs another hit.
  if (tutorial->bossEventCheck) {
    if (health < 0.5f) tutorial->InGameTutorialShinmuSuccess();
  } else if (health < 0.71f) {
    tutorial->InGameTutorialEscapeSuccess();
    tutorial->BossEvent();
  }
}

// Returns true if the monster is dead or about to explode. In the second case, removes all state attributes,
// so that nothing can stop it.
bool MonsterController::IsPastHarm() {
  if (IsDie) return true;
  if (!IsBlowingUp()) return false;
  unitData->AllDelStateAttribute();
  return true;
}

bool MonsterController::UIRaceDamage(const std::vector<AttibuteDamage>& lst) {
  if (IsPastHarm()) return false;
  if (lst.empty()) return true;
  float sum = 0;
  for (const auto& [id, damage] : lst) {
    // Each number loses its own fraction, but the hp loses the whole part of the sum: 1.6 and 1.6
    // show as 1 and 1 while 3 is taken away.
    StartRoutine(RaceDamage(id, static_cast<int>(damage)));
    sum += damage;
  }
  const int before = unitData->hp;
  if (sum > 0) unitData->HitDamage(static_cast<int>(sum));
  ShowHp(before, unitData->hp);
  // A monster whose short skill is of the type monster_timeattack isn't sent to DIE here, though
  // the method still returns false at 0 hp.
  if (unitData->hp < 1 && !SkillToDie()) stateMgr->ChangeState(DIE);
  return unitData->hp > 0;
}

Routine MonsterController::RaceDamage(std::int32_t id, int damage) {
  co_await Seconds(raceNumberDelay);
  // The position is read after the wait, so the number appears where the monster is then.
  ShowNumber({damage, E_PoolObjectType::UI_RACE_MONSTER, UI_Damage::KindOfRace(id, true)},
             targetMark->Position() + raceNumberOffset);
}

bool MonsterController::DotDamage(int, int damage, E_PoolObjectType type, E_DAMAGE_TPYE) {
  if (IsPastHarm()) return false;
  Hit();
  const int before = unitData->hp;
  unitData->HitDamage(damage);
  ShowNumber({damage, type}, targetMark->Position());
  ShowHp(before, unitData->hp);
  stateMgr->ChangeState(unitData->hp < 1 ? DIE : FlinchesFromTick() ? HIT : NONE);
  return unitData->hp > 0;
}

// Returns true if damage over time interrupts the monster. This damage doesn't end a stun, freeze, grab or
// fall. Bosses aren't interrupted either, or they could never attack: their attacks take longer than the
// second between two hits.
bool MonsterController::FlinchesFromTick() const {
  const E_MonsterState state = stateMgr->curState;
  return !IsBoss() && !IsKnockedOrStunned(state) && state != FREEZE && state != BACKHOLD && state != PULLED;
}

void MonsterController::KnockBack(const Vec3& targetpos, float distance) {
  if (m_KnockBackIs != 1) return;
  m_KnockBackNormalPos = DirectionTo(Object().Position(), targetpos);
  // Minus, because the direction points at the target: from (0, 0, 0) with the target at (0, 0, 5)
  // and a distance of 2, the goal is (0, 0, -2).
  SlideTo(Object().Position() - OnGround(m_KnockBackNormalPos) * distance);
}

void MonsterController::SlideTo(const Vec3& place) {
  Object().SetPosition(SlideOnMesh(Object().Position(), place, navMeshAgent->areas));
  navMeshAgent->SetEnabled(true);
  navMeshAgent->ForgetPath();
}

bool MonsterController::BackHold() {
  if (stateMgr->curState == DIE || IsPastHarm()) return false;
  stateMgr->ChangeState(BACKHOLD);
  return true;
}

void MonsterController::Killed() {
  if (!IsDie) stateMgr->ChangeState(DIE);
}

void MonsterController::Die(bool isdie2) {
  // IsDie stays set until OnEnable, so the orb, the coins and the kill count are given once per
  // life.
  if (IsDie) return;
  ActivateBodyCollider(false);
  if (detectArea) detectArea->ClearTargets();
  if (throwHitArea) throwHitArea->SetEnabled(false);
  navMeshAgent->SetEnabled(false);
  IsDie = true;
  unitData->AllDelStateAttribute();

  if (const auto* orb = IsBoss() ? nullptr : unitData->DropOrbInfo(); orb && SoulManager::instance)
    SoulManager::instance->Active(Object().Position(), static_cast<OrbType>(orb->orbType()), orb->power());
  RandCoin(battleAttribute()->monsterType);
  StartRoutine(DieRoutine(isdie2));
  DetachHpBar();
  if (CharacterManager::instance) CharacterManager::instance->AddMonsterKillCount();
}

Routine MonsterController::DieRoutine(bool isDelayed) {
  if (FightDirector::instance) FightDirector::instance->KillMonster(Object());
  // With an empty list Skill returns null, so a late animation event can't summon or strike any
  // more.
  m_MySkillList.clear();
  SummonMaxCount = SummonMaxCountLong = 0;
  co_await Seconds(isDelayed ? 2 : 3);

  // The object goes back for another life, so restore the colliders that Die switched off. The
  // agent is left off.
  ActivateBodyCollider(true);
  if (throwHitArea) throwHitArea->SetEnabled(true);
  navMeshAgent->SetEnabled(false);
  // Leave DIE before the release, so that the object isn't handed back in that state.
  stateMgr->ChangeState(IDLE);
  if (SpawnManager::instance) SpawnManager::instance->Release(unitData->unitId, Object());
}

void MonsterController::RandCoin(MonsterType type) {
  const bool rich = type == MonsterType::BOSS || unitData->IseventBoss;
  // Bosses and event bosses always pay. Of the others only GENERIC monsters do, and not when
  // Random gives 0.
  if (!rich && (type != MonsterType::GENERIC || Random(0, 2) == 0)) return;
  SoundManager::Play(rich ? SoundDefine::FX::MAKECOINLARGE : SoundDefine::FX::MAKECOINSMALL);
  for (int left = rich ? 16 : Random(1, 3); left > 0; --left) {
    // The coin effects must stay next to each other in EffectType, from GOLDCOIN on, because a
    // random offset picks the kind.
    const auto type = static_cast<EffectType>(static_cast<int>(EffectType::GOLDCOIN) + Random(0, 3));
    const auto coin = FetchEffect(type, Object().Position() + up * 0.2f, noRotation, true);
    if (const auto flight = coin ? coin->Get<MoveEffect>() : nullptr) flight->init();
  }
}

void MonsterController::ShowHit(const HitOutcome& outcome, bool postsEvent) {
  UpdateUIDamage(outcome.damage, outcome.critical);
  ShowHp(outcome.hpBefore, unitData->hp, postsEvent);
}

void MonsterController::UpdateUIDamage(int damage, float iscri) {
  // iscri is a number, not a flag: any value above 0 shows the critical style.
  ShowNumber(
      {damage, iscri > 0 ? E_PoolObjectType::UI_CRITICALDAMAGE_MONSTER : E_PoolObjectType::UI_MONSTERDAMAGE},
      targetMark->Position());
}

void MonsterController::ShowHp(int before, int after, bool postsEvent) {
  if (hpBar) hpBar->SetHp(unitData->hp, unitData->maxHp);
  if (const auto panel = UI_MonsterInfo::instance)
    panel->SetHp(before, after, unitData->maxHp, unitData->monster_type, 0, true);
  if (postsEvent)
    PostInGameEvent<EventParamSwitchMonsterInfo>(InGameEvent::MonsterHit).SetInfo(before, after, *unitData);
}

void MonsterController::ShowFrozen(bool frozen) const {
  if (const auto panel = UI_MonsterInfo::instance; panel && panel->Shows(unitData->monster_type))
    panel->SetHpBar_Image(frozen);
}

void MonsterController::AttachHpBar() {
  // OnEnable can run many times for a reused object. Keep the plate it has, or the old one would
  // never be released.
  if (hpBar) return;
  const auto plate = FetchForHud(E_PoolObjectType::UI_NICKNAME, targetMark->Position());
  hpBar = plate ? plate->Get<UI_WorldMapMonsterNickName>() : nullptr;
  if (hpBar) hpBar->SetTargetPos(targetMark);
}

void MonsterController::DetachHpBar() {
  // Empty hpBar before the release, so that a second call finds nothing to give back and ShowHp no
  // longer writes to the plate.
  const auto plate = std::exchange(hpBar, {});
  if (plate && PoolManager::instance)
    PoolManager::instance->Release(E_PoolObjectType::UI_NICKNAME, plate->Object());
}

void MonsterController::Setinfo() {
  if (!unitData->statusData) return;
  const auto* status = TableManager::instance->tableMonsterInfo.GetData(unitData->statusData->unitID);
  const auto* monster = TableManager::instance->tableBaseMonster.GetData(unitData->unitId);
  if (!status || !monster) return;
  // The level is set even without a plate; only the name below needs one.
  unitData->statusData->unitLevel = status->level;
  if (!hpBar) return;

  const auto& player = UserInfo::instance().Character;
  const std::string name = fmt::format("LV {} {}", status->level, Text(monster->name_kor));
  UI_WorldMapMonsterNickName::Info info;
  // The colour depends on the difference in level: player level 10 against monster level 12 gives
  // -2. Without a character the player counts as level 0.
  info.nick_name = GlobalUtil::GetApplyColorName((player ? player->Level : 0) - status->level, name);
  info.element_sprite_name = status->element_ui;
  info.tribe_text = status->race_ui;
  info.main_class = unitData->monster_type;
  info.sub_class = status->sub_class;
  hpBar->SetInfo_Single(info);
}

void MonsterController::EventAniKeySound(const std::string& soundName) {
  SoundManager::Play(soundName);
}

void MonsterController::MonsterEventAni_AppearStart() {
  if (const auto scenes = CutSceneEventManager::instance) scenes->PlayCutScene(E_EVENT_CUT_SCENE_TYPE::BOSS);
}

void MonsterController::MonsterEventAni_AppearEnd() {
  if (const auto scenes = CutSceneEventManager::instance) scenes->EndCutScene(E_EVENT_CUT_SCENE_TYPE::BOSS);
}

void MonsterController::AniEventAnythingEffectPlay(const std::string& name) {
  FetchEffect(name, Object().Position(), Object().Rotation());
}
