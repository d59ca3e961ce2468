#include "combat/heroes/states/combo_state.h"
#include "combat/monsters/monster_state_manager.h"
#include "combat/units/unit_target.h"
#include "core/effects/effect_type.h"
#include "core/helpers/log_mgr.h"

namespace {

constexpr float window = 0.9f; // time in the animation, 0 to 1, from which the next step can start
constexpr float restAfterChain = 0.1f; // seconds after a chain of attacks until the next one can start
constexpr float pointBlank = 0.2f; // metres from the target's body; too near to shoot an arrow

// Returns true for targets that the archer may face: all monsters, even dead ones, and living heroes.
bool IsWorthFacing(const SceneObject& target) {
  if (target.GetAbove<MonsterStateManager>()) return true;
  if (const auto monster = target.GetBelow<MonsterStateManager>()) return !IsDeadMonster(monster->Object());
  const auto hero = target.GetAbove<PC_StateManager>() ? target.GetAbove<PC_StateManager>()
                                                       : target.GetBelow<PC_StateManager>();
  return hero && hero->state != E_PC_State::DIE;
}

// The archer's normal attack. All arrows of a chain fly to the target that was chosen at its start.
class PC_State_Attack_Bow_New : public ComboState {
 public:
  static void Describe(Kind<PC_State_Attack_Bow_New>& kind) {
    kind.Operation("NormalAttack", &PC_State_Attack_Bow_New::NormalAttack);
    kind.Operation("AttackEffects", &PC_State_Attack_Bow_New::AttackEffects);
    kind.Operation("AddEffect", &PC_State_Attack_Bow_New::AddEffect);
  }

  void OnCreate() override {
    ComboState::OnCreate();
    arrowStartPos = Object().Find("EffectPos/AttackArrow");
  }

  void ActivateState() override {
    target = weaponArea() ? weaponArea()->ChooseTarget() : nullptr;
    UpdateAttackDirection();
    PC_AbstractState::ActivateState();
    animator().speed *= unitData().attackSpeed;
    SetCombo(1);
    nextCombo = 2;
    animator().Set(hashData().paramCombo, 1);
    animator().Play(GetAttackName());
    ShowHeldArrow(false);
    ListenTo(E_BUTTONS::ATTACK, [this] { BtnAttack(); });
  }

  void UpdateCustom() override {
    CheckPlayingAniMotion(GetAttackName());
    if (Reached(GetAttackName(), window)) {
      if (con->IsAIPlaying()) BtnAttack();
      if (isNext) return NextBehavior();
    }
    if (!StepHasEnded()) return;
    con->SetAttackCoolTime(restAfterChain);
    SetState(E_PC_State::IDLE);
  }

  void AI_UpdateCustom() override {
    if (isNext && Reached(GetAttackName(), window)) {
      NextBehavior();
      BtnAttack();
    } else if (StepHasEnded()) {
      EndChain();
    }
  }

  void DeactivateState() override {
    PC_AbstractState::DeactivateState();
    animator().speed = 1;
    SetCombo(0);
    isNext = false;
    ShowHeldArrow(true);
  }

 private:
  void SetCombo(int combo) {
    currentCombo = combo;
    LogMgr::Log(LogEnum::Default, "currentCombo : {}", combo);
  }

  void NextBehavior() {
    isNext = false;
    if (!unitData().SpAction(E_PC_State::ATTACK)) {
      SetState(E_PC_State::IDLE);
      return;
    }
    UpdateAttackDirection();
    animator().Set(hashData().paramCombo, nextCombo);
    // Play the present step again: its rule for the new `paramCombo` leads to the next step.
    animator().Play(GetAttackName());
    SetCombo(nextCombo);
  }

  void UpdateAttackDirection() {
    if (target && IsWorthFacing(*target)) FaceOnGround(Object(), target->Position());
  }

  bool CheckHardByTargets() const {
    const auto unit = target ? target->GetAbove<UnitController>() : nullptr;
    const auto hero = unit.As<PlayerUnitController2>();
    if (!hero && !(unit && unit->bodyCol)) return false;
    const float radius =
        (hero ? hero->controller->radius : unit->bodyCol->radius) * unit->Object().LocalScale().x;
    return glm::distance(Object().Position(), target->Position()) - radius <= pointBlank;
  }

  void NormalAttack() {
    if (CheckHardByTargets()) {
      Hit_Data hit(con->unitData, target, 0, false);
      hit.combo = currentCombo;
      return SendHit(*target, hit);
    }
    const auto launcher =
        ShowEffect(EffectType::ARCHER_NORMAL_ARROW_LAUNCHER, arrowStartPos->Position(), Object().Rotation());
    if (!launcher) return;
    launcher->Send("SetAttacker", Ref(Object()));
    launcher->Send("SetPower", con->unitData);
    launcher->Send("Fire");
  }

  void AttackEffects() {
    if (!con->IsBTypeAttack) AddEffect(currentCombo);
  }

  void AddEffect(int step) {
    if (step == 5) AttachEffect(EffectType::ARCHER_ATK002, effectPosT, {0, -0.5f, 0});
  }

  Ref<SceneObject> target, arrowStartPos;
};

const HeroState archerCombo(E_PC_State::ATTACK, KindOf<PC_State_Attack_Bow_New>, {E_CHARACTER::BOW});

} // namespace
