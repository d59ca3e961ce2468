/*
 * Runs the event board, which lists the events of one tab and shows the panel of one event beside
 * them. Opening, changing the tab, clicking an event and passing a deadline all lead to Refresh,
 * which rebuilds the list, the picture and the panel from eventTab and selected. The panel is
 * replaced only when another event is shown; otherwise the present one gets the event again.
 * Refresh does nothing while isEventBoard is false, so opening must set that flag first.
 */
#include "features/events/ui_event_board.h"

#include "core/helpers/ui_server_time.h"
#include "core/settings/game_option.h"
#include "engine/base/color.h"
#include "engine/base/replaced.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/events/event_panel.h"
#include "gear/bag/ui_inven_tap.h"
#include "net/send_request.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/event_tables.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/page.h"
#include "ui/popups/event_pages.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_EventBoard);
COMPONENT(UI_EventBoard_Depth0);

using Board = UI_EventBoard;
using enum eEventBoardType;

namespace {

const PageRow boardPage(Page::EventBoard, {.disablesChat = true});

// Both ends belong to the range. Kinds that aren't neighbours need an entry each, even for the
// same panel, as with Event_URL. PanelOf takes the first entry that fits, so an earlier one wins
// if ranges overlap.
struct PanelKinds {
  eEventBoardType first, last; // range of event kinds that the panel shows
  std::string_view name;
};
constexpr PanelKinds panels[] = {
    {DAY_7, DAY_7_RETURNUSER, "Event_Day7_User"},
    {DAY_MISSION, DAY_MISSION, "Event_DayMission"},
    {URL_EXTERNAL_1, URL_EXTERNAL_4, "Event_URL"},
    {IMAGEONLY, IMAGEONLY, "Event_ImageOneButton"},
    {AD_MISSIONGUIDE, AD_MISSIONGUIDE, "Event_ADMissionGuide"},
    {REFERRAL_GUIDE, REFERRAL_GUIDE, "Event_ReferralGuide"},
    {URL_EXTERNAL_8, URL_EXTERNAL_10, "Event_URL"},
    {MONSTERKILL_PRIVATE, SPECIAL_ITEM_CHARGE_COUNT, "Event_Missions"},
    {IMAGESTOREBUTTON, IMAGESTOREBUTTON, "Event_ImageOneButton"},
    {GREENRUBBY_ACCUMULATE, GREENRUBBY_ACCUMULATE, "Event_Missions"},
    {ROULETTE, ROULETTE6, "Event_Roulette"},
    {IMAGERANKBUTTON_TOTALPOWER, IMAGERANKBUTTON_LEVEL, "Event_ImageOneButton"},
    {RANK_EVENT_GREENRUBBY_ACCUMULATE, RANK_EVENT_GREENRUBBY_SPEND, "Event_Rank"},
};

// Returns null for a kind outside all ranges. Listed drops such events, so they appear neither in
// the list nor in the choice of the tab.
const PanelKinds* PanelOf(const EventInfo& event) {
  const eEventBoardType kind{static_cast<std::int32_t>(event.eventType)};
  const auto* panel = std::ranges::find_if(
      panels, [kind](const PanelKinds& panel) { return panel.first <= kind && kind <= panel.last; });
  return panel == std::end(panels) ? nullptr : panel;
}

// Returns the tab's events for which the board has a panel.
std::vector<const EventInfo*> Listed(eEventTab tab) {
  auto events = EventData::instance().Listed(tab);
  std::erase_if(events, [](const EventInfo* event) { return !PanelOf(*event); });
  return events;
}

// Sends one request for each event of the two server kill kinds and skips the others. Nothing here
// waits for an answer.
void AskForKills(const std::vector<const EventInfo*>& events) {
  for (const EventInfo* event : events) {
    const eEventBoardType kind{static_cast<std::int32_t>(event->eventType)};
    if (kind != MONSTERKILL_SERVER && kind != MONSTERKILL_SERVER_2) continue;
    Request_ServerKill_Info request(WorldMap_CM_Protocol::CM_EVENT_SERVERKILL_INFO);
    request.eventID = event->eventID;
    SendRequest(request);
  }
}

} // namespace

