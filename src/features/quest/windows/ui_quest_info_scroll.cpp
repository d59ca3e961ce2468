/*
 * Shows a scroll's quest with its reward, its warp fee and the buttons that fit its state.
 * SetScrollData stores the quest and draws it, and does the work of opening just when IsQuestInfo
 * is false. CloseEvent reverses that work: it removes the back entry, hides the object and lets
 * the chat go on. The clicks read questInfo, so a quest must have been set before them.
 */
#include "features/quest/windows/ui_quest_info_scroll.h"

#include "core/helpers/log_mgr.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/quest_sheet.h"
#include "features/quest/quest_windows.h"
#include "features/quest/windows/ui_quest_reward_display.h"
#include "features/quest/windows/ui_world_quest_info.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "ui/hub/hub_hooks.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"

COMPONENT(UI_QuestInfo_Scroll);

using InfoScroll = UI_QuestInfo_Scroll;

namespace {

constexpr std::string_view SPRITE_SCROLL_SINGLE = "item_wealth_15_B",
                           SPRITE_SCROLL_PARTY = "item_wealth_15_A";

} // namespace

void InfoScroll::Describe(Kind<InfoScroll>& kind) {
  kind.Widget("Frame", &InfoScroll::sheet);
  kind.Widget("Frame/Summary/spt_questicon", &InfoScroll::questIconSprite);
  kind.Widget("Frame/Reward/spt_rank", &InfoScroll::rankSprite);
  kind.Widget("Frame/Reward/ListSlots/Grid", &InfoScroll::grid);
  kind.Widget("Frame/Buttons/btn_left", &InfoScroll::leftButton);
  kind.Widget("Frame/Buttons/btn_left/Price", &InfoScroll::moveFee);
  kind.Widget("Frame/Buttons/btn_right", &InfoScroll::rightButton);
  kind.Widget("Frame/Buttons/btn_right/Label", &InfoScroll::rightLabel);
  kind.Operation("OnClicked_Any", &InfoScroll::OnClicked_Any);
  kind.Operation("OnClicked_GiveUp", &InfoScroll::OnClicked_GiveUp);
  kind.Operation("OnClicked_Close", &InfoScroll::OnClicked_Close);
}

void InfoScroll::OnCreate() {
  instance = *this;
  // The window stays hidden until SetScrollData shows it, but `instance` is already set, so other
  // code can reach it.
  Object().SetActive(false);
}

void InfoScroll::SetScrollData(const std::shared_ptr<QuestInfo>& quest) {
  if (!quest) return LogMgr::Log(LogEnum::Default, "Inven Item Null");
  questInfo = quest;
  Draw();
  // An open window needs no more than the new drawing. Going on would register the back entry and
  // pause the chat a second time.
  if (IsQuestInfo) return;
  // The other quest window opens under the same QUEST_INFO state, so it has to go before this one
  // registers.
  if (UI_WorldQuest_Info::instance) UI_WorldQuest_Info::instance->Close();
  IsQuestInfo = true;
  HideChat(true);
  backEntry.Open(UI_POPUP_STATE::QUEST_INFO, {this, &InfoScroll::CloseEvent});
  Object().SetActive(true);
}

void InfoScroll::Draw() {
  const QuestInfo& quest = *questInfo;
  const TableDataQuestScroll& row = *quest.QuestScroll;
  const bool forParty = RepeatTypeOf(quest) == QuestRepeatType::SCROLL_PARTY;
  sheet->Show(quest);
  questIconSprite->SetName(forParty ? SPRITE_SCROLL_PARTY : SPRITE_SCROLL_SINGLE);
  rankSprite->SetName(CommonMethod::ChangeSpriteName_Last(rankSprite->Name(), std::to_string(row.iconID)));
  ShowRewards(listItemSlots, RewardsOf(quest), *grid, quest.QuestID);
  moveFee->Show({row.directMoveTicketID, row.directMoveTicketFee});
  // The two conditions are exact opposites, so one button is allowed at a time. An accepted,
  // unfinished quest allows the left one. Once it is complete, the right one takes over.
  leftButton->Allow(quest.Proceeding && !quest.Complete, "IDS_WhyNot_Teleport");
  rightButton->Allow(!quest.Proceeding || quest.Complete, "IDS_WhyNot_Quest");
  rightLabel->SetText(Text(!quest.Proceeding ? "IDS_QuestScrollInfo_Accept"
                           : quest.Complete  ? "IDS_QuestScrollInfo_Complete"
                                             : "IDS_Quest_Category_Progress"));
}

void InfoScroll::CloseEvent() {
  backEntry.Remove();
  Object().SetActive(false);
  // The exchange lets the chat go on just once, even if this runs again after the window has
  // closed.
  if (std::exchange(IsQuestInfo, false)) HideChat(false);
}

void InfoScroll::OnClicked_Any() {
  if (QuestGuideManager::instance && questInfo->QuestID > 0) {
    // The quest's state picks the action, not the button: a finished quest is handed in, and
    // otherwise the player is asked about the warp.
    if (questInfo->Proceeding && questInfo->Complete) {
      QuestGuideManager::instance->Request_QuestComplete(questInfo->QuestID, 0);
    } else {
      AskDirectMove(questInfo->QuestID);
    }
  }
  OnClicked_Close();
}

void InfoScroll::OnClicked_GiveUp() {
  AskToGiveUp(*questInfo);
}
