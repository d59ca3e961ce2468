#include "world/hero/world_map_pc_controller.h"

#include "combat/cameras/hero_camera.h"
#include "combat/heroes/demon_form.h"
#include "combat/units/hash_data.h"
#include "combat/units/hit_colliders.h"
#include "combat/units/unit_target.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/queues.h"
#include "core/settings/game_option.h"
#include "engine/animation/animator.h"
#include "engine/drawing/visual.h"
#include "engine/physics/agent.h"
#include "engine/physics/mover.h"
#include "engine/widgets/joystick.h"
#include "hud/ui_button_icons.h"
#include "hud/ui_buttons.h"
#include "player/account/user_info.h"
#include "protocol/field/field_objects.h"
#include "ui/widgets/ui_utility.h"
#include "world/buffs/world_map_buff_state.h"
#include "world/field/world_map_field_manager.h"
#include "world/hero/fighting/hero_quick_slots.h"
#include "world/hero/fighting/revenge.h"
#include "world/hero/world_map_unit_detect_area.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/skills/world_map_unit_data.h"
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
  hunting = std::make_shared<WorldMap_PC_AutoHunting>();
}

void WorldMap_PC_Controller::TakeParts() {
  quickSlotUse = std::make_shared<HeroQuickSlots>(*this);
  revenge = std::make_shared<Revenge>(*this);
  PlayerUnitController2::OnCreate();
  SceneObject& hero = Object();
  navMeshAgent = nav;
  navController = hero.Get<NavController>();
  buffState = hero.GetOrAdd<WorldMap_BuffState>();
  for (const auto& area : hero.GetAllBelow<WorldMap_UnitweaponArea>(true)) {
    if (!area.As<WorldMap_UnitDetectArea>()) weaponArea = area;
  }

  damageUITransform = targetMark;
  SetShown(damageUITransform, false);
  nickNameUITransform = hero.Find("NickNameUIPosition");
  arrowStartPos = hero.Find("EffectPos/AttackArrow");
  navigationFX = hero.Find("NavigationFX/FX_CH_GuideMarkBlue");
  changeEquipFX = hero.Find("ChangeEquipFX/FX_CH_PowerUp");
  glow.FindGlowPlaces(hero, "SkillEffectParent");
  if (const auto hips = hero.Find("root_bone/Bip001")) {
    // the player's own hero has it already, because he was first set up like another player's hero
    beadPos = hips->Find("BeadPos");
    if (!beadPos) beadPos = NewObject("BeadPos", hips);
    beadPos->SetLocalPosition({0, 0, 0.2f});
  }

  if (const auto form = hero.Find("Demonform"); form && !demonformSc) demonformSc = form->Get<DemonForm>();
  if (demonformSc) demonformSc->InitDemonFormEffect();
  if (unitData) unitData->demonformGauge_amount = 0;
}

void WorldMap_PC_Controller::OnStart() {
  UnitController::OnStart();
  const auto bones = Object().Find("root_bone");
  if (const auto model = bones ? bones->Get<Model>() : nullptr) model->SetEnabled(false);
  Display_NavigationFX(false);
  Display_ChangeEquipFX(false);
}

WorldMap_UnitData& WorldMap_PC_Controller::WorldData() const {
  return *unitData.As<WorldMap_UnitData>();
}

void WorldMap_PC_Controller::Initialize(const CSPACKET_HEROINFO& heroInfo, Ref<UI_WorldMapNickName> plate) {
  if (!unitData) return LogMgr::LogWarning(LogEnum::Default, "unitData == null");
  TakeRecord(heroInfo);
  if (!pcState) pcState = Object().Get<Worldmap_PC_State>();
  pcState->Initialize();
  navMeshAgent->SetEnabled(false);
  buffState->Initialize(isLocalPlayer);
  quickSlotUse->ReadSettings();
  InitializeAreas();
  Dress(heroInfo);
  if (hunting) hunting->Initialize(*this, navController);
  TakePlate(heroInfo, plate);
  RefreshPKState(); // the hero's guild may be hostile
  if (isLocalPlayer) TakeControl();
  ShowDungeonHP(true);

  IsDie = heroInfo.hp == 0;
  pcState->ChangeStateForce(IsDie ? E_PC_State::DIE : E_PC_State::IDLE, true);
  if (isLocalPlayer && UserInfo::instance().revival) ShowDeadGuid();
  SetEnchantEff(heroInfo.EnchantEffectLevel, heroInfo.ArmorEnchantEffectLevel);
  if (heroInfo.vehicleOn == 1) {
    SetVehicle(true);
    if (isLocalPlayer) UserInfo::instance().isRide = false; // the server lets the hero ride already
  }
  SetPKTime(static_cast<std::int32_t>(heroInfo.pkTime));
}

