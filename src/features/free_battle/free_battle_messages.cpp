// Handlers of the server's messages about the free battle. Its hours and rewards matter everywhere, the
// battle itself only in the zone.
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/events/notices.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/ui_server_time.h"
#include "features/free_battle/free_battle_hours.h"
#include "features/free_battle/ui_pvp.h"
#include "features/free_battle/ui_pvp_arena.h"
#include "player/items/game_item.h"
#include "player/new_day.h"
#include "player/records_of.h"
#include "protocol/content/free_battle.h"
#include "protocol/hero/hero_records.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/wealth_type.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/popups/item_popups.h"
#include "ui/popups/questions.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

// Tells the player that the free battle is open. Offers to lead him there, unless that would interrupt him.
void ShowOpening(bool isJustOpened) {
  constexpr int seconds = 5;
  const std::string text = Text("IDS_FreeBattle_Message_PopupMsg");
  const auto fighter = FieldHero();
  const auto* hero = WorldHero();
  const bool isBusy =
      (fighter && (fighter->IsBattleState || fighter->IsAuto())) || (hero && hero->IsNavigation());
  if (!isJustOpened || IsAnythingOpen() || isBusy) return CommonMethod::CreateEventOpenSystemNotice(text);
  CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = Text("IDS_System_Chat_Notice_001"),
                                                  .text = text + ' ' + Text("IDS_FreeBattle_See"),
                                                  .yes = Text("IDS_System_Button_Accept"),
                                                  .onYes = [] { Open(Page::FreeBattle); },
                                                  .seconds = seconds});
}

// Stores whether the battle is open. The server sends this each time that the zone is loaded, so the player
// is only notified of a change.
void FollowEventTime(const Receive_FreeBattle_EventTime& time) {
  auto& [isEventTime, isKnown, hasScored, hasReward, window] = ThisAccount().Of<FreeBattleHours>();
  const bool hasChanged = std::exchange(isEventTime, time.isEventTime) != time.isEventTime;
  const bool wasKnown = std::exchange(isKnown, true);
  // The server sends this message after each change of scene and at the end of a battle.
  if (UI_Pvp::IsUnlocked() && (!wasKnown || hasScored)) UI_Pvp::ReadAgain();
  // The battle opens once in each half an hour.
  window.Follow(isEventTime, UI_ServerTime::ServerNow(), std::chrono::minutes(30));
  if (hasChanged && time.isEventTime && UI_Pvp::IsUnlocked()) ShowOpening(wasKnown);
  RefreshOfferButtons();
  if (const auto arena = UI_PvpArena::OfHud(); arena && hasChanged) arena->FollowEventTime();
}

// Shows the reward and stores its items. The new totals of the currencies come in messages of their own.
void TakeReward(const Receive_FreeBattle_Reward& reward) {
  SharedItems gains =
      GameItem::instance->AddInventoryItemData(reward.listEquip, reward.lstCost, reward.listBooks);
  const std::pair<WealthType, std::uint64_t> currencies[] = {{WealthType::Gold, reward.m_nAddGold},
                                                             {WealthType::Crystal, reward.m_nAddCashGreen},
                                                             {WealthType::Cash, reward.m_nAddCashRed}};
  for (const auto& [currency, amount] : currencies) {
    if (amount != 0)
      gains.push_back(MakeItem(CSPACKET_WEALTHINFO{static_cast<std::uint32_t>(currency), amount}));
  }
  CommonMethod::CreateEventOpenDirectGetItem(gains);
  EventManager::instance().PostEvent(eEventMainKey::EMK_PVP_ARENA, CommonEvent::PvpArenaRewardSuccess,
                                     reward);
}

template <class Message>
void ToArena(PacketHandlers& handlers, WorldMap_SM_Protocol id, void (UI_PvpArena::*hear)(const Message&)) {
  handlers.On<Message>({id}, [hear](const Message& message) {
    if (const auto arena = UI_PvpArena::OfHud()) ((*arena).*hear)(message);
  });
}

// The server sends unclaimed rewards by mail at the end of the day.
const DailyData rewards([] {
  if (ThisAccount().Of<FreeBattleHours>().hasReward || IsOpen(Page::FreeBattle)) UI_Pvp::ReadAgain();
});
const PacketFamily everywhere(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  handlers.On<Receive_FreeBattle_Info>({SM_FREEBATTLE_INFO}, UI_Pvp::Handle);
  handlers.On<Receive_FreeBattle_Reward>({SM_FREEBATTLE_REWARD}, TakeReward);
  handlers.On<Receive_FreeBattle_EventTime>({SM_FREEBATTLE_EVENTTIME}, FollowEventTime);
});

const PacketFamily zone(PacketFamily::Field, [](PacketHandlers& handlers) {
  ToArena(handlers, SM_FREEBATTLE_ALL_USERINFO, &UI_PvpArena::AllUserinfo);
  ToArena(handlers, SM_FREEBATTLE_KILLCOUNT_CHANGED, &UI_PvpArena::KillCountChanged);
  ToArena(handlers, SM_FREEBATTLE_SCORE_CHANGED, &UI_PvpArena::ScoreChanged);
  ToArena(handlers, SM_FREEBATTLE_USER_INFO_LIST, &UI_PvpArena::AllUserInfoSuccess);
  handlers.On<Receive_FreeBattle_Room_User_Count>({SM_FREEBATTLE_ROOM_USER_COUNT}, [](const auto& room) {
    if (const auto arena = UI_PvpArena::OfHud()) arena->CurUserCountSetting(room.m_nCurCount);
  });
  handlers.On<Receive_FreeBattle_Enter_PvpZone>(
      {SM_FREEBATTLE_ENTER_PVPZONE}, [](const auto&) { LogMgr::Log(LogEnum::Default, "Success"); });
});

} // namespace
