#pragma once
#include "combat/units/target_tag.h"
#include "core/effects/effect_type.h"
#include "engine/scene/object.h"

class UnitData;
struct CSPACKET_NORMALSTRUCK;

// What the server has said of an arrow's blow.
struct ArrowResult {
  std::uint32_t targetObjectID = 0;
  int hp = 0, damageType = 0, damage = 0, actionType = 0;
  Vec3 destPos{0};
  std::vector<int> lstElementDamage{};
};

// An arrow of a stage, on a pooled effect: flies ever faster and strikes the first unit of the other side.
// Whoever fetches one calls SetAttacker, SetPower and SetDirection, in this order.
class Arrow : public Component {
 public:
  static void Describe(Kind<Arrow>& kind);
  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnTriggerEnter(Collider& other) override;
  void OnContactEnter(Collider& other) override;

  void SetAttacker(Ref<SceneObject> object, EffectType pool);
  virtual void SetPower(Ref<UnitData> owner);
  void SetSpeed(float metresASecond) { speed = metresASecond; }
  virtual void SetDirection() { Aim(Object().Forward()); }
  void SetTurretAttack(std::int32_t skillId);
  virtual void Release();
  // Only arrows of a field take these: whom the arrow follows, and what it shows there.
  virtual void SetTargetInfo(ArrowResult /*blow*/, bool /*ofCatapult*/ = false) {}
  virtual void SetTurretAttack(const CSPACKET_NORMALSTRUCK& /*record*/, std::uint32_t /*attackerID*/) {}

  float speed = 0;
  float existTime = 0; // seconds
  E_TagDefine targetTag = E_TagDefine::ENEMY;
  Ref<UnitData> unitData; // who shot it
  Ref<SceneObject> attacker; // whom its blows name
  EffectType effect_type = EffectType::NONE; // the pool that it returns to

 protected:
  void Aim(const Vec3& direction);
  void Strike(SceneObject& target, std::int32_t skillId) const;
  bool IsTarget(const SceneObject& object) const { return unitData && HasTag(object, TagOf(targetTag)); }

  float accumulateTime = 0; // since it was shown
  float life_time = 0; // since it was aimed
  bool turretAttack = false;

 private:
  // Armed by message, it keeps the pool that its template names.
  void SetAttackerOnly(Ref<SceneObject> object) { attacker = object; }

  Quat init_rot_forward = noRotation, rot_forward = noRotation;
  std::int32_t skillID = 0;
};

// Bursts into five arrows where it strikes.
class ChargeArrow : public Arrow {
 public:
  static void Describe(Kind<ChargeArrow>& kind) { kind.Extends<Arrow>(); }
  void OnTriggerEnter(Collider& other) override;
};

// An arrow of whichever class the scene uses, which only waits for SetDirection. None when there is none.
Ref<Arrow> FetchArrow(EffectType type, const Vec3& position, const Quat& rotation, SceneObject& attacker,
                      Ref<UnitData> owner);
