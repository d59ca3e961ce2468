#include <benchmark/benchmark.h>

#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "features/crafting/ui_normal_make_item.h"
#include "managers.h"
#include "tables/rows/crafting_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/page.h"
#include "ui/hub/support_manager.h"

namespace {

constexpr std::int32_t firstAdded = 900'000;

// A tap on a recipe, in a list of this many, shows its materials and updates every red dot.
void SelectRecipe(benchmark::State& state) {
  SetAssetFolders({"assets"});
  MakeManagers();
  ConnectToNobody();
  RunFrame(0.01);
  auto& recipes = TableManager::instance->tableDataNormalMakeItem;
  const auto count = static_cast<std::size_t>(state.range());
  for (std::int32_t i = 0; i < state.range(); ++i) {
    if (recipes.GetData(firstAdded + i)) continue;
    TableDataNormal_MakeItem recipe = *recipes.GetDataByIndex(0);
    recipe.reference_id = firstAdded + i;
    recipe.Main_tap = recipe.Category = 0; // in the tab of the recipe before it
    recipes.AddData(std::move(recipe));
  }
  UI_NormalMakeItem::wantedRecipe = firstAdded;
  Open(Page::Smithy);
  RunFrame(0.01);
  const auto window = SupportManager::instance->Object().GetBelow<UI_NormalMakeItem>();
  std::size_t next = 0;
  for (auto _ : state) window->ListItemClick(NORMAL_MAKEITEM_LIST_TYPE::ITEM, next++ % count);
  Lifecycle::EndAll();
}
BENCHMARK(SelectRecipe)->Arg(30)->Arg(300)->Unit(benchmark::kMicrosecond);

} // namespace
