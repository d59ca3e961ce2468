/*
 * Fills the event panels that show progress: shared or personal goals, seven days of attendance,
 * and seven days with goals of their own. Each Show reads the event's definition and current state
 * from EventData and builds the whole panel again, so a repeated call is enough to bring it up to
 * date. If the definition is missing, the panel hides itself. The heading keeps a copy of the
 * event and renews the remaining time in each frame, and a tapped day tab calls back into its
 * panel, which then runs Show again.
 */
#include "features/events/event_mission_panels.h"

#include "core/helpers/dates.h"
#include "core/helpers/ui_server_time.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "ui/widgets/top_bar.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(EventHead);
COMPONENT(UI_EventBoard_Missions);
COMPONENT(UI_EventBoard_Day7);
COMPONENT(UI_EventBoard_DayMission);
COMPONENT(EventDayTab);

using Goals = UI_EventBoard_Missions;
using Week = UI_EventBoard_Day7;
using Days = UI_EventBoard_DayMission;

namespace {

// The only event whose goal panel shows the button to the shop.
constexpr std::uint32_t eventWithShop = 111192;

// The reference is const, so the panels can read the events but not change them.
const EventData& Data() {
  return EventData::instance();
}

} // namespace

void EventHead::Describe(Kind<EventHead>& kind) {
  kind.Widget("lbl_text", &EventHead::title);
  kind.Widget("lbl_date", &EventHead::date);
}

void EventHead::Show(const EventInfo& event, const std::string& name, const std::string& time) {
  // OnFrame needs the dates after Show has returned, hence the copy. Both fields must be set
  // before TimeText, which reads them.
  shown = event;
  strDate = EventText(time);
  title->SetText(EventText(name));
  date->SetText(TimeText());
}

// Returns the event's dates, and the time until it ends or its counts are reset.
std::string EventHead::TimeText() const {
  const DateTime end = EventDate(shown.date_end);
  // The time is cut to whole minutes and can't fall below 0, so an event that is over shows zeros
  // instead of negative numbers.
  const auto left = std::chrono::floor<std::chrono::minutes>(
      std::max(std::chrono::milliseconds(0),
               CommonMethod::GetCountinuousOpenTime(UI_ServerTime::ServerNow(), end, shown.resetDays)));
  const auto minutes = left.count();
  // The text's placeholders rely on this order: start, end, days, hours, minutes. With 1565
  // minutes left, 1565 / 1440 gives 1 day, 26 % 24 gives 2 hours and 1565 % 60 gives 5 minutes.
  return CommonMethod::GetLocalTextDirect(
      strDate, std::array{FormatDate(EventDate(shown.date_start), "yyyy/MM/dd"),
                          FormatDate(end, "yyyy/MM/dd"), std::to_string(minutes / 1440),
                          std::to_string(minutes / 60 % 24), std::to_string(minutes % 60)});
}

void EventHead::OnFrame() {
  // The text is empty until the first Show, and there are no dates to format before that.
  if (!strDate.empty()) date->SetText(TimeText());
}

void Goals::Describe(Kind<Goals>& kind) {
  kind.Widget("Top", &Goals::head);
  kind.Widget("Contents/lbl_name", &Goals::nameLabel);
  kind.Widget("Contents/lbl_value", &Goals::valueLabel);
  kind.Widget("ShopButton", &Goals::shopButton);
  kind.Widget("Day_Mission/Grid", &Goals::grid);
  kind.Operation("OnClickGotoShop", &Goals::OnClickGotoShop);
}

void Goals::Show(const EventInfo& event) {
  const auto* definition = Data().DefinitionOf(event);
  if (!definition) return Object().SetActive(false);
  head->Show(event, definition->str_popup_title, definition->str_popup_desc);
  const std::vector<EventMissionSlot> missions = Data().MissionsOf(event);
  // If everybody works on the same goals, show a name and the total for all of them.
  const bool isShared = !definition->str_event_title.empty();
  nameLabel->Object().SetActive(isShared);
  valueLabel->Object().SetActive(isShared);
  nameLabel->SetText(EventText(definition->str_event_title));
  // The last mission's value serves as the total. Without missions the label shows 0, because back
  // needs an element.
  valueLabel->SetText(CommonMethod::GetCommaText(missions.empty() ? 0 : missions.back().value));
  shopButton->SetActive(event.eventID == eventWithShop);
  rows.Fill(missions, "Prefabs/OutGame/EventBoard/Event_Mission_Slot", *grid,
            [](UI_EventBoard_Slot& row, const EventMissionSlot& mission) { row.initUI(mission); });
}

void Goals::OnClickGotoShop() {
  // Number of the shop category that the button opens.
  constexpr int offers = 2;
  OpenShopAt(offers);
}

void Week::Describe(Kind<Week>& kind) {
  kind.Widget("Top", &Week::head);
  kind.Widget("Center", &Week::center);
  kind.Widget("Center/lbl_count", &Week::attendedDays);
  kind.Widget("Center/lbl_add_text", &Week::addText);
  kind.Widget("Reward_Day/Grid", &Week::grid);
  kind.Widget("Reward_Final", &Week::finalReward);
}

