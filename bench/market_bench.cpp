/*
 * Times two actions in the market window: showing a page of offers and folding the category tree.
 * OpenMarket builds the managers and opens the page, with a frame after each step, so that the
 * window exists before a benchmark looks for it. The offers arrive as the event of a successful
 * search, and the next RunFrame shows them.
 */
#include <benchmark/benchmark.h>

#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "gear/market/market_pages.h"
#include "gear/market/market_tree.h"
#include "gear/market/ui_market.h"
#include "managers.h"
#include "tables/rows/shop_tables.h"
#include "ui/hub/page.h"
#include "ui/hub/support_manager.h"

namespace {

Ref<UI_Market> OpenMarket() {
  SetAssetFolders({"assets"});
  LogMgr::LOG_LEVEL = eSHOW_LOG_LEVEL::ERROR;
  MakeManagers();
  RunFrame(0.01);
  Open(Page::Market);
  RunFrame(0.01);
  return SupportManager::instance->Object().GetBelow<UI_Market>();
}

// A page with this many offers arrives, and is shown in the next frame. 100 of them may take 16 ms.
void ShowOffers(benchmark::State& state) {
  const Ref<UI_Market> window = OpenMarket();
  MarketPage page;
  page.page = page.pages = 1;
  for (std::uint32_t i = 0; i < state.range(0); ++i) {
    CSPACKET_AUCTION_ITEM_INFO offer;
    offer.nAuctionIdx = i + 1;
    offer.equipItemInfo.nItemId = 11011001 + i % 8 * 1000;
    offer.wstrNickName = "Merchant";
    offer.nSellPrice = 100 + i;
    page.records.push_back(offer);
  }
  for (auto _ : state) {
    EventManager::instance().PostEvent(eEventMainKey::EMK_MARKET, CommonEvent::MarketCategorySearchSuccess,
                                       page);
    RunFrame(1.0 / 60);
  }
  // Row 0 is looked for so that a window which did not open, or listed nothing, does not pass as a
  // fast result.
  if (!window || !window->Object().Find("Panel_Main/Body/Center/List/0"))
    state.SkipWithError("nothing is listed");
  Lifecycle::EndAll();
}
BENCHMARK(ShowOffers)->Arg(10)->Arg(100)->Unit(benchmark::kMicrosecond);

// Closes the uppermost category and opens it again.
void TurnTheTree(benchmark::State& state) {
  const Ref<MarketTree> tree = OpenMarket()->Object().GetBelow<MarketTree>();
  const auto* top = tree->NodeList(nullptr).front();
  // A pass is one click, so the passes close and open the category in turn, and the result is the
  // mean of both.
  for (auto _ : state) {
    tree->CategoryListitemClick(*top);
    RunFrame(1.0 / 60);
  }
  Lifecycle::EndAll();
}
BENCHMARK(TurnTheTree)->Unit(benchmark::kMicrosecond);

} // namespace
