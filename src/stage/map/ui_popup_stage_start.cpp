/*
 * Shows a two-line banner in steps: the lines slide in, the stored action runs while the lines
 * fade, and the banner closes. EventOpenPopup starts the chain, and the finished callbacks of the
 * top line's tweens carry it on; the bottom line runs beside it for the same time and nothing
 * waits for it. The end of the top fade asks for the close event, which EventClosePopup answers.
 */
#include "stage/map/ui_popup_stage_start.h"

#include "core/events/event_params.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "ui/popups/stage_popups.h"

COMPONENT(UI_Popup_StageStart);

namespace {

constexpr float fadeSeconds = 0.5f;

void ShowLine(Ref<Label> label, const std::string& text) {
  if (!label) return;
  // The fade of an earlier showing worked on this same label, so its color is set back first.
  label->color = Color();
  label->SetText(text);
}

void Run(Ref<Tween> tween, float seconds) {
  if (!tween) return;
  tween->duration = seconds;
  tween->Restart();
}

} // namespace

void UI_Popup_StageStart::Describe(Kind<UI_Popup_StageStart>& kind) {
  using Self = UI_Popup_StageStart;
  kind.Member("time", &Self::time);
  kind.Member("eff", &Self::eff);
  kind.Widget("TopPanel/LabelTop", &Self::topLabel);
  kind.Widget("TopPanel/LabelTop", &Self::topTween);
  kind.Widget("TopPanel/LabelTop", &Self::topAlphaTween);
  kind.Widget("BottomPanel/LabelBottom", &Self::bottomLabel);
  kind.Widget("BottomPanel/LabelBottom", &Self::bottomTween);
  kind.Widget("BottomPanel/LabelBottom", &Self::bottomAlphaTween);
}

void UI_Popup_StageStart::RegisterEventObject() {
  Listen(CommonEvent::OpenPopup_StageStart, &UI_Popup_StageStart::EventOpenPopup);
  Listen(CommonEvent::ClosePopup_StageStart, &UI_Popup_StageStart::EventClosePopup);
}

void UI_Popup_StageStart::EventOpenPopup(const EventParamPopupStageStart& param) {
  Show();
  if (eff) eff->SetActive(true);
  SoundManager::Play(SoundDefine::FX::STAGE_START);
  ShowLine(topLabel, param.Top);
  ShowLine(bottomLabel, param.Bottom);
  for (const auto& fade : {topAlphaTween, bottomAlphaTween})
    if (fade) fade->SetEnabled(false);

  // Set this first, because a slide without a duration ends at once.
  onCompleteAction = param.onCompleteAction;
  topTween->finished.Set([this] { FinishTweenPosition(); });
  // The bottom slide goes first: with a time of 0, the top slide ends inside its own Run and
  // starts the fades at once.
  Run(bottomTween, static_cast<float>(time));
  Run(topTween, static_cast<float>(time));
}

void UI_Popup_StageStart::FinishTweenPosition() {
  topTween->finished.Clear();
  topAlphaTween->finished.Set([this] { FinishTweenAlpha(); });
  Run(topAlphaTween, fadeSeconds);
  Run(bottomAlphaTween, fadeSeconds);
  // The member is emptied before the call, so the action runs once, and an action that opens the
  // banner again doesn't lose the new one.
  if (const auto action = std::exchange(onCompleteAction, {})) action();
}

void UI_Popup_StageStart::FinishTweenAlpha() {
  topAlphaTween->finished.Clear();
  CommonMethod::CreateEventClosePopupStageStart();
}

void UI_Popup_StageStart::EventClosePopup() {
  if (eff) eff->SetActive(false);
  Close();
}
