/*
 * Runs the archer's turret as a state machine: START, then IDLE and ATTACK in turn, then END,
 * after which it is dismantled. In a stage, IDLE looks for a target and ATTACK repeats the attack
 * animation in bursts. In a field, Attack queues the server's strikes and restarts the animation.
 * In both modes the events of the animation call the Fire functions, which create the arrows, so
 * without the animation nothing is shot. The mode is read once in OnCreate and decides which
 * branch the other methods take.
 */
#include "combat/skills/archer/bow_skill_turret_obj.h"

#include "combat/fight_field.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/skills/archer/arrow.h"
#include "combat/skills/skill_object.h"
#include "combat/skills/states/pc_state_skill_character.h"
#include "combat/units/unit_target.h"
#include "core/global_util.h"
#include "core/pools/pool_manager.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "player/items/conversions.h"

COMPONENT(Bow_SkillTurretObj);

using enum E_SkillTurretState;

void Bow_SkillTurretObj::Describe(Kind<Bow_SkillTurretObj>& kind) {
  using Turret = Bow_SkillTurretObj;
  kind.Extends<UnitController>();
  kind.Member("life", &Turret::life);
  kind.Member("lifeTime", &Turret::lifeTime);
  kind.Member("speedOfAttack", &Turret::speedOfAttack);
  kind.Member("countOfAttack", &Turret::countOfAttack);
  kind.Member("delayTimeOfAttack", &Turret::delayTimeOfAttack);
  kind.Member("angleOfAttack", &Turret::angleOfAttack);
  kind.Operation("SetState", &Turret::SetState);
  kind.Operation("SetUnitData", &Turret::SetUnitData);
  kind.Operation("Fire", &Turret::Fire);
  kind.Operation("Fire_left", &Turret::Fire_left);
  kind.Operation("Fire_right", &Turret::Fire_right);
  kind.Operation("Fire_triple", &Turret::Fire_triple);
  kind.Operation("AniEventStart", &Turret::AniEventStart);
  kind.Operation("AniEventPlaySound", &Turret::AniEventPlaySound);
  kind.Operation("MessageEnemyHit", &Turret::MessageEnemyHit);
}

void Bow_SkillTurretObj::OnCreate() {
  UnitController::OnCreate();
  isInField = GlobalUtil::GetCheckWorldmap();
  firePos = Object().Find("FirePos");
  magnification = Object().Get<UnitMagnification>();
}

// Prepares the turret for its next use. The state is set directly, because SetState would also
// send a number to the animator, which has just been reset.
void Bow_SkillTurretObj::OnEnable() {
  state = START;
  animator->Reset();
  animator->speed = 1;
  accumTime = 0;
  isDie = false;
  receivePacketCount = fireCount = 0;
  target = nullptr;
  weaponArea->ClearTargets();
  // The check with contains also matters for the line below, because operator[] would add an entry
  // for an unknown skill.
  if (isInField || !unitData || !unitData->dic_skillInfo.contains(mySkill_ID)) return;
  for (const auto& sphere : Object().GetAllBelow<SphereCollider>())
    sphere->radius = unitData->dic_skillInfo[mySkill_ID].colliderRadius;
}

// Does nothing if the state stays the same, so callers such as OnFrame may ask for END in every
// frame without restarting its animation.
void Bow_SkillTurretObj::SetState(E_SkillTurretState next) {
  if (next == state) return;
  // PlayAttack has set the animator to the attack speed. Leaving ATTACK restores normal speed for
  // the other animations.
  if (std::exchange(state, next) == ATTACK) animator->speed = 1;
  // ATTACK is the exception that isn't sent as a number: PlayAttack starts its animation by name,
  // which lets a burst play it again without a change of state.
  if (state != ATTACK) return animator->Set("State", static_cast<int>(state));
  PlayAttack();
  if (isInField) return;
  // PlayAttack has just started the first shot of the burst, so the count begins at 1.
  fireCount = 1;
  FindTarget();
}

void Bow_SkillTurretObj::OnFrame() {
  switch (state) {
    case START:
      if (animator->HasPlayed("Base Layer.Start")) SetState(IDLE);
      break;
    case IDLE:
      UpdateIdle();
      break;
    case ATTACK:
      if (!isInField) UpdateBurst();
      break;
    case END:
      if (animator->HasPlayed("Base Layer.End")) Dismantle();
      break;
  }
  // The lifetime runs in every state, so the turret can also end in the middle of a burst.
  accumTime += Time().delta;
  if (accumTime >= lifeTime) SetState(END);
}