void WorldMap_PC_Controller::TakeRecord(const CSPACKET_HEROINFO& heroInfo) {
  objectID = heroInfo.object_id;
  nickName = heroInfo.nickName;
  level = heroInfo.level;
  guildName = heroInfo.guild_name;
  guildID = heroInfo.guildID;
  pkMode = heroInfo.pkMode;
  pkState = heroInfo.pkState;
  vehicleID = static_cast<std::int32_t>(heroInfo.vehicleID);
  playerGroup = E_Player_Group::NONE;
  IsBattleState = false;
  const auto field = WorldMap_FieldManager::instance;
  isLocalPlayer = field && field->CheckLocalPlayer(objectID);
  if (isLocalPlayer) Object().layer = LayerNamed("LocalPlayer");

  unitData->Initialize(static_cast<std::int32_t>(heroInfo.character), heroInfo.moveSpeed,
                       heroInfo.attackSpeed, heroInfo.selectSkills, isLocalPlayer);
  unitData->InitializeHP(static_cast<int>(heroInfo.hp), static_cast<int>(heroInfo.maxHp));
  unitData->targetTag = E_TagDefine::ENEMY;
  SetJobStep(heroInfo.jobStep);
}

// Enables the search for targets, which only the player's own hero needs.
void WorldMap_PC_Controller::InitializeAreas() {
  for (const auto& area : Object().GetAllBelow<WorldMap_UnitweaponArea>(true)) {
    area->Object().SetActive(isLocalPlayer);
    if (isLocalPlayer) area->Initialize(pkMode, true);
  }
  if (isLocalPlayer && targetDetectArea && GameOption::instance)
    targetDetectArea->SetTriggerRadius(static_cast<float>(GameOption::instance->autobattle_range));
}

