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

// Options for TakeHit, for units that handle hits differently.
struct HitRules {
  bool rollsImmunity = false;
  bool barrierStopsCritical = true;
  bool neverCritical = false;
  bool raceDamage = true;
  std::optional<int> combo{}; // replaces the step of the attack chain that the hit contains
  float share = 1; // share of the damage that the unit takes
};

struct HitOutcome {
  int hpBefore = 0;
  int damage = 0; // without the race damage, which UIRaceDamage subtracts
  float critical = 0; // factor of a critical hit; 0: the hit isn't critical
};

// Base of everything that fights, in stages and fields. It finds the unit's parts, handles hits, and shows
// flashes, tints, numbers and effects. A class that overrides one form of Hit needs `using
// UnitController::Hit;`.
class UnitController : public Component {
 public:
  // Durations of the hit effect, in seconds of game time.
  static constexpr float m_Hit03fSecond = 0.2f, m_Hit10fSecond = 1;

  static void Describe(Kind<UnitController>& kind);
  void OnCreate() override;
  void OnStart() override;

  // Called by messages. In this class, all forms of Hit only show a flash.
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
  // Returns true if a hero may walk out of this monster's collider when the two overlap.
  virtual bool LetsHeroesOut() const { return false; }
  // Returns the id that the server gave the monster, or 0 in stages and for heroes.
  virtual std::uint32_t FieldMonsterID() const { return 0; }

  // Applies a hit to this unit; all hits go through here. It includes the chance of a critical hit, immunity,
  // the attacker's formula, race damage and the loss of health. The caller shows the result and reacts to it.
  HitOutcome TakeHit(const Hit_Data& hit, const HitRules& rules = {});
  // Subtracts the extra damage that a hit does because of the attacker's attributes against races, and shows
  // it. Returns false if the unit is dead afterwards.
  virtual bool UIRaceDamage(const std::vector<AttibuteDamage>& /*lst*/) { return true; }
  // Subtracts and shows one portion of lasting damage, such as poison. Returns false if the unit is dead
  // afterwards.
  virtual bool DotDamage(int /*hpType*/, int /*damage*/, E_PoolObjectType, E_DAMAGE_TPYE) { return true; }

  void SetTargetTag(E_TagDefine targetTag);
  void ActivateBodyCollider(bool isActivate);
  void ChangeNavMesh_DestPosition(const Vec3& tranPos);

  // The body's materials, and effects. Defined in unit_looks.cpp.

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
  // Sets the colour of the state attribute that lasts longest, except the one that ends now.
  void SetNextConditionColor(StateAttribute removeStateAttribute);

  // Shows the effects of healing. Doesn't change the unit's health.
  void AddHP(bool isskill, int /*value*/);
  void SetHitEffect(EffectType type, Ref<SceneObject> /*pos*/ = {});
  // Shows the hit effect for that time, unless it is shown already.
  void ShowHitEffect(float seconds = m_Hit03fSecond);
  void Release(EffectType /*effectType*/, Ref<SceneObject> obj);
  Routine _Release(EffectType effectType, Ref<SceneObject> obj);
  // Call it in each frame for a monster that is about to explode. It grows from `size`, and turns red.
  void Swell(const Vec3& size, float& growth, float& heat);

  // FetchEffect returns null if the unit's effects are hidden or the scene has no effect manager.
  Ref<SceneObject> FetchEffect(EffectType effectType, std::string_view name, const Vec3& pos, const Quat& rot,
                               bool isAutoRelease) const;
  Ref<SceneObject> FetchEffect(EffectType effectType, const Vec3& pos, const Quat& rot,
                               bool isAutoRelease) const;
  Ref<SceneObject> FetchEffect(EffectType effectType, bool isAutoRelease = true) const;
  Ref<SceneObject> FetchEffect(std::string_view path, const Vec3& pos = Vec3(0), const Quat& rot = noRotation,
                               bool isAutoRelease = true) const;
  Ref<SceneObject> FetchEffect(EffectType effectType, const WorldMap_PC_Controller& con,
                               bool isAutoRelease) const;
  Ref<SceneObject> AttackFetchEffect(EffectType effectType, const Vec3& pos, const Quat& rot,
                                     const WorldMap_PC_Controller& con, bool isAutoRelease) const;
  static Ref<SceneObject> FetchEffectOptionIgnore(EffectType effectType, const Vec3& pos, const Quat& rot,
                                                  bool isAutoRelease);

  // Numbers and life bars that the HUD shows over a unit. Defined in unit_numbers.cpp.

  // Returns a pooled object below the HUD, or null if the scene has none of this type.
  static Ref<SceneObject> FetchForHud(E_PoolObjectType type, const Vec3& position,
                                      const Quat& rotation = noRotation);
  // Shows a number that floats up over that point of the world, and returns to its pool automatically.
  struct Number {
    int value = 0;
    E_PoolObjectType pool{};
    std::optional<E_PoolObjectType> style{}; // null: the style of the pool
    bool immune = false;
    bool isUser = false;
  };
  static Ref<UI_Damage> ShowNumber(const Number& number, const Vec3& worldPoint);
  // Returns a life bar that follows the target until DetachHp is called, or null if the scene has none.
  Ref<UI_Hpbar> AttachHP(Ref<SceneObject> target) const;
  static void DetachHp(Ref<UI_Hpbar> bar);
  // Shows the damage for each race: human, dragon, demon, taoist.
  void UIRaceDamageMMO(const std::vector<int>& lstElementDamage);
  static int GetNormalDamage(int damageAll, std::span<const int> lstElementDamage);
  static HpType ChangeDamageType(int damageType, HpType type) {
    return static_cast<HpType>(damageType & static_cast<int>(type));
  }

  Ref<UnitDetectArea> detectArea;
  Ref<UnitWeaponArea> weaponArea;
  Ref<ThrowHitArea> throwHitArea;
  Ref<Animator> animator;
  Ref<UnitData> unitData;
  // This pointer and the next one are only set by classes whose units have these parts.
  Ref<Agent> navMeshAgent;
  Ref<CapsuleCollider> bodyCol;
  Ref<Body> _rigidbody; // nothing reads this
  Ref<SceneObject> effectPos; // child "EffectPos", or the unit itself if it has none
  Ref<SceneObject> m_EffectHitObj, m_EffectBarrierHitObj, m_EffectRechargeShieldHitObj;
  bool IsDie = false;
  bool ColliderCheck = false; // a hero is inside the unit
  std::vector<Ref<Model>> skinnedMeshRenderers;
  CommonData::CONDITION_COLOR conditionColor = CommonData::CONDITION_COLOR::NONE;

 protected:
  // Numbers for race damage appear shortly after the hit's own number, and next to it.
  static constexpr float raceNumberDelay = 0.25f;
  static constexpr Vec3 raceNumberOffset{0.1f, -0.2f, 0};

 private:
  void Flash(const Color& color);
  void ShowSkillHeal();
  Ref<SceneObject> MakeHitEffect(EffectType type) const;
  Routine HitEffectRoutine(float seconds);
  Routine RaceDamage(std::vector<int> lstElementDamage);
};

// Plays the animations and particles of an effect from their start.
void ReplayEffect(SceneObject& effect);
// Returns the colour of a unit that has the state attribute.
CommonData::CONDITION_COLOR ConditionColorOf(StateAttribute type);
// Returns NONE for the first job step.
EffectType WingOfJobStep(int jobStep);

inline bool HasFlag(int damageType, HpType flag) {
  return UnitController::ChangeDamageType(damageType, flag) == flag;
}