void Week::Show(const EventInfo& event) {
  const auto* definition = Data().AttendanceOf(event);
  if (!definition) return Object().SetActive(false);
  const bool hasTitle = definition->str_Popup_TitleID != "0"; // otherwise, the picture contains all texts
  head->Object().SetActive(hasTitle);
  center->SetActive(hasTitle);
  head->Show(event, definition->str_Popup_TitleID, definition->str_Event_Time);
  attendedDays->SetText(Text("IDS_EventBoard_Day7_Count", std::to_string(Data().DaysAttended(event))));
  addText->SetText(EventText(definition->str_Addition_TextID));
  std::vector<EventRewardInfo> rewards = Data().AttendanceRewards(event);
  // The last entry is the final reward and has a place of its own, so it is removed before the
  // grid is filled. Of seven entries, six go into the grid. The list must have at least one entry.
  finalReward->initUI(rewards.back());
  rewards.pop_back();
  days.Fill(rewards, "Prefabs/OutGame/EventBoard/Reward_Item", *grid,
            [](UI_EventBoard_RewardItem& item, const EventRewardInfo& reward) { item.initUI(reward); });
}

void Days::Describe(Kind<Days>& kind) {
  kind.Widget("Top", &Days::head);
  kind.Widget("Day_Depth0", &Days::tabs);
  kind.Widget("Day_Mission", &Days::list);
  kind.Widget("Day_Mission/Grid", &Days::grid);
  kind.Widget("Reward_Day", &Days::dayReward);
  kind.Widget("Reward_Final", &Days::finalReward);
}

void Days::Show(const EventInfo& event) {
  const auto* definition = Data().DayMissionsOf(event);
  std::vector<EventMissonDayContainer> days = Data().DaysOf(event);
  const int today = Data().TodayOf(event);
  // `today` is below 1 if no day is open yet. This test also keeps the index `day - 1` further
  // down from falling below 0.
  if (!definition || days.empty() || today < 1) return Object().SetActive(false);
  eventID = event.eventID;
  head->Show(event, definition->str_Popup_TitleID, definition->str_Event_Time);
  // As long as the player hasn't chosen a tab, the panel follows the date and moves on to the next
  // day by itself.
  const int day = selectDay == 0 ? today : selectDay;
  const auto isDue = [](const EventMissionSlot& mission) {
    return mission.Status() == eEventRewardStatus::READY_ACTIVE;
  };
  int number = 0;
  listDepth0.Fill(days, "Prefabs/OutGame/EventBoard/Event_DayTab", *tabs,
                  [&](EventDayTab& tab, const EventMissonDayContainer& shown) {
                    // Fill passes no index, so the callback counts the tabs itself, starting at 1.
                    // The count relies on the days coming in order.
                    ++number;
                    // Only open days can have the mark. If today is day 3, day 4 gets none, even
                    // if one of its goals is already reached.
                    const bool hasReward =
                        number <= today && (shown.dayRewardInfo.status == eEventRewardStatus::READY_ACTIVE ||
                                            std::ranges::any_of(shown.listMissionSlots, isDue));
                    tab.Show(number, number <= today, number == day, hasReward, *this);
                  });
  // Refers to the local list, so the sorting below doesn't change the order in EventData.
  EventMissonDayContainer& shown = days[static_cast<std::size_t>(day) - 1];
  // Goals that are reached but unclaimed come first, then unfinished ones, then claimed ones. With
  // a condition of 10, a value of 12 sorts as 0 and a value of 4 as 1, while a claimed goal sorts
  // as 2. The stable sort keeps the given order within each group.
  std::ranges::stable_sort(shown.listMissionSlots, {}, [](const EventMissionSlot& mission) {
    return mission.isReward ? 2 : mission.value >= mission.tableCondition ? 0 : 1;
  });
  rows.Fill(
      shown.listMissionSlots, "Prefabs/OutGame/EventBoard/Event_Mission_Slot", *grid,
      [today](UI_EventBoard_Slot& row, const EventMissionSlot& mission) { row.initUI(mission, today); });
  dayReward->initUI(shown.dayRewardInfo);
  finalReward->initUI(Data().FinalRewardOf(event));
}

void Days::ChangeSelectDay(int day) {
  selectDay = day;
  // The event is looked up again by its number, because it may have left the table since the last
  // Show. In that case only the choice is stored.
  if (const EventInfo* event = Data().Find(eventID)) Show(*event);
  // The list goes back to its start only when a day is chosen. A Show caused by new progress
  // leaves it where it is.
  list->Reset();
}

void EventDayTab::Describe(Kind<EventDayTab>& kind) {
  kind.Widget("lbl_text", &EventDayTab::label);
  kind.Widget("spt_on", &EventDayTab::selected);
  kind.Widget("Before", &EventDayTab::closed);
  kind.Widget("icon_new", &EventDayTab::newIcon);
  kind.Operation("OnClick_Depth0", &EventDayTab::OnClick_Depth0);
}

void EventDayTab::Show(int day, bool isOpen, bool isSelected, bool hasReward,
                       Ref<UI_EventBoard_DayMission> owner) {
  // A closed day is stored as 0, which makes OnClick_Depth0 ignore taps on it. The label below
  // therefore uses `day`, not `number`.
  number = isOpen ? day : 0;
  panel = owner;
  label->SetText(Text("IDS_EventBoard_Day7_Count", std::to_string(day)));
  selected->SetActive(isSelected);
  closed->SetActive(!isOpen);
  newIcon->SetActive(hasReward);
}

void EventDayTab::OnClick_Depth0() {
  if (panel && number > 0) panel->ChangeSelectDay(number);
}
