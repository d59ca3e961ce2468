// Action buttons in a field. A button sends a request to the server, or calls the state machine, which sends
// one.
#include "combat/skills/skill_info.h"
#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "engine/animation/animator.h"
#include "hud/ui_buttons.h"
#include "hud/ui_use_skill_tutorial.h"
#include "net/send_request.h"
#include "player/account/cool_times.h"
#include "player/records_of.h"
#include "protocol/field/combat.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_ids.h"
#include "tables/rows/skill_tables.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "world/field/world_map_field_manager.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/hero/cancel_rules.h"
#include "world/hero/world_hero.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/messages/receivers.h"
#include "world/panels/ui_select_player_for_pk_scan.h"
#include "world/skills/worldmap_pc_all_skill.h"
#include "world/travel/quest_guide.h"
#include "world/world_hooks.h"

namespace {

using enum E_PC_State;
using enum WorldMap_CM_Protocol;
using Attack = AttackUnderWay::Kind;

constexpr double attackRepeatTime = 0.2, longPressTime = 1; // seconds

// Tells the player why the hero doesn't obey.
void ShowRefusal(bool blamesSkill) {
  if (UI_Buttons::instance)
    UI_Buttons::instance->SetButtonMessage(
        Text(blamesSkill ? "IDS_BattleSkill_Tip1" : "IDS_BattleSkill_Tip2"));
}

// Returns the lesson on using skills if it is visible, or else null. Only the edition KW has it.
Ref<UI_UseSkillTutorial> SkillLesson() {
  const auto lesson = IsKwEdition() ? UI_UseSkillTutorial::instance : nullptr;
  return lesson && lesson->Object().Shown() ? lesson : nullptr;
}

// In a mine, the AUTO button makes the hero gather instead of hunt.
void BtnEventAutoMine(WorldMap_PC_AutoHunting& hunting) {
  // The update comes first, because the next lines read the mode that it has set.
  hunting.UpdateAutoCollect();
  hunting.isForPlayer = hunting.isAuto;
  ShowTooltipText(hunting.IsAutoHuntingMode() ? "IDS_Auto_Gathers" : "IDS_Auto_Off");
}

} // namespace

void WorldMap_PC_Controller::RegisterBtnEvent() {
  using Button = E_BUTTONS;
  const auto attach = [this](Button button, std::function<void()> click,
                             std::function<void(bool)> press = {}) {
    const auto area = UI_Buttons::GetEventListener(button);
    if (!area) return;
    // Earlier handlers are removed, so registering again doesn't make one tap act twice. A button
    // without a listener area is skipped.
    for (Handlers<>* earlier : {&area->click, &area->press, &area->release}) earlier->Clear();
    OnPadClick(*this, button, std::move(click));
    if (press) OnPadPress(*this, button, press);
  };
  attach(Button::ATTACK, [this] { BtnEventAttack(); }, [this](bool down) { BtnEventAttackPress(down); });
  attach(Button::DODGE, [this] { BtnEventDodge(); }, [this](bool down) { BtnEventPressDodge(down); });
  attach(Button::CHARGE, [this] { BtnEventCharge(); }, [this](bool down) { BtnEventPressCharge(down); });
  for (int slot = 0; slot < skillSlots; ++slot) {
    // The slot is captured by value, as the loop's variable is gone when the button is tapped.
    attach(
        ButtonOfSlot(slot), [this, slot] { BtnEventSkill(slot); },
        [this, slot](bool down) { BtnEventPressSkill(slot, down); });
  }
  attach(Button::ITEM_QUICK_SLOT1, [this] { BtnEventUsePotion(); });
  for (std::uint32_t slot = 1; slot < quickSlots; ++slot)
    attach(ButtonOfQuickSlot(slot), [this, slot] { BtnEventUseTalisman(ButtonOfQuickSlot(slot), slot); });
  // The scene's type is read once, at registration. The AUTO button keeps that meaning until the
  // buttons are registered again.
  const bool isMine = GlobalUtil::GetApplicationLoaded_SubSceneType({}, true) == E_FIELDSCENE_SUBTYPE::MINE;
  attach(Button::AUTO, [this, isMine] { isMine ? BtnEventAutoMine(*hunting) : BtnEventAutoHunting(); });
  attach(Button::VEHICLE, [this] { BtnEventVehicle(); });
  attach(Button::TARGET, [this] { BtnEventTarget(); });
  attach(Button::SCAN, [this] { BtnEventScan(); });
  attach(Button::REST, [] { ShowTooltipText("IDS_Rest_OnlyInTown"); });
}

