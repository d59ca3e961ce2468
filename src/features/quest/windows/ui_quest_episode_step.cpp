/*
 * Plays a banner that shows an episode as a row of step slots joined by bridges. SetEpisode fills
 * in texts, slots and rewards and starts Progress, which ticks the finished steps. Progress then
 * hands over to End if a step remains, or to EndEpisode if the last one is done. Steps count from
 * 1 but slots from 0: step n is slots[n - 1], and slots[n] is the one that comes next.
 */
#include "features/quest/windows/ui_quest_episode_step.h"

#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/windows/ui_quest_reward_display.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"

COMPONENT(UI_QuestEpisode_Slot);
COMPONENT(UI_QuestEpisode_Bridge);
COMPONENT(UI_QuestEpisode_Step);

using EpisodeSlot = UI_QuestEpisode_Slot;
using Bridge = UI_QuestEpisode_Bridge;
using Strip = UI_QuestEpisode_Step;

namespace {

constexpr float SLOT_GAP = 120;
// Waits in seconds. For a step in the middle they add up to 0.8 + 0.7 + 0.3 + 0.3 + 1.6 + 0.7 =
// 4.4 until the banner is switched off; for step 0 to 0.8 + 1.6 + 0.7 = 3.1.
constexpr double TIME_BORDER_FADEIN = 0.8, TIME_BORDER_FADEOUT = 0.7, TIME_BORDER_KEEP = 1.6,
                 TIME_SLOT_CHECK = 0.7, TIME_BRIDGE_NEXT = 0.3, TIME_SLOT_FX = 0.3, TIME_BEFORE_END = 0.56,
                 TIME_BORDER_END = 1.6;

} // namespace

void EpisodeSlot::Describe(Kind<EpisodeSlot>& kind) {
  kind.Widget("spt_icon", &EpisodeSlot::iconSprite);
  kind.Widget("spt_check", &EpisodeSlot::checkTween);
  kind.Widget("FX_Select", &EpisodeSlot::selectEffect);
  kind.Widget("FX_Checked", &EpisodeSlot::checkedMainEffect);
}

void EpisodeSlot::Reset(eQuestHudType hudType) {
  using enum eQuestHudType;
  // Kept for Display_CheckedFX, which compares it later, so Reset has to run before that call.
  shownHudType = hudType;
  // Types other than event and epic, NONE included, get look 2.
  const std::string_view look = hudType == HUD_EVENT ? "1" : hudType == HUD_EPIC ? "3" : "2";
  iconSprite->SetName(CommonMethod::ChangeSpriteName_Last(iconSprite->Name(), look));
  checkTween->Object().SetActive(false);
  selectEffect->SetActive(false);
  checkedMainEffect->SetActive(false);
}

// Without `play` the tick simply appears, as for steps that were done earlier.
void EpisodeSlot::SetCheck(bool play) {
  checkTween->Object().SetActive(true);
  if (play) checkTween->Restart();
}

void EpisodeSlot::Display_SelectFX(bool visible) {
  selectEffect->SetActive(visible);
}

void EpisodeSlot::Display_CheckedFX(bool visible) {
  checkedMainEffect->SetActive(visible && shownHudType == eQuestHudType::HUD_MISSION_MAIN);
}

void Bridge::Describe(Kind<Bridge>& kind) {
  kind.Widget("spt_pre", &Bridge::previousSprite);
  kind.Widget("spt_next", &Bridge::nextSprite);
}

void Bridge::SetStatus(eStatus_EpisodeBridge status) {
  previousSprite->SetActive(status == eStatus_EpisodeBridge::COMPLETE);
  nextSprite->SetActive(status == eStatus_EpisodeBridge::NEXT);
}

void Strip::Describe(Kind<Strip>& kind) {
  kind.Widget("Frame", &Strip::frame);
  kind.Widget("Frame/Border", &Strip::borderTween);
  kind.Widget("Frame/Border/lbl_episode_text", &Strip::episodeTitleLabel);
  kind.Widget("Frame/Border/lbl_scenario_text", &Strip::titleLabel);
  kind.Widget("Frame/Border/lbl_sub_text", &Strip::descriptionLabel);
  kind.Widget("Frame/Border/Step", &Strip::stepObject);
  kind.Widget("Frame/Border_End", &Strip::borderEndObject);
  kind.Widget("Frame/Border_End", &Strip::borderEndTween);
  kind.Widget("Frame/Border_End/lbl_text", &Strip::episodeTitleEndLabel);
  kind.Widget("Frame/FX_Complete", &Strip::completeEffect);
  kind.Widget("Frame/FX_End", &Strip::completeEndObject);
  kind.Widget("Reward", &Strip::rewardDisplay);
}

