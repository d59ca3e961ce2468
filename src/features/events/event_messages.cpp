// Handlers of the server's messages about the event board and its roulettes.
#include "core/events/notices.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/base/number.h"
#include "features/events/event_data.h"
#include "features/events/ui_event_board.h"
#include "features/events/ui_event_board_roulette.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/new_day.h"
#include "protocol/content/events.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/kinds/wealth_type.h"
#include "tables/table_manager.h"
#include "ui/hub/notice_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/event_pages.h"
#include "world/messages/receivers.h"

namespace {

namespace CM = CommonMethod;
using enum WorldMap_SM_Protocol;

// Call this after the new data is in EventData, so that the board and the red dot are refreshed
// from the new state.
void ShowChanges() {
  if (UI_EventBoard::instance) UI_EventBoard::instance->Refresh();
  RefreshRedDot(NoticeType::EVENT);
}

// Registers a handler for a message that only has to be stored: it passes the message to the given
// method of EventData and then refreshes the display.
template <class Message>
void Keep(PacketHandlers& handlers, WorldMap_SM_Protocol id, void (EventData::*keep)(const Message&)) {
  // The method pointer is captured by value, because the handler runs long after Keep has
  // returned.
  handlers.On<Message>({id}, [keep](const Message& update) {
    (EventData::instance().*keep)(update);
    ShowChanges();
  });
}

// Serves both as the number of days that earns the reward and as the day number sent when claiming
// it.
constexpr std::uint8_t allDays = 7;

// Claims the events' rewards for all seven days, one after the other.
void ClaimWeeks(std::vector<std::uint32_t> events) {
  // Ends the chain: each step calls ClaimWeeks again with one event fewer.
  if (events.empty()) return;
  Request_Event_Complete request(WorldMap_CM_Protocol::CM_EVENT_COMPLETE);
  // Events are taken from the back, so for {4, 9} the claim for 9 goes out first and the one for 4
  // follows.
  request.eventID = events.back();
  request.dayConstant = allDays;
  // Must come before the lambda copies the list. Otherwise the copy would still contain this
  // event, and the chain would claim it again and again.
  events.pop_back();
  const auto goOn = [events] { ClaimWeeks(events); };
  // The chain goes on after an answer and also after a failure that isn't a loss, so one refused
  // claim doesn't block the others. A lost request ends it. The next progress message collects the
  // events that are still unclaimed.
  AskOnce(request, {std::nullopt, goOn, [goOn](AskFailure failure) {
                      if (!failure.isLost) goOn();
                    }});
}

// Stores the progress. If the player has come on all seven days, claims the reward for that automatically.
void HandleProgress(const Receive_Event_Info& progress) {
  EventData::instance().SetProgress(progress);
  ShowChanges();
  CM::CreateEventCloseFirstUpdate();
  std::vector<std::uint32_t> due;
  for (const CSPACKET_EVENT_ATTEND& attendance : progress.lst_eventAttend) {
    // An event with 6 days is left out, and so is one with 7 days whose `isReward` is already set.
    if (attendance.dayCount >= allDays && attendance.isReward == 0) due.push_back(attendance.event_ID);
  }
  ClaimWeeks(std::move(due));
}

// Asks how many free draws are left, for the red dot.
void AskForFreePlays() {
  for (const EventInfo& event : EventData::instance().All()) {
    // The event's number is also the number of its group of prizes, so an event without a roulette
    // gives an empty group.
    const auto prizes =
        TableManager::instance->tableDataEventRoulette.GetGroupData(static_cast<std::int32_t>(event.eventID));
    // The group's first row answers for the whole roulette. The test for an empty group must come
    // first, because front needs an element.
    if (prizes.empty() || !NormalRoulette::HasFreePlays(*prizes.front())) continue;
    Request_Event_Roulette6_Info request(WorldMap_CM_Protocol::CM_EVENT_ROULETTE6_INFO);
    request.nGroupId = event.eventID;
    // The answer arrives as SM_EVENT_ROULETTE6_INFO, whose handler stores the count and refreshes
    // the red dot.
    SendRequest(request);
  }
}

// Created at program start to hand the function to DailyData. HandleTable also calls the function
// directly, for each new table.
const DailyData freePlays(AskForFreePlays);

// Stores the new events. Closes the board, because its panels belong to the old ones.
void HandleTable(const Receive_Event_TableInfo& events) {
  // The board closes while the old events are still stored. The question about free draws comes
  // last, because it goes through the new table.
  if (UI_EventBoard::instance) UI_EventBoard::instance->OnClickClose();
  EventData::instance().SetTable(events);
  ShowChanges();
  AskForFreePlays();
}

void HandleClaim(const Receive_Event_Complete& claimed) {
  EventData::instance().Complete(claimed);
  ShowChanges();
  // The claim is stored in any case, but an event that is no longer in the table gets no text and
  // no sound.
  if (!EventData::instance().Find(claimed.eventID)) return;
  ShowTooltipText("SysMsg_Event_Quest_Complete");
  SoundManager::Play(SoundDefine::FX::IMPACT_SEND_REWARD);
}

void AddBoard(PacketHandlers& handlers) {
  Keep(handlers, SM_EVENT_MISSION_CHANGE_INFO, &EventData::Change);
  Keep(handlers, SM_EVENT_SERVERKILL_INFO, &EventData::SetKills);
  handlers.On<Receive_Event_TableInfo>({SM_EVENT_TABLE_INFO}, HandleTable);
  handlers.On<Receive_Event_Info>({SM_EVENT_INFO}, HandleProgress);
  handlers.On<Receive_Event_Complete>({SM_EVENT_COMPLETE}, HandleClaim);
}

// Hands the message to the wheel on the event board. Does nothing if no wheel is visible.
template <class Message>
void ToRoulette(PacketHandlers& handlers, WorldMap_SM_Protocol id,
                void (*tell)(UI_EventBoard_Roulette&, const Message&)) {
  handlers.On<Message>({id}, [tell](const Message& update) {
    // The panel is looked up when the message arrives, not when the handler is registered, so it
    // may open and close in between.
    if (UI_EventBoard_Roulette::instance) tell(*UI_EventBoard_Roulette::instance, update);
  });
}

// Stores the player's points, unless the purse already has a higher total, which is newer.
void HandlePoints(std::uint64_t total) {
  UserInfo& user = UserInfo::instance();
  const auto points = Convert<std::int64_t>(total);
  // With 500 points in the purse, a message with 480 is ignored and one with 520 is stored.
  if (user.GetGoods(WealthType::Mileage) < points) user.SetGoods(WealthType::Mileage, points);
}

void HandleExchange(const Receive_Event_Roulette_Point_BuyItem& bought) {
  const auto* row = TableManager::instance->tableDataEventRoulette.GetDataTwoKey(
      static_cast<std::int32_t>(bought.rouletteID));
  // `rouletteID` selects a single prize here. If the table doesn't have it, there is no item to
  // name, so no text appears.
  if (!row) return;
  const std::int32_t item = PrizeIn(*row);
  const ProductType type = GameItem::GetItemType_ProductType(item);
  CM::CreateEventOpenTooltip(Text("IDS_System_Chat_Notice_016", GameItem::GetItemName(type, item)));
}

void AddRoulettes(PacketHandlers& handlers) {
  using Panel = UI_EventBoard_Roulette;
  handlers.On<Receive_Event_Roulette_Play>({SM_EVENT_ROULETTE_PLAY}, [](const auto& play) {
    // The points are stored before the prizes are handed on, so that the purse is already up to
    // date by then.
    HandlePoints(play.mileageFinal);
    HandlePrizes({play.rouletteID});
  });
  handlers.On<Receive_Event_Roulette2_Play>({SM_EVENT_ROULETTE2_PLAY}, [](const auto& play) {
    // The step is taken from the request that was sent. Without such a request, step 1 is assumed.
    const auto* asked = Asked<StepDraw>();
    HandlePrizes({play.rouletteID}, asked ? asked->step : 1);
  });
  handlers.On<Receive_Event_Roulette3_Play>({SM_EVENT_ROULETTE3_PLAY},
                                            [](const auto& play) { HandlePrizes({play.rouletteID}); });
  // The field `nGroupId` contains the prize, although its name says otherwise.
  handlers.On<Receive_Event_Roulette6_Play>({SM_EVENT_ROULETTE6_PLAY}, [](const auto& play) {
    HandlePoints(play.nMileageFinal);
    HandlePrizes({play.nGroupId});
  });
  handlers.On<Receive_Event_Roulette6_MultiPlay>({SM_EVENT_ROULETTE6_MULTIPLAY}, [](const auto& play) {
    HandlePoints(play.nMileageFinal);
    HandlePrizes(play.listRouletteID, 0, true);
  });
  ToRoulette<Receive_Event_Roulette2_Info>(
      handlers, SM_EVENT_ROULETTE2_INFO,
      [](Panel& panel, const auto& info) { panel.SetStep(info.playStep, info.playStepRemainValidSec); });
  ToRoulette<Receive_Event_Roulette_Free_Info>(handlers, SM_EVENT_ROULETTE_FREE_INFO,
                                               [](Panel& panel, const auto& info) {
                                                 // The visible wheel may belong to another event,
                                                 // whose counts must not be overwritten.
                                                 if (panel.IsOf(info.nGroupID))
                                                   panel.SetFreePlays(info.nFreePlay, info.nFreeMax);
                                               });
  handlers.On<Receive_Event_Roulette6_Info>({SM_EVENT_ROULETTE6_INFO}, [](const auto& info) {
    // This handler doesn't use ToRoulette, because the count has to be stored for the red dot even
    // if no wheel is visible.
    if (EventData::instance().SetFreePlays(info)) ShowChanges();
    const auto panel = Panel::instance;
    if (!panel || !panel->IsOf(info.nGroupId)) return;
    const std::uint64_t next = info.nDFreeNextPlayTime; // 0 if there is no next free play
    panel->SetFreePlays(info.nFreePlay, info.nFreeMax,
                        next == 0 ? std::nullopt : std::optional(EventDate(next)));
    panel->SetDailyPlays(info.nDailyPlayQty, info.nDailyPlayMax);
  });
  handlers.On<Receive_Event_Roulette_Point_BuyItem>({SM_EVENT_ROULETTE_POINT_BUYITEM}, HandleExchange);
}

const PacketFamily board(PacketFamily::Everywhere, AddBoard);
// Roulette messages are registered for town and field only, while those of the board are
// registered everywhere.
const PacketFamily roulettes(PacketFamily::TownAndField, AddRoulettes);

} // namespace
