// States in which the hero stands, walks, dashes or flies.
#include "combat/cutscenes/cut_scene_manager.h"
#include "combat/heroes/states/pc_abstract_state.h"
#include "combat/units/unit_target.h"
#include "core/effects/effect_type.h"

namespace {

class PC_State_Idle : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Idle>&) {}

  void UpdateCustom() override { CheckPlayingAniMotion(hashData().stateIdle); }
};

// The hero walks. The controller moves him.
class PC_State_Move : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Move>&) {}

  void ActivateState() override {
    PC_AbstractState::ActivateState();
    animator().Play(hashData().stateMove);
    ResetSpeed();
    if (weaponArea()) weaponArea()->UpdateTargets();
  }

  void UpdateCustom() override { CheckPlayingAniMotion(hashData().stateMove); }

  void ResetSpeed() override {
    const float usual = con->magnification->moveSpeed;
    animator().speed = usual > 0 ? unitData().moveSpeed / usual : 1;
  }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    animator().speed = 1;
  }
};

// The hero runs to his target, and then attacks.
class PC_State_Dash : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_Dash>&) {}

  void ActivateState() override {
    PC_AbstractState::ActivateState();
    currentDashTime = 0;
    animator().Play(hashData().stateDash);
    animator().speed = 1;
    ShowTrail();
    navMeshAgent().speed = unitData().battleDashSpeed;
    navMeshAgent().acceleration = unitData().battleAccel;
    navMeshAgent().SetEnabled(true);
  }

  void UpdateCustom() override {
    if (currentDashTime >= unitData().dash_max_time || !Chase()) SetState(E_PC_State::ATTACK);
  }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    currentDashTime = 0;
    animator().speed = 1;
    navMeshAgent().speed = unitData().walkSpeed;
    navMeshAgent().SetEnabled(false);
    if (HasTrail()) dasheffect->SetActive(false);
  }

 private:
  // Returns true if the hero still has the trail. The pool takes the effect back after some time, and another
  // hero may use it then.
  bool HasTrail() const { return dasheffect && dasheffect->IsBelow(Object()); }

  void ShowTrail() {
    if (!HasTrail()) dasheffect = AttachEffect(EffectType::WARRIOR_DASH, unitData().skillEffectParent);
    if (!dasheffect) return;
    dasheffect->name = "dash";
    dasheffect->SetActive(true);
  }

  // Runs to the target. Returns false if the target is too near for a dash, or there is none.
  bool Chase() {
    currentDashTime += Time().delta;
    CheckPlayingAniMotion(hashData().stateDash);
    UnitTarget& finder = *con->targetCon;
    if (finder.CheckEnabledAttack(finder.targetEnemy, unitData().dashDis_MIN, unitData().dashDis_MAX) == -1)
      return false;
    if (!finder.targetEnemy || !finder.targetEnemy->Shown()) finder.targetEnemy = finder.FindNearEnemy();
    if (!finder.targetEnemy) return false;
    con->UpdateDirection();
    navMeshAgent().GoTo(finder.targetEnemy->Position());
    return true;
  }

  Ref<SceneObject> dasheffect;
  float currentDashTime = 0;
};

// The hero flies. An event of the stage starts the flight together with its cutscene.
class PC_State_FlyWalk : public PC_AbstractState {
 public:
  static void Describe(Kind<PC_State_FlyWalk>& kind) {
    kind.Operation("FlyWalk", &PC_State_FlyWalk::FlyWalk);
  }

  void OnCreate() override {
    const auto cutsceneWindows = FindObjectsWithTag("CutsceneUI");
    if (!cutsceneWindows.empty()) uiBossTitle = cutsceneWindows.front()->Find("Title");
  }

  void FlyWalk(Ref<SceneObject> start) {
    targetT = start;
    SetState(E_PC_State::FLYWALK);
  }

  void ActivateState() override {
    PC_AbstractState::ActivateState();
    if (uiBossTitle) uiBossTitle->SetActive(false);
    SetSolid(false);
    PlayCutScene();
    if (targetT) {
      Object().SetPosition(targetT->Position());
      Object().SetRotation(targetT->Rotation());
    }
    if (const auto origin = unitData().skillEffectParent)
      ShowEffect(EffectType::WARRIOR_FLYWORK, origin->Position(), origin->Rotation());
  }

  void UpdateCustom() override { IdleAfter(hashData().stateFlyWalk); }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    SetSolid(true);
  }

 private:
  // Makes the hero and the walls on his way solid, or lets him fly through them.
  void SetSolid(bool solid) {
    unitCon().SetEnabled(solid);
    if (!CutSceneManager::instance) return;
    CutSceneManager::instance->SetFlyColHide(solid);
    for (const Ref<SceneObject>& wall : CutSceneManager::instance->GetFlyCol()) {
      if (const auto box = wall->Get<BoxCollider>()) unitCon().Ignore(*box, false);
    }
  }

  void PlayCutScene() {
    const auto cutscenes = CutSceneManager::instance;
    const auto flight =
        cutscenes ? cutscenes->GetCutSceneInfo(E_EVENT_CUT_SCENE_TYPE::FLYCHARACTER) : nullptr;
    if (!flight) return;
    flight->cutScene->CutsceneFinished.AddOnce([self = Ref(*this)](Cutscene&) {
      if (self) self->FlyComplete();
    });
    cutscenes->PlayCutScene(E_EVENT_CUT_SCENE_TYPE::FLYCHARACTER);
  }

  void FlyComplete() {
    if (uiBossTitle) uiBossTitle->SetActive(true);
  }

  Ref<SceneObject> targetT, uiBossTitle;
};

const HeroState idle(E_PC_State::IDLE, KindOf<PC_State_Idle>);
const HeroState move(E_PC_State::MOVE, KindOf<PC_State_Move>);
const HeroState dash(E_PC_State::DASH, KindOf<PC_State_Dash>);
const HeroState flyWalk(E_PC_State::FLYWALK, KindOf<PC_State_FlyWalk>);

} // namespace
