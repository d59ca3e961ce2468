#include "combat/cameras/camera_manager.h"

#include <algorithm>

#include "combat/team/character_manager.h"
#include "core/global_util.h"
#include "core/settings/game_option.h"
#include "engine/base/unicode.h"
#include "engine/scene/scene.h"
#include "features/tutorial/cut_scene_manager.h"
#include "hud/stage/ui_black_screen.h"
#include "world/field/world_map_field_manager.h"

COMPONENT(CameraManager);

void CameraManager::Describe(Kind<CameraManager>& kind) {
  kind.Extends<HeroCamera>();
  kind.Member("defaultZoomPower", &CameraManager::defaultZoomPower);
  kind.Member("distanceBetweenCamAndStartPos", &CameraManager::distanceBetweenCamAndStartPos);
}

void CameraManager::OnCreate() {
  instance = *this;
  if (GameOption::instance) GameOption::instance->AdjustCameraMaxFov();
  TakeZoomBounds();
  const auto starts = FindObjectsWithTag("StartPoint");
  if (!starts.empty()) Object().SetPosition(starts.front()->Position() + distanceBetweenCamAndStartPos);
  if (GlobalUtil::GetCheckWorldmap()) PrepareCriticalMove();
}

void CameraManager::OnEnable() {
  if (avatarT) Object().SetPosition(avatarT->Position() + startPoint);
}

void CameraManager::OnStart() {
  if (CharacterManager::instance) avatarT = CharacterManager::instance->GetCurrentCharacter();
  startPoint = distanceBetweenCamAndStartPos;
  if (WorldMap_FieldManager::instance) {
    startPoint = usualOffset;
  } else if (LowerCase(ActiveScene()) == "pve") {
    startPoint = {0, 3.5f, -4};
    _joystick = FindJoystick();
  } else {
    LookAtAvatarT();
    AllowZoom(_maxFOV);
    IsSingle = true;
  }
  UI_BlackScreen::SetEnabled(false);
  SetHDR(StoredHDR());
}

void CameraManager::SetCameraTarget(const Ref<SceneObject>& target) {
  avatarT = target;
  if (!WorldMap_FieldManager::instance || !target) return;
  Object().SetPosition(target->Position() + startPoint);
  LookAtHero();
  AllowZoom(StoredFov());
  IsSingle = true;
}

void CameraManager::Swap(const Ref<SceneObject>& character) {
  avatarT = character;
  if (CutSceneManager::instance) CutSceneManager::instance->SetTriggerObject(character);
}

void CameraManager::LookAtAvatarT() {
  if (!avatarT && CharacterManager::instance) avatarT = CharacterManager::instance->GetCurrentCharacter();
  LookAtHero();
}

void CameraManager::OnFrame() {
  if (!avatarT) return;
  const Vec3 goal =
      avatarT->Position() + startPoint + Object().Forward() * defaultZoomPower + GetChatMovePos();
  if (IsSingle) EaseZoom();
  Follow(goal);
  if (IsSingle) AimAnew();
}

void CameraManager::HighlightZoom(bool zoomIn) {
  if (!IsSingle) return ZoomOnHighlight(zoomIn);
  if (zoomIn) _timeSpeed = 5;
  vtarget = zoomIn ? 30 : _baseFOV;
}
