/*
 * Controls the joystick's visibility and the loading cover, whose picture is drawn at random from
 * a fixed set. The first picture is loaded at the start and the next one when the cover is hidden,
 * so it is ready before the cover appears again.
 */
#include "hud/ui_joystick.h"

#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/animation/tween.h"
#include "engine/base/game_time.h"
#include "engine/drawing/texture.h"
#include "engine/scene/assets.h"
#include "engine/widgets/joystick.h"
#include "engine/widgets/picture.h"
#include "hud/hud_widgets.h"
#include "ui/hub/open_windows.h"

COMPONENT(UI_Joystick);

namespace {

std::string AnyLoadingPicture() {
  // The numbers have gaps, so the random value is an index into this list: index 4 gives picture
  // 12. The paths pad to two digits, so 1 becomes "01".
  constexpr std::array numbers{1, 2, 4, 6, 12, 13, 14, 15};
  const int number = numbers[Random(0, static_cast<int>(numbers.size()))];
  if (IsKwEdition()) return fmt::format("notbundle/localize/kw_loading_bg_{0:02}", number);
  return fmt::format("ui/localize/{0}Etc/{0}_loading_bg_{1:02}",
                     GameOption::GetNationCode(e_Game_language::CHINA), number);
}

} // namespace

void UI_Joystick::Describe(Kind<UI_Joystick>& kind) {
  kind.Widget("_VAVeriviza/VAREdodiz", &UI_Joystick::joystick);
  kind.Member("obj_joystick_bg", &UI_Joystick::obj_joystick_bg);
  kind.Member("bgCanvas", &UI_Joystick::bgCanvas);
  kind.Operation("EventStartDirection", &UI_Joystick::EventStartDirection); // no layout calls this
}

void UI_Joystick::OnStart() {
  if (obj_joystick_bg) DisableBackKeyWhile(*obj_joystick_bg);
  SetLoadingImage();
  // Drops whatever offset, rotation or scale the object had relative to its parent.
  Object().SetLocalPosition(Vec3(0));
  Object().SetLocalRotation(noRotation);
  Object().SetLocalScale(Vec3(1));
}

void UI_Joystick::ResetJostickPosition() {
  // The widget may be missing from the layout, so it is tested before use.
  if (joystick) joystick->Reset();
}

void UI_Joystick::EventStartDirection() {
  if (joystick) joystick->Object().Get<AlphaTween>()->Restart();
}

void UI_Joystick::SetVisible(bool visible) {
  Object().SetActive(visible);
}

void UI_Joystick::SetVisible_BG(bool visible) {
  SetShown(obj_joystick_bg, visible);
  if (!visible) SetLoadingImage(); // choose another loading picture for the next time
}

void UI_Joystick::SetLoadingImage() {
  if (bgCanvas) bgCanvas->texture = LoadAssetAs<Texture>(AnyLoadingPicture());
}
