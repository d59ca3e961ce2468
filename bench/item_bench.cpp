/*
 * Times the item windows against bags of swords: scrolling the list, counting for the sale
 * filters, searching for pieces to sell, feeding a piece and adding loot. A benchmark first calls
 * FillBag, which builds the managers and puts the pieces into the account's GameItem; those that
 * need the bag window then call OpenBag. Data passes through singletons such as GameItem::instance
 * and UI_CharManagement::instance, so a benchmark ends with Lifecycle::EndAll to leave nothing for
 * the next one. Setup stays outside the state loop and is not timed.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "engine/widgets/scroll_view.h"
#include "gear/bag/ui_char_management.h"
#include "gear/bag/ui_inventory.h"
#include "gear/bag/ui_panel_sell_item.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/ui_slot_sell_item.h"
#include "gear/upgrade/ui_panel_reinforce.h"
#include "managers.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"

namespace {

// Ids count from 1 without gaps, while the itemIDs repeat after eight pieces: i = 9 gives 11011001
// + 1 * 1000 = 11012001, with uniqueID 10.
std::vector<CSPACKET_EQUIPITEMINFO> Swords(int count) {
  std::vector<CSPACKET_EQUIPITEMINFO> pieces(static_cast<std::size_t>(count));
  for (std::size_t i = 0; i < pieces.size(); ++i) {
    pieces[i].uniqueID = i + 1;
    pieces[i].itemID = static_cast<std::uint32_t>(11011001 + i % 8 * 1000);
    pieces[i].level = 1;
  }
  return pieces;
}

// The asset folders come first, because MakeManagers loads templates from them. The bag is filled
// last, once the managers exist.
void FillBag(int count) {
  SetAssetFolders({"assets"});
  MakeManagers();
  RunFrame(0.01); // the hub makes its windows again
  UserInfo::instance().gameItem->InitEquipItemList(Swords(count));
}

UI_CharManagement& OpenBag() {
  UI_CharManagement::Open(ItemCategory::ARMS);
  return *UI_CharManagement::instance;
}

// A frame in which a row of some 40 small slots replaces another.
void ScrollThroughBag(benchmark::State& state) {
  FillBag(1'000);
  SceneObject& list = NewObject("list");
  list.Add<ScrollView>();
  list.Get<Panel>()->SetRegion({0, 0}, {560, 480});
  auto& scroll = list.Add<UI_InvenScroll>();
  scroll.InitInvenScroll(list);
  scroll.SetInvenScroll(
      [] { return GameItem::instance->GetFindItem_Category(ItemCategory::ARMS); }, CHAR_MANAGEMENT_TAB::INVEN,
      ItemSlotSize::Small,
      [](const SharedItem& item, UI_ItemObjectSlot& slot) { slot.SetSlotData(item, ItemSlotSize::Small); });
  RunFrame(0.01);
  int frame = 0;
  for (auto _ : state) {
    // Frames 0 to 99 slide by 94, frames 100 to 199 by -94, and so on, so the list swings to and
    // fro over 100 * 94 = 9,400 units however long the benchmark runs.
    list.Get<Panel>()->Slide({0, frame++ / 100 % 2 == 0 ? 94 : -94});
    RunFrame(1.0 / 60);
  }
  Lifecycle::EndAll();
}
BENCHMARK(ScrollThroughBag)->Unit(benchmark::kMicrosecond);

// The filters of a sale count the matching pieces at every tap.
void CountForFilters(benchmark::State& state) {
  FillBag(static_cast<int>(state.range()));
  std::vector<Ref<UI_SlotSellItem>> filters;
  for (int i = 0; i < 15; ++i) {
    const auto filter = LoadTemplate("UI/Items/SellFilter")->Copy()->Get<UI_SlotSellItem>();
    // Filters 0 to 7 take ITEM_PARTS with the values 0 to 7; filters 8 to 14 take ITEM_GRADE with
    // 0 to 6, as i % 8 starts anew at 8.
    filter->InitSlot(ItemCategory::ARMS,
                     i < 8 ? SellPage_SlotType::ITEM_PARTS : SellPage_SlotType::ITEM_GRADE, i % 8);
    filters.push_back(filter);
  }
  for (auto _ : state) {
    for (const auto& filter : filters) filter->UpdateSlot();
  }
  Lifecycle::EndAll();
}
BENCHMARK(CountForFilters)->Arg(100)->Arg(1'000)->Unit(benchmark::kMicrosecond);

// Finds all pieces of a large bag, and selects the worst.
void SearchToSell(benchmark::State& state) {
  FillBag(static_cast<int>(state.range()));
  UI_CharManagement& window = OpenBag();
  window.ShowTap(CHAR_MANAGEMENT_TAB::SELL_ITEM, true);
  RunFrame(0.01);
  window.panel_SellItem->SetSellTypeCondition(SellPage_SlotType::ITEM_PARTS,
                                              static_cast<std::int32_t>(ItemKind::WEAPON));
  // The condition is set once before the loop, so a pass repeats just the search.
  for (auto _ : state) window.panel_SellItem->SearchItem();
  Lifecycle::EndAll();
}
BENCHMARK(SearchToSell)->Arg(100)->Arg(1'000)->Unit(benchmark::kMicrosecond);

// A piece is fed with others from a large bag: the page opens, selects pieces by itself, and shows the gain.
// Each of these steps may take a frame.
void FeedFromBag(benchmark::State& state, void (*step)(UI_CharManagement&)) {
  FillBag(static_cast<int>(state.range()));
  UI_CharManagement& window = OpenBag();
  // The piece to feed is chosen before its tab opens; the steps named open and rise read it again
  // from SelectedItem.
  window.SelectedItem = GameItem::instance->GetInventoryItem(1);
  window.ShowTap(CHAR_MANAGEMENT_TAB::REINFORCE, true);
  RunFrame(0.01);
  window.reinforcePanel->SetSellTypeCondition(SellPage_SlotType::ITEM_PARTS,
                                              static_cast<std::int32_t>(ItemKind::WEAPON));
  // The lambdas below capture nothing and so convert to the plain function pointer. The three
  // benchmarks share this setup and differ only in the timed call.
  for (auto _ : state) step(window);
  Lifecycle::EndAll();
}
BENCHMARK_CAPTURE(FeedFromBag, open,
                  [](UI_CharManagement& window) { window.reinforcePanel->OpenPopup(window.SelectedItem); })
    ->Arg(100)
    ->Arg(1'000)
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FeedFromBag, pick, [](UI_CharManagement& window) { window.reinforcePanel->SearchItem(); })
    ->Arg(100)
    ->Arg(1'000)
    ->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FeedFromBag, rise,
                  [](UI_CharManagement& window) {
                    window.reinforcePanel->UpdateReinforceInven(window.SelectedItem);
                  })
    ->Arg(100)
    ->Arg(1'000)
    ->Unit(benchmark::kMicrosecond);

// Loot is added to the open bag and removed again.
void DropIntoOpenBag(benchmark::State& state) {
  FillBag(static_cast<int>(state.range()));
  UI_CharManagement& window = OpenBag();
  RunFrame(0.01);
  CSPACKET_EQUIPITEMINFO drop = Swords(1).front();
  // Swords(1) gives uniqueID 1, which the bag already holds. A million lies far above the bag's
  // largest id, 1,000, so the removal below means just the drop.
  drop.uniqueID = 1'000'000;
  for (auto _ : state) {
    GameItem::instance->AddInventoryItemData(MakeItem(drop), true);
    window.invenPanel->UpdateInventory(INVEN_SCROLL_UPDATE_TYPE::REFRESH);
    // Taking the drop out again keeps the bag at its size, so that late passes do the same work as
    // early ones.
    GameItem::instance->RemoveInventoryItemData(std::int64_t{1'000'000});
  }
  Lifecycle::EndAll();
}
BENCHMARK(DropIntoOpenBag)->Arg(100)->Arg(1'000)->Unit(benchmark::kMicrosecond);

} // namespace
