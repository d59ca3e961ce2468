/*
 * Folds the shortcut menu away and back by playing two position tweens, one for the menu and one
 * for the button. Creation, clicks and SetMenuState all go through Fold, which stores the state in
 * the static isHide, so a newly created button takes up the state that the last one left.
 */
#include "features/shortcuts/ui_shortcut_mmo_hide_button.h"

#include "core/global_util.h"
#include "core/settings/edition.h"
#include "engine/animation/tween.h"
#include "engine/widgets/widget.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "player/reset_on_sign_in.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_Shortcut_MMO_HideButton);

namespace {

using HideButton = UI_Shortcut_MMO_HideButton;

constexpr float foldedX = 260, foldedXInGuildLobby = 430;

const ResetOnSignIn unfold([] { HideButton::isHide = false; });

} // namespace

void UI_Shortcut_MMO_HideButton::Describe(Kind<HideButton>& kind) {
  kind.Member("targetMenuTweenPosition", &HideButton::targetMenuTweenPosition);
  kind.Member("menuHideButtonTweenPosition", &HideButton::menuHideButtonTweenPosition);
  kind.Widget("Arrow", &HideButton::buttonObj);
  kind.Widget("spt_dirty", &HideButton::redDotObj);
  kind.Operation("OnClick", &HideButton::OnClick);
}

void UI_Shortcut_MMO_HideButton::OnCreate() {
  frame = targetMenuTweenPosition->Object().GetOrAdd<Widget>();
  // The frame turns transparent only when the slide is over. isHide is read at that moment, so a
  // click in mid-slide counts.
  targetMenuTweenPosition->finished.Add(*this, [this] { frame->SetAlpha(isHide ? 0 : 1); });
  Fold(isHide);
  SetRedDot(false);
  if (IsKwEdition()) Object().SetActive(false);
}

void UI_Shortcut_MMO_HideButton::OnClick() {
  isHide ? ShowMenu() : HideMenu();
}

void UI_Shortcut_MMO_HideButton::SetMenuState() {
  Fold(isHide);
  frame->SetAlpha(isHide ? 0 : 1); // hide it at once at the start of a scene, without the animation
}

void UI_Shortcut_MMO_HideButton::Fold(bool folded) {
  isHide = folded;
  // Before the tween starts, or the menu would slide in unseen until `finished` fires.
  if (!folded) frame->SetAlpha(1);
  buttonObj->SetLocalEuler({0, 0, folded ? 0 : 180});
  targetMenuTweenPosition->Play(folded);
  if (const auto menu = UI_Shortcut_MMO::instance)
    menu->SetDefaultPosition(folded ? targetMenuTweenPosition->to : targetMenuTweenPosition->from);
  // Sets the end of the button's tween for this scene, so it must come before Play.
  if (folded) SetButtonPosition();
  menuHideButtonTweenPosition->Play(folded);
}

void UI_Shortcut_MMO_HideButton::SetRedDot(bool isShow) {
  SetShown(redDotObj, isShow);
}

void UI_Shortcut_MMO_HideButton::SetButtonPosition() {
  const bool isGuildLobby = GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::GUILDLOBBY;
  menuHideButtonTweenPosition->to.x = isGuildLobby ? foldedXInGuildLobby : foldedX;
}
