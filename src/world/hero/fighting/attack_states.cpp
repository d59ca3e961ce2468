// States for chains of attacks and the charge attack. Each step is a record from the server. Other players'
// heroes play the same records.
#include "combat/units/hash_data.h"
#include "combat/units/unit_target.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/queues.h"
#include "engine/animation/animator.h"
#include "hud/ui_buttons.h"
#include "world/hero/fighting/combo_step.h"
#include "world/hero/player_state.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/skills/world_map_unit_data.h"

namespace {

using enum E_PC_State;

// Base for chains. A step begins when the clip of the step before it has played far enough.
class ChainState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  // A record that arrives during a step only joins the queue, and Advance plays it when the
  // present clip allows. Answered stops the waiting time, so the attack can't lapse while its step
  // is queued.
  void UpdateInfo(const WorldMap_PlayerState& record) override {
    machine.que_combo.push_back(record);
    machine.isNext = true;
    hero.underWay.Answered();
  }

 protected:
  // Puts the first record in the queue and takes the oldest from there, so the first step goes the
  // same way as the later ones. The listener exists for the local player only. It holds `this`, so
  // each state that calls BeginChain must call EndChain when it ends.
  void BeginChain(Record record, E_BUTTONS button, void (Worldmap_PC_State::*press)()) {
    machine.ChangeAnimation(id);
    if (record) UpdateInfo(*record);
    NextCombo();
    pressed = IsLocalPlayer() ? UI_Buttons::GetEventListener(button) : nullptr;
    if (pressed) listener = pressed->click.Add(machine, [this, press] { (machine.*press)(); });
  }

  // Undoes BeginChain. The exchange empties `pressed`, so a second call doesn't remove the
  // listener again. The speed goes back to 1, which ComboAttack::Begin relies on when it
  // multiplies.
  void EndChain() {
    if (pressed) std::exchange(pressed, {})->click.Remove(listener);
    animator.speed = 1;
    animator.Set(hero.hashData->paramCombo, 0);
    machine.ResetAttack(true);
  }

  // Plays the next step if it is time. Returns true if there is none and the last one has played up to `end`.
  bool Advance(float end) {
    // Example: the warrior's first step has an attack time of 0.6. With a record in the queue, the
    // next step starts once 0.6 of the clip has played. Without one, the clip goes on, and the
    // result turns true at `end`.
    const ComboStep step = machine.CurrentStep();
    const std::string_view clip = step.GetCurrentComboName();
    // A step without a clip name can't be asked for by name, so the animator's own time decides.
    // The queue isn't looked at in this case.
    if (clip.empty()) return animator.NormalizedTime() >= end;
    if (machine.que_combo.empty() || !HasPlayed(clip, step.GetAttackTime())) return HasPlayed(clip, end);
    NextCombo();
    return false;
  }

  // Turns the archer to his target. Fires all arrows but the newest, which the clip fires.
  void Aim(Record record) {
    // A target counts more than the direction in the record, since he may have moved after the
    // record was made. With neither, the archer keeps his direction.
    const auto target = hero.GetLongAttackTarget();
    if (target) {
      FaceOnGround(Body(), target->Position());
    } else if (record) {
      TurnAlong(Body(), record->dir);
    }
    if (IsLocalPlayer()) hero.UpdateTargetEffect(target);
    // The argument is the number of arrows to hold back: 1 here, and 0 in LongAttack::End, which
    // lets the last one go.
    hero.FireArrows(1);
  }

  // Sets the animator's parameter. Returns the number of that attack's step in the chain.
  virtual int TakeStep(std::int32_t attackID) {
    // Steps count from 1, because 0 is what EndChain sets when no chain runs. With a first id of
    // 100, attack 102 is step 3.
    const int step = attackID - unit.attackStartID + 1;
    animator.Set(hero.hashData->paramCombo, step);
    return step;
  }

 private:
  // Takes exactly one record. An empty queue only logs a warning and leaves the present step as it
  // is.
  void NextCombo() {
    if (machine.que_combo.empty()) return LogMgr::LogWarning(LogEnum::Default, "Queue Is Null");
    const WorldMap_PlayerState record = TakeOldest(machine.que_combo);
    // Runs once per step and closes only a part of the gap to the server's position. At 0.02
    // seconds per frame that is a share of 0.04, so the hero doesn't jump.
    Body().SetPosition(Blend(Body().Position(), record.curPos, 2 * Time().delta));
    TurnAlong(Body(), record.dir);
    // TakeStep is virtual, so the chain after a charge counts from its own first id and sets its
    // own parameter. The step must be stored before its clip is looked up below.
    machine.currentCombo = TakeStep(record.skillID);
    machine.subComboForEffect = 0;
    machine.isNext = false;
    if (const auto clip = machine.CurrentStep().GetCurrentComboName(); !clip.empty()) animator.Play(clip);
  }

  // Null for other players' heroes and after EndChain. `listener` means something only while this
  // is set.
  Ref<TouchArea> pressed;
  int listener = 0;
};

class ComboAttack : public ChainState {
 public:
  using ChainState::ChainState;

