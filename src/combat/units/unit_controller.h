#pragma once
#include <optional>

#include "combat/units/hit_data.h"
#include "combat/units/unit_data.h"
#include "core/helpers/common_data.h"
#include "protocol/field/damage_kinds.h"

class Agent;
class Animator;
class Body;
class CapsuleCollider;
class Model;
class ThrowHitArea;
class UI_Damage;
class UI_Hpbar;
class UnitDetectArea;
class UnitWeaponArea;
class WorldMap_PC_Controller;
struct GadgetInfo;
enum class E_PoolObjectType : std::int32_t;

// Where the ways of taking a blow differ.
struct HitRules {
  bool ownCriticalRoll = false; // with the chance of who is hit, not the attacker's
  bool rollsImmunity = false;
  bool barrierStopsCritical = true;
  bool neverCritical = false;
  bool raceDamage = true;
  std::optional<int> combo{}; // in place of the blow's
  float share = 1; // of the damage that gets through
};

struct HitOutcome {
  int hpBefore = 0;
  int damage = 0; // without that of the races
  float critical = 0; // the factor; 0 for a plain hit
};

// The base of all that fights, in stages and fields: it knows the unit's parts, takes blows, and shows
// flashes, tints, numbers and effects. A class that overrides one form of Hit says `using
// UnitController::Hit;`.
class UnitController : public Component {
 public:
  // Seconds of game time.
  static constexpr float m_Hit03fSecond = 0.2f, m_Hit10fSecond = 1;

  static void Describe(Kind<UnitController>& kind);
  void OnCreate() override;
  void OnStart() override;

  // What is sent by name. All forms of Hit only flash here.
  void Hit();
  virtual void Hit(const HitPair& attacker);
  virtual void Hit(const Hit_Data& hitData);
  virtual void KnockDownHit(const Hit_Data& /*hitData*/) {}
  virtual void InGadget(const GadgetInfo& /*info*/) {}
  virtual void OutGadget() {}
  virtual void INBoxOpen(Ref<SceneObject> /*target*/) {}
  virtual void OUTBoxOpen() {}
  virtual void Attack(Ref<SceneObject> /*target*/) {}
  virtual void ReceiveDieMessage(Ref<SceneObject> dead);
  virtual void Revival();
  virtual void RecoveryHP();

  virtual bool IsDead() const { return false; }
  virtual bool IsObjectDie() const { return false; }
  virtual bool IsGround() const { return true; }
  virtual bool IsEffectVisible() const { return true; }
  // Returns true for monsters whose body lets a hero out who stands inside it.
  virtual bool LetsHeroesOut() const { return false; }
  // Returns the id that the server gave the monster, or 0 in stages and for heroes.
  virtual std::uint32_t FieldMonsterID() const { return 0; }

  // The one way in which a blow is taken in: critical roll, immunity, the attacker's formula, race damage,
  // loss of health. The caller shows the outcome and reacts to it.
  HitOutcome TakeHit(const Hit_Data& hit, const HitRules& rules = {});
  // Takes and shows the race damage of a blow, or a tick of poison and the like. False when the unit is dead.
  virtual bool UIRaceDamage(const std::vector<AttibuteDamage>& /*lst*/) { return true; }
  virtual bool DotDamage(int /*hpType*/, int /*damage*/, E_PoolObjectType, E_DAMAGE_TPYE) { return true; }

  void SetTargetTag(E_TagDefine _targetTag);
  void ActivateBodyCollider(bool _isActivate);
  void ChangeNavMesh_DestPosition(const Vec3& _tranPos);

  // unit_looks.cpp: the body's materials, and effects.

  void SetSkinnedMeshRenderers();
  void InitializeSkinnedMeshRenderers();
  void SetEnabledSkinnedMeshRenderers(bool enabled);
  void SetMaterialEnableKeyword(const std::string& keyword);
  void SetMaterialDisableKeyword(const std::string& keyword);
  void SetMaterialFloatValue(const std::string& keyword, float value);
  void SetMaterialColor(const Color& color);
  Routine SetMaterialColorInSeconds(Color color, float waitForSeconds);
  void RestoreConditionColor();
  void SetConditionColor(CommonData::CONDITION_COLOR newConditionColor);
  // That of the attribute that lasts longest, now that one ends.
  void SetNextConditionColor(StateAttribute removeStateAttribute);

