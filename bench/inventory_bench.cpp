#include <benchmark/benchmark.h>

#include "core/helpers/log_mgr.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "tables/table_manager.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/support_manager.h"

namespace {

CSPACKET_EQUIPITEMINFO Sword(std::uint64_t uniqueId) {
  CSPACKET_EQUIPITEMINFO piece;
  piece.uniqueID = uniqueId;
  piece.itemID = 11011001 + uniqueId % 8 * 1000 + uniqueId / 8 % 4 * 10'000;
  piece.level = 1;
  return piece;
}

std::vector<CSPACKET_EQUIPITEMINFO> Swords(std::int64_t count) {
  std::vector<CSPACKET_EQUIPITEMINFO> pieces;
  for (std::int64_t id = 1; id <= count; ++id) pieces.push_back(Sword(id));
  return pieces;
}

void StartBag() {
  SetAssetFolders({"assets"});
  LogMgr::ReleaseGroup(LogEnum::Inventory);
  NewObject("TableManager").Add<TableManager>();
  NewObject("hub").Add<SupportManager>();
  UserInfo::instance().GetCurrentCharacterStatus().MaxInvenSize = 4'000;
}

// A stack and the last piece change, and a piece is looted and sold. With 1,000 items this may take twice as
// long as with 50.
void InventoryUpdates(benchmark::State& state) {
  StartBag();
  GameItem& bag = *GameItem::instance;
  const std::int64_t count = state.range();
  bag.InitEquipItemList(Swords(count));

  for (auto _ : state) {
    bag.AddInventoryItemData(MakeItem(CSPACKET_INVEN_COUNT_INFO{52001003, 3}), true);
    bag.AddInventoryItemData(MakeItem(Sword(count)), true);
    bag.AddInventoryItemData(MakeItem(Sword(count + 1)), true);
    bag.RemoveInventoryItemData(count + 1);
  }
  Lifecycle::EndAll();
}
BENCHMARK(InventoryUpdates)->Arg(50)->Arg(1'000);

// Loads the bag while both menus show their red dots. 1,000 items may take 12 times as long as 100.
void BagLoadWithRedDots(benchmark::State& state) {
  StartBag();
  for (const char* path :
       {"Prefabs/HUD/Shortcuts", "Prefabs/HUD/MainMenu", "Prefabs/DontDestroy/NoticeManager"})
    LoadTemplate(path)->Copy();
  const auto pieces = Swords(state.range());

  for (auto _ : state) {
    GameItem::instance->InitEquipItemList(pieces);
    NoticeManager::instance->RefreshNotice(NoticeType::NONE, false, false);
  }
  Lifecycle::EndAll();
}
BENCHMARK(BagLoadWithRedDots)->Arg(100)->Arg(1'000);

} // namespace
