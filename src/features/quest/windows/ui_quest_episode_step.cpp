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
constexpr double TIME_BORDER_FADEIN = 0.8, TIME_BORDER_FADEOUT = 0.7, TIME_BORDER_KEEP = 1.6,
                 TIME_SLOT_CHECK = 0.7, TIME_BRIDGE_NEXT = 0.3, TIME_SLOT_FX = 0.3, TIME_BEFORE_END = 0.56,
                 TIME_BORDER_END = 1.6;

} // namespace

void EpisodeSlot::Describe(Kind<EpisodeSlot>& kind) {
  kind.Widget("spt_icon", &EpisodeSlot::spt_icon);
  kind.Widget("spt_check", &EpisodeSlot::tweenScale_check);
  kind.Widget("FX_Select", &EpisodeSlot::obj_selectFX);
  kind.Widget("FX_Checked", &EpisodeSlot::obj_checkedFX_scenario);
}

void EpisodeSlot::Reset(eQuestHudType hudType) {
  using enum eQuestHudType;
  _eHudType = hudType;
  const std::string_view look = hudType == HUD_EVENT ? "1" : hudType == HUD_EPIC ? "3" : "2";
  spt_icon->SetName(CommonMethod::ChangeSpriteName_Last(spt_icon->Name(), look));
  tweenScale_check->Object().SetActive(false);
  obj_selectFX->SetActive(false);
  obj_checkedFX_scenario->SetActive(false);
}

void EpisodeSlot::SetCheck(bool play) {
  tweenScale_check->Object().SetActive(true);
  if (play) tweenScale_check->Restart();
}

void EpisodeSlot::Display_SelectFX(bool visible) {
  obj_selectFX->SetActive(visible);
}

void EpisodeSlot::Display_CheckedFX(bool visible) {
  obj_checkedFX_scenario->SetActive(visible && _eHudType == eQuestHudType::HUD_MISSION_MAIN);
}

void Bridge::Describe(Kind<Bridge>& kind) {
  kind.Widget("spt_pre", &Bridge::spt_pre);
  kind.Widget("spt_next", &Bridge::spt_next);
}

void Bridge::SetStatus(eStatus_EpisodeBridge status) {
  spt_pre->SetActive(status == eStatus_EpisodeBridge::COMPLETE);
  spt_next->SetActive(status == eStatus_EpisodeBridge::NEXT);
}

void Strip::Describe(Kind<Strip>& kind) {
  kind.Widget("Frame", &Strip::frame);
  kind.Widget("Frame/Border", &Strip::tween_border);
  kind.Widget("Frame/Border/lbl_episode_text", &Strip::lbl_episode_title);
  kind.Widget("Frame/Border/lbl_scenario_text", &Strip::lbl_title);
  kind.Widget("Frame/Border/lbl_sub_text", &Strip::lbl_description);
  kind.Widget("Frame/Border/Step", &Strip::tran_step);
  kind.Widget("Frame/Border_End", &Strip::tran_border_end);
  kind.Widget("Frame/Border_End", &Strip::tween_border_end);
  kind.Widget("Frame/Border_End/lbl_text", &Strip::lbl_episode_title_end);
  kind.Widget("Frame/FX_Complete", &Strip::obj_completeFX);
  kind.Widget("Frame/FX_End", &Strip::obj_completeEnd);
  kind.Widget("Reward", &Strip::obj_reward);
}

void Strip::SetEpisode(int episode_RefID, int currentStep, int maxStep,
                       const std::shared_ptr<QuestInfo>& qInfo) {
  const auto* row = TableManager::instance->tableDataQuestEpisode.GetData(episode_RefID);
  if (!row || !QuestGuideManager::instance) return;
  slots = tran_step->GetAllBelow<EpisodeSlot>(true);
  bridges = tran_step->GetAllBelow<Bridge>(true);
  const int last = std::clamp(maxStep, 1, static_cast<int>(slots.size()));
  StopAllRoutines();
  frame->SetActive(true);
  tran_border_end->SetActive(false);
  obj_completeEnd->SetActive(false);
  SetSteps(row->episode_groupid, last);
  const std::string title = CommonMethod::GetQuestLocalText(row->localize_episode_title);
  lbl_episode_title->SetText(title);
  lbl_title->SetText(CommonMethod::GetQuestLocalText(row->localize_contents_title));
  lbl_description->SetText(CommonMethod::GetQuestLocalText(row->localize_description));
  lbl_episode_title_end->SetText(Text("IDS_QuestEpisode_Clear", title));
  obj_reward->initUI(qInfo);
  if (Object().Shown()) StartRoutine(Progress(std::max(currentStep, 0), last));
}

// Hides the banner while a window is open, so that the player can read the window.
void Strip::OnFrame() {
  Object().SetLocalScale(Vec3(IsWindowOpen() ? 0 : 1));
}

void Strip::SetSteps(int group, int count) {
  const auto steps = QuestGuideManager::instance->GetEpisodeList(group);
  for (int i = 0; i < std::ssize(slots); ++i) {
    slots[i]->Reset(i < std::ssize(steps) ? steps[i].hudType : eQuestHudType::NONE);
    slots[i]->Object().SetActive(i < count);
    bridges[i]->SetStatus(eStatus_EpisodeBridge::NONE);
  }
  tran_step->SetLocalPosition(
      Vec3(-SLOT_GAP * static_cast<float>(count - 1) / 2, tran_step->LocalPosition().y, 0));
}

Routine Strip::Progress(int step, int last) {
  tween_border->Restart();
  obj_completeFX->SetActive(true);
  if (step > last) co_return;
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

Routine Strip::End(int step) {
  co_await Seconds(TIME_BORDER_KEEP);
  slots[step]->Display_SelectFX(false);
  if (step > 0) slots[step - 1]->Display_CheckedFX(false);
  obj_completeFX->SetActive(false);
  tween_border->PlayReverse();
  co_await Seconds(TIME_BORDER_FADEOUT);
  Object().SetActive(false);
}

Routine Strip::EndEpisode(int step) {
  co_await Seconds(TIME_BEFORE_END);
  slots[step - 1]->Display_CheckedFX(false);
  obj_completeFX->SetActive(false);
  tween_border->PlayReverse();
  co_await Seconds(TIME_BORDER_FADEOUT);
  tran_border_end->SetActive(true);
  obj_completeEnd->SetActive(true);
  tween_border_end->Restart();
  co_await Seconds(TIME_BORDER_END);
  tween_border_end->PlayReverse();
}
