/*
 * Fills one list row with a mission or an achievement and answers the touches on it. SetSlotData
 * stores the mission and then finds adTableIdx, because the steps after it, the display of the
 * wait in each frame and both touch handlers read these two fields. A completed mission is claimed
 * from here, but one with an advertisement only after that has been watched. An unfinished one
 * leads to its game mode through the contents table.
 */
#include "features/missions/ui_quest_slot.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/adverts/ad_missions.h"
#include "features/adverts/ad_popcorn_sdk_eventhandler.h"
#include "features/missions/claims.h"
#include "features/missions/mission_rewards.h"
#include "features/quest/quest_sheet.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "player/account/mission_progress.h"
#include "player/stats/number_texts.h"
#include "protocol/content/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/quest_tables.h"
#include "ui/popups/alerts.h"

COMPONENT(UI_QuestSlot);

using Slot = UI_QuestSlot;
using Menu = UI_Shortcut_MMO;
using enum WorldMap_CM_Protocol;

namespace {

// Seconds; with less to wait, the next advertisement can be watched at once.
constexpr float shortestWait = 0.5f;

// Opens the game mode for each questType of the table.
constexpr std::pair<int, void (Menu::*)()> contents[] = {{1, &Menu::OnClickStory},
                                                         {5, &Menu::OnClickColosseum},
                                                         {6, &Menu::OnClickSealedMemory},
                                                         {7, &Menu::OnClickWayOfTraning},
                                                         {8, &Menu::OnClickProminenceHell}};

// Without a QuestTable the mission counts as having no advertisement, so SetSlotData leaves
// adTableIdx at -1.
bool IsOfAds(const QuestInfo& mission) {
  return mission.QuestTable && IsOfAds(QUEST_TAB{mission.QuestTable->periodType});
}

// The achievement's row goes first. Without it QuestTable is read unchecked, so a mission must
// carry at least one of the two.
std::int32_t NumberInText(const QuestInfo& mission) {
  return mission.AchieveTable ? mission.AchieveTable->desc_local_value : mission.QuestTable->count_condition;
}

float AdWait() {
  return AdPopcornSdkEventhandler::instance ? AdPopcornSdkEventhandler::instance->GetCoolTime() : 0;
}

} // namespace

void Slot::Describe(Kind<Slot>& kind) {
  kind.Widget("spt_questicon", &Slot::questIconSprite);
  kind.Widget("lbl_title", &Slot::titleLabel);
  kind.Widget("lbl_discription", &Slot::descriptionLabel);
  kind.Widget("lbl_count", &Slot::countLabel);
  kind.Widget("ListSlots/Grid", &Slot::rewards);
  kind.Widget("Shortcuts", &Slot::shortcutsObject);
  kind.Widget("Complete", &Slot::completeObject);
  kind.Widget("Complete/lbl_title", &Slot::completeLabel);
  kind.Widget("btn_ad", &Slot::adButton);
  kind.Widget("btn_ad/spt_adicon", &Slot::adIcon);
  kind.Widget("btn_ad/spt_cooltime", &Slot::coolTimeSprite);
  kind.Widget("btn_ad/lbl_cooltime", &Slot::coolTimeLabel);
  kind.Widget("spt_adskip", &Slot::adSkipSprite);
  kind.Widget("ADFog", &Slot::adFog);
  kind.Operation("OnShortcuts", &Slot::OnShortcuts);
  kind.Operation("OnClickAD", &Slot::OnClickAD);
}

void Slot::SetSlotData(const QuestInfo& mission) {
  questInfo = mission;
  // With -1, SetAd hides the button and the fog, OnFrame returns at once, and OnShortcuts claims
  // without asking for a watched advertisement.
  adTableIdx = IsOfAds(mission) ? GetADTableIdx(mission) : -1;
  SetSummary();
  ShowRewards(listItemSlots, RewardsOf(RowOf(mission)), *rewards, mission.QuestID);
  SetClaim();
  SetAd();
}