void Board::Describe(Kind<Board>& kind) {
  kind.Widget("Frame/Tabs", &Board::tabs);
  kind.Widget("Frame/Depth_0", &Board::list);
  kind.Widget("Frame/Depth_0/Grid", &Board::grid);
  kind.Widget("Frame/Board_Tran", &Board::board);
  kind.Widget("Frame/Empty", &Board::empty);
  kind.Widget("Frame/Picture", &Board::picture);
  kind.Operation("SetEventTab", &Board::SetEventTab);
  kind.Operation("OnClickClose", &Board::OnClickClose);
}

void Board::OnCreate() {
  // The list's items reach the board through this when they are clicked.
  instance = *this;
  tabs->InitTab("bg_tab_01_on", "bg_tab_01_off");
  CommonPopup::OnCreate();
}

void Board::RegisterEventObject() {
  Listen(CommonEvent::OpenEventBoard, [this](EventParam& opener) { EventBoardOpen(opener); });
  Listen(CommonEvent::CloseEventBoard, [this](EventParam&) {
    if (isEventBoard) OnClickClose();
  });
  Listen(CommonEvent::RefreshAdPopcorn, &Board::Refresh);
  // The flag lets each start of the first update continue the notices only once. The first
  // CloseFirstUpdate finds false, sets true and continues them. Another one finds true and does
  // nothing until OpenFirstUpdate clears the flag again.
  Listen(CommonEvent::OpenFirstUpdate, [this](EventParam&) { firstUpdate = false; });
  Listen(CommonEvent::CloseFirstUpdate, [this](EventParam&) {
    if (!std::exchange(firstUpdate, true)) CommonMethod::CreateEventImplementNextBeginingNotice();
  });
}

// Opens the board. A quest may name an event to show. If that event isn't running, the board stays closed.
void Board::EventBoardOpen(EventParam& opener) {
  // The value 0 means that the opener wants no particular event.
  const auto wanted = static_cast<std::uint32_t>(opener.param.As<int>());
  const EventInfo* event = wanted == 0 ? nullptr : EventData::instance().Find(wanted);
  if (wanted != 0 && (!event || !EventData::instance().IsOn(*event))) return;
  // Takes the tab that lists the wanted event. Otherwise the present tab stays, unless it is empty
  // and another one isn't: with nothing in TAB_EVENT and two events in TAB_BENEFIT, the board
  // opens at TAB_BENEFIT.
  for (const eEventTab tab : {eEventTab::TAB_BENEFIT, eEventTab::TAB_EVENT}) {
    const auto events = Listed(tab);
    AskForKills(events);
    const bool isWanted = std::ranges::count(events, event) > 0;
    if (isWanted || (!events.empty() && Listed(eventTab).empty())) eventTab = tab;
  }
  // A wanted event without a panel is in neither list. The board still opens, and Refresh falls
  // back to the tab's first event.
  selected = wanted;
  isEventBoard = true;
  Show();
  OpenAs(Page::EventBoard, Object());
  Stack(UI_POPUP_STATE::EVENT_POPUP, {this, &Board::CloseEvent});
  // Must come before ShowChosen, which scrolls to a row that this call fills.
  Refresh();
  ShowChosen();
}

void Board::CloseEvent() {
  isEventBoard = false;
  if (panel) panel->Object().Destroy();
  // Reset together with the panel. Otherwise opening the board again at the same event would find
  // its ID unchanged, and ShowPanel would load no panel.
  shownEvent = 0;
  Close();
  CommonMethod::CreateEventImplementNextBeginingNotice();
}

void Board::SetEventTab(int tab) {
  // A click on the present tab keeps the chosen event and the scroll position.
  if (eventTab == eEventTab{tab}) return;
  eventTab = eEventTab{tab};
  AskForKills(Listed(eventTab));
  // The event chosen in the old tab doesn't count in the new one, so Refresh shows the new tab's
  // first event.
  selected = 0;
  Refresh();
  ShowChosen();
}

// Scrolls the list to its start, or until the chosen event is visible.
void Board::ShowChosen() {
  list->Reset();
  const auto events = Listed(eventTab);
  // The position in this list is also the index of the row, because Refresh fills the rows from
  // the same list in the same order.
  const auto chosen = std::ranges::find(events, selected, &EventInfo::eventID);
  if (chosen != events.end())
    list->Reveal(listItemDepth[static_cast<std::size_t>(chosen - events.begin())].Object());
}

void Board::OnFrame() {
  CommonPopup::OnFrame();
  // Refresh sets new deadlines each time, so a passed one doesn't cause a refresh in every frame.
  if (isEventBoard && changes.HasPassedOne()) Refresh();
}

