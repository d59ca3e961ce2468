// Whose missions wait for their rewards.
#include "core/helpers/log_mgr.h"
#include "features/shop/purchases.h"
#include "features/shop/store_data.h"
#include "features/shop/ui_store_manager.h"
#include "protocol/shop/shop_purchases.h"
#include "ui/hub/opening.h"
#include "ui/hub/support_manager.h"

namespace {

std::optional<std::uint32_t> GoodsOfMissionPackage(std::uint32_t package) {
  if (const auto* goods = StoreData::PackageOf(static_cast<std::int32_t>(package))) return goods->id;
  LogMgr::LogWarning(LogEnum::Default, "Event_ClickedMissionReward RES_ShopPackageGoodsEntity is null");
  return {};
}

} // namespace

// Adds to the missions that already wait and removes none; MissionPackageInfoDataDel does that. An
// empty list leaves the store's mark as it was.
void SupportManager::MissionPackageInfoSetting(const Receive_Shop_MissionPackage_Info_Change& data) {
  for (const auto& mission : data.listMissions)
    dicMissionPackageInfo[mission.m_nPackageId].insert(mission.m_nMissionId);
  if (data.listMissions.empty()) return;
  MarkStore(true);
  const auto shop = UI_StoreManager::instance;
  // How far they are. The lists of goods would jump to their start.
  if (shop && shop->IsShop && shop->clicked_store_status == UI_StoreManager::StoreStatus::MissionStore)
    ReadShop();
}

// A package without goods keeps the former choice. GetMissionPackageDotInfoMission reads
// SelectPackageId instead of its own PackageId, so the choice has to be made here first.
void SupportManager::SelectPackageIdSetting(int num) {
  SelectPackageId = GoodsOfMissionPackage(num).value_or(SelectPackageId);
}

void SupportManager::MissionPackageInfoDataDel(std::uint32_t /*PackageId*/, std::uint32_t MissionId) {
  // Another package may have been chosen since it was claimed.
  const auto package = std::ranges::find_if(
      dicMissionPackageInfo, [MissionId](const auto& waiting) { return waiting.second.contains(MissionId); });
  if (package == dicMissionPackageInfo.end()) return;
  package->second.erase(MissionId);
  // No empty set may remain, because GetMissionPackageDotInfoPackgeId takes the mere key as a sign
  // of waiting missions. If mission 7 is the only one under key 3, erasing 7 removes key 3 too.
  if (package->second.empty()) dicMissionPackageInfo.erase(package);
  // One claimed mission doesn't clear the mark while either of these checks still holds.
  MarkStore(StoreData::IsTicketItems() || GetMissionPackageDotInfo());
}

bool SupportManager::GetMissionPackageDotInfoPackgeId(std::uint32_t PackageId) const {
  // The lookup uses the id of the goods, not the number passed in. A package without goods gives
  // false and logs a warning.
  const auto goods = GoodsOfMissionPackage(PackageId);
  return goods && dicMissionPackageInfo.contains(*goods);
}

bool SupportManager::GetMissionPackageDotInfoMission(std::uint32_t /*PackageId*/,
                                                     std::uint32_t MissionId) const {
  const auto package = dicMissionPackageInfo.find(SelectPackageId);
  return package != dicMissionPackageInfo.end() && package->second.contains(MissionId);
}
