/*
 * Shows two kinds of ranking: a panel on the event board and a separate window with one ranking
 * per day. Both send a request, turn the answer into EventPlace entries with the rewards from the
 * tables, and draw them as rows, with the player's own place in a row apart. Answers come later
 * than requests, so each side remembers what it asked for, the panel in `eventID` and the window
 * in `date`, and drops an answer that no longer fits.
 */
#include "features/events/event_rankings.h"

#include "core/helpers/ui_server_time.h"
#include "engine/base/game_time.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/events/event_guides.h"
#include "gear/bag/ui_inven_tap.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "net/when_reconnected.h"
#include "player/account/user_info.h"
#include "player/stats/number_texts.h"
#include "protocol/social/rankings.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(EventRankRow);
COMPONENT(EventRankList);
COMPONENT(UI_EventBoard_Rank);
COMPONENT(UI_CNRank_Frame);

using RankBoard = UI_EventBoard_Rank;
using Frame = UI_CNRank_Frame;

namespace {

// Ties the page to its prefab and to Ask. The window itself is made in Open, when a ranking has
// arrived.
const PageOf<Frame> rankPage(Page::RankEvent, {.path = "Prefabs/OutGame/EventBoard/CNRankFrame"}, Frame::Ask);

// On this day the score is an amount of experience and is shown as a level.
constexpr int dayOfLevels = 6;

const TableManager& Tables() {
  return *TableManager::instance;
}

std::string ScoreText(std::uint64_t score) {
  // A score of 0 appears as a dash, like a rank of 0 in the row.
  return score == 0 ? "-" : CommonMethod::GetCommaText(score);
}

std::vector<RewardLine> WithoutEmpty(std::vector<RewardLine> rewards) {
  // A reward with an id of 0 or less is an unused column of the table and must not become a slot.
  std::erase_if(rewards, [](const RewardLine& reward) { return reward.id <= 0; });
  return rewards;
}

EventPlace PlaceOf(std::uint32_t event, const CSPACKET_RANK_EVENT_INFO& player) {
  EventPlace place{player.nRank, player.wstrNickName, ScoreText(player.nScore)};
  place.isInCrystals = true;
  for (const auto* row :
       Tables().tableDataEventRankBoardReward.GetGroupData(static_cast<std::int32_t>(event))) {
    // Both ends belong to the band, and the first band that fits ends the search. With bands 1 to
    // 1 and 2 to 5, rank 3 skips the first and takes the second. A rank outside the bands gets
    // neither rewards nor a band text.
    if (place.rank < row->minRank || place.rank > row->maxRank) continue;
    // The three lists run in parallel, so `resultType` and `resultValue` must be at least as long
    // as `resultId`.
    for (std::size_t i = 0; i < row->resultId.size(); ++i)
      place.rewards.push_back({row->resultType[i], row->resultId[i], row->resultValue[i]});
    place.rewards = WithoutEmpty(std::move(place.rewards));
    place.band = Text(row->rankDescStr, row->minRank, row->maxRank);
    break;
  }
  return place;
}

// Returns the rewards for a place on that day. If several rows fit, the last one counts.
std::vector<RewardLine> RewardsOfDay(int date, int rank) {
  std::vector<RewardLine> rewards;
  for (const auto* row : Tables().tableDataChinaRankReward.GetDatas(date)) {
    if (rank < row->ranking_min || rank > row->ranking_max) continue;
    rewards = {{row->rewardtype_01, row->rewardId_01, row->rewardcount_01},
               {row->rewardtype_02, row->rewardId_02, row->rewardcount_02},
               {row->rewardtype_03, row->rewardId_03, row->rewardcount_03},
               {row->rewardtype_04, row->rewardId_04, row->rewardcount_04}};
  }
  return WithoutEmpty(std::move(rewards));
}

EventPlace PlaceOf(int date, const CSPACKET_CNRANK_BASIC& player, int decimals) {
  const std::string score =
      date == dayOfLevels
          ? fmt::format("{:.{}f}", Tables().GetExpToLevelFloat(player.nScore, decimals), decimals)
          : ScoreText(player.nScore);
  return {player.nRank, player.wstrNickName, score, RewardsOfDay(date, player.nRank)};
}

const TableDataChinaRankEvent* DayOf(int date) {
  const auto days = Tables().tableDataChinaRankEvent.GetDatas();
  const auto day = std::ranges::find(days, date, &TableDataChinaRankEvent::date);
  // Returns null if the table has no such day, which callers must check.
  return day == days.end() ? nullptr : *day;
}

} // namespace

