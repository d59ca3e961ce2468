/*
 * Runs three small HUD buttons. The camera button keeps its mode in a static member, so its
 * instances share one view; a mode that is unset at the start is derived from the camera distance,
 * and a click moves it one step on. The effects button overrides the effect option while it is
 * open: Open reads the option, OnFrame and clicks keep the two in step, and Close restores the
 * stored choice. The side menu turns clicks into page openings and log entries.
 */
#include "hud/small_buttons.h"

#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "engine/drawing/camera.h"
#include "engine/host/store.h"
#include "engine/widgets/button.h"
#include "engine/widgets/sprite.h"
#include "ui/hub/page.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_BtnCamera);
COMPONENT(UI_BtnFxShortcut);
COMPONENT(UI_SideMenu);

namespace {

// Bounds the icon numbers and is the modulus for clicks, so the views must have the enum values 0,
// 1 and 2.
constexpr int cameraViews = 3;

} // namespace

void UI_BtnCamera::Describe(Kind<UI_BtnCamera>& kind) {
  kind.Widget("Background", &UI_BtnCamera::spriteCamera);
  kind.Operation("OnClick_ChangeMode", &UI_BtnCamera::OnClick_ChangeMode);
}

void UI_BtnCamera::OnStart() {
  // The static mode outlives a button. A button that starts later keeps the view that is already
  // set and only draws its icon.
  if (currMainCameraModeType == MainCameraModeType::NOT_SETTED) BeginView();
  SetBtnIcon(currMainCameraModeType);
}

// Keeps the distance that the player has chosen, and selects the view that suits it. A near camera that looks
// down steeply would show only ground.
void UI_BtnCamera::BeginView() {
  using enum MainCameraModeType;
  if (!GameOption::instance) return;
  GameOption& options = *GameOption::instance;
  const bool isNew = !Store().Has(NameOf(E_OptionKeyName::CAMERADIS));
  const float fov = options.GetCameraFOV(), distance = isNew ? 100 : options.GetChangeCameraDis(fov);
  // Both limits are exclusive: exactly 75 gives QUARTER_VIEW and exactly 40 gives BACK_VIEW. The
  // 100 used without a stored distance gives TOP_VIEW.
  currMainCameraModeType = distance > 75 ? TOP_VIEW : distance > 40 ? QUARTER_VIEW : BACK_VIEW;
  const auto camera = MainCameraManager::instance;
  if (!camera) return;
  camera->SetCameraMode(currMainCameraModeType, options.camera_angle_y);
  options.camera_angle_x = camera->GoalPitch(); // for the start of the next scenes
  // Without a stored distance there is no choice to keep, so the field of view is neither written
  // back nor passed to the camera.
  if (isNew) return;
  options.SetCameraFOV(fov);
  camera->SetCameraView(fov);
}

void UI_BtnCamera::SetMainCameraModeType(MainCameraModeType type) {
  currMainCameraModeType = type;
  if (MainCameraManager::instance) MainCameraManager::instance->SetCameraMode(type);
}

void UI_BtnCamera::SetBtnIcon(MainCameraModeType type) {
  const int view = static_cast<int>(type);
  if (view < 0 || view >= cameraViews) return;
  CommonMethod::SetSprite(spriteCamera, fmt::format("UI/prefab/Lobby_icon/icon_camera_{:02}", view + 1));
}

void UI_BtnCamera::OnClick_ChangeMode() {
  // Wraps round: from view 2, (2 + 1) % 3 leads back to view 0.
  SetMainCameraModeType(MainCameraModeType{(static_cast<int>(currMainCameraModeType) + 1) % cameraViews});
  SetBtnIcon(currMainCameraModeType);
}

void UI_BtnFxShortcut::Describe(Kind<UI_BtnFxShortcut>& kind) {
  kind.Widget("Background", &UI_BtnFxShortcut::sprite);
  kind.Operation("OnFxShortcutButton", &UI_BtnFxShortcut::OnFxShortcutButton);
}

// Reacts if the option is changed elsewhere. If this button shows only the player's own effects, it restores
// that. Otherwise it adopts the change.
void UI_BtnFxShortcut::OnFrame() {
  const bool isLocal = GameOption::instance->effectDrawType == EffectDrawType::LOCAL;
  // If isLocalEffect is true, this passes false and writes LOCAL into the option again. If it is
  // false, this passes true and takes LOCAL over from the option.
  if (opened && isLocal != isLocalEffect) SetEffectDrawType(!isLocalEffect);
}

void UI_BtnFxShortcut::Open() {
  if (!std::exchange(opened, true)) SetEffectDrawType(true);
  Object().SetActive(true);
}

void UI_BtnFxShortcut::Close() {
  if (!std::exchange(opened, false)) return;
  GameOption::instance->RestoreEffectDrawType();
  Object().SetActive(false);
}

void UI_BtnFxShortcut::OnFxShortcutButton() {
  isLocalEffect = !isLocalEffect;
  // Passing false keeps the value just toggled; true would overwrite it with the option's.
  SetEffectDrawType(false);
}

void UI_BtnFxShortcut::SetEffectDrawType(bool fromGameOption) {
  GameOption& options = *GameOption::instance;
  if (fromGameOption) isLocalEffect = options.effectDrawType == EffectDrawType::LOCAL;
  if (isLocalEffect) {
    options.effectDrawType = EffectDrawType::LOCAL; // not saved, so that the player's choice can be restored
  } else {
    options.RestoreEffectDrawType();
    // The stored choice can itself be LOCAL. ALL then takes its place, since otherwise the click
    // would change nothing and OnFrame would switch the button back.
    if (options.effectDrawType == EffectDrawType::LOCAL) options.effectDrawType = EffectDrawType::ALL;
  }
  CommonMethod::SetSprite(sprite, isLocalEffect ? "UI/prefab/Lobby_icon_01/lobby_icon_fxon"
                                                : "UI/prefab/Lobby_icon_01/lobby_icon_fxoff");
}

void UI_SideMenu::Describe(Kind<UI_SideMenu>& kind) {
  kind.Member("btnItemManagent", &UI_SideMenu::btnItemManagent);
  kind.Member("btnSkillManagent", &UI_SideMenu::btnSkillManagent);
  kind.Operation("OnClickItemManagement", &UI_SideMenu::OnClickItemManagement);
  kind.Operation("OnClickSkillManagement", &UI_SideMenu::OnClickSkillManagement);
  kind.Operation("OnClickChar1", &UI_SideMenu::OnClickChar1);
  kind.Operation("OnClickChar2", &UI_SideMenu::OnClickChar2);
  kind.Operation("OnClickChar3", &UI_SideMenu::OnClickChar3);
}

void UI_SideMenu::ShowBtnItemManagent(bool isShow) {
  SetShown(btnItemManagent, isShow);
}

void UI_SideMenu::ShowBtnSkillManagent(bool isShow) {
  SetShown(btnSkillManagent, isShow);
}

void UI_SideMenu::OnClickItemManagement() {
  Open(Page::Bag);
}

void UI_SideMenu::OnClickSkillManagement() {
  Open(Page::Skills);
}

void UI_SideMenu::OnClickChar1() {
  LogMgr::Log(LogEnum::Default, "Click 1");
}

void UI_SideMenu::OnClickChar2() {
  LogMgr::Log(LogEnum::Default, "Click 2");
}

void UI_SideMenu::OnClickChar3() {
  LogMgr::Log(LogEnum::Default, "Click 3");
}
