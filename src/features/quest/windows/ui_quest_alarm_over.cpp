/*
 * Slides a banner into view, adds an effect after one second and slides it out again after four.
 * Visible runs both directions; the two later steps are called by name, so their strings must
 * match the operations registered in Describe. Between showings the object is inactive.
 */
#include "features/quest/windows/ui_quest_alarm_over.h"

#include "core/effects/effect_manager.h"
#include "core/global_util.h"
#include "engine/animation/tween.h"

COMPONENT(UI_QuestAlarm_Over);

using Banner = UI_QuestAlarm_Over;

void Banner::Describe(Kind<Banner>& kind) {
  kind.Widget("Frame", &Banner::positionTween);
  kind.Operation("OnClicked_Close", &Banner::OnClicked_Close);
  kind.Operation("ShowEffect", &Banner::ShowEffect);
}

void Banner::OnCreate() {
  instance = *this;
  Object().SetActive(false);
}

void Banner::Visible(bool visible) {
  constexpr double secondsToEffect = 1, secondsShown = 4;
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  const bool slidesIn = visible && scene != E_SceneType::GUILDLOBBY && scene != E_SceneType::GUILD;
  // In the two guild scenes a request to show counts as one to hide. Hiding an inactive banner
  // must stop here, or the next line would activate it.
  if (!slidesIn && !Object().Active()) return;
  Object().SetActive(true);
  CancelCalls();
  // A handler left from an earlier slide out would switch the banner off at the end of a new slide
  // in.
  positionTween->finished.Clear();
  positionTween->Play(slidesIn);
  ReleaseEffect();
  if (!slidesIn) {
    positionTween->finished.AddOnce([this] { Object().SetActive(false); });
    return;
  }
  CallLater("ShowEffect", secondsToEffect);
  CallLater("OnClicked_Close", secondsShown);
}

void Banner::ShowEffect() {
  effect = EffectManager::instance ? EffectManager::instance->Fetch(EffectType::QUEST_OVER, false) : nullptr;
  if (!effect) return;
  effect->SetParent(positionTween->Object(), KeepPose::Local);
  effect->SetLocalPosition(Vec3(0));
  effect->SetLayerOfAll(Object().layer);
}

void Banner::ReleaseEffect() {
  const auto shown = std::exchange(effect, {});
  if (!shown) return;
  if (EffectManager::instance) EffectManager::instance->Release(EffectType::QUEST_OVER, shown);
  // EffectManager doesn't take back an effect from an earlier scene, so destroy it here.
  if (shown->Parent() == Ref(positionTween->Object())) shown->Destroy();
}
