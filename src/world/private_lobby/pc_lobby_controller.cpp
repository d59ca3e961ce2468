/*
 * Moves a lobby hero each frame. MoveInput asks GetDirection for a direction on the ground, then
 * steps and turns the hero, but leaves him to the NavController while an automatic walk runs.
 * Navgation_Add begins such a walk with its effect and panel, and Navigation_Stop or the joystick
 * ends it. When neither keys nor stick are used, GetDirection calls RetureAutoPilot, which may
 * continue an interrupted walk after a delay. The other components and the effects are looked up
 * in OnCreate and OnStart, so those must run before the first frame.
 */
#include "world/private_lobby/pc_lobby_controller.h"

#include "combat/cameras/stick_direction.h"
#include "core/global_util.h"
#include "core/settings/present_region.h"
#include "core/sound/footstep.h"
#include "engine/animation/animator.h"
#include "engine/drawing/visual.h"
#include "engine/host/input.h"
#include "engine/physics/mover.h"
#include "engine/physics/physics.h"
#include "engine/widgets/joystick.h"
#include "hud/ui_joystick.h"
#include "player/account/user_info.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "world/hunting/ui_auto_hunting.h"
#include "world/town/world_map_lobby.h"
#include "world/travel/nav_controller.h"
#include "world/travel/quest_guide.h"

COMPONENT(PC_LobbyController);

namespace {

constexpr float bodyRadius = 0.2f;

// Does nothing outside a public town, so callers needn't check the scene.
void ShowTownWalls(bool visible) {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (IsPublicTown(scene) && WorldMapLobby::instance) WorldMapLobby::instance->Visible_CollisionWall(visible);
}

Vec2 AsTheCameraSees(Vec2 direction) {
  return GlobalUtil::GetUseFreeCamera() ? PC_LobbyController::GetInputDirection_ActionCamera(direction)
                                        : direction;
}

} // namespace

void PC_LobbyController::Describe(Kind<PC_LobbyController>& kind) {
  kind.Member("moveSpeed", &PC_LobbyController::moveSpeed);
  kind.Member("rotationSpeed", &PC_LobbyController::rotationSpeed);
  kind.Member("fAFKTime", &PC_LobbyController::fAFKTime);
  kind.Operation("AniEvent_PlayFootStepSound", &PC_LobbyController::AniEvent_PlayFootStepSound);
}

void PC_LobbyController::OnCreate() {
  animator = Object().Get<Animator>();
  controller = Object().Get<Mover>();
  navController = Object().Get<NavController>();
}

void PC_LobbyController::OnStart() {
  FindJoystick();
  const auto bones = Object().Find("root_bone");
  if (const auto model = bones ? bones->Get<Model>() : nullptr) model->SetEnabled(false);
  navigationFX = Object().Find("NavigationFX/FX_CH_GuideMarkBlue");
  changeEquipFX = Object().Find("ChangeEquipFX/FX_CH_PowerUp");
  Display_NavigationFX(false);
  Display_ChangeEquipFX(false);
  if (controller) controller->radius = bodyRadius;
}

void PC_LobbyController::FindJoystick() {
  if (UI_Joystick::instance) moveStick = UI_Joystick::instance->GetJoystick();
}

Vec2 PC_LobbyController::GetDirection() {
  // An open window hides all input. An automatic walk goes on behind it, and an interrupted one
  // doesn't resume until the window closes.
  if (IsWindowOpen()) return Vec2(0);
  // The joystick's widget may not exist yet in OnStart, so this looks again until it is found.
  if (!moveStick) FindJoystick();
  // Keys win over the stick and return before the code that ends an automatic walk. MoveInput
  // ignores them while such a walk runs.
  if (const Vec2 keys = KeyAxes(); keys != Vec2(0)) return AsTheCameraSees(keys);

  const Vec2 stick = moveStick ? moveStick->Direction() : Vec2(0);
  if (stick == Vec2(0)) {
    RetureAutoPilot();
    return Vec2(0);
  }
  // Only the direction of the stick counts, not how far it is pushed: (0.3, 0.4) becomes (0.6,
  // 0.8). Zero was ruled out above, because it can't be normalized.
  if (!IsNavigation()) return AsTheCameraSees(glm::normalize(stick));
  // This frame only ends the automatic walk. The zero returned below means that the hero takes no
  // step of his own yet.
  navController->NavStop(eSTATUSPLAYER_AUTOPILOT::PALYERMANUAL_MOVE);
  Display_NavigationFX(false);
  return Vec2(0);
}

