/*
 * Runs the hero's special field states: throwing a stunned monster, changing into and out of demon
 * form, casting a slot's skill and celebrating a victory. Each FieldHeroState constant links state
 * ids to the class that handles them. Begin sets up animation and effects, Frame watches for the
 * moment to move on, and End undoes what Begin or Frame left switched on. The functions of
 * Worldmap_PC_State at the end apply the matching effects: hits on a grabbed monster and the swap
 * of body parts for demon form.
 */
#include "combat/heroes/demon_form.h"
#include "combat/heroes/player_parts.h"
#include "combat/units/hash_data.h"
#include "combat/units/unit_target.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "hud/ui_combo.h"
#include "hud/ui_shinmu.h"
#include "player/stats/battle_attribute.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/player_state.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/monsters/world_map_monster_controller.h"
#include "world/skills/world_map_unit_data.h"
#include "world/skills/worldmap_pc_all_skill.h"

namespace {

using enum E_PC_State;

// The hero grabs a stunned monster and throws it.
class BackHoldState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record record) override {
    hero.underWay.Answered();
    // A target chosen earlier wins. The record's target only fills the gap when none is set.
    if (!hero.backHoldTarget && record) hero.backHoldTarget = record->targetObject;
    if (hero.backHoldTarget) machine.ChangeAnimation(BACKHOLD);
    const auto monster =
        hero.backHoldTarget ? hero.backHoldTarget->Get<WorldMap_Monster_Controller>() : nullptr;
    // Without a monster, or with one of type HIT_PASS, the grab becomes a normal attack. This
    // returns before grabTargetMonster is set, so End then has no grab to clear.
    if (!monster || monster->battleAttribute->hitType == E_Monster_Hit_Type::HIT_PASS)
      return static_cast<void>(machine.ChangeState(ATTACK));
    grabTargetMonster = monster;
    monster->Grab(Body());
    FaceOnGround(Body(), monster->Object().Position());
  }

  void End(Record) override {
    hero.underWay.EndOf(AttackUnderWay::Kind::Grab);
    hero.backHoldTarget = {};
    // Emptying the field while reading it means that a grab is released once, even if End runs
    // again.
    const auto monster = std::exchange(grabTargetMonster, {});
    if (const auto grab = monster ? monster->grabInfo : nullptr; grab && WorldMap_FieldManager::instance)
      WorldMap_FieldManager::instance->CleraGrabInfo(*grab);
  }

  void Frame() override {
    // The monster can vanish or die during the throw. Either ends the state at once instead of
    // waiting for the animation.
    const bool holds = grabTargetMonster && grabTargetMonster->state->curState != E_MonsterState::DIE;
    if (!holds || HasPlayed(Hashes().stateBackHold)) machine.ChangeState(IDLE);
  }

 private:
  Ref<WorldMap_Monster_Controller> grabTargetMonster;
};
const FieldHeroState backHold({BACKHOLD}, MakeState<BackHoldState>);

class DemonFormStartState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record) override {
    machine.ChangeAnimation(id);
    animator.Play(Hashes().stateDemonFormStart);
    machine.ResetAttack(true);
  }
  void End(Record) override { hero.EnableChangeStartEffect(false); }
  void Frame() override { IdleAfter(Hashes().stateDemonFormStart); }
};
const FieldHeroState demonFormStart({DEMONFORM_START}, MakeState<DemonFormStartState>);

class DemonFormEndState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record) override {
    machine.ChangeAnimation(id);
    animator.Play(Hashes().stateDemonFormEnd);
    if (const auto button = OwnButton()) {
      button->EnableActiveEffect(false);
      button->EnableDeactiveEffect(true);
    }
    machine.ResetAttack(true);
  }
  void End(Record) override {
    // Switches off the effect that Begin started, also when the state is left before its animation
    // has finished.
    if (const auto button = OwnButton()) button->EnableDeactiveEffect(false);
    hero.EnableChangeEndEffect(false);
  }
  void Frame() override { IdleAfter(Hashes().stateDemonFormEnd, 0.3f); }

 private:
  // The button belongs to the player's HUD, so another hero's change of form must not touch it.
  // Callers have to expect null.
  Ref<UI_Shinmu> OwnButton() const { return IsLocalPlayer() ? UI_Shinmu::instance : nullptr; }
};
const FieldHeroState demonFormEnd({DEMONFORM_END}, MakeState<DemonFormEndState>);

