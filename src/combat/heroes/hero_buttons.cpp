/*
 * Turns button input into state changes of a hero. The handlers check that he takes input and
 * mostly also that the tutorial allows the button, then ask stateMgr for a new state. The attack
 * button runs whatever btnAction holds, such as Normal, which chooses between waking a guardian, a
 * grab and an attack. The charge, dash and guard handlers share btnPressStartTime and
 * btnPressEndTime, from which EndsLongPress tells a click from the end of a long press.
 */
#include "combat/fight_teacher.h"
#include "combat/heroes/pc_state_manager.h"
#include "combat/heroes/player_unit_controller2.h"
#include "combat/monsters/monster_state_manager.h"
#include "combat/skills/skill_info.h"
#include "combat/team/character_manager.h"
#include "combat/units/hash_data.h"
#include "combat/units/unit_weapon_area.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "hud/ui_buttons.h"
#include "player/stats/battle_attribute.h"
#include "tables/rows/kinds/state_attribute.h"
#include "tables/rows/skill_tables.h"
#include "ui/popups/alerts.h"

namespace {

using enum E_PC_State;
using Picture = FightTeacher::SubUIImg;
using Lesson = FightTeacher::InGameTutorial;

constexpr double attackRepeatTime = 0.2; // seconds
constexpr float grabDistance = 1.3f;

// Returns true if the tutorial allows the button. Also reports its lesson as done.
bool PassesLesson(Picture button, Lesson lesson) {
  if (!FightTeacher::Allows(button)) return false;
  if (const auto tutorial = FightTeacher::Running()) tutorial->CurrEventSuccess(lesson);
  return true;
}

// A target needs a unit with the STUN attribute. Without a MonsterStateManager it must have a
// PC_StateManager; a monster must also have canBackHold set.
bool CanBeGrabbed(const SceneObject& target) {
  const auto unit = target.GetAbove<UnitData>();
  if (!unit || !unit->m_SkillAttribute.contains(static_cast<int>(StateAttribute::STUN))) return false;
  if (!target.GetAbove<MonsterStateManager>()) return target.GetAbove<PC_StateManager>() != nullptr;
  const auto attribute = target.GetAbove<BattleAttribute>();
  return attribute && attribute->canBackHold;
}

} // namespace

void PlayerUnitController2::RegistryBtnEvent() {
  if (isAutoChar) return;
  OnPadClick(*this, E_BUTTONS::ATTACK, [this] { BtnEventAttack(); });
  OnPadPress(*this, E_BUTTONS::ATTACK, [this](bool isPress) { BtnEventAttackPress(isPress); });
  // Macho gets no dash handler, and his dodge button reacts to the press, so he rolls when the
  // button goes down and not when the click is complete.
  if (stateMgr->characterType == E_CHARACTER::Macho) {
    OnPadPress(*this, E_BUTTONS::DODGE, [this](bool isPress) { BtnEventDodgeForMacho(isPress); });
  } else {
    OnPadPress(*this, E_BUTTONS::DASH, [this](bool isPress) { BtnEventDash(isPress); });
    OnPadClick(*this, E_BUTTONS::DODGE, [this] { BtnEventDodge(); });
  }
  OnPadPress(*this, E_BUTTONS::GUARD, [this](bool isPress) { BtnEventGuard(isPress); });
  for (int slot = 0; slot < skillSlots; ++slot)
    OnPadClick(*this, ButtonOfSlot(slot), [this, slot] { BtnEventSkill(slot); });
  OnPadClick(*this, E_BUTTONS::AUTO, [this] { BtnEventAuto(); });
  // The charge button has two handlers: the press one measures how long it is held, while the
  // click one asks for CHARGE_ATTACK directly unless IsBTypeAttack is set.
  OnPadPress(*this, E_BUTTONS::CHARGE, [this](bool isPress) { BtnEventCharge(isPress); });
  OnPadClick(*this, E_BUTTONS::CHARGE, [this] { BtnEventCharge(); });
}

void PlayerUnitController2::RegisterPressBtn() {
  if (isAutoChar) return;
  // The inner lambda copies `button`, because it runs long after this method has returned.
  const auto track = [this](E_BUTTONS button) {
    OnPadPress(*this, button, [this, button](bool isPress) { CheckUserInputBtn(button, isPress); });
  };
  track(E_BUTTONS::ATTACK);
  for (int slot = 0; slot < skillSlots; ++slot) track(ButtonOfSlot(slot));
  if (stateMgr->characterType != E_CHARACTER::Macho) track(E_BUTTONS::DASH);
  track(E_BUTTONS::DODGE);
}

// Returns true for the click at the end of a long press, which shouldn't count as a click.
bool PlayerUnitController2::EndsLongPress() const {
  // The times are equal only if the release was recorded at this same game time. So the press
  // handler must run before the click handler, and an older long press doesn't swallow later
  // clicks.
  return btnPressEndTime == Time().time &&
         btnPressEndTime - btnPressStartTime > GlobalDefine::Time::BUTTON_CLICK;
}

