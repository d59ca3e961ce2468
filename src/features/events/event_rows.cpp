/*
 * Fills the rows of the event board from event data and sends the player's claims. initUI keeps a
 * copy of the data it gets, and a later tap on the row reads that copy, so a row has to be filled
 * before a tap on it means anything. Both kinds of row claim through ClaimEvent: one for a day's
 * reward names the day and mission 0, and one for a goal names its day and its mission. Both also
 * pass the received state to an EventAd, which stays hidden until the reward is claimed.
 */
#include "features/events/event_rows.h"

#include "core/helpers/ui_server_time.h"
#include "engine/widgets/label.h"
#include "engine/widgets/touch_area.h"
#include "features/adverts/ad_popcorn_sdk_eventhandler.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(EventAd);
COMPONENT(UI_EventBoard_RewardItem);
COMPONENT(UI_EventBoard_Slot);

using Ads = AdPopcornSdkEventhandler;
using Item = UI_EventBoard_RewardItem;
using Slot = UI_EventBoard_Slot;
using Status = eEventRewardStatus;

void EventAd::Describe(Kind<EventAd>& kind) {
  kind.Widget("On", &EventAd::on);
  kind.Widget("Off", &EventAd::off);
  kind.Operation("OnClickShowAdPopcorn", &EventAd::OnClickShowAdPopcorn);
}

// `index` is the day for a reward item and the mission ID for a goal row. Together with the event
// ID it finds the advertisement's table row.
void EventAd::Show(std::uint32_t eventID, int index, bool isReceived) {
  const auto* row = Ads::GetTableDataMarketingReward(static_cast<int>(eventID), index);
  Object().SetActive(isReceived && row);
  // The object is already hidden here, so adID can keep its former value.
  if (!row) return;
  adID = row->reference_id;
  // Without the adverts component the advertisement counts as not watched. The button then looks
  // available, but a tap on it does nothing.
  const bool isWatched = Ads::instance && Ads::instance->IsRewarded(*row, UI_ServerTime::ServerToday());
  on->SetActive(!isWatched);
  off->SetActive(isWatched);
}

void EventAd::OnClickShowAdPopcorn() {
  if (Ads::instance) Ads::instance->ShowAd(adID);
}

void Item::Describe(Kind<Item>& kind) {
  kind.Widget("Reward", &Item::slot);
  kind.Widget("Label", &Item::day);
  kind.Widget("Checked", &Item::checked);
  kind.Widget("Claim", &Item::claim);
  kind.Widget("AdReward", &Item::ad);
  kind.Operation("OnClicked_Item", &Item::OnClicked_Item);
}

void Item::initUI(const EventRewardInfo& info) {
  rewardInfo = info;
  const bool isReceived = info.status == Status::RECEIVED;
  slot->Show(info.reward, -1, isReceived);
  // A day of 0 stands for the reward for the whole event, which has its own text instead of a
  // number.
  day->SetText(info.day > 0 ? Text("IDS_EventBoard_Day7_Count", std::to_string(info.day))
                            : Text("IDS_EventBoard_Day7_ClearReward_All"));
  checked->SetActive(isReceived);
  claim->SetActive(info.status == Status::READY_ACTIVE);
  // The picture shows its name when it is touched. A tap on it has to claim a reward that is ready.
  slot->Object().Get<TouchArea>()->SetEnabled(info.status != Status::READY_ACTIVE);
  ad->Show(info.eventID, info.day, isReceived);
}

void Item::OnClicked_Item() {
  // Mission 0 tells the claim that it is for a day's reward and not for a goal. In every other
  // state a tap only explains why there is nothing to claim.
  if (rewardInfo.status == Status::READY_ACTIVE) return ClaimEvent(rewardInfo.eventID, rewardInfo.day, 0);
  ShowTooltipText(rewardInfo.status == Status::RECEIVED ? "IDS_Mission_Rewarded" : "IDS_Mission_Open");
}

void Slot::Describe(Kind<Slot>& kind) {
  kind.Widget("lbl_name", &Slot::nameLabel);
  kind.Widget("lbl_description", &Slot::descriptionLabel);
  kind.Widget("lbl_value", &Slot::valueLabel);
  kind.Widget("Tran_Slot", &Slot::rewards);
  kind.Widget("button", &Slot::button);
  kind.Widget("button/Label", &Slot::buttonLabel);
  kind.Widget("AdReward", &Slot::ad);
  kind.Operation("OnClicked_Item", &Slot::OnClicked_Item);
}

void Slot::initUI(const EventMissionSlot& mission, int today) {
  slotInfo = mission;
  startDay = today;
  const std::string goal = CommonMethod::GetCommaText(mission.tableCondition);
  // The server sends a key, or a text that it has written itself.
  const auto text = [&goal](const std::string& keyOrText) {
    return HasLocalText(keyOrText) ? Text(keyOrText, goal)
                                   : CommonMethod::GetLocalTextDirect(EventText(keyOrText), std::array{goal});
  };
  nameLabel->SetText(text(mission.strName));
  descriptionLabel->SetText(text(mission.strDescription));
  valueLabel->Object().SetActive(mission.tableCondition > 0);
  // Progress is capped at the goal: 12 of 10 shows as 10/10.
  valueLabel->SetText(CommonMethod::GetCommaText(std::min(mission.value, mission.tableCondition)) + "/" +
                      goal);
  const bool isReceived = mission.Status() == Status::RECEIVED;
  ShowRewards(listItemSlots, mission.rewards, *rewards, -1, isReceived);
  button->Object().SetActive(mission.isClaimed);
  // The second argument is the reason for a refusal, so it tells a claimed reward from a goal that
  // isn't reached yet.
  button->Allow(mission.Status() == Status::READY_ACTIVE,
                isReceived ? "IDS_WhyNot_Received" : "IDS_WhyNot_NotDone");
  buttonLabel->SetText(
      Text(isReceived ? "IDS_EventBoard_Day7_ComnpleteButton" : "IDS_Shop_Package_Get_Btn_1"));
  // A goal has no day of its own in the advertisement table, so its mission ID serves as the
  // index.
  ad->Show(mission.eventID, static_cast<int>(mission.missionID), isReceived);
}

void Slot::OnClicked_Item() {
  ClaimEvent(slotInfo.eventID, startDay, slotInfo.missionID);
}
