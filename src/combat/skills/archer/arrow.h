#pragma once
#include "combat/units/target_tag.h"
#include "core/effects/effect_type.h"
#include "engine/scene/object.h"

class UnitData;
struct CSPACKET_NORMALSTRUCK;

// The server's result of an arrow's hit.
struct ArrowResult {
  std::uint32_t targetObjectID = 0;
  int hp = 0, damageType = 0, damage = 0, actionType = 0;
  Vec3 destPos{0};
  std::vector<int> lstElementDamage{};
};

// An arrow in a stage, which is a pooled effect. Flies faster and faster, and hits the first unit of the
// other side. After fetching one, call SetAttacker, SetPower and SetDirection in this order.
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
  // Only arrows in fields use the next two functions. They set the target that the arrow follows, and the hit
  // that it shows there.
  virtual void SetTargetInfo(ArrowResult /*blow*/, bool /*ofCatapult*/ = false) {}
  virtual void SetTurretAttack(const CSPACKET_NORMALSTRUCK& /*record*/, std::uint32_t /*attackerID*/) {}

  float speed = 0;
  float existTime = 0; // seconds until the arrow disappears
  E_TagDefine targetTag = E_TagDefine::ENEMY;
  Ref<UnitData> unitData; // data of the unit that shot the arrow
  Ref<SceneObject> attacker; // attacker whom the arrow's hits name
  EffectType effect_type = EffectType::NONE; // pool to which the arrow returns

 protected:
  void Aim(const Vec3& direction);
  void Strike(SceneObject& target, std::int32_t skillId) const;
  bool IsTarget(const SceneObject& object) const { return unitData && HasTag(object, TagOf(targetTag)); }

  float accumulateTime = 0; // seconds since the arrow was shown
  float lifeTime = 0; // seconds since the arrow was aimed
  bool turretAttack = false;

 private:
  // The operation "SetAttacker", which can be called by name. Only sets the attacker; the arrow still returns
  // to the pool in its template.
  void SetAttackerOnly(Ref<SceneObject> object) { attacker = object; }

  Quat initRotForward = noRotation, rotForward = noRotation;
  std::int32_t skillID = 0;
};

// Splits into five arrows where it hits.
class ChargeArrow : public Arrow {
 public:
  static void Describe(Kind<ChargeArrow>& kind) { kind.Extends<Arrow>(); }
  void OnTriggerEnter(Collider& other) override;
};

// Fetches an arrow, whose class depends on the scene. The caller only has to call SetDirection. Returns null
// if the scene has no such arrow.
Ref<Arrow> FetchArrow(EffectType type, const Vec3& position, const Quat& rotation, SceneObject& attacker,
                      Ref<UnitData> owner);