  // Only shows a healing.
  void AddHP(bool isskill, int _value);
  void SetHitEffect(EffectType type, Ref<SceneObject> pos = {});
  // Shows the hit effect for so long, unless it is showing.
  void ShowHitEffect(float seconds = m_Hit03fSecond);
  void Release(EffectType effectType, Ref<SceneObject> obj);
  Routine _Release(EffectType effectType, Ref<SceneObject> obj);
  // One frame of a monster that is about to blow up: it grows from that size, and reddens.
  void Swell(const Vec3& size, float& growth, float& heat);

  // None while the unit's effects are hidden, and without an effect manager.
  Ref<SceneObject> FetchEffect(EffectType effect_type_, std::string_view name_, const Vec3& pos_,
                               const Quat& rot_, bool is_auto_release_) const;
  Ref<SceneObject> FetchEffect(EffectType _effectType, const Vec3& _pos, const Quat& _rot,
                               bool _isAutoRelease) const;
  Ref<SceneObject> FetchEffect(EffectType _effectType, bool _isAutoRelease = true) const;
  Ref<SceneObject> FetchEffect(std::string_view _path, const Vec3& _pos = Vec3(0),
                               const Quat& _rot = noRotation, bool _isAutoRelease = true) const;
  Ref<SceneObject> FetchEffect(EffectType _effectType, const WorldMap_PC_Controller& con,
                               bool _isAutoRelease) const;
  Ref<SceneObject> AttackFetchEffect(EffectType _effectType, const Vec3& _pos, const Quat& _rot,
                                     const WorldMap_PC_Controller& con, bool _isAutoRelease) const;
  static Ref<SceneObject> FetchEffectOptionIgnore(EffectType effectType, const Vec3& pos, const Quat& rot,
                                                  bool isAutoRelease);

  // unit_numbers.cpp: what the HUD shows over a unit.

  // A pooled object below the HUD; none when the scene has none of the kind.
  static Ref<SceneObject> FetchForHud(E_PoolObjectType type, const Vec3& position,
                                      const Quat& rotation = noRotation);
  // A number that floats up where that point of the world is seen, and returns to its pool by itself.
  struct Number {
    int value = 0;
    E_PoolObjectType pool{};
    std::optional<E_PoolObjectType> style{}; // when it isn't the pool's
    bool immune = false;
    bool isUser = false;
  };
  static Ref<UI_Damage> ShowNumber(const Number& number, const Vec3& worldPoint);
  // A life bar that follows the target until it is detached; none where the scene has none.
  Ref<UI_Hpbar> AttachHP(Ref<SceneObject> target) const;
  static void DetachHp(Ref<UI_Hpbar> bar);
  // By race: human, dragon, demon, taoist.
  void UIRaceDamageMMO(const std::vector<int>& _lstElementDamage);
  static int GetNormalDamage(int _damageAll, std::span<const int> _lstElementDamage);
  static HpType ChangeDamageType(int _damageType, HpType _type) {
    return static_cast<HpType>(_damageType & static_cast<int>(_type));
  }

  Ref<UnitDetectArea> detectArea;
  Ref<UnitWeaponArea> weaponArea;
  Ref<ThrowHitArea> throwHitArea;
  Ref<Animator> animator;
  Ref<UnitData> unitData;
  Ref<Agent> navMeshAgent; // these two are set by the classes that have them
  Ref<CapsuleCollider> bodyCol;
  Ref<Body> _rigidbody;
  Ref<SceneObject> effectPos; // the unit itself when it has no such child
  Ref<SceneObject> m_EffectHitObj, m_EffectBarrierHitObj, m_EffectRechargeShieldHitObj;
  bool IsDie = false;
  bool ColliderCheck = false; // a hero stands inside it
  std::vector<Ref<Model>> skinnedMeshRenderers;
  CommonData::CONDITION_COLOR conditionColor = CommonData::CONDITION_COLOR::NONE;

 protected:
  // Race numbers come a little after the blow's own, and beside it.
  static constexpr float raceNumberDelay = 0.25f;
  static constexpr Vec3 raceNumberOffset{0.1f, -0.2f, 0};

 private:
  void Flash(const Color& color);
  void ShowSkillHeal();
  Ref<SceneObject> MakeHitEffect(EffectType type) const;
  Routine _Hiteffect(float seconds);
  Routine RaceDamage(std::vector<int> _lstElementDamage);
};

// Plays the animations and particles of an effect from their start.
void ReplayEffect(SceneObject& effect);
// The tint of a unit that suffers from the attribute.
CommonData::CONDITION_COLOR ConditionColorOf(StateAttribute type);
// NONE for the first.
EffectType WingOfJobStep(int jobStep);

inline bool HasFlag(int damageType, HpType flag) {
  return UnitController::ChangeDamageType(damageType, flag) == flag;
}
