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
  kind.Widget("TopPanel/LabelTop", &Self::label_top);
  kind.Widget("TopPanel/LabelTop", &Self::top_tween);
  kind.Widget("TopPanel/LabelTop", &Self::top_alpha_tween);
  kind.Widget("BottomPanel/LabelBottom", &Self::label_bottom);
  kind.Widget("BottomPanel/LabelBottom", &Self::bottom_tween);
  kind.Widget("BottomPanel/LabelBottom", &Self::bottom_alpha_tween);
}

void UI_Popup_StageStart::RegisterEventObject() {
  Listen(CommonEvent::OpenPopup_StageStart, &UI_Popup_StageStart::EventOpenPopup);
  Listen(CommonEvent::ClosePopup_StageStart, &UI_Popup_StageStart::EventClosePopup);
}

void UI_Popup_StageStart::EventOpenPopup(const EventParamPopupStageStart& param) {
  Show();
  if (eff) eff->SetActive(true);
  SoundManager::Play(SoundDefine::FX::STAGE_START);
  ShowLine(label_top, param.Top);
  ShowLine(label_bottom, param.Bottom);
  for (const auto& fade : {top_alpha_tween, bottom_alpha_tween})
    if (fade) fade->SetEnabled(false);

  // Set this first, because a slide without a duration ends at once.
  onCompleteAction = param.onCompleteAction;
  top_tween->finished.Set([this] { FinishTweenPosition(); });
  Run(bottom_tween, static_cast<float>(time));
  Run(top_tween, static_cast<float>(time));
}

void UI_Popup_StageStart::FinishTweenPosition() {
  top_tween->finished.Clear();
  top_alpha_tween->finished.Set([this] { FinishTweenAlpha(); });
  Run(top_alpha_tween, fadeSeconds);
  Run(bottom_alpha_tween, fadeSeconds);
  if (const auto action = std::exchange(onCompleteAction, {})) action();
}

void UI_Popup_StageStart::FinishTweenAlpha() {
  top_alpha_tween->finished.Clear();
  CommonMethod::CreateEventClosePopupStageStart();
}

void UI_Popup_StageStart::EventClosePopup() {
  if (eff) eff->SetActive(false);
  Close();
}
