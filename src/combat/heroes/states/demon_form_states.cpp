// States in which the hero turns into his demon form, and back.
#include "combat/fight_teacher.h"
#include "combat/heroes/demon_form.h"
#include "combat/heroes/player_parts.h"
#include "combat/heroes/states/pc_abstract_state.h"
#include "combat/team/character_manager.h"
#include "hud/ui_shinmu.h"

namespace {

// The change normally happens in an event in the middle of the animation. isChanged records it, so
// that DeactivateState can make up for an event that never came.
class PC_State_DemonForm_Start : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_DemonForm_Start>& kind) {
    kind.Operation("ChangeDemonForm", &PC_State_DemonForm_Start::ChangeDemonForm);
  }

  void ActivateState() override {
    PC_AbstractState::ActivateState();
    animator().Play(hashData().stateDemonFormStart);
    if (const auto tutorial = FightTeacher::Running()) tutorial->InGameTutorialShinmuSuccess();
    con->isDemonAni = true;
    // Has to be reset on each entry, or a second transformation that is cut short would count as
    // complete.
    isChanged = false;
  }

  void UpdateCustom() override { IdleAfter(hashData().stateDemonFormStart); }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    if (!isChanged) ChangeDemonForm(); // complete the change, or nothing would end the form
    con->EnableChangeStartEffect(false);
    con->isDemonAni = false;
  }

 private:
  // Completes the change. The duration of the form starts here.
  void ChangeDemonForm() {
    // The parts and the effect are optional, and the absence of one doesn't stop the other steps.
    isChanged = true;
    if (const auto parts = Object().Get<PlayerParts>()) parts->ChangeDemonParts();
    if (con->demonformSc) con->demonformSc->EnableDemonEffect(true);
    // The delay is read from the button's coolTime at this moment; a later change of coolTime
    // doesn't affect the call already arranged.
    if (UI_Shinmu::instance && CharacterManager::instance)
      CharacterManager::instance->CallLater("DeactivateDemonForm", UI_Shinmu::instance->coolTime);
  }

  bool isChanged = false;
};

// ReleaseDemonForm runs on the event and again when the state ends, so it must stay harmless to
// repeat. The second call covers a state that ends before the event.
class PC_State_DemonForm_End : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_DemonForm_End>& kind) {
    kind.Operation("ReleaseDemonForm", &PC_State_DemonForm_End::ReleaseDemonForm);
  }

  void ActivateState() override {
    PC_AbstractState::ActivateState();
    animator().Play(hashData().stateDemonFormEnd);
    if (const auto button = UI_Shinmu::instance) {
      button->EnableActiveEffect(false);
      button->EnableDeactiveEffect(true);
    }
  }

  void UpdateCustom() override {
    CheckPlayingAniMotion(hashData().stateDemonFormEnd);
    // The hero is free again after 0.3 of the animation, not at its end.
    if (Reached(hashData().stateDemonFormEnd, 0.3f)) SetState(E_PC_State::IDLE);
  }

  // isDemonForm stays true during the whole animation and falls only here, after the normal parts
  // are back.
  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    ReleaseDemonForm();
    con->EnableChangeEndEffect(false);
    if (UI_Shinmu::instance) UI_Shinmu::instance->EnableDeactiveEffect(false);
    con->isDemonForm = false;
  }

 private:
  void ReleaseDemonForm() {
    if (const auto parts = Object().Get<PlayerParts>()) parts->ChangeParts();
    if (con->demonformSc) con->demonformSc->EnableDemonEffect(false);
  }
};

// Registered without a class, because neither state depends on the hero's class.
const HeroState demonFormStart(E_PC_State::DEMONFORM_START, KindOf<PC_State_DemonForm_Start>);
const HeroState end(E_PC_State::DEMONFORM_END, KindOf<PC_State_DemonForm_End>);

} // namespace
