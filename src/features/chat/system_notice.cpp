#include "features/chat/system_notice.h"

#include "core/events/notices.h"
#include "features/chat/chat_lines.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/move_offers.h"
#include "net/packet_handlers.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "protocol/field/travel.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/stage_popups.h"

using Alarm = e_chat_notice_alarm_type;

namespace {

// Numbers of the texts about the player's own offers in the market.
constexpr std::array aboutOwnOffers{1018, 1019};

void Post(const std::string& text, Alarm alarm) {
  if (ChattingManager::instance)
    ChattingManager::instance->RegisterQueueChatMessage(CreateChatData_SystemNotice(text, alarm));
}

const DefineHook notice(PostSystemNotice, [](const std::string& text) { Post(text, Alarm::SYSTEM_NOTICE); });

const DefineHook noticeBelowWindows(PostSystemNoticeBelowWindows, [](const std::string& text) {
  // The ticker would keep the text until all windows are closed. It may no longer be true by then.
  IsAnythingOpen() ? ShowSystemNoticeInChatWindow(text) : PostSystemNotice(text);
});

const DefineHook line(ShowSystemNoticeInChatWindow, [](const std::string& text) {
  if (ChattingManager::instance)
    ChattingManager::instance->RegisterQueueChatMessage(GuildApprovalOrRefuse(text));
});

// Says which boss has appeared in a region. 0 means that the last boss has gone, and nobody can go there.
void AnnounceBoss(const Receive_RANDOMBOSS_INFO& boss) {
  const auto id = static_cast<std::int32_t>(boss.BossID);
  if (id == 0) return CommonMethod::CreateEventCloseRandomBossShow();
  if (ChattingManager::instance)
    ChattingManager::instance->RegisterQueueChatMessage(CreateChatData_SystemRandomBoss_Show(id));
}

const PacketFamily bosses(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  using enum WorldMap_SM_Protocol;
  handlers.On<Receive_RANDOMBOSS_INFO>({LOBBY_SM_MAP_RANDOMBOSS_INFO, FIELD_SM_MAP_RANDOMBOSS_INFO},
                                       AnnounceBoss);
});

const PacketFamily finds(PacketFamily::TownAndField, [](PacketHandlers& handlers) {
  handlers.On<Receive_SystemItemGet>(
      {WorldMap_SM_Protocol::SM_SYSTEM_MSG_EQUIPITEMGET}, [](const Receive_SystemItemGet& find) {
        if (ChattingManager::instance)
          ChattingManager::instance->RegisterQueueChatMessage(CreateChatData_System_GetItem(find));
      });
});

} // namespace

void CompleteChangeChannel(const std::string& channel) {
  ShowSystemNoticeInChatWindow(Text("IDS_System_Chat_Notice_002", channel));
}

void WarnOfFullBag() {
  struct LastShown {
    int percent = 0;
  };
  const int percent = GameItem::instance->GetInvenSizePercent();
  if (percent < 50) return;
  const int before = std::exchange(ThisHero().Of<LastShown>().percent, percent), tens = percent / 10 * 10;
  if (percent < 100 && before >= tens) return;
  std::string notice = percent == 100 ? Text("IDS_Notice2_Usage100") : Text("IDS_Notice2_Usage", tens);
  // Each kind of soul takes a place, and the monster book can take them all at once.
  constexpr std::size_t many = 5;
  const std::size_t souls =
      GameItem::instance->GetFindItems_Kind(ItemCategory::ETC, ItemKind::JOURNAL).size();
  if (souls >= many) notice += " " + Text("IDS_Notice2_Souls", souls);
  PostSystemNoticeBelowWindows(notice);
}

void HandleSystemMessage(std::uint32_t id, std::uint8_t kind) {
  enum { text, bossWithTime, comingBoss };
  if (!ChattingManager::instance || !TableManager::instance || kind > comingBoss) return;
  ChattingManager& chat = *ChattingManager::instance;
  const auto number = static_cast<std::int32_t>(id);
  if (kind != text)
    return chat.RegisterQueueChatMessage(CreateChatData_SystemRandomBoss(number, kind == bossWithTime));
  // Show these texts at once, even above a window. The ticker would wait until the player has settled the
  // sale.
  const bool isPressing = std::ranges::count(aboutOwnOffers, number) > 0;
  if (TableManager::instance->tableLocalize.GetData(number))
    Post(Text(number), isPressing ? Alarm::SYSTEM_NOTICE : Alarm::NOTICE);
  ShowMovePopup(number);
}