bool WorldMap_PC_Controller::CanAct() const {
  return Object().Shown() && !isWarp && !IsDead();
}

// Unlike CanTurnTo, this check is silent. Most actions need both: one asks the rules for
// cancelling a state, the other asks the state machine.
bool WorldMap_PC_Controller::MayAskFor(E_PC_State state) const {
  return MayCancel(GetState(), state);
}

// Returns true if the hero may change to that state, or else tells the player that he can't.
bool WorldMap_PC_Controller::CanTurnTo(E_PC_State state) const {
  if (pcState->CanCancel(state)) return true;
  ShowRefusal(IsSlotState(GetState()));
  return false;
}

void WorldMap_PC_Controller::StopNavigating() {
  if (IsNavigation()) Navigation_Stop(eSTATUSPLAYER_AUTOPILOT::PALYERMANUAL_ATTACK, true);
}

// A manual action ends the automatic walk and pauses hunting, or both would go on steering the
// hero against the player.
void WorldMap_PC_Controller::TakeOver() {
  StopNavigating();
  if (IsAuto()) hunting->Pause();
}

void WorldMap_PC_Controller::BtnEventAttack() {
  if (!CanAct() || underWay.Is(Attack::Grab, Attack::Charge) || unitData->isChargeOn) return;
  StopNavigating();
  // If BattleCatch takes the tap, the method ends before TakeOver, so automatic hunting isn't
  // paused.
  if (BattleCatch()) return;
  TakeOver();
  if (!CanTurnTo(ATTACK)) return;
  // During a chain, the attack's state handles the button itself.
  if (MayAskFor(ATTACK) && pcState->nextCombo == 0) {
    HeroClass() == E_CHARACTER::BOW ? pcState->BtnLongAttack() : pcState->BtnAttack();
    SetBattleState(true);
  }
  // The button cools down even if a running chain handles the tap and nothing was started here.
  StartRoutine(EtcActionCoolTime(E_BUTTONS::ATTACK, AttackButtonCoolTime()));
}

void WorldMap_PC_Controller::BtnEventAttackPress(bool isPress) {
  // Both press and release stop the old routine, so at most one repeats attacks. A release has
  // nothing more to do.
  attackHold.Stop();
  if (isPress && Object().Shown() && hunting) attackHold = StartRoutine(RepeatAttack());
}

Routine WorldMap_PC_Controller::RepeatAttack() {
  co_await Seconds(attackRepeatTime); // a shorter press is a tap
  for (;;) {
    // The first repeated attack comes after two waits, 0.4 seconds after the press, and the others
    // follow every 0.2 seconds. The loop has no exit of its own: it ends when attackHold is
    // stopped.
    co_await Seconds(attackRepeatTime);
    HeroClass() == E_CHARACTER::BOW ? hunting->LongAttack() : hunting->ShortAttack();
  }
}

void WorldMap_PC_Controller::BtnEventDodge() {
  if (!CanAct() || !CanTurnTo(ROLL) || !MayAskFor(ROLL)) return;
  // The hero turns towards the stick first, because the request below takes its direction from
  // where he faces. Without input he rolls the way he already looks.
  if (const Vec2 stick = GetInputDirection(); stick != Vec2(0)) Object().SetRotation(LookDirection(stick));
  TakeOver();
  const std::int32_t skillID = unitData->specialActionID;
  // A missing table row costs only the cool time on the button; the roll is still requested.
  if (const TableDataSkillLevelUp* row = FirstSkillLevelRow(skillID)) {
    StartRoutine(EtcActionCoolTime(E_BUTTONS::DODGE, row->coolTime));
  } else {
    LogMgr::LogWarning(LogEnum::Default,
                       "[WorldMap_PC_Controller : BtnEventDodge] Not Found Skill Data. ID {0}", skillID);
  }
  Request_ActionRoll roll(FIELD_CM_SKILL_ROLLING);
  roll.skillID = static_cast<std::uint16_t>(skillID);
  roll.curPos = OnMap(Object().Position());
  roll.newPos = OnMap(pcState->GetSkillNextPosition(skillID, 0));
  roll.dir = OnMap(Object().Forward());
  SendRequest(roll);
  SetBattleState(true);
}

void WorldMap_PC_Controller::BtnEventPressDodge(bool isPress) {
  // For this class, the button also raises the guard. The long press is tracked either way.
  if (HeroClass() == E_CHARACTER::Macho) BtnEventGuard(isPress);
  PressSkills(isPress, unitData->specialActionID, E_BUTTONS::DODGE);
}

