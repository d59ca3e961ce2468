// States for the dodge button. The path of a roll is part of its animation.
#include "combat/cutscenes/cut_scene_manager.h"
#include "combat/heroes/states/pc_abstract_state.h"
#include "core/effects/effect_type.h"
#include "core/helpers/log_mgr.h"
#include "core/sound/sound_manager.h"
#include "hud/ui_buttons.h"
#include "tables/rows/skill_tables.h"

namespace {

// Base of these states. If the hero is on a jump plate, or gets onto one, he jumps instead.
class DodgeState : public PC_AbstractState {
 public:
  void OnTriggerEnter(Collider& other) override {
    if (!IsPlate(other)) return;
    jumpPanelObject = other.Object();
    if (stateMgr->state == E_PC_State::ROLL) TakeOff(0.05f);
  }

  void OnTriggerExit(Collider& other) override {
    if (IsPlate(other)) jumpPanelObject = {};
  }

  // Forget the plate, because a hidden hero gets no exit event.
  void OnDisable() override { jumpPanelObject = {}; }

 protected:
  // Returns true if the hero stands on a jump plate, and jumps.
  bool JumpFromPlate() {
    if (!jumpPanelObject || stateMgr->preState == E_PC_State::VEHICLE_IDLE ||
        stateMgr->preState == E_PC_State::VEHICLE_MOVE)
      return false;
    TakeOff(0.1f);
    return true;
  }

 private:
  static bool IsPlate(const Collider& other) { return other.Object().tag == "JumpPanel"; }

  void TakeOff(float effectHeight) {
    ShowEffect(EffectType::JUMP_PLATE_JUMP, jumpPanelObject->Position() + up * effectHeight);
    SetState(E_PC_State::JUMP);
  }

  Ref<SceneObject> jumpPanelObject; // jump plate on which the hero stands
};

class PC_State_Roll : public DodgeState {
 public:
  static void Describe(Kind<PC_State_Roll>&) {}

  void ActivateState() override {
    if (!unitData().SpAction(E_PC_State::ROLL)) {
      SetState(E_PC_State::IDLE);
      return;
    }
    PC_AbstractState::ActivateState();
    con->SetMonsterCollider(false);
    if (!JumpFromPlate()) BeginRoll();
  }

  void UpdateCustom() override { IdleAfter(hashData().stateRoll); }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    if (weaponArea()) weaponArea()->ClearTargets_OutOfRange();
    con->SetMonsterCollider(true);
  }

 private:
  virtual void BeginRoll() {}
};

// The sorcerer leaves a decoy behind. From the third job step on, the decoy explodes.
class PC_State_Roll_Sorcerer : public PC_State_Roll {
 public:
  static void Describe(Kind<PC_State_Roll_Sorcerer>&) {}

  void UpdateCustom() override {
    PC_State_Roll::UpdateCustom();
    if (Reached(hashData().stateRoll, 0.7f) && std::exchange(isst, false))
      ShowEffect(EffectType::SORCERER_ROLL, Object().Position(), Object().Rotation());
  }

 private:
  void BeginRoll() override {
    constexpr float fuse = 1.2f; // seconds until the decoy explodes
    const bool strikes = unitData().jobStep >= 3;
    Hit_Data hit = NewHit();
    hit.isKnock = strikes ? Knock::out : Knock::none;
    AddEffectCollider(EffectType::SORCERER_ROLL_DECOY, hit, Object().Position(), noRotation, fuse, strikes);
    isst = true;
  }

  bool isst = false; // the effect at the end of the roll still has to be shown
};

// The shield fighter walks behind his shield for some seconds. A hit in the last second breaks the shield.
class PC_State_Roll_Macho : public DodgeState {
 public:
  static void Describe(Kind<PC_State_Roll_Macho>&) {}

  void ActivateState() override {
    LogMgr::Log(LogEnum::Default, "PC_State_Roll_Macho->ActivateState");
    PC_AbstractState::ActivateState();
    if (const TableDataSkillLevelUp* row = Row())
      timer = StartRoutine(Guard(static_cast<float>(row->status_lifeTime)));
    JumpFromPlate();
  }

  void UpdateCustom() override {
    LogMgr::Log(LogEnum::Default, "PC_State_Roll_Macho->UpdateCustom");
    if (CutSceneManager::instance && CutSceneManager::instance->IsPlaying()) SetState(E_PC_State::IDLE);
    con->EaseRollState(con->MoveInputForMachoRoll());
    CheckPlayingAniMotion("RollState");
  }

  void StateHit(const Hit_Data& hitData) override {
    constexpr float shareThatGetsThrough = 0.7f;
    PC_AbstractState::StateHit(hitData);
    if (!Suffer(hitData, shareThatGetsThrough)) return;
    const bool holds = guardTime > 0;
    SetEffect(holds ? EffectType::MACHO_SHIELD_DEFENCE : EffectType::MACHO_SHIELD_BROKEN);
    SoundManager::Play(holds ? "Impact_SpecialMove_Guard" : "Impact_SpecialMove_Crush");
    if (holds) return;
    SetSpecialActionGuardEnd();
    stateMgr->SetState(E_PC_State::HIT, true);
  }

  void DeactivateState() override {
    LogMgr::Log(LogEnum::Default, "PC_State_Roll_Macho->DeactivateState");
    PC_AbstractState::DeactivateState();
    timer.Stop(); // or the timer would end the next state
    guardTime = 0;
    const auto pad = Pad();
    if (!pad) return;
    pad->SetButtonScale(E_BUTTONS::DODGE, Vec3(1), true);
    if (const TableDataSkillLevelUp* row = Row()) con->SeButtonCoolTime(E_BUTTONS::DODGE, row->coolTime);
  }

 private:
  const TableDataSkillLevelUp* Row() const {
    return FirstSkillLevelRow(unitData().GetSpecialActionSkillID());
  }

  Routine Guard(float seconds) {
    if (const auto pad = Pad()) pad->SetButtonScale(E_BUTTONS::DODGE, Vec3(0.8f), false);
    for (guardTime = seconds; guardTime > 0;) {
      guardTime -= 1;
      co_await Seconds(1);
    }
    SetSpecialActionGuardEnd();
  }

  void SetSpecialActionGuardEnd() { SetState(E_PC_State::IDLE); }

  void SetEffect(EffectType type) const {
    if (const auto effect = ShowEffect(type, Object().Position(), Object().Rotation()))
      effect->SetLocalScale(Object().LocalScale());
  }

  float guardTime = 0; // whole seconds left, without the present one
  RoutineHandle timer;
};

const HeroState roll(E_PC_State::ROLL, KindOf<PC_State_Roll>);
const HeroState sorcererRoll(E_PC_State::ROLL, KindOf<PC_State_Roll_Sorcerer>, {E_CHARACTER::SORCERER});
const HeroState shield(E_PC_State::ROLL, KindOf<PC_State_Roll_Macho>, {E_CHARACTER::Macho});

} // namespace