void PlayerUnitController2::BtnEventAttack() {
  if (!TakesInput() || !FightTeacher::Allows(Picture::Attack) || EndsLongPress()) return;
  const ButtonAttackAction action = btnAction; // copy it, because the action may replace `btnAction`
  action();
}

void PlayerUnitController2::BtnEventAttackPress(bool isPress) {
  // Stop the old repeat on a press too, so that two never run side by side.
  attackRepeat.Stop();
  if (isPress && Object().Shown()) attackRepeat = StartRoutine(RepeatAttack());
}

Routine PlayerUnitController2::RepeatAttack() {
  for (;;) {
    co_await Seconds(attackRepeatTime);
    if (const auto area = UI_Buttons::GetEventListener(E_BUTTONS::ATTACK)) area->click.Run();
  }
}

void PlayerUnitController2::BtnEventCharge() {
  if (TakesInput() && FightTeacher::Allows(Picture::Attack) && !IsBTypeAttack)
    stateMgr->SetState(CHARGE_ATTACK);
}

void PlayerUnitController2::BtnEventCharge(bool isPress) {
  const bool mayAct = TakesInput() && FightTeacher::Allows(Picture::Attack);
  const E_PC_State state = stateMgr->state;
  // In a state that allows no charge, a press is ignored. A release still sends "StopCharging" if
  // a charge was started, or if the hero may act but can't cancel his state; in that second case
  // he is also put back to IDLE.
  if (!mayAct || (state != IDLE && state != MOVE && state != HIT && !IsSlotState(state))) {
    const bool isStuck = mayAct && !stateMgr->CanCancel(state);
    if (isPress || !(isCharge || isStuck)) return;
    Object().Send("StopCharging");
    if (isStuck) stateMgr->SetState(IDLE);
    return;
  }

  if (isPress) {
    btnPressStartTime = Time().time;
    Object().Send("StartChargeAttack", btnPressStartTime);
  } else {
    btnPressEndTime = Time().time;
    // Here `isCharge` still tells whether the earlier press started a charge. EndsLongPress needs
    // the end time set just above: a hold longer than BUTTON_CLICK attacks, a shorter one only
    // stops charging.
    if (isCharge) EndsLongPress() ? stateMgr->SetState(CHARGE_ATTACK) : Object().Send("StopCharging");
  }
  isCharge = isPress;
  if (isPress && isControlledByAI && IsAIPlaying() && !GlobalUtil::GetCheckWorldmap())
    stateMgr->SetState(IDLE);
}

void PlayerUnitController2::BtnEventDash(bool isPress) {
  if (isPress && !TakesInput()) return; // a release is always handled, or the hero would dash for ever
  (isPress ? btnPressStartTime : btnPressEndTime) = Time().time;
  isBtnPress = isPress && CheckSpAction(MOVE);
  TakeGait();
  stateMgr->ResetAniSpeed();
}

void PlayerUnitController2::BtnEventGuard(bool isPress) {
  (isPress ? btnPressStartTime : btnPressEndTime) = Time().time;
  // A release leads to IDLE only from GUARD, so letting go doesn't cut short another state that
  // has taken over since.
  if (TakesInput() && (isPress || stateMgr->state == GUARD)) stateMgr->SetState(isPress ? GUARD : IDLE);
}

void PlayerUnitController2::BtnEventDodge() {
  if (!TakesInput() || !PassesLesson(Picture::Escape, Lesson::ESCAPE)) return;
  if (EndsLongPress()) return;
  CheckInput();
  // The cool-time starts only after the roll was accepted, so a refused roll doesn't block the
  // button.
  if (!stateMgr->SetState(ROLL)) return;
  if (const TableDataSkillLevelUp* row = FirstSkillLevelRow(unitData->specialActionID)) {
    SeButtonCoolTime(E_BUTTONS::DODGE, row->coolTime);
  } else {
    LogMgr::LogWarning(LogEnum::Default,
                       "[PlayerUnitController2 : BtnEventDodge] Not Found Skill Data. ID {0}",
                       unitData->specialActionID);
  }
}

void PlayerUnitController2::BtnEventDodgeForMacho(bool isPress) {
  LogMgr::Log(LogEnum::Default, "BtnEventDodgeForMacho State : {0}", isPress);
  if (TakesInput() && PassesLesson(Picture::Escape, Lesson::ESCAPE) && isPress) stateMgr->SetState(ROLL);
}

void PlayerUnitController2::BtnEventSwap() {
  if (!Object().Shown() || IsDie || isDemonForm) return;
  const auto partner = CharacterManager::instance ? CharacterManager::instance->GetSwapCharacter() : nullptr;
  if (partner && partner->Get<UnitController>()->IsDie) return ShowTooltipText("IDS_WhyNot_PartnerFallen");
  swapFlag = true;
  stateMgr->SetState(SWAP);
}