void EventRankRow::Describe(Kind<EventRankRow>& kind) {
  kind.Widget("lbl_rank", &EventRankRow::rankLabel);
  kind.Widget("lbl_name", &EventRankRow::nameLabel);
  kind.Widget("lbl_band", &EventRankRow::bandLabel);
  kind.Widget("lbl_score", &EventRankRow::scoreLabel);
  kind.Widget("spt_gem", &EventRankRow::gemSprite);
  kind.Widget("spt_icon", &EventRankRow::iconSprite);
  kind.Widget("Tran_Slot", &EventRankRow::grid);
}

// A row can be filled again with another place, so each call sets every part, including those that
// have to disappear.
void EventRankRow::SetScrollItem(const EventPlace& place) {
  // Ranks 1 to 3 show a picture instead of a number, for example window/Icon_Atk_Rank2 for rank 2.
  // Rank 0 means that the player has no place, and gives a dash.
  const bool hasMedal = place.rank >= 1 && place.rank <= 3;
  iconSprite->Object().SetActive(hasMedal);
  if (hasMedal) CommonMethod::SetSprite(iconSprite, fmt::format("window/Icon_Atk_Rank{}", place.rank));
  rankLabel->Object().SetActive(!hasMedal);
  rankLabel->SetText(place.rank == 0 ? "-" : std::to_string(place.rank));
  nameLabel->SetText(place.name);
  bandLabel->SetText(place.band);
  scoreLabel->SetText(place.score);
  gemSprite->SetActive(place.isInCrystals);
  ShowRewards(rewards, place.rewards, *grid);
}

void RankBoard::Describe(Kind<RankBoard>& kind) {
  kind.Widget("Top/lbl_text", &RankBoard::title);
  kind.Widget("Top/lbl_date", &RankBoard::desc);
  kind.Widget("My_Rank_Slot", &RankBoard::own);
  kind.Widget("ScrollView", &RankBoard::list);
  kind.Widget("Button", &RankBoard::button);
  kind.Widget("Button/lbl_text", &RankBoard::buttonLabel);
  kind.Operation("OnClickButton", &RankBoard::OnClickButton);
}

void RankBoard::Show(const EventInfo& event) {
  // Show runs again at any change of the event. Without this test, each change would clear the
  // player's row and request the ranking anew.
  if (eventID == event.eventID) return;
  eventID = event.eventID;
  const auto bands = Tables().tableDataEventRankBoardReward.GetGroupData(static_cast<std::int32_t>(eventID));
  // The title and description are read from the group's first row. Without rows, the event's own
  // title is used and the description stays empty.
  title->SetText(bands.empty() ? EventText(event.str_title) : Text(bands.front()->eventTitleStr));
  desc->SetText(bands.empty() ? "" : Text(bands.front()->eventDescStr));
  const auto* command = ButtonCommandOf(event);
  button->SetActive(command);
  if (command) {
    moveUIId = command->listParams.at(0);
    buttonLabel->SetText(Text(command->listParams.at(1)));
  }
  // The hidden row is the sign that no answer has come yet. Ask tests it, so it must be hidden
  // before the routine starts.
  own->Object().SetActive(false);
  // Stops the routine of the event shown before, which might otherwise send its second request.
  StopAllRoutines();
  StartRoutine(Ask());
}

// Requests the ranking, and requests it once more if the answer is lost.
Routine RankBoard::Ask() {
  constexpr int tries = 2;
  constexpr double patience = 1.5; // seconds
  Request_Rank_Event_List request(WorldMap_CM_Protocol::CM_RANK_EVENT_LIST);
  request.eventId = eventID;
  // ShowRanking makes the row visible, and that ends the loop. Without an answer, requests go out
  // at 0 and 1.5 seconds, and the routine ends after 3.
  for (int i = 0; i < tries && !own->Object().Active(); ++i) {
    SendRequest(request);
    co_await Seconds(patience);
  }
}

void RankBoard::ShowRanking(const Receive_Rank_Event_List& ranking) {
  // An answer for an event that the player has already left must not fill this panel.
  if (ranking.eventId != eventID) return;
  CSPACKET_RANK_EVENT_INFO me = ranking.myInfo;
  // The player's own name is taken from the account, not from the message.
  me.wstrNickName = UserInfo::instance().Account().NickName;
  own->Object().SetActive(true);
  own->SetScrollItem(PlaceOf(eventID, me));
  std::vector<EventPlace> places;
  for (const auto& player : ranking.listRank) places.push_back(PlaceOf(eventID, player));
  list->SetListInfo(std::move(places));
  list->Reset();
}

void RankBoard::OnClickButton() {
  // The command's number is used as a shop category here, so this button can't lead to an entry of
  // the main menu.
  OpenStoreAt(moveUIId);
}

void Frame::Describe(Kind<Frame>& kind) {
  kind.Widget("daybuttons", &Frame::days);
  kind.Widget("MyInfo/lbl_title", &Frame::title);
  kind.Widget("MyInfo/lbl_desc", &Frame::desc);
  kind.Widget("MyInfo/lbl_countdown_value", &Frame::left);
  kind.Widget("My_Rank_Slot", &Frame::own);
  kind.Widget("ScrollView", &Frame::list);
  kind.Operation("OnClickDayButton", &Frame::OnClickDayButton);
  kind.Operation("OnClickCloseButton", &Frame::OnClickCloseButton);
}

