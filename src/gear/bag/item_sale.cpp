/*
 * Prices items, checks whether they may be sold or taken apart, and sends the requests to sell
 * them. Equipment and books go out as whole items by unique id, everything else as an amount of a
 * table id. The bag isn't changed here; that waits for the server's answer.
 */
#include "gear/bag/item_sale.h"

#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "protocol/hero/skill_books.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"
#include "ui/popups/alerts.h"

using CommonClass::ItemInfo;
using enum WorldMap_CM_Protocol;

namespace {

template <class Request>
void SellWhole(WorldMap_CM_Protocol id, const ItemInfo& item) {
  Request request(id);
  request.item_list = {static_cast<std::uint64_t>(item.GetUniqueID())};
  AskOnce(request, NoCallbacks());
}

} // namespace

std::int64_t SalePrice(const ItemInfo& item) {
  const std::int32_t id = item.GetTableID();
  // The tables are tried in turn, and the first one that has the id sets the price.
  if (const auto* row = EquipmentRow(id)) return row->price;
  if (const auto* row = UpgradeItemRow(id)) return row->price;
  if (const auto* row = MaterialRow(id)) return row->cost_gold;
  const auto* row = SkillBookRow(id);
  return row ? row->sell_value : 0;
}

int SellableAmount(const ItemInfo& item) {
  // The request holds the amount in 16 bits, so a stack of 70000 counts as 65535 here.
  constexpr int mostInARequest = std::numeric_limits<std::uint16_t>::max();
  // Reads the amount from the bag's own entry, because the item passed in may be out of date.
  const SharedItem held =
      GameItem::instance->GetInventoryItem(item.GetProductType(), item.GetUniqueID(), item.GetTableID());
  return held ? std::min<int>(held->GetAmount(), mostInARequest) : 0;
}

bool MayEarn(WealthType wealth, std::int64_t amount) {
  const auto* row = WealthRow(static_cast<std::int32_t>(wealth));
  // Reaching the limit exactly is allowed: with a maximum of 100 and 90 owned, 10 more pass and 11
  // don't. A currency without a row has no limit.
  if (!row || UserInfo::instance().GetGoods(wealth) + amount <= row->max_amount) return true;
  ShowTooltipText("IDS_System_Msg_GoldLimit");
  return false;
}

bool CanBeTakenApart(const ItemInfo& piece) {
  const auto* row = EquipmentRow(piece.GetTableID());
  // A piece that has no row counts as one that can be taken apart.
  return !row || row->disassemble_item != 0;
}

void AskToSell(const ItemInfo& item, std::int64_t count) {
  const ProductType type = item.GetProductType();
  if (type == ProductType::Equip)
    return SellWhole<Request_Inven_Equip_SellItem>(CM_INVEN_EQUIP_SELLITEM, item);
  if (type == ProductType::SecretBook)
    return SellWhole<Request_Inven_SkillBook_SellItem>(CM_INVEN_SKILLBOOK_SELLITEM, item);
  Request_Inven_Count_SellItem request(CM_INVEN_COUNT_SELLITEM);
  request.info.item_id = static_cast<std::uint32_t>(item.GetTableID());
  // The stack may have shrunk while the player chose, for example because the hero drank potions.
  request.info.sell_value = static_cast<std::uint16_t>(std::min<std::int64_t>(count, SellableAmount(item)));
  AskOnce(request, NoCallbacks());
}