void Strip::SetEpisode(int episodeRefID, int currentStep, int maxStep,
                       const std::shared_ptr<QuestInfo>& qInfo) {
  const auto* row = TableManager::instance->tableDataQuestEpisode.GetData(episodeRefID);
  if (!row || !QuestGuideManager::instance) return;
  slots = stepObject->GetAllBelow<EpisodeSlot>(true);
  bridges = stepObject->GetAllBelow<Bridge>(true);
  // Limits the steps to the slots that exist: 9 steps with 5 slots give 5, and 0 gives 1. At least
  // one slot is required, as std::clamp needs a lower bound that isn't above the upper one.
  const int last = std::clamp(maxStep, 1, static_cast<int>(slots.size()));
  // A routine from an earlier call would go on changing the same slots and could switch the banner
  // off too soon.
  StopAllRoutines();
  frame->SetActive(true);
  borderEndObject->SetActive(false);
  completeEndObject->SetActive(false);
  SetSteps(row->episode_groupid, last);
  const std::string title = CommonMethod::GetQuestLocalText(row->localize_episode_title);
  episodeTitleLabel->SetText(title);
  titleLabel->SetText(CommonMethod::GetQuestLocalText(row->localize_contents_title));
  descriptionLabel->SetText(CommonMethod::GetQuestLocalText(row->localize_description));
  episodeTitleEndLabel->SetText(Text("IDS_QuestEpisode_Clear", title));
  rewardDisplay->initUI(qInfo);
  if (Object().Shown()) StartRoutine(Progress(std::max(currentStep, 0), last));
}

// Hides the banner while a window is open, so that the player can read the window.
void Strip::OnFrame() {
  // Uses the scale and leaves the active flag alone, which End clears to finish the banner.
  Object().SetLocalScale(Vec3(IsWindowOpen() ? 0 : 1));
}

void Strip::SetSteps(int group, int count) {
  const auto steps = QuestGuideManager::instance->GetEpisodeList(group);
  for (int i = 0; i < std::ssize(slots); ++i) {
    slots[i]->Reset(i < std::ssize(steps) ? steps[i].hudType : eQuestHudType::NONE);
    slots[i]->Object().SetActive(i < count);
    // Uses the slot's index, so there must be at least as many bridges as slots.
    bridges[i]->SetStatus(eStatus_EpisodeBridge::NONE);
  }
  // Shifts the row left by half its width to centre it: 3 slots give -120 * 2 / 2 = -120, and 4
  // give -180.
  stepObject->SetLocalPosition(
      Vec3(-SLOT_GAP * static_cast<float>(count - 1) / 2, stepObject->LocalPosition().y, 0));
}

Routine Strip::Progress(int step, int last) {
  borderTween->Restart();
  completeEffect->SetActive(true);
  // Keeps the indices below within the episode: with 5 steps, step 6 would tick slots[5], which
  // SetSteps doesn't show.
  if (step > last) co_return;
  // At step 3 of 5, slots 0 and 1 are ticked at once. After the fade, slot 2 gets its animated
  // tick, bridge 2 turns to NEXT and slot 3 is marked as the coming step.
  for (int i = 0; i < step - 1; ++i) {
    slots[i]->SetCheck(false);
    bridges[i]->SetStatus(eStatus_EpisodeBridge::COMPLETE);
  }
  co_await Seconds(TIME_BORDER_FADEIN);
  if (step > 0) {
    slots[step - 1]->SetCheck(true);
    slots[step - 1]->Display_CheckedFX(true);
    if (step < last) SoundManager::Play(SoundDefine::FX::EPISODE_CHECK);
    co_await Seconds(TIME_SLOT_CHECK);
  }
  if (step == last) {
    // Progress must end after this, because slots[step] would lie behind the last step.
    co_await EndEpisode(step);
    co_return;
  }
  if (step > 0) {
    bridges[step - 1]->SetStatus(eStatus_EpisodeBridge::NEXT);
    co_await Seconds(TIME_BRIDGE_NEXT);
  }
  slots[step]->Display_SelectFX(true);
  SoundManager::Play(SoundDefine::FX::EPISODE_EFFECT);
  if (step > 0) co_await Seconds(TIME_SLOT_FX);
  co_await End(step);
}

// `step` is here the index of the coming slot, and the slot just ticked stands before it. At step
// 0 there is none, hence the check.
Routine Strip::End(int step) {
  co_await Seconds(TIME_BORDER_KEEP);
  slots[step]->Display_SelectFX(false);
  if (step > 0) slots[step - 1]->Display_CheckedFX(false);
  completeEffect->SetActive(false);
  borderTween->PlayReverse();
  co_await Seconds(TIME_BORDER_FADEOUT);
  // Comes after the wait, or the fade out would be cut off.
  Object().SetActive(false);
}

// `step` equals the last step, which is at least 1, so slots[step - 1] exists. The first border
// fades out before the closing one appears. Unlike End, this leaves the object active.
Routine Strip::EndEpisode(int step) {
  co_await Seconds(TIME_BEFORE_END);
  slots[step - 1]->Display_CheckedFX(false);
  completeEffect->SetActive(false);
  borderTween->PlayReverse();
  co_await Seconds(TIME_BORDER_FADEOUT);
  borderEndObject->SetActive(true);
  completeEndObject->SetActive(true);
  borderEndTween->Restart();
  co_await Seconds(TIME_BORDER_END);
  borderEndTween->PlayReverse();
}
