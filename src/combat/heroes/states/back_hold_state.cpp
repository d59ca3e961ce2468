/*
 * Runs a grab from the seizing of the target to the return to IDLE, for monsters and heroes alike.
 * Activation takes the target from the controller's backHoldTarget, which must be set before, and
 * looks up the state manager that tells whether he lives. Each update checks this manager and ends
 * the zoom in time, while the blow comes through the BackHoldHit operation. Deactivation clears
 * the target and both managers, so nothing carries over to the next grab.
 */
#include "combat/fight_teacher.h"
#include "combat/heroes/states/pc_abstract_state.h"
#include "combat/monsters/monster_controller.h"
#include "combat/monsters/monster_state_manager.h"
#include "combat/units/unit_target.h"
#include "core/helpers/log_mgr.h"
#include "player/stats/battle_attribute.h"

namespace {

constexpr float zoomEnds = 0.6f; // time in the animation, 0 to 1

// The hero grabs a stunned enemy, and hits him once. Nothing can hurt the hero meanwhile.
class PC_State_BackHold : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_BackHold>& kind) {
    kind.Operation("BackHoldHit", &PC_State_BackHold::BackHoldHit);
    kind.Operation("SetTarget", &PC_State_BackHold::SetTarget);
  }

  void ActivateState() override {
    targetT = con->backHoldTarget;
    if (!targetT) {
      // UpdateCustom ends the state in the next frame.
      return LogMgr::LogWarning(
          LogEnum::Default,
          "@@@@@@@@@ backHoldTarget = null stateMgr.SetState(E_PC_State.ATTACK); @@@@@@@@@@@@");
    }
    if (const auto tutorial = FightTeacher::Running())
      tutorial->CurrEventSuccess(FightTeacher::InGameTutorial::GRAB);
    PC_AbstractState::ActivateState();
    // At most one of the two managers is set, and UpdateCustom uses this to choose its check. With
    // neither, the target counts as dead and the state ends.
    targetManager = targetT->GetAbove<MonsterStateManager>();
    if (!targetManager) pcTargetManager = targetT->GetAbove<PC_StateManager>();
    // If the target can't be seized, the state goes on without the zoom.
    if (targetManager ? SeizeMonster() : SeizeHero()) isZoomin = con->HighlightZoom(true);
  }

  void UpdateCustom() override {
    const bool lives = targetManager ? !IsDeadMonster(targetManager->Object())
                                     : pcTargetManager && pcTargetManager->state != E_PC_State::DIE;
    if (!lives) {
      SetState(E_PC_State::IDLE);
      return;
    }
    // In a clip of 2 seconds, the zoom ends after 1.2 seconds.
    if (Reached(hashData().stateBackHold, zoomEnds)) ZoomOut();
    IdleAfter(hashData().stateBackHold);
  }

  void DeactivateState() override {
    con->backHoldTarget = {};
    PC_AbstractState::DeactivateState();
    targetT = {};
    targetManager = {};
    pcTargetManager = {};
    // Needed when the grab ends before zoomEnds; otherwise the camera would stay zoomed in.
    ZoomOut();
    if (const auto tutorial = FightTeacher::Running()) tutorial->SuccessCheckOff();
  }

 private:
  void SetTarget(Ref<SceneObject> target) { targetT = target; }

  // Monsters with HIT_PASS can't be seized. One without a BattleAttribute can.
  bool SeizeMonster() {
    const auto monster = targetT->GetAbove<MonsterController>();
    const auto attribute = targetT->GetAbove<BattleAttribute>();
    if (!monster || (attribute && attribute->hitType == E_Monster_Hit_Type::HIT_PASS)) return false;
    FaceOnGround(Object(), targetT->Position());
    monster->BackHold();
    return true;
  }

  bool SeizeHero() {
    const auto hero = targetT->GetAbove<PlayerUnitController2>();
    if (!hero) return false;
    FaceOnGround(Object(), targetT->Position());
    hero->Catched();
    return true;
  }

  // Clears the flag as it reads it, so repeated calls zoom out once, and a hero whose zoom never
  // started leaves the camera alone.
  void ZoomOut() {
    if (std::exchange(isZoomin, false)) con->HighlightZoom(false);
  }

  // Does nothing once DeactivateState has cleared the target.
  void BackHoldHit() {
    if (targetT) SendHits(std::array{targetT}, {con->unitData, targetT, 0, true});
  }

  Ref<SceneObject> targetT;
  Ref<MonsterStateManager> targetManager;
  Ref<PC_StateManager> pcTargetManager;
  bool isZoomin = false;
};

const HeroState backHold(E_PC_State::BACKHOLD, KindOf<PC_State_BackHold>);

} // namespace