void Board::Select(std::uint32_t eventID) {
  selected = eventID;
  Refresh();
}

void Board::Refresh() {
  if (!isEventBoard) return;
  const std::vector<const EventInfo*> events = Listed(eventTab);
  // The list can change at the next midnight and when an event ends. The extra second puts the
  // refresh after the end: an event that ends at 12:00:00 causes one at 12:00:01.
  std::vector<DateTime> moments{UI_ServerTime::ServerToday() + std::chrono::days(1)};
  for (const EventInfo* event : events)
    moments.push_back(EventDate(event->date_end) + std::chrono::seconds(1));
  changes.Set(std::move(moments));
  const auto chosen = std::ranges::find(events, selected, &EventInfo::eventID);
  // Falls back to the first event if the chosen one is gone or none was chosen, and to null if the
  // tab is empty. `selected` itself stays as it is.
  const EventInfo* shown = events.empty() ? nullptr : chosen == events.end() ? events.front() : *chosen;
  tabs->SetInvenTab(static_cast<int>(eventTab));
  for (const eEventTab tab : {eEventTab::TAB_BENEFIT, eEventTab::TAB_EVENT})
    tabs->SetNewMark(static_cast<int>(tab), EventData::instance().HasReward(tab));
  listItemDepth.Fill(
      events, "Prefabs/OutGame/EventBoard/Event_Depth1", *grid,
      [shown](UI_EventBoard_Depth0& item, const EventInfo* event) { item.initUI(*event, event == shown); });
  empty->SetActive(!shown);
  ShowPicture(shown ? EventData::instance().PictureOf(*shown) : "");
  constexpr float behindTexts = 0.35f;
  const auto* week = shown ? EventData::instance().AttendanceOf(*shown) : nullptr;
  // Dim the picture behind texts, unless it contains all texts itself.
  picture->SetAlpha(week && week->str_Popup_TitleID == "0" ? 1 : behindTexts);
  if (shown) return ShowPanel(*shown);
  if (panel) panel->Object().Destroy();
  shownEvent = 0;
}

void Board::ShowPicture(const std::string& name) {
  SetShown(picture, !name.empty());
  // The name may contain "[n]", which becomes the player's nation code, so one event can have a
  // different picture for each nation.
  if (!name.empty()) CommonMethod::SetSprite(picture, Replaced(name, "[n]", GameOption::GetNationCode()));
}

void Board::ShowPanel(const EventInfo& event) {
  // Stores the new ID and compares the old one in a single step. A refresh with the same event
  // therefore keeps the panel and its state, and only calls Show on it again.
  if (std::exchange(shownEvent, event.eventID) != event.eventID) {
    if (panel) {
      panel->Object().SetActive(false); // closes its web page before the next one opens
      panel->Object().Destroy();
    }
    // PanelOf can't return null here, because the event comes from Listed.
    const auto made = LoadTemplate(fmt::format("Prefabs/OutGame/EventBoard/{}", PanelOf(event)->name));
    // If the template can't be loaded, the panel stays empty. As shownEvent is already set, later
    // refreshes with the same event don't try again.
    panel = made ? made->CopyUnder(*board, SceneObject::Place::Zero)->Get<EventPanel>() : nullptr;
  }
  if (panel) panel->Show(event);
}

void UI_EventBoard_Depth0::Describe(Kind<UI_EventBoard_Depth0>& kind) {
  kind.Widget("lbl_text", &UI_EventBoard_Depth0::textLabel);
  kind.Widget("spt_select", &UI_EventBoard_Depth0::onSprite);
  kind.Widget("icon_new", &UI_EventBoard_Depth0::dirtySprite);
  kind.Operation("OnClick", &UI_EventBoard_Depth0::OnClick);
}

void UI_EventBoard_Depth0::initUI(const EventInfo& event, bool isSelected) {
  eventID = event.eventID;
  textLabel->SetText(EventText(event.str_title));
  textLabel->color = isSelected ? FromRgb(255, 255, 255) : FromRgb(200, 200, 200);
  onSprite->SetActive(isSelected);
  dirtySprite->SetActive(EventData::instance().HasReward(event));
}

void UI_EventBoard_Depth0::OnClick() {
  if (Board::instance) Board::instance->Select(eventID);
}
