/*
 * Slides a banner in, calls its close operation after four seconds, and deactivates the object
 * once it has slid out.
 */
#include "features/quest/ui_quest_alarm_over.h"

#include "core/global_util.h"
#include "engine/animation/tween.h"

COMPONENT(UI_QuestAlarm_Over);

using Banner = UI_QuestAlarm_Over;

void Banner::Describe(Kind<Banner>& kind) {
  kind.Widget("Frame", &Banner::obj_tweenpos);
  kind.Operation("OnClicked_Close", &Banner::OnClicked_Close);
}

void Banner::OnCreate() {
  instance = *this;
  Object().SetActive(false);
}

void Banner::Visible(bool _visible) {
  constexpr double secondsShown = 4;
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  const bool slidesIn = _visible && scene != E_SceneType::GUILDLOBBY && scene != E_SceneType::GUILD;
  // In the guild scenes, a request to show the banner counts as one to hide it.
  if (!slidesIn && !Object().Active()) return;
  Object().SetActive(true);
  CancelCalls();
  // Drops the callback of an unfinished slide out, or it would hide a banner that has just slid in
  // again.
  obj_tweenpos->finished.Clear();
  obj_tweenpos->Play(slidesIn);
  if (slidesIn) return CallLater("OnClicked_Close", secondsShown);
  obj_tweenpos->finished.AddOnce([this] { Object().SetActive(false); });
}