void WorldMap_PC_Controller::TakeControl() {
  SetAutoQuickSlot();
  StartRoutine(UpdatePKZone());
  UI_ButtonIcons::SetButtonIcon(E_BUTTONS::CHARGE, unitData->chargetAttackID);
  if (UI_Buttons::instance) UI_Buttons::instance->SetVehicleLock();
  if (UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->ChangePKMode(pkMode);
  UI_ButtonIcons::SetPKModeIcon(pkMode);
  UI_ButtonIcons::SetTargetModeIcon(false);
  SetPlayerKillModeEnable(false);
  // the player may have chosen this in a town
  if (GameOption::instance && GameOption::instance->isPKTargetMode) ShowPKTargetMode();
  RegisterBtnEvent();
}

void WorldMap_PC_Controller::Deactivate() {
  if (ui_nickName && nickCom) {
    nickCom->SetVisible(false);
  } else {
    LogMgr::LogWarning(LogEnum::Default, "NickName Is Null");
  }
  ForgetPlayer();
}

void WorldMap_PC_Controller::ResetUnit() {
  constexpr Vec3 offTheMap{-1000, 0, -1000};
  ObjectHitForce();
  ClearPacketQueue();
  ClearHitQueues();
  ForgetPlayer();
  DropVehicle(); // or the figure's next player would have this mount
  isCounterGuard = false;
  ChangeStateForceIdle();
  if (!isLocalPlayer) objectID = 0;
  controller->SetEnabled(false);
  Object().SetPosition(offTheMap);
}

void WorldMap_PC_Controller::ForgetPlayer() {
  ui_nickName = {};
  nickCom = {};
  unitData->Clear();
  buffState->AllBuffClear();
  RemoveSpeechBubble();

  const auto field = WorldMap_FieldManager::instance;
  const bool isMarked = !isLocalPlayer && Object().Find("SkillEffectParent/ButtEffect/FX_Marker001");
  if (const auto player = field && isMarked ? field->GetLocalPlayerController() : nullptr)
    player->ClearPickingTarget();
}

void WorldMap_PC_Controller::OnFrame() {
  if (!pcState) return;
  if (isLocalPlayer) {
    UpdatePicking();
    if (UI_Gadget_ActionButton::instance) UI_Gadget_ActionButton::instance->UpdateGadgetAction();
  }
  ApplyQueuedState();
  attack_cool_time = std::max(attack_cool_time - Time().delta, 0.0f);
  if (isWarp) return;

  if (IsBattleState && Time().time - battleStateTime > BATTLE_STATE_END_TIME) SetBattleState(false);
  hunting->Update();
  if (isLocalPlayer && pcState->CanMove()) FollowInput();
  sendMoveTime += Time().delta;
  if (ui_nickName && isCharge) Object().Send("Charging", Time().time);
}

// Places the name plate after the camera has moved, or the plate would tremble.
void WorldMap_PC_Controller::OnLateFrame() {
  if (ui_nickName && !isWarp) PlaceNickName();
}

void WorldMap_PC_Controller::ApplyQueuedState() {
  if (que_State.empty()) return;
  const bool isFree = IsIdleOrMoveState();
  if (!isFree && que_State.front().nextState != GetState()) return;
  const WorldMap_PlayerState record = TakeOldest(que_State);
  if (isFree) {
    pcState->ChangeState(record);
  } else {
    pcState->UpdatePlayerState(record);
  }
}

void WorldMap_PC_Controller::FollowInput() {
  using enum E_PC_State;
  prePos = Object().Position();
  if (underWay.HasLapsed()) AttackReset();
  userInput = !CheckSendPacket() && MoveInput(unitData->moveSpeed, unitData->rotationSpeed);
  if (!userInput) {
    if (IsNavigation()) {
      pcState->ChangeState(MOVE);
    } else if (GetState() != ACTIVATE_GADGET && GetState() != VEHICLE_MOVE) {
      pcState->ChangeState(IDLE);
    }
    return;
  }
  Navigation_Stop(IsAuto() ? eSTATUSPLAYER_AUTOPILOT::PALYERMANUAL_MOVE : eSTATUSPLAYER_AUTOPILOT::NONE,
                  true);
  pcState->ChangeState(MOVE);
  hunting->Reset(false);

  const auto before = static_cast<float>(animator->Get(hashData->paramSpeed));
  const float gait = Blend(before, isBtnPress ? 1.0f : 0.0f, Time().delta);
  animator->Set(hashData->paramSpeed, isBtnPress && gait != 0 ? GetSpeed(gait) : gait);
}

void WorldMap_PC_Controller::SetPKTime(std::int32_t time) {
  pkTime = time;
  RefreshPKTime();
}

void WorldMap_PC_Controller::ChangeAbility(const CSPACKET_OBJ_ABILITY& ability) {
  WorldData().SetAbility(ability);
  if (navController && (IsNavigation() || UserInfo::instance().isRide))
    navController->ChangeMoveSpeed(ability.moveSpeed);
}

void WorldMap_PC_Controller::SetBattleState(bool on) {
  IsBattleState = on;
  battleStateTime = Time().time;
}

void WorldMap_PC_Controller::ChangeStateForceIdle() {
  if (pcState) pcState->ChangeStateForce(E_PC_State::IDLE, true);
}

void WorldMap_PC_Controller::ResetCharge() {
  isCharge = IsBTypeAttack = false;
  underWay.EndOf(AttackUnderWay::Kind::Charge);
  btnPressStartTime = btnPressEndTime = Time().time;
}

void WorldMap_PC_Controller::CancelCharge() {
  ResetCharge();
  Object().Send("StopCharging");
}
