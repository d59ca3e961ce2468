/*
 * Runs the window with missions and achievements, one tab at a time. OnVisible opens or closes it
 * and chooses the tab, and InitQuest switches to that tab. RefreshQuestTab then copies the tab's
 * missions from MissionProgress into listQuestInfo, from which the summary and the rows of the
 * list are drawn. The buttons only send claims: the window changes when the server's answer has
 * been stored and RefreshQuestTab is called again.
 */
#include "features/missions/ui_quest_list_all.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "features/adverts/ad_missions.h"
#include "features/missions/claims.h"
#include "features/missions/mission_rewards.h"
#include "features/missions/ui_quest_slot.h"
#include "gear/bag/ui_inven_tap.h"
#include "player/account/mission_progress.h"
#include "protocol/content/quests.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/quest_tables.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_QuestListAll);

using Window = UI_QuestListAll;
using enum QUEST_TAB;
using enum WorldMap_CM_Protocol;

namespace {

const MissionProgress& Progress() {
  return MissionProgress::instance();
}

// The position in this array is the index of the tab in `questTab`, so the order must match the
// tabs there. TabToOpen also prefers earlier entries.
constexpr QUEST_TAB tabs[] = {DAILY, WEEKLY, MONTHLY, ACHIEVEMENTS, ADREPEAT, ADDAILY, ADWEEKLY};

struct Period {
  QUEST_TAB tab;
  std::string_view reset; // text beside the countdown
};
// Needs an entry for each tab but ACHIEVEMENTS, because SetGroupComplete uses the result of its
// search without checking for the end.
constexpr Period periods[] = {
    {DAILY, "SysMsg_DayMisson_by_Complete"},        {WEEKLY, "SysMsg_WeekMisson_by_Complete"},
    {MONTHLY, "SysMsg_monthMisson_by_Complete"},    {ADREPEAT, "SysMsg_AD_DayMission_by_Complete"},
    {ADDAILY, "SysMsg_AD_DayMission2_by_Complete"}, {ADWEEKLY, "SysMsg_AD_WeekMission_by_Complete"}};

std::string TwoDigits(int number) {
  return fmt::format("{:02}", number);
}

// Days appear only if there are any: 5 hours and 7 minutes give "05" and "07", while 2 days, 3
// hours and 7 minutes give 2, "03" and "07".
std::string TextOf(const TimeLeft& left) {
  if (left.days == 0) return Text("Limit_Time_H", TwoDigits(left.hours), TwoDigits(left.minutes));
  return Text("IDS_MAIL1", left.days, TwoDigits(left.hours), TwoDigits(left.minutes));
}

// Returns true if the button can claim all rewards at once. For advertisements, the player must have watched
// all of them.
bool CanClaimNow(const std::vector<QuestInfo>& missions, QUEST_TAB tab) {
  // Only a claimable mission can hold the button back; one that is unfinished or already claimed
  // doesn't count. With two claimable missions of which one is unwatched, the button stays
  // blocked.
  const auto isHeldBack = [tab](const QuestInfo& mission) {
    return IsOfAds(tab) && IsClaimable(mission) && !IsAdWatched(mission);
  };
  return std::ranges::any_of(missions, IsClaimable) && std::ranges::none_of(missions, isHeldBack);
}

// Returns `asked`, or else the first tab beside it whose reward the red dot means.
QUEST_TAB TabToOpen(QUEST_TAB asked) {
  if (Progress().HasReward(asked)) return asked;
  // The search stays among the advertisements or among the other tabs, as the menu has a mark for
  // each. If DAILY is asked for and only MONTHLY has a reward, MONTHLY opens; if only ADDAILY has
  // one, it stays at DAILY.
  const auto* marked = std::ranges::find_if(
      tabs, [asked](QUEST_TAB tab) { return IsOfAds(tab) == IsOfAds(asked) && Progress().HasReward(tab); });
  return marked == std::end(tabs) ? asked : *marked;
}

} // namespace

