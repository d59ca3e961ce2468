#pragma once
#include "combat/heroes/enchant_glow.h"
#include "combat/heroes/player_unit_controller2.h"

class Model;

// Controller for all four classes in stages: reacts to hits, knocks and gadgets.
class PC_WarriorController : public PlayerUnitController2 {
 public:
  static void Describe(Kind<PC_WarriorController>& kind);
  void OnCreate() override;
  void OnStart() override;
  void OnPhysicsStep() override;
  void OnDisable() override { OutGadget(); }

  using PlayerUnitController2::Hit;
  void Hit(const HitPair&) override {}
  void Hit(const Hit_Data& hitData) override;
  void KnockDownHit(const Hit_Data& hitData) override;
  void InGadget(const GadgetInfo& info) override;
  void OutGadget() override;
  void EndActivateGadget();
  void Revival() override;
  void MessageForceIdleState() override;
  void MessageEnemyHit();

  Ref<SceneObject> SwordHandT;
  EnchantGlow glow;

 private:
  bool IsCountering() const;
  void BreakOffCharging();
  // Moves a hero who has fallen off the arena back to its start.
  void AdjustAboveGround();

  float underGroundElapsedTime = 0;
};

// Controller for an archer who ignores knocks, stuns and gadgets.
class PC_BowController : public PlayerUnitController2 {
 public:
  static void Describe(Kind<PC_BowController>& kind);
  void OnStart() override;

  using PlayerUnitController2::Hit;
  void Hit(const HitPair& attacker) override;
  void Hit(const Hit_Data& hitData) override;
  void Revival() override;
  void MessageForceIdleState() override;
  void MessageEnemyHit();

  Ref<SceneObject> arrowStartPos;
  Ref<SceneObject> obj_arrow; // arrow in the archer's hand
  Ref<SceneObject> trs_weapon;

 private:
  void FlashIfFlinching();
};

// Controller for the spirit that fights in a hero's place for a limited time.
class PC_SinmuController : public PlayerUnitController2 {
 public:
  static void Describe(Kind<PC_SinmuController>& kind);
  void OnEnable() override;
  void OnFrame() override;

  using PlayerUnitController2::Hit;
  void Hit(const HitPair& attacker) override;
  void Die() override;
  void BtnEventDodge() override {}
  void MessageForceIdleState() override;
  void MessageEnemyHit();
  void SetShinmuSkinShader(float fColorGray);

  Ref<Model> skinnedRenderBody, skinnedRenderWeapon;
};