void PlayerUnitController2::BtnEventSkill(int slot) {
  const int id = unitData->skill_ID.at(slot);
  // An ID of 0 means that the slot holds no skill.
  if (id == 0 || !TakesInput() || !GetButtonCoolTimeEnd(id)) return;
  // Only the first skill has a lesson in the tutorial.
  if (slot == 0 ? !PassesLesson(Picture::Skill, Lesson::SKILL) : !FightTeacher::Allows(Picture::Max)) return;
  const E_PC_State state = slotStates[slot];
  // MpAction_Skill is called last, so a skill refused for another reason never gets that far.
  if (stateMgr->state == state || !unitData->MpAction_Skill(id)) return;
  CheckDetect();
  stateMgr->SetState(state);
  // Compare the state again, because SetState may refuse: the cool-time starts only if the skill's
  // state was really entered.
  if (stateMgr->state == state) SetSkillCooltime(slot, id);
}

void PlayerUnitController2::BtnEventAuto() {
  if (!TakesInput()) return;
  if (stateMgr->IsRiding()) stateMgr->SetState(IDLE);
  isInputAction = false;
  const auto team = CharacterManager::instance;
  if (!team) return;
  team->ChangeMainCharacterControll();
  // The flags are read after the change, so the icon shows the new mode.
  if (UI_Buttons::instance) UI_Buttons::instance->SetAutoIcon(team->isControlledByAI, team->isUseSkill_AI);
}

void PlayerUnitController2::Normal() {
  LogMgr::Log(LogEnum::Default, "Normal Function is Clicked in PlayerUnitController2");
  const GadgetInfo& gadget = stateMgr->gadgetObject;
  // The order sets the priority: a guardian to wake comes before a grab, and a grab before an
  // attack. TryBackHold has already set BACKHOLD when it returns true. Only the plain attack waits
  // for `attack_cool_time`.
  if (gadget.target && gadget.type == E_GadgetType::GUARDIANWAKEUP) {
    stateMgr->SetState(ACTIVATE_GADGET);
    return;
  }
  if (stateMgr->state == BOX_OPEN || TryBackHold()) return;
  if (attack_cool_time <= 0) stateMgr->SetState(ATTACK);
}

bool PlayerUnitController2::TryBackHold() {
  // A running tutorial that allows the attack button permits the grab even if the player's option
  // is off.
  const bool isTaught = FightTeacher::Running() && FightTeacher::Allows(Picture::Attack);
  const bool isWanted = GameOption::instance && GameOption::instance->isBattleCatch;
  if (backHoldTarget || !(isTaught || isWanted)) return false;
  backHoldTarget = GetBackHoldTarget();
  // If the grab fails, the target must be cleared again below, because a leftover one would make
  // the check above refuse every later attempt.
  if (backHoldTarget && CanBeGrabbed(*backHoldTarget) && stateMgr->SetState(BACKHOLD)) return true;
  backHoldTarget = {};
  return false;
}

Ref<SceneObject> PlayerUnitController2::GetBackHoldTarget() {
  if (!weaponArea) return {};
  weaponArea->UpdateTargets();
  const auto nearest = weaponArea->GetShortDistanceTargetTransform(Object());
  // The limit applies to the nearest target and includes the distance itself: 1.3 still counts,
  // while 1.4 gives null.
  return nearest && glm::distance(nearest->Position(), Object().Position()) <= grabDistance ? nearest
                                                                                            : nullptr;
}

void PlayerUnitController2::OpenTreaserBox() {
  const Ref<SceneObject> box = stateMgr->gadgetObject.target;
  const bool walks = animator->In(hashData->stateMove), stands = animator->In(hashData->stateIdle);
  // The animation has to fit the state. In IDLE the idle or the move animation will do; in MOVE
  // only the move one, so a hero whose state has changed before his animation can't open the box
  // yet.
  const bool isFree = stateMgr->state == IDLE ? stands || walks : stateMgr->state == MOVE && walks;
  if (!box || !isFree) return;
  LogMgr::Log(LogEnum::Default, "BOX_OPEN start");
  stateMgr->SetState(BOX_OPEN);
  box->Send("Die");
  SoundManager::Play("Dorr_Open");
  // Further clicks attack again instead of opening the box twice. This replaces the action that is
  // running right now, which works because BtnEventAttack calls a copy.
  btnAction = [this] { Normal(); };
}

ButtonAttackAction PlayerUnitController2::GetGadgetAction(E_GadgetType type) {
  if (type == E_GadgetType::TREASUREBOX) return [this] { OpenTreaserBox(); };
  return [this] { Normal(); };
}

bool PlayerUnitController2::Catched() {
  if (stateMgr->state == DIE) return false;
  // A hero without health isn't caught. His state attributes are removed instead, and the caller
  // learns of it by the false.
  if (unitData->hp <= 0) {
    unitData->AllDelStateAttribute();
    return false;
  }
  stateMgr->SetState(CATCHED);
  return true;
}

std::string PlayerUnitController2::FindSkillDesc(int skillId) {
  return SkillDescription(skillId);
}
