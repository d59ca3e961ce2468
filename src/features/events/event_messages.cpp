// What the server says of the event board and its roulettes.
#include "core/common_method.h"
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "features/events/roulette_events.h"
#include "features/events/ui_event_board_timer.h"
#include "player/account/user_info.h"
#include "protocol/content/events.h"
#include "protocol/content/roulettes.h"
#include "protocol/wire/protocol_ids.h"
#include "world/messages/receivers.h"

namespace {

using CM = CommonMethod;
using enum CommonEvent;
using enum WorldMap_SM_Protocol;

void TellBoard(CommonEvent event, const auto& news) {
  EventManager::instance().PostEvent(eEventMainKey::EMK_EVENTBOARD, event, news);
}

// The board shows the tab of the roulette first. Nobody waits for the news without it.
void TellTab(CommonEvent event, const auto& news) {
  const auto timer = UI_EventBoard_Timer::instance;
  if (!timer) return;
  EventManager::instance().ExcuteEvent(eEventMainKey::EMK_COMMON_UI, SelectEventBoard, timer->info_depth0);
  TellBoard(event, news);
}

// These two tell no mileage, as they cost none.
void TellWin(std::uint32_t roulette) {
  TellBoard(RouletteResult,
            EventparamRouletteResult{static_cast<std::int32_t>(roulette), UserInfo::instance().GetMileage()});
}

void AddBoard(PacketHandlers& handlers) {
  handlers.On<Receive_Event_Complete>({SM_EVENT_COMPLETE}, CM::CreateEventBoard_CompleteInfo);
  handlers.On<Receive_Event_TableInfo>({SM_EVENT_TABLE_INFO}, CM::CreateTableEventBoard);
  handlers.On<Receive_Event_ChangeInfo>({SM_EVENT_MISSION_CHANGE_INFO}, CM::CreateEventBoard_ChangeInfo);
  handlers.On<Receive_Event_Serverkill_Info>({SM_EVENT_SERVERKILL_INFO},
                                             CM::CreateEventBoard_ServerKill_Info);
}

void AddRoulettes(PacketHandlers& handlers) {
  handlers.On<Receive_Event_Roulette_Play>({SM_EVENT_ROULETTE_PLAY}, [](const auto& play) {
    TellBoard(RouletteResult, EventparamRouletteResult{static_cast<std::int32_t>(play.rouletteID),
                                                       static_cast<std::int64_t>(play.mileageFinal)});
  });
  handlers.On<Receive_Event_Roulette2_Play>({SM_EVENT_ROULETTE2_PLAY},
                                            [](const auto& play) { TellWin(play.rouletteID); });
  handlers.On<Receive_Event_Roulette3_Play>({SM_EVENT_ROULETTE3_PLAY},
                                            [](const auto& play) { TellWin(play.rouletteID); });
  handlers.On<Receive_Event_Roulette6_Play>({SM_EVENT_ROULETTE6_PLAY}, [](const auto& play) {
    TellBoard(RouletteResult,
              EventparamRouletteResult{static_cast<std::int32_t>(play.nGroupId), play.nMileageFinal});
  });
  handlers.On<Receive_Event_Roulette6_MultiPlay>({SM_EVENT_ROULETTE6_MULTIPLAY}, [](const auto& play) {
    TellBoard(Roulette6Result, EventparamRoulette6Result{static_cast<std::int32_t>(play.nGroupId),
                                                         play.nMileageFinal, play.listRouletteID});
  });
  handlers.On<Receive_Event_Roulette_Point_BuyItem>(
      {SM_EVENT_ROULETTE_POINT_BUYITEM},
      [](const auto& purchase) { TellBoard(RoulettePointBuyItem, purchase); });
  handlers.On<Receive_Event_Roulette2_Info>({SM_EVENT_ROULETTE2_INFO},
                                            [](const auto& info) { TellBoard(RouletteInfo, info); });
  handlers.On<Receive_Event_Roulette_Free_Info>({SM_EVENT_ROULETTE_FREE_INFO}, [](const auto& info) {
    TellTab(RouletteFreeInfo, EventparamFreeRouletteInfo{info.nFreePlay, info.nFreeMax});
  });
  handlers.On<Receive_Event_Roulette6_Info>({SM_EVENT_ROULETTE6_INFO}, [](const auto& info) {
    TellTab(Roulette6Info,
            EventparamRoulette6Info{info.nGroupId, info.nFreePlay, info.nFreeMax, info.nDFreeNextPlayTime,
                                    info.nDailyPlayQty, info.nDailyPlayMax, info.nWorldPlayQty});
  });
}

const PacketFamily board(PacketFamily::TownAndField, AddBoard);
const PacketFamily roulettes(PacketFamily::TownAndField, AddRoulettes);

} // namespace
