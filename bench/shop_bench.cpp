#include <benchmark/benchmark.h>

#include "allocations.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "features/shop/ui_store_manager.h"
#include "managers.h"
#include "protocol/shop/shop_catalogue.h"

namespace {

constexpr int potions = 23;

// Goods of a single category. A dozen of them are sold out until next month, and show when they return.
Receive_Shop_All_Infos Catalogue(int count) {
  Receive_Shop_All_Infos shop;
  shop.nNewVersion = 1;
  for (int i = 0; i < count; ++i) {
    CSPACKET_SHOP_TBL_PACKAGEGOODS goods;
    goods.nID = static_cast<std::uint32_t>(i + 1);
    goods.nCategory = potions;
    goods.m_nPackage_Order = static_cast<std::uint16_t>(count - i);
    goods.m_nEnd_Sales_Date = 4'000'000'000;
    goods.saleWeeks.fill(1);
    goods.m_nOnOff = 1;
    goods.m_nWealth_Type = 50000001;
    goods.m_nWealth_Value = 100;
    goods.m_wstrName = goods.m_wstrDesc = "IDS_Item_54001001";
    goods.m_wstrGBImage = "icon/item_54001001";
    if (i >= count - 12) {
      goods.m_nLimitUse = 1;
      goods.m_nLimitCount = 5;
      goods.m_nRepurchaseType = 3;
    }
    shop.listPackageGoods.push_back(goods);
  }
  return shop;
}

void OpenShop(const Receive_Shop_All_Infos& shop) {
  SetAssetFolders({"assets"});
  LogMgr::LOG_LEVEL = eSHOW_LOG_LEVEL::ERROR;
  MakeManagers();
  StoreData::Init(shop);
  UI_StoreManager::OpenStore(false, potions);
  for (int i = 0; i < 5; ++i) RunFrame(0.01);
}

// The shop's data is read again, and its open window refreshed. With 1,000 goods this must take less than a
// frame.
void ReadOpenShop(benchmark::State& state) {
  const auto shop = Catalogue(static_cast<int>(state.range()));
  OpenShop(shop);
  for (auto _ : state) {
    StoreData::Init(shop);
    UI_StoreManager::instance->Refresh();
    RunFrame(0.001);
  }
  Lifecycle::EndAll();
}
BENCHMARK(ReadOpenShop)->Arg(1'000)->Unit(benchmark::kMillisecond);

// A frame in which nothing changes may not allocate, however many countdowns are running.
void IdleShop(benchmark::State& state) {
  OpenShop(Catalogue(30));
  std::int64_t allocated = 0;
  for (auto _ : state) {
    const std::int64_t before = Allocations();
    RunFrame(0);
    allocated += Allocations() - before;
  }
  if (allocated > 0) state.SkipWithError("a frame has allocated");
  Lifecycle::EndAll();
}
BENCHMARK(IdleShop)->Unit(benchmark::kMicrosecond);

} // namespace