void Bow_SkillTurretObj::PlayAttack() {
  animator->speed = magnification->attackSpeed;
  animator->Play("Base Layer.Attack");
  accumTimeAttack = 0;
}

void Bow_SkillTurretObj::FindTarget() {
  target = weaponArea->GetShortDistanceTargetTransform(Object(), angleOfAttack);
}

// In a field the server decides when to shoot, so the idle turret only checks whether it has been
// removed and has no strikes left to show.
void Bow_SkillTurretObj::UpdateIdle() {
  if (isInField) {
    if (isDie && attackPacketQueue.empty()) SetState(END);
    return;
  }
  FindTarget();
  if (target) SetState(ATTACK);
}

// Plays the attack countOfAttack times, and then pauses. With a count of 3, fireCount starts at 1
// and becomes 2 and 3 as animations finish. The pause then runs from the start of the third
// animation, because PlayAttack has set accumTimeAttack to 0. After it fireCount is 0, so the next
// burst starts once the animation has finished, if a target is found.
void Bow_SkillTurretObj::UpdateBurst() {
  // A target that is hidden or dead is replaced during the burst. If there is no other, the
  // animation goes on, but the Fire functions shoot nothing.
  if (!target || !target->Shown() || IsDeadMonster(*target)) FindTarget();
  if (target) FaceOnGround(Object(), target->Position());
  if (static_cast<float>(fireCount) < countOfAttack) {
    if (!animator->HasPlayed("Base Layer.Attack")) return;
    PlayAttack();
    ++fireCount;
    return;
  }
  accumTimeAttack += Time().delta;
  if (accumTimeAttack < delayTimeOfAttack) return;
  accumTimeAttack = 0;
  fireCount = 0;
  FindTarget();
  if (!target) SetState(IDLE);
}

void Bow_SkillTurretObj::Dismantle() {
  // In a field, FightField takes the turret back, and the steps for the pool and the rune below
  // are skipped.
  if (const auto field = FightField::instance) return field->ReleaseTurret(mySkill_ID, Object());
  if (PoolManager::instance) PoolManager::instance->Release(E_PoolObjectType::SKILL_TURRET, Object());
  Object().SetActive(false);
  if (unitData) EndRuneWithTheLast();
}

// Switches the owner's rune off, unless ReleaseCatapult of a matching cast returns more than 0.
void Bow_SkillTurretObj::EndRuneWithTheLast() const {
  // Turrets of special skills aren't counted.
  const auto family = SkillFamily::Of(mySkill_ID);
  for (const auto& cast : unitData->Object().GetAll<PC_State_Skill_Archer_Catapult_Base>()) {
    // ReleaseCatapult stands last, so that it is only called for a cast of this same skill, and
    // not for a special one.
    if (cast->m_skillid == mySkill_ID && family && !family->isSpecial && cast->ReleaseCatapult() > 0) return;
  }
  unitData->SetActiveRune(mySkill_ID, RuneUse::whileItsObjectLasts, false);
}

// Without an attacker's data or an owner, the hit costs no life, but the reaction to it still
// runs.
void Bow_SkillTurretObj::Hit(const HitPair& attacker) {
  if (attacker.second && unitData)
    life -= attacker.second->GetDamage(1, *unitData, unitData->GetCriticalDamage(), 0);
  Hit();
  if (life <= 0) SetState(END);
}

// Shooting.

EffectType Bow_SkillTurretObj::OfGrade(EffectType first) const {
  // A grade below 1 counts as 1. Grade 3 gives the effect two places after `first`, so the effects
  // of the grades must stay consecutive in EffectType.
  const int grade = std::max(CommonMethod::GetSkillGradeFromSkillID(mySkill_ID), 1);
  return EffectType{static_cast<int>(first) + grade - 1};
}

// The flash is fetched first and independently, so it can appear even if no arrow is available.
// Callers must check the result for null.
Ref<Arrow> Bow_SkillTurretObj::MakeArrow(const Vec3& position, const Quat& rotation) {
  FetchEffectOptionIgnore(EffectType::BOW_SKILL_TURRET_ACTIVE, position, rotation, true);
  return FetchArrow(OfGrade(EffectType::BOW_SKILL_TURRET_ARROW_1), position, rotation, Object(), unitData);
}