void Window::Describe(Kind<Window>& kind) {
  kind.Widget("Panel_TopMenu/BackGroup/LB_PageName", &Window::title);
  kind.Widget("Tabs", &Window::questTab);
  kind.Widget("Summary", &Window::summaryObject);
  kind.Widget("Summary/lbl_title", &Window::groupTitle);
  kind.Widget("Summary/lbl_count", &Window::countLabel);
  kind.Widget("Summary/Progress", &Window::progress);
  kind.Widget("Summary/lbl_limittime", &Window::resetLabel);
  kind.Widget("Summary/lbl_limitcount", &Window::resetCountdown);
  kind.Widget("Summary/GroupComplete", &Window::groupRewards);
  kind.Widget("Shortcuts", &Window::shortcutsButton);
  kind.Widget("Shortcuts/Label", &Window::groupLabel);
  kind.Widget("ScrollView", &Window::scroll);
  kind.Widget("Slot", &Window::slot);
  kind.Widget("AdFinalReward", &Window::adFinalReward);
  kind.Widget("AdFinalReward/Item", &Window::finalRewards);
  kind.Widget("AdFinalReward/Shortcuts", &Window::finalButton);
  kind.Widget("AdFinalReward/Shortcuts/Label", &Window::finalLabel);
  kind.Operation("OnTouchTab", &Window::OnTouchTab);
  kind.Operation("OnGroupComplete", &Window::OnGroupComplete);
  kind.Operation("OnTouch_ADFinalReward", &Window::OnTouch_ADFinalReward);
  kind.Operation("OnClose", &Window::OnClose);
}

void Window::OnCreate() {
  instance = *this;
  questTab->InitTab("window/bg_tab_01_on", "window/bg_tab_01_off");
  resetCountdown->text = TextOf;
  listView.m_ItemList = scroll;
  listView.m_Item = slot;
  // The callbacks read `listQuestInfo` at each call, so replacing its contents and refreshing the
  // list is enough to show new data.
  listView.OnGetItemCount = [this] { return static_cast<int>(listQuestInfo.size()); };
  listView.OnUpdateItem = [this](int index, SceneObject& item) {
    item.Get<UI_QuestSlot>()->SetSlotData(listQuestInfo[static_cast<std::size_t>(index)]);
  };
  listView.Init();
  // The event may also come while the window is hidden; RefreshQuestTab ignores it then.
  OnCommonEvent(*this, CommonEvent::RefreshAdPopcorn, [this](EventParam&) { RefreshQuestTab(); });
  Object().SetActive(false);
}

void Window::OnVisible(bool visible, QUEST_TAB tab) {
  if (!visible) {
    // Clearing the flag first makes closing work just once. A second call returns here and doesn't
    // bring back the chat, which another window may have hidden.
    if (!std::exchange(IsAchievement, false)) return;
    backEntry.Remove();
    Object().SetActive(false);
    return HideChat(false);
  }
  // AllClose also closes this window if it is open.
  if (MayBeInterrupted()) AllClose();
  // Must follow AllClose, which would clear the flag again, and precede InitQuest, because
  // RefreshQuestTab does nothing while the flag is false.
  IsAchievement = true;
  AlarmMessageManager::instance().DeleteAlarm(eAlarmGroup::ALARM_MISSION);
  HideChat(true);
  backEntry.Open(UI_POPUP_STATE::MISSION_POPUP, {this, &Window::CloseEvent});
  Object().SetActive(true);
  // Without a given tab the last one opens again, unless it was one of advertisements: after
  // MONTHLY it is MONTHLY, after ADWEEKLY it is DAILY.
  InitQuest(tab != NONE ? TabToOpen(tab) : IsOfAds(curQuestTab) ? DAILY : curQuestTab);
}

void Window::InitQuest(QUEST_TAB tab) {
  // Only a change of tab resets the list, after it was filled with the new missions. Touching the
  // current tab again just redraws it.
  const bool isOther = std::exchange(curQuestTab, tab) != tab;
  RefreshQuestTab();
  if (isOther) listView.Reset();
}

void Window::RefreshQuestTab() {
  // Nothing is lost by skipping a hidden window, since opening it reads everything again.
  if (!IsAchievement) return;
  // Must come first: SetGroupComplete and the rows of the list work on this copy. Achievements
  // have their own source, because only the current step of each chain is listed.
  listQuestInfo =
      curQuestTab == ACHIEVEMENTS ? Progress().Achievements() : Progress().MissionsOf(curQuestTab);
  ShowTabs();
  SetGroupComplete();
  SetADFinalReward();
  listView.Refresh();
}

void Window::ShowTabs() {
  title->SetText(Text(IsOfAds(curQuestTab) ? "IDS_System_Menu_ADMission" : "IDS_System_Menu_Challenge"));
  for (int i = 0; i < std::ssize(tabs); ++i) {
    // Only tabs of the same kind as the current one are visible: 0 to 3 for missions and
    // achievements, 4 to 6 for advertisements.
    questTab->SetShowTap(i, IsOfAds(tabs[i]) == IsOfAds(curQuestTab));
    questTab->SetNewMark(i, Progress().HasReward(tabs[i]));
    if (tabs[i] == curQuestTab) questTab->SetInvenTab(i);
  }
  // Hidden tabs would leave gaps, so the rest are laid out again.
  questTab->Object().Get<ChildLayout>()->Reposition();
}