void WorldMap_PC_Controller::BtnEventGuard(bool isPress) {
  if (!CanAct() || !MayAskFor(ROLL) || !CanTurnTo(ROLL)) return;
  // The hero must really enter the state before the server hears of the guard. If the change
  // fails, nothing is sent and hunting isn't paused.
  if (isPress && !pcState->ChangeState(ROLL)) return;
  TakeOver();
  SetBattleState(true);
  if (!isPress) return;
  Request_Defence guard(FIELD_CM_SKILL_DEFENCE);
  guard.skillID = static_cast<std::uint16_t>(unitData->specialActionID);
  guard.pos = OnMap(Object().Position());
  guard.dir = OnMap(Object().Forward());
  guard.defenceOn = 1;
  SendRequest(guard);
}

void WorldMap_PC_Controller::BtnEventSkill(int slot) {
  // A long press sets grabSkillPressed, so the click that follows its release doesn't use the
  // skill as well.
  if (!CanAct() || grabSkillPressed || !ThisHero().Of<CoolTimes>().IsReady(ButtonOfSlot(slot))) return;
  if (const auto lesson = SkillLesson(); lesson && lesson->tutorialstep == UI_UseSkillTutorial::STEP_PRESS)
    return;
  const E_PC_State state = slotStates[slot];
  // While the hero guards or rolls, the skill isn't to blame, so the player gets the other
  // message.
  if (!pcState->CanCancel(state)) return ShowRefusal(GetState() != GUARD && GetState() != ROLL);
  // These refusals are silent: the state may not be cancelled by this slot, or a skill is already
  // under way.
  if (!MayAskFor(state) || underWay.Is(Attack::Skill)) return;

  if (const std::int32_t skillID = unitData->GetUserSkillID(slot); skillID > 0) {
    TakeOver();
    pcState->allSkill->SendSkillPacket(skillID);
    SetBattleState(true);
  } else if (!WorldMap_FieldManager::instance->IsDungeon) {
    Open(Page::Skills);
  }
}

void WorldMap_PC_Controller::BtnEventPressSkill(int slot, bool isPress) {
  PressSkills(isPress, unitData->skill_ID.at(slot), ButtonOfSlot(slot));
}

void WorldMap_PC_Controller::BtnEventPressCharge(bool isPress) {
  PressSkills(isPress, unitData->chargetAttackID, E_BUTTONS::CHARGE);
}

void WorldMap_PC_Controller::PressSkills(bool start, std::int32_t skillID, E_BUTTONS button) {
  // Each skill has its own routine, so holding one button doesn't stop the timer of another. The
  // lookup creates an empty handle at the first press.
  RoutineHandle& held = listPressSkillCoroutine[skillID];
  held.Stop();
  if (start && Object().Shown()) held = StartRoutine(HoldSkill(skillID, button));
}

Routine WorldMap_PC_Controller::HoldSkill(std::int32_t skillID, E_BUTTONS button) {
  // Each new press forgets the previous long press, or the next tap would be swallowed.
  grabSkillPressed = false;
  co_await Seconds(longPressTime);
  // Nothing happens for an empty slot or while input is locked, however long the button is held.
  if (skillID == 0 || IsLockInput) co_return;
  // After one second, the button's manual mode is toggled. Outside the edition KW, this is skipped
  // if hunting is in the USE_SKILL mode, and then a release before two seconds still counts as a
  // tap.
  if (IsKwEdition() || hunting->huntingMode != E_AutoHuntingMode::USE_SKILL) {
    grabSkillPressed = true;
    if (const auto lesson = SkillLesson()) {
      lesson->tutorialstep = UI_UseSkillTutorial::STEP_CLICK;
      lesson->ShowNextStep();
    }
    UI_Buttons::instance->ToggleManualSkill(button);
  }
  co_await Seconds(longPressTime);
  // After two seconds the description appears. The flag is set again because the branch above may
  // have been skipped, and reading a description must not use the skill.
  grabSkillPressed = true;
  UI_Buttons::instance->SetTooltipBalloon(button, FindSkillDesc(skillID));
}

