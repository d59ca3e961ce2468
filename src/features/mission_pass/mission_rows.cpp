/*
 * Shows the missions of a shop package in two kinds of rows: one with a condition, progress and a
 * button to take the reward, the other for a numbered day with an advertisement. Each Show joins
 * the mission's table data with the counter from StoreData::ProgressOf, which may be null. The
 * helpers at the top turn the mission's type into a target, a progress, a text and a picture. The
 * second row also keeps what it needs to redraw its advertisement when an event asks for it.
 */
#include "features/mission_pass/mission_rows.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/helpers/ui_server_time.h"
#include "engine/widgets/label.h"
#include "features/adverts/ad_popcorn_sdk_eventhandler.h"
#include "features/shop/purchases.h"
#include "gear/rewards/ui_quest_reward_slot.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/dim_button.h"
#include "world/travel/quest_guide.h"

COMPONENT(UI_MissionStoreScrollViewItem);
COMPONENT(UI_MissionStoreType1ScrollViewItem);

using Mission = RES_ShopMissionPackageEntity;
using enum StoreData::MissionType;

namespace {

// Turns the ID of a quest into the number that players see, or 0 if the table has no such quest.
int QuestNumber(std::int32_t quest) {
  const auto* row = TableManager::instance->tableDataQuestMMO.GetData(quest);
  return row ? row->displayIndex : 0;
}

// For Type4 the clear value is the ID of a quest, so its display number is the target; for the
// other types the value itself is.
int TargetOf(const Mission& mission, StoreData::MissionType type) {
  return type == Type4 ? QuestNumber(mission.clearValue) : mission.clearValue;
}

// Returns the player's progress. The client reads levels and quests itself, so that they agree with what the
// player sees. Only the server counts the rest.
int ReachedOf(const Mission& mission, StoreData::MissionType type, int counted) {
  if (type == Type2) return UserInfo::instance().GetLevel();
  if (type != Type4) return counted;
  const auto guide = QuestGuide::instance;
  if (!guide) return 0;
  // A completed quest counts as the full target, whatever quest is current.
  if (guide->IsCompleteQuest(mission.clearValue)) return TargetOf(mission, type);
  // The current quest isn't done yet, so the one before it counts: at number 8 the progress is 7.
  // An unknown quest has number 0, and the resulting -1 is raised to 0.
  return std::max(QuestNumber(guide->GetCurrent_MainQuestID()) - 1, 0);
}

std::string ConditionOf(const Mission& mission, StoreData::MissionType type) {
  // These types put the target into their text. Of the others, Type5 and Type7 carry finished
  // text, while the rest carry a key for Text.
  if (type == Type2 || type == Type4) return Text(mission.korName, std::to_string(TargetOf(mission, type)));
  const bool isPlain = type == Type5 || type == Type7;
  return isPlain ? mission.rewardMailTitle : Text(mission.rewardMailTitle);
}

// Uses the picture of the mission's table row, if it has one.
void ShowReward(UI_Quest_RewardSlot& slot, const Mission& mission, StoreData::MissionType type,
                bool isReceived) {
  const std::string& own = mission.rewardItemImg1;
  // Type2 and Type4 ignore the picture; for the others, an empty name or "0" means that there is
  // none.
  const bool isPlain = type == Type2 || type == Type4 || own.empty() || own == "0";
  isPlain ? slot.Show({mission.productId1, mission.rewardId1, mission.rewardCount1}, -1, isReceived)
          : slot.initUI(mission.rewardId1, mission.productId1, mission.rewardCount1, own, -1, isReceived);
}

} // namespace

void UI_MissionStoreScrollViewItem::Describe(Kind<UI_MissionStoreScrollViewItem>& kind) {
  using Self = UI_MissionStoreScrollViewItem;
  kind.Widget("SpriteIcon1", &Self::reward);
  kind.Widget("SpriteReceived", &Self::received);
  kind.Widget("LabelCondition1", &Self::condition);
  kind.Widget("LabelCondition2", &Self::progress);
  kind.Widget("ReceiveButton", &Self::receive);
  kind.Widget("ReceiveButton/Label", &Self::receiveText);
  kind.Widget("SpriteDot", &Self::dot);
  kind.Operation("OnClickReceive", &Self::OnClickReceive);
}

