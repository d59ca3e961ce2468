#pragma once
#include "combat/units/hit_data.h"
#include "core/effects/effect_type.h"
#include "engine/physics/collider.h"

struct TableDataBaseInfoSkillEffect;
struct TableDataSkillInfo;
struct TableDataSkillLevelUp;

// Values of `apply_rune` in a skill's level row that the skills themselves handle.
struct RuneUse {
  static constexpr int whileCasting = 1, whileItsObjectLasts = 3;
};

// Base of all objects that a skill puts into the scene. It lists the objects inside its trigger sphere, and
// sends hits. Derived classes decide when and whom to hit. An object is created once, and set up again at
// each launch. A class that overrides one form of SetData or SetSkillInfo needs `using` for the other.
class SkillObject : public Component {
 public:
  static void Describe(Kind<SkillObject>& kind);
  void OnCreate() override { FindSphere(); }
  // Clear the list, because a hidden object gets no exit events.
  void OnDisable() override { lst_targets.clear(); }
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;
  virtual void OnEnter(SceneObject& /*object*/) {}
  virtual void OnExit(SceneObject& /*object*/) {}

  // Functions that set up the object.
  virtual void Initialize(const TableDataSkillInfo& info);
  void InitProjectile(EffectType type, float aliveTime);
  virtual void Activate(UnitData& data); // `data` is the owner, in a stage or field
  virtual void SetData(const Vec3& /*forward*/) {}
  virtual void SetData(std::int32_t skillId);
  void SetCommonSkillData(float range, std::string_view target);
  void SetTargetTag(std::string_view target) { targetTag = target; }
  virtual void SetSkillInfo(std::int32_t skillId);
  virtual void SetSkillInfo(std::uint32_t targetObjectID, std::int32_t skillId);
  void SetSKillInfo_Single(std::int32_t skillId);
  void SetSkillInfo_World(std::int32_t skillId);
  virtual void SetObjectID(std::uint32_t /*_objectID*/) {}
  virtual void SetLifeTime(float /*_lifeTime*/) {}
  virtual void Fire(int /*skill_grade*/) {}
  virtual void Move() {}
  // Returns the unit whose death ends the object.
  virtual Ref<UnitData> Bearer() const { return unitData; }

  // Calls Activate, SetData, SetSkillInfo and Fire.
  void Launch(UnitData& owner, const Vec3& direction, std::int32_t skillId, int grade = 0);
  // Launches another object with the same owner, skill and direction.
  void PassOn(SkillObject& next, int grade = 0) const;

  // Return values from the skill's rows in the tables, or 0 if the skill has no rows.
  std::int32_t ReferenceId() const;
  int Grade() const; // grade according to the skill's id
  float Range() const;
  float StatusLife() const;

  // Only skills of monsters use the next four functions.
  virtual void MonOneAttack(float /*angle*/) {}
  virtual void PlayContinuousAttack() {}
  virtual void MonSkillProjectile(Ref<SceneObject> /*object*/) {}
  virtual void MonSkill_Target(Ref<SceneObject> /*_target*/, Ref<SceneObject> /*_attacker*/) {}

  // Sends the hit. If it doesn't knock, the skill's own chance to knock applies. The target may be a unit or
  // its body collider.
  void SkillHitSend(SceneObject& struck, Hit_Data tempdata, bool isclear);
  // Hits each target with the owner's skill. Plays one additional sound if there are any targets.
  void Strike(std::vector<Ref<SceneObject>> targets, std::int32_t skillId);
  // Hits one target with the skill of this object.
  void StrikeOne(SceneObject& target, std::int32_t knock = Knock::none);
  // Returns the listed targets within `angle` degrees, half to each side of where the owner looks.
  std::vector<Ref<SceneObject>> GetTargets(float angle) const;
  static bool GetMonsterAlive(const SceneObject& object);
  // Returns the target at which that hero aims, or null.
  static Ref<SceneObject> GetTargetTransformInController(const SceneObject& t);

  Ref<SphereCollider> sphereCol;
  std::vector<Ref<SceneObject>> lst_targets; // targets in the order in which they entered
  // Tag of the targets; "all" accepts everything, "" nothing; otherwise, gadgets are also accepted.
  std::string targetTag;
  float moveSpeed = 0;
  int isknock = 0;
  int isknockper = 0; // in ten-thousandths
  const TableDataSkillInfo* table_data_skill_info = nullptr;
  const TableDataSkillLevelUp* table_data_skill_level_up = nullptr;
  EffectType effectType = EffectType::NONE; // pool to which the object returns in the effect manager
  float aliveTime = 0;
  Ref<SceneObject> target_transform;
  std::uint32_t targetObjectID = 0;
  Ref<UnitData> unitData;

 protected:
  enum class Place { Stage, Field };

  void FindSphere();
  // Disables this component unless the scene is of that kind. Call it in OnCreate if a template has one class
  // for stages and another one for fields.
  void DisableOutside(Place place);
  // Uses the pool of `effectType`, or the pool with the template's name if that is NONE.
  void ReturnToPool();
  void FlyOn(); // moves the object forward by one frame
  // Returns the seconds between two hits if `hitCount` hits are spread over the duration of the effects.
  float HitInterval(int hitCount) const;
  // Add and remove the state attribute in the skill's level row. In fields they do nothing, because
  // the server does it.
  void GrantStatus(Ref<UnitData> unit, float seconds) const;
  void WithdrawStatus(Ref<UnitData> unit) const;

 private:
  bool Admits(const SceneObject& object) const;
  void ReadKnock(std::int32_t skillId, std::string_view caller);
};

// Returns the effect's skill objects that are enabled in this scene, or an empty list if `effect` is null.
std::vector<Ref<SkillObject>> SkillObjectsOf(Ref<SceneObject> effect);
// Sets position, rotation and scale of an effect as its row says.
void EffectTransform(SceneObject& effect, const TableDataBaseInfoSkillEffect& row);
// Makes the effect's mark on the ground as large as the reach of that monster's skill. The mark is the object
// "Mark", which has a radius of 1 m.
void SizeGroundMark(SceneObject& effect, std::int32_t skillId);
// Returns only the rotation about the vertical axis.
inline Quat HeadingOf(const Quat& rotation) {
  return Quat(rotation.w, 0, rotation.y, 0);
}
