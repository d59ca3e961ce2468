#pragma once
#include "combat/units/hit_data.h"
#include "core/effects/effect_type.h"
#include "engine/physics/collider.h"

struct TableDataBaseInfoSkillEffect;
struct TableDataSkillInfo;
struct TableDataSkillLevelUp;

// The values of a level row's apply_rune that skills see to.
struct RuneUse {
  static constexpr int whileCasting = 1, whileItsObjectLasts = 3;
};

// The base of all that a skill puts into the scene. It lists who is inside its trigger sphere and knows how a
// strike is delivered; derived classes decide when and whom to strike. It is made once, and set up anew at
// each launch. A class that overrides one form of SetData or SetSkillInfo says `using` for the other.
class SkillObject : public Component {
 public:
  static void Describe(Kind<SkillObject>& kind);
  void OnCreate() override { FindSphere(); }
  // Hiding raises no exit.
  void OnDisable() override { lst_targets.clear(); }
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;
  virtual void OnEnter(SceneObject& /*object*/) {}
  virtual void OnExit(SceneObject& /*object*/) {}

  // Setting up.
  virtual void Initialize(const TableDataSkillInfo& info);
  void InitProjectile(EffectType _type, float _aliveTime);
  virtual void Activate(UnitData& data); // the owner, of a stage or a field
  virtual void SetData(const Vec3& /*forward*/) {}
  virtual void SetData(std::int32_t skill_id_);
  void SetCommonSkillData(float Range, std::string_view _target);
  void SetTargetTag(std::string_view _target) { targetTag = _target; }
  virtual void SetSkillInfo(std::int32_t skill_id_);
  virtual void SetSkillInfo(std::uint32_t _targetObjectID, std::int32_t skill_id);
  void SetSKillInfo_Single(std::int32_t skill_id_);
  void SetSkillInfo_World(std::int32_t skill_id);
  virtual void SetObjectID(std::uint32_t /*_objectID*/) {}
  virtual void SetLifeTime(float /*_lifeTime*/) {}
  virtual void Fire(int /*skill_grade*/) {}
  virtual void Move() {}

  // All four steps, in their order.
  void Launch(UnitData& owner, const Vec3& direction, std::int32_t skillId, int grade = 0);
  // Launches another object for the same owner and skill, the way that this one looks.
  void PassOn(SkillObject& next, int grade = 0) const;

  // What its rows say; 0 without them.
  std::int32_t ReferenceId() const;
  int Grade() const; // by that id
  float Range() const;
  float StatusLife() const;

  // What monsters ask of theirs.
  virtual void MonOneAttack(float /*angle*/) {}
  virtual void PlayContinuousAttack() {}
  virtual void MonSkillProjectile(Ref<SceneObject> /*object*/) {}
  virtual void MonSkill_Target(Ref<SceneObject> /*_target*/, Ref<SceneObject> /*_attacker*/) {}

  // Rolls the knock, unless the blow has one, and sends it. The target may be a unit or its body collider.
  void SkillHitSend(SceneObject& struck, Hit_Data tempdata, bool isclear);
  // Sends each a blow of the owner's skill, with one more sound when there was any.
  void Strike(std::vector<Ref<SceneObject>> targets, std::int32_t skillId);
  // One blow of the skill that it was launched for.
  void StrikeOne(SceneObject& target, std::int32_t knock = Knock::none);
  // Those within half the angle of where the owner looks.
  std::vector<Ref<SceneObject>> GetTargets(float angle) const;
  static bool GetMonsterAlive(const SceneObject& object);
  // Whom that hero aims at.
  static Ref<SceneObject> GetTargetTransformInController(const SceneObject& _t);

  Ref<SphereCollider> sphereCol;
  std::vector<Ref<SceneObject>> lst_targets; // in the order in which they entered
  std::string targetTag; // "all" admits everything, "" nothing; gadgets enter with any other
  float moveSpeed = 0;
  int isknock = 0;
  int isknockper = 0; // in ten-thousandths
  const TableDataSkillInfo* table_data_skill_info = nullptr;
  const TableDataSkillLevelUp* table_data_skill_level_up = nullptr;
  EffectType effectType = EffectType::NONE; // under which it returns to the effect manager
  float aliveTime = 0;
  Ref<SceneObject> target_transform;
  std::uint32_t targetObjectID = 0;
  Ref<UnitData> unitData;

 protected:
  enum class Place { Stage, Field };

  void FindSphere();
  // For OnCreate, where one template carries a class for stages and its twin for fields.
  void DisableOutside(Place place);
  // Under its effectType or, without one, under the name of its template.
  void ReturnToPool();
  void FlyOn(); // ahead, for a frame
  // Seconds between so many hits in the time of its effects.
  float HitInterval(int hitCount) const;
  // The attribute of its level row. In a field these do nothing: there the server gives and takes.
  void GrantStatus(Ref<UnitData> unit, float seconds) const;
  void WithdrawStatus(Ref<UnitData> unit) const;

 private:
  bool Admits(const SceneObject& object) const;
  void ReadKnock(std::int32_t skillId, std::string_view caller);
};

// Those on an effect that serve in this scene; none for no effect.
std::vector<Ref<SkillObject>> SkillObjectsOf(Ref<SceneObject> effect);
// Places an effect below its holder as its row says.
void EffectTransform(SceneObject& effect, const TableDataBaseInfoSkillEffect& row);
// The turn about the upright axis alone.
inline Quat HeadingOf(const Quat& rotation) {
  return Quat(rotation.w, 0, rotation.y, 0);
}