void UI_MissionStoreScrollViewItem::Show(const Mission& mission, StoreData::MissionType type) {
  id = mission.missionPackageId;
  const auto* counted = StoreData::ProgressOf(id);
  const bool isReceived = counted && counted->isComplete > 0;
  // Only the counter from ProgressOf makes a reward due. A level or quest that the client reads
  // itself changes the progress shown but doesn't unlock the button.
  const bool isDue = counted && !isReceived && counted->missionValue == mission.clearValue;
  const int target = TargetOf(mission, type);
  const int counter = ReachedOf(mission, type, counted ? counted->missionValue : 0);
  // A due or received mission shows its full target even if the client's own reading lags behind.
  // Otherwise the progress is capped, so 12 of 10 shows as (10/10).
  const int reached = isDue || isReceived ? target : std::min(counter, target);

  ShowReward(*reward, mission, type, isReceived);
  received->SetActive(isReceived);
  condition->SetText(ConditionOf(mission, type));
  progress->SetText(fmt::format("({}/{})", reached, target));
  receiveText->SetText(Text(isReceived ? "IDS_Shop_Package_Get_Btn_2" : "IDS_Mail_Button_003"));
  // Picks the reason for a locked button. At level 30 with a Type2 target of 20 and no counter,
  // the row shows (20/20) but isn't due, so the reason is NoPass; at level 15 it is NotDone.
  receive->Allow(isDue, isReceived          ? "IDS_WhyNot_Received"
                        : counter >= target ? "IDS_WhyNot_NoPass"
                                            : "IDS_WhyNot_NotDone");
  // The dot also appears while `goodsOf` has an entry for this mission, even if its reward isn't
  // due.
  dot->SetActive(isDue ||
                 ThisAccount().Of<MissionRewards>().goodsOf.contains(static_cast<std::uint32_t>(id)));
}

void UI_MissionStoreScrollViewItem::OnClickReceive() {
  ClaimMissionReward(id);
}

void UI_MissionStoreType1ScrollViewItem::Describe(Kind<UI_MissionStoreType1ScrollViewItem>& kind) {
  using Self = UI_MissionStoreType1ScrollViewItem;
  kind.Widget("SpriteIcon", &Self::reward);
  kind.Widget("LabelNum", &Self::number);
  kind.Widget("SpriteReceived", &Self::received);
  kind.Widget("AdReward", &Self::adReward);
  kind.Widget("AdReward/On", &Self::adOn);
  kind.Widget("AdReward/Off", &Self::adOff);
  kind.Operation("OnClickShowAdReward", &Self::OnClickShowAdReward);
}

void UI_MissionStoreType1ScrollViewItem::OnCreate() {
  // The state of the advertisement can change while the row stays filled, so the event redraws
  // that part alone.
  OnCommonEvent(*this, CommonEvent::RefreshAdPopcorn, [this](EventParam&) { EventRefreshAdReward(); });
}

// The advertisement of day N gives its reward from the Nth day after the purchase on.
void UI_MissionStoreType1ScrollViewItem::Show(const Mission& mission, DateTime purchaseDateTime) {
  const auto* counted = StoreData::ProgressOf(mission.missionPackageId);
  isReceived = counted && counted->isComplete > 0;
  ShowReward(*reward, mission, Type1, isReceived);
  number->SetText(std::to_string(mission.missionNum));
  received->SetActive(isReceived);
  // The first key is the mission's ID less its day, the second is the day: ID 1003 with clear
  // value 3 looks for 1000 and 3.
  const auto* ad = AdPopcornSdkEventhandler::GetTableDataMarketingReward(
      mission.missionPackageId - mission.clearValue, mission.clearValue);
  adID = ad ? ad->reference_id : 0;
  // The purchase time is converted from UTC first, because days are counted in the server's local
  // time. One is subtracted so that day 1 is the day of the purchase: bought on the 10th, day 3
  // falls on the 12th.
  adDay = UI_ServerTime::ServerTheday(UI_ServerTime::ConvertUtcTimeToServerLocalTime(purchaseDateTime)) +
          std::chrono::days(mission.clearValue - 1);
  EventRefreshAdReward();
}

// Works from the stored `adID`, `adDay` and `isReceived`, so Show must set them before calling it.
// The advertisement is offered only once the mission's own reward has been received. While it
// isn't, the On and Off parts keep their state, as their parent is hidden.
void UI_MissionStoreType1ScrollViewItem::EventRefreshAdReward() {
  const auto* ad = TableManager::instance->tableDataMarketingReward.GetData(adID);
  const auto ads = AdPopcornSdkEventhandler::instance;
  const bool isOffered = ad && ads && isReceived;
  adReward->SetActive(isOffered);
  if (!isOffered) return;
  const bool isHad = ads->IsRewarded(*ad, adDay);
  adOn->SetActive(!isHad);
  adOff->SetActive(isHad);
}

void UI_MissionStoreType1ScrollViewItem::OnClickShowAdReward() {
  // Without the advertisement handler a touch does nothing.
  if (AdPopcornSdkEventhandler::instance) AdPopcornSdkEventhandler::instance->ShowAd(adID);
}