// Needs a target; the callers check this first.
void Bow_SkillTurretObj::Shoot(const Vec3& position, const Quat& rotation) {
  const auto arrow = MakeArrow(position, rotation);
  if (!arrow) return;
  // For a player, the given rotation is replaced by one that points 0.5 above his position.
  if (const auto unit = target->Get<UnitData>(); unit && unit->unitType == UnitDataType::PLAYER)
    arrow->Object().SetRotation(LookRotation(target->Position() + up * 0.5f - position));
  arrow->SetSpeed(speedOfAttack);
  arrow->SetDirection();
  arrow->SetTurretAttack(mySkill_ID);
}

// Shifts the start of the arrow sideways, at a right angle to the line of fire: Fire_left passes
// -0.1 and Fire_right 0.1.
void Bow_SkillTurretObj::FireBeside(float toTheRight) {
  // In a field the shift isn't used. It only selects the point from which the direction is
  // measured.
  if (isInField) return FireForServer(toTheRight == 0 ? Object() : *firePos);
  if (!target) return;
  // Turn first, because this can move the firing point, from which the direction is then taken.
  FaceOnGround(Object(), target->Position());
  const Vec3 way = DirectionTo(firePos->Position(), target->Position());
  Shoot(firePos->Position() + glm::cross(up, way) * toTheRight, HeadingOf(LookRotation(way)));
}

void Bow_SkillTurretObj::Fire_right() {
  // In a field one call of FireForServer uses up the whole queue. A second one would find it empty
  // and set the turret to IDLE.
  if (!isInField) FireBeside(0.1f);
}

void Bow_SkillTurretObj::Fire_triple() {
  if (isInField) return FireForServer(*firePos);
  if (!target) return;
  const Quat aim = LookRotation(target->Position() - firePos->Position());
  for (const float degrees : {-15.0f, 0.0f, 15.0f}) Shoot(firePos->Position(), aim * FromEuler(up * degrees));
}

void Bow_SkillTurretObj::AniEventStart() {
  FetchEffectOptionIgnore(OfGrade(EffectType::BOW_SKILL_TURRET_LAND_1), Object().Position(),
                          Object().Rotation(), true);
}

void Bow_SkillTurretObj::AniEventPlaySound(std::string_view name) {
  SoundManager::Play(name);
}

void Bow_SkillTurretObj::MessageEnemyHit() {
  SoundManager::Play(SoundDefine::FX::HIT_7);
}

// The functions below are for fields.

void Bow_SkillTurretObj::Attack(const Receive_SkillStrike& strike) {
  attackPacketQueue.push(strike);
  ++receivePacketCount;
  PlayAttack();
}

// Looks at the oldest strike without removing it, and uses only the first of its hits. The result
// is empty if there is no field, no strike or no hit.
Ref<SceneObject> Bow_SkillTurretObj::StrikeTarget() const {
  const auto field = FightField::instance;
  if (!field || attackPacketQueue.empty() || attackPacketQueue.front().lst_info.empty()) return {};
  const std::uint32_t id = attackPacketQueue.front().lst_info.front().objectID;
  return field->GetTarget(id);
}

void Bow_SkillTurretObj::FireForServer(const SceneObject& aimedFrom) {
  if (!StrikeTarget()) SetState(IDLE);
  // Several strikes may have arrived during one animation. Show all of them.
  for (; !attackPacketQueue.empty(); attackPacketQueue.pop()) {
    const auto struck = StrikeTarget();
    // The loop header still removes this strike, so one without a target is dropped and can't
    // block those behind it.
    if (!struck) continue;
    const Quat aim = HeadingOf(LookRotation(struck->Position() - aimedFrom.Position()));
    const auto arrow = MakeArrow(firePos->Position(), aim);
    FaceOnGround(Object(), struck->Position());
    if (!arrow) continue;
    const Receive_SkillStrike& strike = attackPacketQueue.front();
    arrow->SetTurretAttack(strike.lst_info.front(), strike.attackerID);
    arrow->SetDirection();
  }
}

// Strikes that no arrow has shown yet go straight to the owner, so that their results still
// appear. Without an owner they are discarded.
void Bow_SkillTurretObj::ReceiveDiePacket() {
  isDie = true;
  SetState(END);
  const auto owner = unitData ? unitData->Object().Get<PlayerUnitController2>() : nullptr;
  for (; !attackPacketQueue.empty(); attackPacketQueue.pop()) {
    if (owner) owner->ShowStrike(attackPacketQueue.front());
  }
}