void Window::SetGroupComplete() {
  const bool isPeriod = curQuestTab != ACHIEVEMENTS;
  const bool canClaim = CanClaimNow(listQuestInfo, curQuestTab);
  summaryObject->SetActive(isPeriod);
  // Achievements have no group, and the empty QuestInfo keeps the group of the previous tab from
  // being claimed.
  questGroup = isPeriod ? Progress().GroupOf(curQuestTab) : QuestInfo();
  const bool isRewarded = questGroup.Complete && questGroup.Reward;
  // One button has two uses. It first claims the missions of the tab together, and once the group
  // is complete, it claims the group's reward. The text is chosen in the same order as the request
  // in OnGroupComplete, so keep the two in step.
  groupLabel->SetText(Text(isRewarded              ? "IDS_EventBoard_Day7_ComnpleteButton"
                           : questGroup.Complete   ? "IDS_Shop_Package_Get_Btn_1"
                           : canClaim || !isPeriod ? "IDS_Post_ButtonAll"
                                                   : "IDS_Quest_Category_Progress"));
  shortcutsButton->Allow(!isRewarded && (questGroup.Complete || canClaim),
                         isRewarded ? "IDS_WhyNot_Received" : "IDS_WhyNot_NotDone");
  if (!isPeriod || !questGroup.QuestTable) return;
  // Counts claimed missions, not completed ones: of 5 missions with 4 complete and 3 claimed, the
  // label says "3/5" and the bar shows the same share.
  const auto claimed = std::ranges::count_if(listQuestInfo, &QuestInfo::Reward);
  groupTitle->SetText(CommonMethod::GetQuestLocalText(questGroup.QuestTable->localize_title));
  countLabel->SetText(fmt::format("{}/{}", claimed, listQuestInfo.size()));
  progress->SetValue(Share(claimed, std::ssize(listQuestInfo)));
  ShowRewards(listItemSlots, RewardsOf(*questGroup.QuestTable), *groupRewards, questGroup.QuestID);
  resetLabel->SetText(Text(std::ranges::find(periods, curQuestTab, &Period::tab)->reset));
  const auto reset = Progress().ResetOf(curQuestTab);
  // Until the server has told the time of the reset, the countdown stays hidden.
  resetCountdown->Object().SetActive(reset.has_value());
  if (reset) resetCountdown->RunTo(*reset);
}

// Shows the reward for completing all three tabs of advertisements.
void Window::SetADFinalReward() {
  // In other tabs the empty QuestInfo has no row, which hides the whole panel.
  const QuestInfo all = IsOfAds(curQuestTab) ? Progress().FinalOfAds() : QuestInfo();
  adFinalReward->SetActive(all.QuestTable);
  if (!all.QuestTable) return;
  finalButton->Allow(IsClaimable(all), all.Reward ? "IDS_WhyNot_Received" : "IDS_WhyNot_NotDone");
  finalLabel->SetText(Text(all.Reward     ? "IDS_QuestInfo_Title_Complete"
                           : all.Complete ? "IDS_Shop_Package_Get_Btn_1"
                                          : "IDS_Occup_Intender"));
  ShowRewards(adFinalItem, RewardsOf(*all.QuestTable), *finalRewards, all.QuestID);
}

void Window::OnGroupComplete() {
  // Claim and ClaimMission send nothing while another claim is waiting, so a second tap has no
  // effect.
  if (curQuestTab == ACHIEVEMENTS) {
    Claim(Request_Achievement_All_Complete(CM_ACHIEVEMENT_ALL_COMPLETE));
  } else if (questGroup.Complete) {
    // The group's reward is a row in the table of periods like any mission, so it is claimed by
    // its id.
    ClaimMission(questGroup.QuestID);
  } else {
    Request_Daily_Quest_All_Complete request(CM_DAILY_QUEST_ALL_COMPLETE);
    // The server learns from the tab's number, sent as one byte, which missions are meant.
    request.m_nDailyQuestType = static_cast<std::uint8_t>(curQuestTab);
    Claim(request);
  }
}

void Window::OnTouch_ADFinalReward() {
  // SetADFinalReward allows the button only while this reward is claimable. The id is read anew
  // because, unlike that of `questGroup`, it isn't kept in the window.
  ClaimMission(Progress().FinalOfAds().QuestID);
}