void WorldMap_PC_Controller::BtnEventCharge() {
  if (!CanAct()) return;
  if (underWay.Is(Attack::Grab, Attack::Skill)) return ShowRefusal(IsSlotState(GetState()));
  // This precedes the next check on purpose of order: a tap during a running charge sends no
  // second attack but still pauses hunting.
  TakeOver();
  if (underWay.Is(Attack::Charge)) return;
  // The combo of the second attack type has priority. Only if it isn't possible is a charge attack
  // requested, and if that is refused too, the hero doesn't enter the battle state.
  if (pcState->PossibleBTypeAttack()) {
    pcState->BtnBTypeAttack();
  } else if (!AskForChargeAttack()) {
    return;
  }
  SetBattleState(true);
  if (QuestGuide::instance)
    QuestGuide::instance->Exception_ShowGuideUI(false, eQuestIdTutorial::USE_SKILL_CHARGE);
}

bool WorldMap_PC_Controller::AskForChargeAttack() {
  if (GetState() == CHARGE_ATTACK || !pcState->CanCancel(CHARGE_ATTACK)) return false;
  // A normal attack can be replaced only in the second half of its clip: at 0.4 the request is
  // refused, at 0.6 it is sent.
  if (GetState() == ATTACK && animator->NormalizedTime() <= 0.5f) {
    LogMgr::Log(LogEnum::Default, "Normalize Time = {0}, Current State = {1}", animator->NormalizedTime(),
                NameOf(GetState()));
    return false;
  }
  pcState->SendAttackPacket(unitData->chargetAttackID);
  // The cool time starts here only if the combo has a single step. With more steps, this method
  // leaves the button free for the next one.
  if (const float coolTime = unitData->GetChargeCoolTime(); unitData->GetBTypeComboMaxCount() == 1)
    ThisHero().Of<CoolTimes>().Start(E_BUTTONS::CHARGE, coolTime);
  return true;
}

void WorldMap_PC_Controller::BtnEventDash(bool isPress) {
  if (!CanAct()) return;
  // Only the moment is stored, in the start time for a press and in the end time for a release.
  TakeOver();
  (isPress ? btnPressStartTime : btnPressEndTime) = Time().time;
}

void WorldMap_PC_Controller::BtnEventDodgeForMacho(bool /*isPress*/) {
  if (!Object().Shown()) return;
  Navigation_Stop(eSTATUSPLAYER_AUTOPILOT::NONE);
  if (IsAuto()) hunting->Pause();
}

void WorldMap_PC_Controller::BtnEventScan() {
  FetchEffect("FX_Shock_Wave", Object().Position(), Object().Rotation());
  const auto scan = UI_SelectPlayerForPKScan::instance;
  if (scan) OpenScanTab();
  // Player killing is enabled before the scan looks for targets, and the tab is opened before
  // both. Without the panel, the mode and the button's cool time still change.
  SetPlayerKillModeEnable(true);
  if (scan) scan->ScanTargets(true);
  StartRoutine(EtcActionCoolTime(E_BUTTONS::SCAN, 1));
}

void WorldMap_PC_Controller::BtnEventTarget() {
  if (CanAct() && !IsDie && UI_SelectPlayerForPKScan::instance)
    UI_SelectPlayerForPKScan::instance->AttackFirstPlayer();
}

void WorldMap_PC_Controller::BtnEventVehicle() {
  const E_PC_State state = GetState();
  if (!CanAct() || IsDie || IsSlotState(state)) return;
  // This comes before the checks of the state, so a player without a vehicle gets the offer even
  // while his hero is attacking or stunned.
  if (vehicleID == 0) return OfferVehicles();
  if (IsKnocked() || state == STUN || state == ATTACK || state == CHARGE_ATTACK || state == BTYPEATTACK)
    return;
  // The same button mounts and dismounts: the request asks for the opposite of the present state.
  // Automatic hunting is then stopped, not just paused as for an attack.
  AskToRide(!IsRiding());
  StartRoutine(EtcActionCoolTime(E_BUTTONS::VEHICLE, VehicleButtonCoolTime()));
  if (IsAuto()) AutoStop();
}

Routine WorldMap_PC_Controller::EtcActionCoolTime(E_BUTTONS button, float seconds) {
  return CountDownOnPad(button, seconds);
}

void WorldMap_PC_Controller::SendHeroTransform() {
  // Nothing is sent unless the state machine allows the transformation. This method doesn't change
  // the hero's state itself; it only reports where he stands and which way he faces.
  if (!pcState->CheckPossibleDemonform()) return;
  Request_HeroTransform request(WorldMap_CM_Protocol::FIELD_CM_HERO_TRANSFORM);
  request.pos = OnMap(Object().Position());
  request.dir = OnMap(Object().Forward());
  SendRequest(request);
}
