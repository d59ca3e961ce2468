/*
 * Fills a window that sets the grades of one quest side by side, a row per grade. SetQuestData
 * takes the title from the first quest, lets the row pool call SetSlotData for each quest, and
 * then registers CloseEvent with the back entry. CloseEvent destroys the window's object, so a
 * closed window isn't reused.
 */
#include "features/quest/windows/ui_quest_grade_pop_up.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/quest/quest_nodes.h"
#include "features/quest/quest_sheet.h"
#include "features/quest/windows/ui_quest_reward_display.h"
#include "tables/local_text.h"

COMPONENT(UI_QuestGrade_Slot);
COMPONENT(UI_QuestGrade_PopUp);

void UI_QuestGrade_Slot::Describe(Kind<UI_QuestGrade_Slot>& kind) {
  kind.Widget("spt_rank", &UI_QuestGrade_Slot::rankSprite);
  kind.Widget("lbl_discription", &UI_QuestGrade_Slot::descriptionLabel);
  kind.Widget("lbl_count", &UI_QuestGrade_Slot::countLabel);
  kind.Widget("ListSlots/Grid", &UI_QuestGrade_Slot::grid);
}

void UI_QuestGrade_Slot::SetSlotData(const QuestInfo& quest) {
  // A condition count of 0 means that there is nothing to count, so the label stays empty. With
  // CurCount 3 and 10 needed it reads "3/10".
  const int needed = CountConditionOf(quest);
  ShowGrade(*rankSprite, quest.eRank);
  descriptionLabel->SetText(CommonMethod::GetQuestLocalText(quest.QuestMMO->localize_description));
  countLabel->SetText(needed > 0 ? fmt::format("{}/{}", quest.CurCount, needed) : "");
  ShowRewards(listItemSlots, RewardsOf(quest), *grid);
}

void UI_QuestGrade_PopUp::Describe(Kind<UI_QuestGrade_PopUp>& kind) {
  kind.Widget("Frame/LabelTitle", &UI_QuestGrade_PopUp::titleLabel);
  kind.Widget("Frame/Grid", &UI_QuestGrade_PopUp::grid);
  kind.Operation("OnClicked_Close", &UI_QuestGrade_PopUp::OnClicked_Close);
}

void UI_QuestGrade_PopUp::SetQuestData(const std::vector<std::shared_ptr<QuestInfo>>& quests) {
  // The title comes from front(), which needs at least one quest.
  if (quests.empty()) return;
  IsQuestGrade = true;
  titleLabel->SetText(TitleOf(*quests.front()));
  rows.Fill(quests, "Prefabs/OutGame/Quest/QuestGrade_Slot", *grid,
            [](UI_QuestGrade_Slot& row, const auto& quest) { row.SetSlotData(*quest); });
  backEntry.Open(UI_POPUP_STATE::NONE, {this, &UI_QuestGrade_PopUp::CloseEvent});
}
