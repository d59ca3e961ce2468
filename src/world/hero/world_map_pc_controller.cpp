/*
 * Sets up the player's hero in a field and drives him each frame. OnCreate builds the helpers for
 * quick slots, revenge and hunting, and TakeControl connects them to settings, targets and
 * buttons. OnFrame then applies queued states, runs timers and the hunt, and lets FollowInput turn
 * the stick or a planned route into a state. The flags isLocalPlayer and isWarp decide how much of
 * this runs.
 */
#include "world/hero/world_map_pc_controller.h"

#include "combat/cameras/hero_camera.h"
#include "combat/units/hash_data.h"
#include "core/settings/game_option.h"
#include "engine/animation/animator.h"
#include "hud/ui_button_icons.h"
#include "hud/ui_buttons.h"
#include "player/account/user_info.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/fighting/hero_quick_slots.h"
#include "world/hero/fighting/revenge.h"
#include "world/hero/world_map_unit_detect_area.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/travel/nav_controller.h"
#include "world/windows/ui_gadget_action_button.h"
#include "world/windows/ui_world_map_nick_name.h"

COMPONENT(WorldMap_PC_Controller);

void WorldMap_PC_Controller::Describe(Kind<WorldMap_PC_Controller>& kind) {
  kind.Extends<PlayerUnitController2>();
}

void WorldMap_PC_Controller::OnCreate() {
  TakeParts();
  moveStick = HeroCamera::FindJoystick();
  targetDetectArea = Object().GetBelow<WorldMap_UnitDetectArea>(true);
  // OnFrame calls hunting without a check, so it has to exist before the first frame.
  hunting = std::make_shared<WorldMap_PC_AutoHunting>();
}

void WorldMap_PC_Controller::TakeParts() {
  quickSlotUse = std::make_shared<HeroQuickSlots>(*this);
  revenge = std::make_shared<Revenge>(*this);
  AnyFieldHero::TakeParts();
  navigationFX = Object().Find("NavigationFX/FX_CH_GuideMarkBlue");
}

void WorldMap_PC_Controller::OnStart() {
  AnyFieldHero::OnStart();
  Display_NavigationFX(false);
}

void WorldMap_PC_Controller::Initialize(const CSPACKET_HEROINFO& heroInfo, Ref<UI_WorldMapNickName> plate) {
  AnyFieldHero::Initialize(heroInfo, plate);
  if (isLocalPlayer && UserInfo::instance().revival) ShowDeadGuid();
}

// Enables the search for targets, which only the player's own hero needs.
void WorldMap_PC_Controller::InitializeAreas() {
  for (const auto& area : Object().GetAllBelow<WorldMap_UnitweaponArea>(true)) {
    area->Object().SetActive(isLocalPlayer);
    if (isLocalPlayer) area->Initialize(pkMode, true);
  }
  // Without the settings, the area keeps the radius it already has.
  if (isLocalPlayer && targetDetectArea && GameOption::instance)
    targetDetectArea->SetTriggerRadius(static_cast<float>(GameOption::instance->autobattle_range));
}

void WorldMap_PC_Controller::TakeControl() {
  quickSlotUse->ReadSettings();
  InitializeAreas();
  if (hunting) hunting->Initialize(*this, navController);
  // Everything below concerns the player's HUD, zone checks and buttons, which other heroes must
  // not change.
  if (!isLocalPlayer) return;
  SetAutoQuickSlot();
  StartRoutine(UpdatePKZone());
  UI_ButtonIcons::SetButtonIcon(E_BUTTONS::CHARGE, unitData->chargetAttackID);
  if (UI_Buttons::instance) UI_Buttons::instance->SetVehicleLock();
  if (UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->ChangePKMode(pkMode);
  UI_ButtonIcons::SetPKModeIcon(pkMode);
  UI_ButtonIcons::SetTargetModeIcon(false);
  // Has to come before the saved choice is applied below, or it would switch that choice off
  // again.
  SetPlayerKillModeEnable(false);
  // the player may have chosen this in a town
  if (GameOption::instance && GameOption::instance->isPKTargetMode) ShowPKTargetMode();
  RegisterBtnEvent();
}

void WorldMap_PC_Controller::OnFrame() {
  if (!pcState) return;
  if (isLocalPlayer) {
    UpdatePicking();
    if (UI_Gadget_ActionButton::instance) UI_Gadget_ActionButton::instance->UpdateGadgetAction();
  }
  // Queued states and the attack cooldown come before the warp check, so both go on during a warp.
  ApplyQueuedState();
  attack_cool_time = std::max(attack_cool_time - Time().delta, 0.0f);
  if (isWarp) return;

  // The battle state ends once more than 3 seconds have passed since battleStateTime. During a
  // warp this check is skipped.
  if (IsBattleState && Time().time - battleStateTime > BATTLE_STATE_END_TIME) SetBattleState(false);
  hunting->Update();
  if (isLocalPlayer && pcState->CanMove()) FollowInput();
  sendMoveTime += Time().delta;
  if (ui_nickName && isCharge) Object().Send("Charging", Time().time);
}

void WorldMap_PC_Controller::FollowInput() {
  using enum E_PC_State;
  // Saved before MoveInput can move the hero, so that prePos holds the position before this
  // frame's walk.
  prePos = Object().Position();
  if (underWay.HasLapsed()) AttackReset();
  // If CheckSendPacket returns true, MoveInput isn't called, and the frame counts as one without
  // input.
  userInput = !CheckSendPacket() && MoveInput(unitData->moveSpeed, unitData->rotationSpeed);
  if (!userInput) {
    // Without input, a planned route keeps the hero walking. Otherwise he becomes idle, unless he
    // is using a gadget or riding, since IDLE would cut those states short.
    if (IsNavigation()) {
      pcState->ChangeState(MOVE);
    } else if (GetState() != ACTIVATE_GADGET && GetState() != VEHICLE_MOVE) {
      pcState->ChangeState(IDLE);
    }
    return;
  }
  // The player's own steps end the route, but `true` keeps AUTO switched on. The status records
  // whether he interrupted AUTO or simply walked.
  Navigation_Stop(IsAuto() ? eSTATUSPLAYER_AUTOPILOT::PALYERMANUAL_MOVE : eSTATUSPLAYER_AUTOPILOT::NONE,
                  true);
  pcState->ChangeState(MOVE);
  hunting->Reset(false);

  const auto before = static_cast<float>(animator->Get(hashData->paramSpeed));
  // Blending over time makes the gait change gradually: towards 1 while the button is pressed and
  // back towards 0 after its release. GetSpeed adjusts only a pressed, nonzero gait.
  const float gait = Blend(before, isBtnPress ? 1.0f : 0.0f, Time().delta);
  animator->Set(hashData->paramSpeed, isBtnPress && gait != 0 ? GetSpeed(gait) : gait);
}