  void Begin(Record record) override {
    // Multiplies instead of setting, so it counts on a speed of 1 left by the state before.
    animator.speed *= hero.magnification->attackSpeed;
    BeginChain(record, E_BUTTONS::ATTACK, &Worldmap_PC_State::BtnAttack);
    hero.underWay.Begin(AttackUnderWay::Kind::Blow);
    hero.backHoldTarget = {};
  }

  void Frame() override {
    // NextCombo clears isNext even if more records wait, so the flag is taken from the queue anew
    // in each frame.
    machine.isNext = !machine.que_combo.empty();
    if (Advance(1)) machine.ChangeState(IDLE);
  }

  void End(Record) override {
    EndChain();
    machine.SendUpdatePosition();
    hero.ObjectHitForce();
  }
};

// Shares only Frame with ComboAttack. Begin and End replace those of the base without calling
// them, so the speed comes from the unit and the arrows are handled here.
class LongAttack : public ComboAttack {
 public:
  using ComboAttack::ComboAttack;

  void Begin(Record record) override {
    BeginChain(record, E_BUTTONS::ATTACK, &Worldmap_PC_State::BtnLongAttack);
    // A speed of 0 would stop the clip, and Advance would never report its end.
    animator.speed = unit.attackSpeed == 0 ? 1 : unit.attackSpeed;
    Aim(record);
  }

  void End(Record) override {
    EndChain();
    hero.FireArrows(0);
  }
};

// A single clip without a queue, hence no ChainState. chargeLevel is 1 while it runs, and Frame
// takes a lower value as the sign that the local player's charge was stopped.
class ChargeAttack : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record record) override {
    animator.speed = 1;
    machine.DropChargeEffects();
    machine.ChangeAnimation(id);
    animator.Play("ChargeAttack");
    machine.chargeLevel = 1;
    if (record) TurnAlong(Body(), record->dir);
    // The attack counts as over for underWay as soon as the clip starts, not when the state ends.
    hero.underWay.End();
    if (!IsLocalPlayer()) return;
    unit.isChargeOn = true;
    if (UI_Buttons::instance) UI_Buttons::instance->EndChargeTime();
  }

  void Frame() override {
    // A stopped charge leaves at once, without a cool time and with isBTypeAttack untouched.
    // Otherwise the clip must have played first.
    const bool wasStopped = IsLocalPlayer() && machine.chargeLevel < 1;
    if (!wasStopped && !HasPlayed(Worldmap_PC_State::chargeClip)) return;
    if (!wasStopped) {
      machine.isBTypeAttack = false;
      machine.SetChargeCoolTime();
    }
    machine.ChangeState(IDLE);
    machine.ResetAttack(true);
  }

  void End(Record) override {
    animator.speed = 1;
    machine.DropChargeEffects();
    machine.chargeLevel = 0;
    hero.SetAttack_Long_Strike_Force();
    // With isBTypeAttack set, this call is left to BTypeAttack::End, which makes it too.
    if (!machine.isBTypeAttack) hero.ObjectHitForce();
    machine.SendUpdatePosition();
  }
};

class BTypeAttack : public ChainState {
 public:
  using ChainState::ChainState;

  void Begin(Record record) override {
    machine.isBTypeAttack = true;
    // Must be reset before BeginChain, which plays the first step and may already set it through
    // TakeStep.
    isBTypeChargeCoolTime = false;
    BeginChain(record, E_BUTTONS::CHARGE, &Worldmap_PC_State::BtnBTypeAttack);
    hero.underWay.Begin(AttackUnderWay::Kind::Charge);
    if (hero.HeroClass() == E_CHARACTER::BOW) Aim(record);
  }

  void Frame() override {
    // Waits a tenth of the clip longer than ComboAttack before the hero goes back to IDLE.
    if (Advance(1.1f)) machine.ChangeState(IDLE);
  }

  void End(Record) override {
    // A chain that breaks off before its last step hasn't started the cool time yet, so it starts
    // here. The flag prevents a second start.
    if (!isBTypeChargeCoolTime) machine.SetChargeCoolTime();
    EndChain();
    animator.Set(hero.hashData->paramBTypeCombo, 0);
    hero.SetAttack_Long_Strike_Force();
    hero.ObjectHitForce();
  }

 private:
  int TakeStep(std::int32_t attackID) override {
    const int step = attackID - unit.btypeAttackStartID + 1;
    animator.Set(hero.hashData->paramBTypeCombo, step);
    // The maximum is one more than the step that ends the chain: if it is 4, step 3 starts the
    // cool time.
    if (step + 1 == unit.GetBTypeComboMaxCount()) {
      machine.SetChargeCoolTime();
      isBTypeChargeCoolTime = true;
    }
    return step;
  }

  bool isBTypeChargeCoolTime = false; // the chain's last step has started the cool time
};

const FieldHeroState combo({ATTACK}, MakeState<ComboAttack>);
// ATTACK has two entries, and this one is for the archer. BTYPEATTACK needs no second entry,
// because BTypeAttack asks for the class itself.
const FieldHeroState bow({ATTACK}, MakeState<LongAttack>, {E_CHARACTER::BOW});
const FieldHeroState charge({CHARGE_ATTACK}, MakeState<ChargeAttack>);
const FieldHeroState followUp({BTYPEATTACK}, MakeState<BTypeAttack>);

} // namespace
