/*
 * Sends the request to use an item, unless its table row is missing or its status bars the player
 * from using it.
 */
#include "features/items/ui_popup_etc_item_info.h"

#include "core/common_method.h"
#include "features/guild/guild_data.h"
#include "net/send_request.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"

void UI_PopupEtcItemInfo::SendInvenCountUsePacket(std::int32_t tableID) {
  const auto* item = TableManager::instance->tableMaterialItem.GetData(tableID);
  if (!item) return;
  if (UseItemException(item->consum_statusID))
    return CommonMethod::CreateEventOpenSystemNotice(
        CommonMethod::GetLocalText("IDS_Guild_Buff_Item_Use_Error"));
  Request_Inven_Count_Use request(WorldMap_CM_Protocol::CM_INVEN_COUNT_USE);
  request.info.item_id = tableID;
  SendRequest(request);
}

// True means the use is refused: status 60007 is barred to a player without a guild, and other
// statuses pass.
bool UI_PopupEtcItemInfo::UseItemException(std::int32_t statusID) {
  constexpr std::int32_t guildBuff = 60007;
  return statusID == guildBuff && !GuildData::IsGuild();
}
