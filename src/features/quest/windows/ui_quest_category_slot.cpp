/*
 * Fills one slot of the journal with a quest's headline, texts, state and rewards, and answers a
 * tap on it. initUI switches the state objects on or off explicitly, so a slot can be given
 * another quest later. The tap works with the quest that initUI stored, but asks the manager for
 * its current node.
 */
#include "features/quest/windows/ui_quest_category_slot.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_headlines.h"
#include "features/quest/quest_sheet.h"
#include "features/quest/windows/ui_quest_reward_display.h"
#include "features/quest/windows/ui_world_quest_alarm.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"

COMPONENT(UI_QuestCategory_Slot);

using JournalSlot = UI_QuestCategory_Slot;

void JournalSlot::Describe(Kind<JournalSlot>& kind) {
  kind.Widget("Top/lbl_title", &JournalSlot::titleLabel);
  kind.Widget("Top/lbl_category", &JournalSlot::categoryLabel);
  kind.Widget("Top/spt_head", &JournalSlot::headSprite);
  kind.Widget("Bottom/lbl_description", &JournalSlot::descriptionLabel);
  kind.Widget("Bottom/complete", &JournalSlot::completeObject);
  kind.Widget("Bottom/progress_icon", &JournalSlot::progressIconObject);
  kind.Widget("Bottom/complete_icon", &JournalSlot::completeIconObject);
  kind.Widget("Bottom/spt_rank", &JournalSlot::rankSprite);
  kind.Widget("FX_UI_TutorialBTN002b", &JournalSlot::currentQuestEffect);
  kind.Widget("spt_dimmed", &JournalSlot::dimmed);
  kind.Widget("Reward/Grid", &JournalSlot::gridReward);
  kind.Operation("OnClicked_QuestInfo", &JournalSlot::OnClicked_QuestInfo);
}

void JournalSlot::initUI(const std::shared_ptr<QuestInfo>& quest, bool isMarked) {
  // Stored first, because SetHeadline and SetReward read the quest from this field and not from a
  // parameter.
  currentQuestInfo = quest;
  SetHeadline();
  titleLabel->SetText(TitleOf(*quest));
  descriptionLabel->SetText(CommonMethod::GetQuestLocalText(quest->QuestMMO->localize_description));
  // Reward outweighs Proceeding: with both set, the quest shows as complete and dimmed, without
  // progress icon, rank or effect.
  const bool isRunning = quest->Proceeding && !quest->Reward;
  completeObject->SetActive(quest->Reward);
  completeIconObject->SetActive(quest->Reward);
  dimmed->SetActive(quest->Reward);
  progressIconObject->SetActive(isRunning);
  rankSprite->Object().SetActive(isRunning && IsGraded(*quest));
  ShowGrade(*rankSprite, quest->eRank);
  currentQuestEffect->SetActive(isMarked && isRunning);
  SetReward();
}

void JournalSlot::SetHeadline() {
  const int type = currentQuestInfo->QuestMMO->hudType;
  const QuestHeadline* headline = HeadlineOf(type);
  if (!headline) return;
  categoryLabel->SetText(Text(headline->text));
  categoryLabel->color = titleLabel->color = headline->inJournal;
  // The type's number goes into the sprite's name, so the head sprite follows the hudType.
  headSprite->SetName(CommonMethod::ChangeSpriteName_Last(headSprite->Name(), std::to_string(type)));
}

void JournalSlot::SetReward() {
  const QuestInfo& quest = *currentQuestInfo;
  // A quest whose Reward is set passes an empty list, so no reward lines are filled in for it.
  listItemSlots.Fill(quest.Reward ? std::vector<RewardLine>() : RewardsOf(quest),
                     "Prefabs/OutGame/Quest/Reward_slot_tiny", *gridReward,
                     [&quest](UI_Quest_RewardSlot_Tiny& slot, const RewardLine& reward) {
                       slot.Show(reward, quest.QuestID);
                     });
}

// If the hero stands beside the quest's NPC, starts the talk, which opens the window at its end.
void JournalSlot::OnClicked_QuestInfo() {
  const auto guide = QuestGuideManager::instance;
  // The manager may no longer know the quest that the slot was filled with. There is no node then,
  // and the tap does nothing.
  const auto node = currentQuestInfo && guide ? guide->FindQuest_ID(currentQuestInfo->QuestID) : nullptr;
  // Checked before the NPC is tried, so that no talk starts when the window it should lead to
  // doesn't exist.
  if (!node || !UI_WorldQuest_Info::instance) return;
  const auto alarm = UI_WorldQuest_Alarm::instance;
  if (alarm && alarm->ExecuteTargetNPC(currentQuestInfo->QuestID)) return;
  UI_WorldQuest_Info::instance->SetQuestData(node, {});
}
