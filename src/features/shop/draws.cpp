#include "features/shop/draws.h"

#include "features/gacha/ui_gacha.h"
#include "features/shop/purchases.h"
#include "features/shop/shop_event.h"
#include "features/shop/ui_store_manager.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"
#include "ui/popups/item_popups.h"

namespace {

constexpr int goldStone = 2; // value of play_open_scene for goods that are drawn from a golden stone

// Buys the same goods again with their current data, but only if the price is no higher than the button says.
void DrawAgain(const StoreData::Goods& drawn) {
  const StoreData::Goods now = StoreData::Find(drawn->id);
  const StoreData::Goods& goods = now ? now : drawn;
  if (goods->IsSoldOut()) return ShowTooltipText("IDS_Shop_SOLDOUT");
  if (UI_Gacha::instance->ShowPrice(AskedFor(*goods))) Buy(goods);
}

} // namespace

void RevealDraw(const Purchase& purchase) {
  const auto shop = UI_StoreManager::instance;
  if (!shop) return CommonMethod::CreateEventOpenDirectGetItem(purchase.items);
  const StoreData::Goods& goods = purchase.goods;
  UI_Gacha::Open({.title = Text(goods->title),
                  .items = purchase.items,
                  .isGold = goods->play_open_scene == goldStone,
                  .price = AskedFor(*goods),
                  .again = [goods] { DrawAgain(goods); },
                  .behind = shop->Object().Find("UI_StoreRenewal_KW")});
}
