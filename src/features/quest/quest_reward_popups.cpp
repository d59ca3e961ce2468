/*
 * Shows the rewards of quests in two popups that open and close through events. The full popup
 * keeps a queue whose front is the reward on show: confirming runs that reward's callback and
 * posts the close event, and the handler of that event drops the front and shows the next. The
 * simple popup has no queue, so a new reward replaces the one on show, and closing it passes the
 * quest's ID on to QuestGuideManager.
 */
#include "features/quest/quest_reward_popups.h"

#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/tween.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/windows/ui_quest_reward_display.h"
#include "gear/items/ui_item_object_slot.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PopupQuestReward);
COMPONENT(UI_PopupQuestReward_Simple);

using Full = UI_PopupQuestReward;
using Simple = UI_PopupQuestReward_Simple;

void Full::Describe(Kind<Full>& kind) {
  kind.Widget("ListSlots/Scroll View/Grid", &Full::grid);
  kind.Widget("LabelReward", &Full::descriptionLabel);
  kind.Widget("LabelSubInfo", &Full::subDescriptionLabel);
  kind.Operation("onConfirmMethod", &Full::onConfirmMethod);
}

void Full::RegisterEventObject() {
  Listen(CommonEvent::OpenQuestReward, &Full::EventOpenQuestReward);
  Listen(CommonEvent::CloseQuestReward, &Full::EventCloseQuestReward);
}

void Full::EventOpenQuestReward(const EventParamQuestReward& param) {
  if (param.listGetItemInfo.empty()) return;
  rewards.push_back(param);
  // A size of 1 means that nothing was on show. If three rewards arrive together, the first opens
  // the popup and the other two wait for EventCloseQuestReward.
  if (rewards.size() == 1) ShowFirst();
}

void Full::ShowFirst() {
  const EventParamQuestReward& reward = rewards.front();
  SoundManager::Play(SoundDefine::FX::IMPACT_SEND_REWARD);
  ClearInfo();
  Show();
  Stack(UI_POPUP_STATE::ITEM_REWARD_POPUP, {this, &Full::onConfirmMethod});
  if (!reward.questDescription.empty()) descriptionLabel->SetText(reward.questDescription);
  subDescriptionLabel->SetText(reward.subDescription);
  for (const auto& item : reward.listGetItemInfo) {
    const auto slot = UI_ItemObjectSlot::MakeUnder(*grid, ItemSlotSize::Big);
    if (!slot) continue;
    slot->ShowCard(item);
    CommonMethod::AttachEffect(slot->Object(), "FX_UI_ItemCardDraw001");
    listItemSlots.push_back(slot);
  }
  // Comes after the loop, so that the grid places all the new slots at once.
  grid->Get<GridLayout>()->Reposition();
}

void Full::ClearInfo() {
  // The exchange empties the member first, so the list never holds slots that are being destroyed.
  for (const auto& slot : std::exchange(listItemSlots, {})) slot->Object().Destroy();
}

void Full::onConfirmMethod() {
  // The reward is still at the front here and leaves the queue only in EventCloseQuestReward. If
  // the close event comes from elsewhere, the callback doesn't run.
  if (!rewards.empty() && rewards.front().onConfirmMethod) rewards.front().onConfirmMethod();
  Post(CommonEvent::CloseQuestReward);
}

void Full::EventCloseQuestReward() {
  ClearInfo();
  Close();
  // The queue may be empty if a close event comes while nothing is on show, so this is checked
  // before the front is removed.
  if (!rewards.empty()) rewards.pop_front();
  if (!rewards.empty()) ShowFirst();
}

void Simple::Describe(Kind<Simple>& kind) {
  kind.Widget("Bg_images", &Simple::fade);
  kind.Widget("Bg_images/LabelReward", &Simple::descriptionLabel);
  kind.Widget("Reward", &Simple::rewardDisplay);
}

void Simple::RegisterEventObject() {
  Listen(CommonEvent::OpenQuestReward_Simple, &Simple::EventOpenQuestRewardSimple);
  Listen(CommonEvent::CloseQuestReward_Simple, &Simple::EventCloseQuestRewardSimple);
}

void Simple::EventOpenQuestRewardSimple(const EventParamQuestReward_Simple& param) {
  // Kept until the popup closes, when AutoUseScorll gets it. 0 stands for a reward without a
  // quest.
  questID = param.questInfo ? param.questInfo->QuestID : 0;
  rewardDisplay->initUI(param.questInfo);
  if (!param.questDescription.empty()) descriptionLabel->SetText(param.questDescription);
  Show();
  fade->Restart();
  SoundManager::Play(SoundDefine::FX::MMO_QUEST_CLEAR);
}

void Simple::EventCloseQuestRewardSimple() {
  Close();
  if (QuestGuideManager::instance) QuestGuideManager::instance->AutoUseScorll(questID);
}
