#pragma once
#include <queue>

#include "combat/units/unit_controller.h"
#include "engine/base/enum_names.h"
#include "protocol/field/combat.h"

class Arrow;

// States of the turret. Their numbers also select the animation.
NAMED_ENUM(E_SkillTurretState, std::int32_t, START, IDLE, ATTACK, END)

// The archer's turret, which uses his unit data. In a stage it finds its own targets, and shoots in bursts
// until its time has run out. In a field it shoots once for each strike that the server sends. Events in its
// animation decide how it shoots.
class Bow_SkillTurretObj : public UnitController {
 public:
  static void Describe(Kind<Bow_SkillTurretObj>& kind);
  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

  void SetState(E_SkillTurretState next);
  void SetUnitData(Ref<UnitData> owner) { unitData = owner; }
  void Dismantle();
  using UnitController::Hit;
  void Hit(const HitPair& attacker) override;

  // Attack and ReceiveDiePacket are for fields.
  using UnitController::Attack;
  void Attack(const Receive_SkillStrike& strike);
  void ReceiveDiePacket();

  E_SkillTurretState state = E_SkillTurretState::START;
  float life = 0; // hit points that are left
  float lifeTime = 0; // seconds after which the turret disappears
  std::int32_t mySkill_ID = 0;
  std::uint32_t catapultObjectID = 0;
  bool isDie = false; // the server has removed the turret
  int receivePacketCount = 0;

 private:
  void PlayAttack();
  void FindTarget();
  void UpdateIdle();
  void UpdateBurst();
  void EndRuneWithTheLast() const;

  void Fire() { FireBeside(0); }
  void Fire_left() { FireBeside(-0.1f); }
  void Fire_right();
  void Fire_triple();
  void FireBeside(float toTheRight);
  void FireForServer(const SceneObject& aimedFrom);
  Ref<SceneObject> StrikeTarget() const;
  Ref<Arrow> MakeArrow(const Vec3& position, const Quat& rotation);
  void Shoot(const Vec3& position, const Quat& rotation);
  // Returns the effect for the skill's grade. `first` is the first of three effects in a row.
  EffectType OfGrade(EffectType first) const;

  void AniEventStart();
  void AniEventPlaySound(std::string_view name);
  void MessageEnemyHit();

  float speedOfAttack = 0; // speed of the arrows
  float countOfAttack = 0; // arrows in a burst
  float delayTimeOfAttack = 0; // seconds between two bursts
  float angleOfAttack = 0;

  bool isInField = false;
  Ref<SceneObject> firePos, target;
  Ref<UnitMagnification> magnification;
  float accumTime = 0, accumTimeAttack = 0;
  int fireCount = 0;
  std::queue<Receive_SkillStrike> attackPacketQueue;
};