void Frame::Ask() {
  const DateTime now = UI_ServerTime::ServerNow();
  const auto days = Tables().tableDataChinaRankEvent.GetDatas();
  const auto today = std::ranges::find_if(
      days, [now](const auto* day) { return day->start_time <= now && now <= day->end_time; });
  // If no day is running at the moment, day 1 is chosen. `date` must be set before the request,
  // because Init compares the answer with it.
  date = today == days.end() ? 1 : (*today)->date;
  const auto* day = DayOf(date);
  Request_CNRank_List request(WorldMap_CM_Protocol::CM_EVENT_CNRANK_LIST_COMMON);
  // The server knows a day by its `reference_id`, not by its date. If the table lacks the day, 1
  // is sent.
  request.nEventCNRankID = day ? static_cast<std::uint32_t>(day->reference_id) : 1;
  AskOnce(request, NoCallbacks());
}

void Frame::Open(const Receive_CNRank_List& ranking) {
  // Uses the existing window again, even a hidden one, and makes a new one only if there is none.
  const auto frame = instance ? instance : rankPage.Make();
  if (frame) frame->Init(ranking);
}

void Frame::Init(const Receive_CNRank_List& ranking) {
  const auto* day = DayOf(date);
  // The two ids differ in signedness, and cmp_not_equal compares their values without converting
  // one to the other's type.
  if (!day || std::cmp_not_equal(day->reference_id, ranking.nEventCNRankID))
    return; // the player has chosen another day in the meantime
  // If the player has closed the window since he tapped a day, don't open it again.
  if (Asked<Again<Request_CNRank_List>>() && !Object().Active()) return;
  Object().SetActive(true);
  backEntry.Open(UI_POPUP_STATE::CN_RANK_EVENT, {this, &Frame::CloseEvent});
  ShowDays();
  title->SetText(Text(day->eventtab_name));
  desc->SetText(Text(day->event_desc));
  left->RunTo(day->end_time);
  // The player sees his own level more exactly than those of others. This matters only on the day
  // of levels.
  constexpr int ownDecimals = 4, otherDecimals = 2;
  CSPACKET_CNRANK_BASIC me = ranking.sMyInfo;
  me.wstrNickName = UserInfo::instance().Account().NickName;
  own->SetScrollItem(PlaceOf(date, me, ownDecimals));
  std::vector<EventPlace> places;
  for (const auto& player : ranking.listRank) places.push_back(PlaceOf(date, player, otherDecimals));
  list->SetListInfo(std::move(places));
  list->Reset();
}

void Frame::ShowDays() const {
  days->InitTab("bg_tab_01_on", "bg_tab_01_off");
  const DateTime now = UI_ServerTime::ServerNow();
  for (const auto* day : Tables().tableDataChinaRankEvent.GetDatas()) {
    // Days count from 1 and tabs from 0.
    const int index = day->date - 1;
    // Counts whole days until the start. If 2 days and 5 hours are left, the wait is 2 and the tab
    // says 3. With 5 hours left the wait is 0, so the tab shows its name although it is still
    // locked.
    const auto wait = std::chrono::floor<std::chrono::days>(day->start_time - now);
    const bool isLocked = day->start_time > now;
    // The period in which a tab is visible is separate from the day's own period, so a tab can be
    // visible while it is locked.
    days->SetShowTap(index, day->display_start_time <= now && now <= day->display_end_time);
    days->SetNewMark(index, isLocked);
    days->SetTabLabel(index, isLocked && wait.count() > 0
                                 ? Text("IDS_ChRankingSystem_Desc05", std::to_string(wait.count() + 1))
                                 : Text(day->eventtab_name));
  }
  days->SetInvenTab(date - 1);
}

void Frame::OnClickDayButton(int chosen) {
  const auto* day = DayOf(chosen);
  if (!day) return;
  if (day->start_time > UI_ServerTime::ServerNow()) return ShowTooltipText("IDS_ChRankingSystem_Later");
  constexpr double pause = 1; // seconds
  // Taps within a second of the last accepted request are ignored.
  if (RealTime() < asked + pause) return;
  Again<Request_CNRank_List> request(WorldMap_CM_Protocol::CM_EVENT_CNRANK_LIST_COMMON);
  request.nEventCNRankID = static_cast<std::uint32_t>(day->reference_id);
  // `date` changes only once the request is accepted. Otherwise the window would wait for a day
  // that nobody has asked for, and would drop the answer that is still on its way.
  if (!AskOnce(request, NoCallbacks())) return;
  date = chosen;
  asked = RealTime();
}
