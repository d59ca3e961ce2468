/*
 * Keeps the costumes on sale and works out which count as owned. `Keep` replaces the goods only if
 * the server reports a new version, but sets both flags again after each answer. `IsOwned` also
 * looks into the bag, so its result can change between answers.
 */
#include "features/costume_shop/costume_item_data.h"

#include <algorithm>

#include "player/account/user_info.h"
#include "player/items/game_item.h"

namespace {

bool IsForLeader(const CSPACKET_SHOP_TBL_PACKAGEGOODS& costume) {
  return std::cmp_equal(costume.m_nBuy_Job, UserInfo::instance().GetCurrentCharacterStatus().ID);
}

bool IsInBag(const CSPACKET_SHOP_TBL_PACKAGEGOODS& costume) {
  const auto isHeld = [](std::uint32_t piece) {
    return piece == 0 ||
           !GameItem::instance->GetFindItemsFromTableID(static_cast<std::int32_t>(piece)).empty();
  };
  // A 0 is an unused place: {101, 102, 0, 0} needs only 101 and 102. Without the test of the first
  // entry, a costume with no pieces would count as held.
  return costume.m_nGoods_Value.front() != 0 && std::ranges::all_of(costume.m_nGoods_Value, isHeld);
}

} // namespace

bool CostumeItemData::IsOwned() const {
  return IsForLeader(Data) ? isInStorage || IsInBag(Data) : IsBuy;
}

void CostumeCatalogue::Keep(const Receive_Shop_Costume_Infos& received) {
  version = static_cast<int>(received.nShopVersion);
  if (received.nNewVersion != 0) {
    byClass.clear();
    for (const auto& goods : received.listCostume)
      byClass[goods.m_nBuy_Job].try_emplace(goods.nID, CostumeItemData{goods});
  }
  // Must follow the rebuild above, because new entries start with both flags false.
  for (auto& [heroClass, costumes] : byClass) {
    for (auto& [id, costume] : costumes) {
      costume.IsBuy = std::ranges::count(received.listPurchaselimit, costume.Data.nID,
                                         &CSPACKET_SHOP_PURCHASE_LIMIT::m_nID) > 0;
      // The server counts what lies in the storage. The client doesn't know that before the player opens it.
      costume.isInStorage = costume.IsBuy && IsForLeader(costume.Data) && !IsInBag(costume.Data);
    }
  }
}

const CostumeItemData* CostumeCatalogue::Find(std::int32_t heroClass, std::int32_t id) const {
  const auto goods = byClass.find(heroClass);
  if (goods == byClass.end()) return nullptr;
  const auto found = goods->second.find(id);
  return found == goods->second.end() ? nullptr : &found->second;
}
