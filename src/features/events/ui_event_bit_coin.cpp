/*
 * Fills the window of the score event from one record, which either comes in through Open or is
 * calculated by OpenOwn from the events on the board. Show registers the way back, starts the
 * countdown, adds up the scores and fills a row for each mission. A mission's number, counted from
 * 1, is both its key in the score table and the mark of the selected row. A click on a row goes to
 * the window, which shows the description and passes the chosen number to the rows.
 */
#include "features/events/ui_event_bit_coin.h"

#include "engine/widgets/label.h"
#include "features/events/event_data.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/event_pages.h"
#include "ui/widgets/countdown.h"
#include "ui/widgets/dim_button.h"

COMPONENT(UI_EventBitCoin);
COMPONENT(UI_EventBitSlot);

using Self = UI_EventBitCoin;
using Row = UI_EventBitSlot;

namespace {

const PageOf<Self> scorePage(Page::ScoreEvent, {.path = "Prefabs/OutGame/EventBoard/Popup_EventBitCoin"},
                             Self::OpenOwn);

// The server has no message for this event, so the client calculates the points. Each mission uses the count
// of an event on the board, and gives a point for every `perPoint`.
struct Mission {
  eEventBoardType event;
  // Must not be 0, because OpenOwn divides by it.
  std::uint32_t perPoint;
};
constexpr Mission missions[] = {{eEventBoardType::MONSTERKILL_PRIVATE, 10},
                                {eEventBoardType::ACCUMULATE_SPEND, 50},
                                {eEventBoardType::LOGIN_MISSION, 1}}; // in the order of the table's rows

// Searches the benefit tab first, and returns null if neither tab lists an event of this kind.
const EventInfo* EventOf(eEventBoardType kind) {
  for (const eEventTab tab : {eEventTab::TAB_BENEFIT, eEventTab::TAB_EVENT}) {
    for (const EventInfo* event : EventData::instance().Listed(tab)) {
      if (event->eventType == static_cast<std::uint32_t>(kind)) return event;
    }
  }
  return nullptr;
}

// Takes the highest value among the event's goals, not their sum: goals at 30, 70 and 70 give 70.
// An event without goals gives 0.
std::uint32_t ValueOf(const EventInfo& event) {
  std::uint32_t most = 0;
  for (const EventMissionSlot& goal : EventData::instance().MissionsOf(event))
    most = std::max(most, goal.value);
  return most;
}

constexpr std::int64_t unknown = 4294967295; // scores from this one on are shown as "&"

std::string PointsText(std::int64_t score) {
  return score >= unknown ? "&" : CommonMethod::GetCommaText(score);
}

// The result can be null, and the callers then show an empty text.
const TableDataEventBitCoinScore* MissionOf(int number) {
  return TableManager::instance->tableDataEventBitCoinScore.GetData(number);
}

} // namespace

void Self::Describe(Kind<Self>& kind) {
  kind.Widget("Frame/Top/lbl_date", &Self::dateLabel);
  kind.Widget("Frame/Top/lbl_TotalPoint", &Self::totalPointLabel);
  kind.Widget("Frame/Top/lbl_slotDesc", &Self::slotDescLabel);
  kind.Widget("Frame/Top/Button", &Self::apply);
  kind.Widget("Frame/ScrollView/Grid", &Self::grid);
  kind.Operation("Close", &Self::Close);
  kind.Operation("OnClickApply", &Self::OnClickApply);
}

void Self::Open(const Receive_Event_Bit_Info& receive) {
  if (const auto page = scorePage.Make()) page->Show(receive);
}

// With 57 counted for MONSTERKILL_PRIVATE, the mission gets 57 / 10 = 5 points, and the remainder
// 7 is shown as progress towards the next 10.
void Self::OpenOwn() {
  Receive_Event_Bit_Info record;
  for (const auto& [kind, perPoint] : missions) {
    const EventInfo* event = EventOf(kind);
    // A mission without a running event still gets an entry, with zeros, so that the later
    // missions keep their numbers.
    const std::uint32_t value = event ? ValueOf(*event) : 0;
    // If several events are found, the end of the last one counts for the whole window.
    if (event) record.endData = event->date_end;
    record.listInfo.push_back(
        {.score = value / perPoint, .remainValue = value % perPoint, .devideValue = perPoint});
  }
  // The end stays 0 if none of the missions has an event. The player then gets a tooltip instead
  // of the window.
  record.endData == 0 ? ShowTooltipText("IDS_System_NotOpenYet") : Open(record);
}

void Self::Show(const Receive_Event_Bit_Info& receive) {
  backEntry.Open(UI_POPUP_STATE::POPUP_BITCOINEVENT, {*this, [this] { Object().Destroy(); }});
  dateLabel->text = [](const TimeLeft& left) {
    return Text("IDS_Event_TimeLeft", left.days, left.hours, left.minutes);
  };
  dateLabel->RunTo(EventDate(receive.endData));
  // Summed in 64 bits, so that the total can pass the limit in PointsText without wrapping.
  std::int64_t total = 0;
  for (const auto& mission : receive.listInfo) total += mission.score;
  totalPointLabel->SetText(Text("BitEvent_TotalScore", PointsText(total)));
  apply->Allow(total >= 1, "IDS_WhyNot_NotDone");
  // The numbers follow the order of listInfo, so the record must list the missions in the order of
  // the table's rows.
  int number = 0;
  rows.Fill(receive.listInfo, "Prefabs/OutGame/EventBoard/Event_Bit_Slot", *grid,
            [&](Row& row, const CSPACKET_EVENT_BIT_SCORE& score) { row.Show(++number, score, *this); });
  slotDescLabel->SetText(Text("BitEvent_Main_InformationDesc"));
}

void Self::OnClickSlot(int number) {
  const auto* mission = MissionOf(number);
  slotDescLabel->SetText(mission ? Text(mission->missionInfoDesc) : "");
  // Passes the number to every row, so that the row chosen before loses its mark.
  for (std::size_t i = 0; i < rows.Count(); ++i) rows[i].Select(number);
}

void Self::OnClickApply() {
  constexpr int webPage = -1;
  CommonMethod::CreateEventOpenEvent(Text("BitEvent_Connect_Url"), Text("BitEvent_Apply"), webPage);
}

void Row::Describe(Kind<Row>& kind) {
  kind.Widget("BG/lbl_content", &Row::contentLabel);
  kind.Widget("BG/lbl_missionScore", &Row::missionScoreLabel);
  kind.Widget("BG/lbl_score", &Row::scoreLabel);
  kind.Widget("spt_select", &Row::selectSprite);
  kind.Operation("OnClick", &Row::OnClick);
}

void Row::Show(int mission, const CSPACKET_EVENT_BIT_SCORE& score, Ref<UI_EventBitCoin> page) {
  number = mission;
  owner = page;
  const auto* row = MissionOf(mission);
  contentLabel->SetText(row ? Text(row->missionTitleDesc) : "");
  missionScoreLabel->SetText(
      Text("BitEvent_MissionScore", PointsText(score.remainValue), PointsText(score.devideValue)));
  scoreLabel->SetText(Text("BitEvent_Score", PointsText(score.score)));
  // Mission numbers start at 1, so 0 matches no row and the new row begins without a mark.
  Select(0);
}

void Row::Select(int chosen) const {
  selectSprite->SetActive(chosen == number);
}

void Row::OnClick() {
  if (owner) owner->OnClickSlot(number);
}