// Plays the skill of a slot. The object that runs the skill ends the state.
class SkillSlotState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record record) override {
    if (!record) return;
    // The slot is the position of this state's id in slotStates: the third entry gives slot 2. An
    // id absent from that list would index past the slots, so every id registered for this class
    // must be in it.
    const auto slot = static_cast<int>(std::ranges::find(slotStates, id) - slotStates);
    // Decided before the charge is cleared below, because SkillStart still needs the answer.
    const bool special = record->skillID == unit.special_skillID[slot];
    Body().SetPosition(record->curPos);
    animator.speed = 1;
    // Cooldowns and charges are kept for the player's own hero only. Other heroes just show the
    // skill.
    if (IsLocalPlayer()) {
      hero.SetSkillCooltimeToServerData(slot, record->coolTime);
      if (special) unit.ClearSpecialSkillCharge(slot);
    }
    machine.allSkill->SkillStart(record->skillID, special);
  }

  void End(Record record) override {
    // Restores normal speed, so that a changed playback rate can't leak into the next state.
    animator.speed = 1;
    machine.allSkill->SkillDeactive(record);
    machine.ResetAttack(true);
  }

  void Frame() override { machine.allSkill->SkillUpdate(); }
};
const FieldHeroState skillSlot({SKILL_A, SKILL_B, SKILL_C, SKILL_D, SKILL_E}, MakeState<SkillSlotState>);

class VictoryState : public PlayerState {
 public:
  using PlayerState::PlayerState;

  void Begin(Record) override {
    // Keep this order: Play() discards parameters that were set before it.
    animator.Play(Hashes().stateIdle);
    animator.Set(Hashes().paramVictory, 0);
    machine.ChangeAnimation(VICTORY);
  }

  // Both flags must be cleared, or a second victory with the same object would skip the switch to
  // the idle pose.
  void End(Record) override { machine.isShowUI = isVictoryIdle = false; }

  void Frame() override {
    // The interface appears after 80% of the ceremony, while the switch to the idle pose waits for
    // its end.
    if (HasPlayed(Hashes().stateVictoryCeremony, 0.8f)) machine.isShowUI = true;
    if (isVictoryIdle || !HasPlayed(Hashes().stateVictoryCeremony)) return;
    // Set before the parameters so that later frames return early and write them only once.
    isVictoryIdle = true;
    animator.Set(Hashes().paramVictory, 1);
    animator.Set(Hashes().paramMainState, 0);
  }

 private:
  bool isVictoryIdle = false;
};
const FieldHeroState victory({VICTORY}, MakeState<VictoryState>);

} // namespace

void Worldmap_PC_State::BackHoldHit() {
  CountCombo(controller->objectID);
  // Without a grab, the hit still counts for the combo and makes its sound.
  if (const auto grab = controller->grabInfo; grab && WorldMap_FieldManager::instance)
    WorldMap_FieldManager::instance->MonsterGrabHit(grab);
  SoundManager::PlayOneOf("Hit");
}

void Worldmap_PC_State::ChangeDemonForm() {
  const auto parts = Object().Get<PlayerParts>();
  // Needs both components, so that the parts and the effect change together or not at all.
  if (!parts || !controller->demonformSc) return;
  parts->ChangeDemonParts();
  controller->demonformSc->EnableDemonEffect(true);
}

void Worldmap_PC_State::ReleaseDemonForm() {
  const auto parts = Object().Get<PlayerParts>();
  if (!parts || !controller->demonformSc) return;
  parts->ChangeParts();
  controller->demonformSc->EnableDemonEffect(false);
}
