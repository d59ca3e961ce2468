#include "features/costume_shop/costume_item_data.h"

#include <algorithm>

#include "player/account/user_info.h"
#include "player/items/game_item.h"

bool CostumeItemData::IsOwned() const {
  const auto isHeld = [](std::uint32_t piece) {
    return piece == 0 ||
           !GameItem::instance->GetFindItemsFromTableID(static_cast<std::int32_t>(piece)).empty();
  };
  const auto& pieces = Data.m_nGoods_Value;
  const bool isForLeader =
      std::cmp_equal(Data.m_nBuy_Job, UserInfo::instance().GetCurrentCharacterStatus().ID);
  return isForLeader ? pieces.front() != 0 && std::ranges::all_of(pieces, isHeld) : IsBuy;
}

void CostumeCatalogue::Keep(const Receive_Shop_Costume_Infos& received) {
  version = static_cast<int>(received.nShopVersion);
  if (received.nNewVersion == 0) return;
  byClass.clear();
  for (const auto& goods : received.listCostume) {
    const bool isBought =
        std::ranges::count(received.listPurchaselimit, goods.nID, &CSPACKET_SHOP_PURCHASE_LIMIT::m_nID) > 0;
    byClass[goods.m_nBuy_Job].try_emplace(goods.nID, CostumeItemData{goods, isBought});
  }
}

const CostumeItemData* CostumeCatalogue::Find(std::int32_t heroClass, std::int32_t id) const {
  const auto goods = byClass.find(heroClass);
  if (goods == byClass.end()) return nullptr;
  const auto found = goods->second.find(id);
  return found == goods->second.end() ? nullptr : &found->second;
}