void Slot::SetSummary() {
  const QuestMission& row = RowOf(questInfo);
  questIconSprite->SetName(fmt::format("mission_{}", row.iconID));
  titleLabel->SetText(CommonMethod::GetQuestLocalText(row.localize_title));
  titleLabel->color = QuestTitleColor(static_cast<std::size_t>(row.title_color));
  descriptionLabel->SetText(
      CommonMethod::GetLocalTextDirect(CommonMethod::GetQuestLocalText(row.localize_description),
                                       std::array{CommonMethod::GetCommaText(NumberInText(questInfo))}));
  countLabel->Object().SetActive(row.count_condition > 0);
  // Once the reward is taken, the row shows the full count whatever CurCount holds. Before that
  // the progress is capped: a CurCount of 12 with a condition of 10 reads 10/10.
  const int count =
      questInfo.Reward ? row.count_condition : std::min(questInfo.CurCount, row.count_condition);
  countLabel->SetText(CommonMethod::GetCommaText(count) + "/" +
                      CommonMethod::GetCommaText(row.count_condition));
}

void Slot::SetClaim() {
  shortcutsObject->SetActive(IsClaimable(questInfo));
  completeObject->SetActive(questInfo.Reward);
  completeLabel->SetText(
      Text(questInfo.AchieveTable ? "SysMsg_Achievement_Complete" : "IDS_QuestScrollInfo_Complete"));
}

void Slot::SetAd() {
  const bool isOfAds = adTableIdx >= 0;
  const bool isSkipped = isOfAds && IsActiveAdSkipPass();
  // The button and the skip sprite exclude each other: with an active pass the sprite takes the
  // button's place.
  adButton->SetActive(isOfAds && !isSkipped);
  adSkipSprite->SetActive(isSkipped);
  adFog->SetActive(isOfAds && IsClaimable(questInfo) && !IsAdWatched(questInfo));
}

// Shows the wait until the next advertisement, which is the same for all rows.
void Slot::OnFrame() {
  if (adTableIdx < 0) return;
  const float wait = AdWait();
  adIcon->SetActive(wait <= 0);
  coolTimeSprite->Object().SetActive(wait > 0);
  coolTimeLabel->Object().SetActive(wait > 0);
  if (wait <= 0) return;
  // The fill shrinks with the wait. The cast drops the fraction, so 12.9 seconds read as 12 and
  // the last second as 0.
  coolTimeSprite->SetFill(wait / AdPopcornSdkEventhandler::ADMAXCOOLTIME);
  coolTimeLabel->SetText(std::to_string(static_cast<int>(wait)));
}

void Slot::OnShortcuts() {
  // Tested before Complete, so a mission whose reward was taken isn't claimed again if Complete is
  // set as well.
  if (questInfo.Reward) return ShowTooltipText("IDS_Mission_Rewarded");
  if (questInfo.Complete) {
    if (adTableIdx >= 0 && !IsAdWatched(questInfo)) return ShowTooltipText("IDS_Mission_AdFirst");
    if (questInfo.AchieveTable) {
      Request_Achievement_Complete request(CM_ACHIEVEMENT_REWARD);
      request.m_nAchievementID = questInfo.QuestID;
      Claim(request);
    } else {
      ClaimMission(questInfo.QuestID);
    }
    return;
  }
  // Without a scene name the type becomes 0, which contents doesn't list, so the tooltip appears.
  // An achievement without a QuestTable ends the same way. With a scene name, type 6 calls
  // OnClickSealedMemory, while type 2 has no entry and also gives the tooltip.
  const int type =
      questInfo.QuestTable && !questInfo.QuestTable->sceneName.empty() ? questInfo.QuestTable->questType : 0;
  const auto* place = std::ranges::find(contents, type, &std::pair<int, void (Menu::*)()>::first);
  if (place == std::end(contents)) return ShowTooltipText("IDS_Mission_Open");
  if (Menu::instance) std::invoke(place->second, *Menu::instance);
}

void Slot::OnClickAD() {
  // AdWait is 0 without the handler too, so the instance needs its own test. At a wait of 0.4
  // seconds OnFrame still shows the cool time, but a touch already starts the advertisement.
  if (AdWait() <= shortestWait && AdPopcornSdkEventhandler::instance)
    AdPopcornSdkEventhandler::instance->ShowAd(adTableIdx);
}
