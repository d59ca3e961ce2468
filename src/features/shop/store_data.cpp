#include "features/shop/store_data.h"

#include "core/settings/edition.h"
#include "tables/rows/shop_tables.h"
#include "tables/table_manager.h"

std::int32_t StoreData::StoreItem::GetCostValue() const {
  if (GetCostType() == CostType::Normal) return ticket_id != 0 ? ticket_count : cost;
  const auto* price = GetCostType() == CostType::Cash
                          ? TableManager::instance->tableDataPurchaseID.GetData(purchase_id)
                          : nullptr;
  if (!price) return 0;
  return IsKwEdition() ? price->cashKR : price->cashGooglePlayStore;
}
