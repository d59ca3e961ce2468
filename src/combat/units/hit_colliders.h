#pragma once
#include "combat/units/hit_data.h"
#include "engine/physics/collider.h"

class UnitController;

// A trigger capsule on the effect of an attack. It hits once, some time after it was initialised. In fields
// it only decides when the owner shows his hit, because the server decides who is hit.
class NormalAttackCollider : public Component {
 public:
  static void Describe(Kind<NormalAttackCollider>&) {}
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  virtual void Initialize_Single(const Hit_Data& hitData, std::string_view targetTag, float delayDamageTime);
  virtual void Initalize_MMO(std::string_view targetTag, float delayDamageTime, int isKnock,
                             std::uint32_t ownerObjectID);

  std::vector<Ref<SceneObject>> lst_targets;
  std::string targetTag = "Enemy";
  float delayDamTime = 0, hitTime = 0;
  Hit_Data hitdata;
  std::uint32_t ownerObjectID = 0;

 private:
  bool Arm(std::string_view tag, float delay);
  Routine Delay();
  Routine SingleUpdate();
  Routine UpdateMMO();

  RoutineHandle strike;
  bool collects = false;
};

// The trigger "ThrowHit" of a unit that can be grabbed. A thrown unit knocks out the monsters around it.
class ThrowHitArea : public Component {
 public:
  static void Describe(Kind<ThrowHitArea>&) {}
  void OnCreate() override;
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  void SetUnitData(const Hit_Data& data) { HitunitData = data; }
  void TargetClear();
  void CheckAreaAttack() { inField ? MMOCheckAreaAttack() : SingleCheckAreaAttack(); }

  bool isThrow = false;
  Hit_Data HitunitData;
  std::vector<Ref<SceneObject>> lst_targets; // monsters in stages
  std::vector<std::uint32_t> lst_networkTarget; // ids of monsters in fields

 private:
  void SingleTriggerEnter(Collider& col);
  void SingleTriggerExit(Collider& col);
  void SingleCheckAreaAttack();
  void MMOTriggerEnter(Collider& col);
  void MMOTriggerExit(Collider& col);
  void MMOCheckAreaAttack();
  bool OwnerIsDead() const;
  void KnockOut(SceneObject& target);

  bool inField = false;
};

// A ThrowHitArea that also tells the tutorial whether the hero is near enough to grab the monster.
class ThrowHitArea_Tutorial : public ThrowHitArea {
 public:
  static void Describe(Kind<ThrowHitArea_Tutorial>&) {}
  void OnTriggerStay(Collider& other) override;
  void OnDisable() override;
};

// A monster's trigger "CheckCollider". While a hero is inside the monster, its body isn't solid, so
// that he can get out.
class CheckCollider : public Component {
 public:
  static void Describe(Kind<CheckCollider>&) {}
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;
  void OnPhysicsStep() override;
  void OnDisable() override;

  void CheckCountReset(Ref<UnitController> worldMon);

  std::size_t checkcount() const { return heroesInside.size(); }

 private:
  void UpdateOwner() const;

  std::vector<Ref<SceneObject>> heroesInside;
};
