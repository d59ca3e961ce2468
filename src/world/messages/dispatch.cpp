// Receives the messages of towns and fields. Their handlers are in the files of their families.
#include "core/helpers/log_mgr.h"
#include "net/packet_handlers.h"
#include "protocol/wire/protocol_ids.h"
#include "world/field/world_map_field_manager.h"
#include "world/town/world_map_lobby.h"

namespace {

using enum WorldMap_SM_Protocol;

const char* TextOf(bool value) {
  return value ? "True" : "False";
}

// These ids belong to the town's handlers alone. A field that should pass over one of them needs a
// registration of its own.
const PacketFamily unheeded(PacketFamily::Town, [](PacketHandlers& handlers) {
  handlers.Ignore({LOBBY_SM_RESPONSE_UNPACKING_GACHYA, SM_ACCOUNT_GUEST_BRINTEL_LINK,
                   SM_HERO_NEW_FRIENDREQUEST_EXISTS, SM_HERO_PK_ITEM_DELETE, SM_HERO_PK_ITEM_REWARD,
                   SM_INVEN_MEGAPHONE, SM_CONTRACTS_ADDRESS_INFO, SM_SHOP_INAPP_HUAWEISDK_COMPLETE,
                   SM_SHOP_INAPP_NOCONSUME_FAILEDRECEIPT, SM_SHOP_BUY_FERL_AMOUNT, SM_SHOP_BUY_BYFERL_AMOUNT,
                   SM_GUILD_WAR_REGULAR_REPORT, FIELD_SM_ACCOUNT_CHECKIN});
});

// Asked before each trace, so that names are only looked up for a line that will be written.
bool IsTraced() {
  return LogMgr::Writes(LogEnum::MMOPacket, eSHOW_LOG_LEVEL::WARRING);
}

} // namespace

void WorldMapLobby::PacketProcess(const std::shared_ptr<ReceivePacket>& message) {
  if (!message) return;
  if (IsTraced()) LogMgr::Log(LogEnum::MMOPacket, "Lobby Packet Protocol : {}", NameOf(message->protocol));
  // Only a message that Handle turns down goes on to the warning below.
  if (PacketHandlers::OfTown().Handle(message)) return;
  LogMgr::LogWarning(LogEnum::Default, "[WorldMapLobby : PacketProcess] No Match Protocol_{}",
                     NameOf(message->protocol));
}

void WorldMap_FieldManager::PacketProcess(const std::shared_ptr<ReceivePacket>& message) {
  if (!message) return;
  // The id is compared first, so movements of monsters are never traced, whatever the log level.
  if (message->protocol != FIELD_SM_MONMOVE && IsTraced()) {
    LogMgr::Log(LogEnum::MMOPacket,
                "Field Packet Protocol : {}, \n is_loading_dungeon : {}, \n IsExitDungeon : {}",
                NameOf(message->protocol), TextOf(IsLoadingDungeon), TextOf(IsExitDungeon));
  }
  // While either flag is set the message is dropped, not put aside for later. The result of Handle
  // is unused, so an unknown id gives no warning here, unlike in a town.
  if (!IsLoadingDungeon && !IsExitDungeon) PacketHandlers::OfField().Handle(message);
}