Vec2 PC_LobbyController::GetInputDirection_ActionCamera(Vec2 direction) {
  return TurnedWithActionCamera(direction);
}

void PC_LobbyController::MoveInput() {
  const Vec2 direction = GetDirection();
  // The walking animation also covers automatic walks, in which this class doesn't move the hero.
  animator->Set("Move", IsNavigation() || direction != Vec2(0));
  if (IsNavigation() || direction == Vec2(0)) return;
  Move(direction);
  TurnTowards(direction);
}

void PC_LobbyController::Move(Vec2 direct) {
  // Zero is passed on as it is, because normalizing would divide by its length. Otherwise the
  // length is always moveSpeed: (3, 4) at 2.5 gives (1.5, 2) metres a second.
  const Vec2 way = direct == Vec2(0) ? direct : glm::normalize(direct) * moveSpeed;
  controller->Move((Vec3(way.x, 0, way.y) + gravity) * Time().delta);
  fTimer = 0;
}

void PC_LobbyController::TurnTowards(Vec2 direction) {
  Object().SetRotation(Blend(Object().Rotation(), LookDirection(direction), rotationSpeed * Time().delta));
}

void PC_LobbyController::Navgation_Add(const PointInfo& nextPoint) {
  if (!navController) return;
  navController->SetMoveSpeed(moveSpeed);
  // Releasing comes before adding, so that it can't affect the new point.
  navController->NavRelease();
  navController->AddPoint(nextPoint);
  Object().LookAt(nextPoint.position);
  Display_NavigationFX(true);
  // Must follow LookAt, since the effect copies the hero's new rotation.
  if (navigationFX) navigationFX->SetRotation(Object().Rotation());
  if (const auto panel = UI_AutoHunting::instance) {
    panel->Display(true, UI_AutoHunting::eUIAutoHunting::REMAINDISTANCE, navController, nextPoint.quest_id,
                   nextPoint._dest_sub_type, nextPoint.goOverHunting);
  }
  ShowTownWalls(false);
}

void PC_LobbyController::NavPlayer_Speed(float speed) {
  if (navController) navController->SetMoveSpeed(speed);
}

bool PC_LobbyController::Navigation_Stop(eSTATUSPLAYER_AUTOPILOT status) {
  if (!navController) return false;
  Display_NavigationFX(false);
  // Only a stop with NONE gives up the followed quest. This happens even if the hero isn't
  // walking, because the test for that comes later.
  if (status == eSTATUSPLAYER_AUTOPILOT::NONE && QuestGuide::instance) QuestGuide::instance->UnmarkFollowed();
  if (!navController->isMoving) return false;
  navController->NavStop(status);
  ShowTownWalls(true);
  return true;
}

bool PC_LobbyController::IsNavigation() const {
  return navController && navController->isMoving;
}

// Runs in each frame without input, so the request must be reset once the routine has started.
// Otherwise every frame of the delay would start another one.
void PC_LobbyController::RetureAutoPilot() {
  if (!navController || navController->isMoving || !navController->IsReturnAutoPilot()) return;
  if (!UserInfo::instance().IsAutoPilot() || !QuestGuide::instance) return;
  StartRoutine(Call_Navigation_Auto());
  navController->ResetReturnAutoPilot();
}

Routine PC_LobbyController::Call_Navigation_Auto() {
  co_await Seconds(navController->GetDelayTime_AutoPilot());
  // The guide is looked up again because it may have gone during the delay. The quest is also read
  // only now, so a change in the meantime counts.
  if (const auto guide = QuestGuide::instance)
    guide->Call_PathFind_Auto(UserInfo::instance().GetCurrentQuestID());
}

void PC_LobbyController::Display_NavigationFX(bool bVisible) {
  if (navigationFX) navigationFX->SetActive(bVisible);
}

void PC_LobbyController::Display_ChangeEquipFX(bool bVisible) {
  if (changeEquipFX) changeEquipFX->SetActive(bVisible);
}

void PC_LobbyController::AniEvent_PlayFootStepSound() {
  // Outside all areas there is no row to take a sound from, so the step is silent.
  if (const auto* area = AreaUnderfoot()) PlayStepSound(area->stepSound[Random(0, 3)]);
}

const TableDataFieldArea* PC_LobbyController::AreaUnderfoot() const {
  const Vec3 place = Object().Position();
  return TableManager::instance->GetFieldAreaInfo(PresentRegion(), place.x, place.y, place.z);
}

void PC_LobbyController::PlayStepSound(const std::string& name) {
  PlayFootstep(name);
}
