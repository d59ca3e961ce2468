/*
 * Fills a card of popular goods and passes on the touch of its button. SetScrollItem keeps the
 * entry in item, looks its goods up in the store's data and hides the parts that depend on them if
 * they aren't found. Otherwise it ends with ShowButton, which chooses the price, the button's
 * state and its text. ShowButton and OnClickBuy read item, so it has to be set before either of
 * them runs.
 */
#include "features/shop/ui_store_scroll_view_item_type3.h"

#include "core/resources/asset_bundle_manager.h"
#include "core/settings/game_option.h"
#include "engine/base/replaced.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/sprite.h"
#include "features/shop/goods_contents.h"
#include "features/shop/goods_price.h"
#include "features/shop/shop_event.h"
#include "features/shop/ui_store_manager.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_StoreScrollViewItemType3);

using PackageState = StoreData::PackageState;

namespace {

// Goods with a mission package take their state from that package. Others have just two states
// here, None when sold out and EnablePurchase otherwise, so EnableReceive can only come from a
// package.
PackageState StateOf(const StoreData::StoreItem& goods) {
  if (goods.mission_package_id >= 1) return StoreData::CheckPackageState(goods.mission_package_id);
  return goods.IsSoldOut() ? PackageState::None : PackageState::EnablePurchase;
}

} // namespace

void UI_StoreScrollViewItemType3::Describe(Kind<UI_StoreScrollViewItemType3>& kind) {
  using Self = UI_StoreScrollViewItemType3;
  kind.Widget("Banner", &Self::banner);
  kind.Widget("Picture", &Self::picture);
  kind.Widget("LabelName", &Self::name);
  kind.Widget("LabelDesc", &Self::desc);
  kind.Widget("Price", &Self::price);
  kind.Widget("BuyButton", &Self::button);
  kind.Widget("BuyButton/Label", &Self::buyText);
  kind.Operation("OnClickBuy", &Self::OnClickBuy);
}

void UI_StoreScrollViewItemType3::SetScrollItem(const StoreData::PopularItem& popular) {
  item = popular;
  const auto goods = StoreData::Find(static_cast<std::int32_t>(item.m_nGoodsID));
  // The name and the description are emptied below instead of hidden, so a card that showed other
  // goods before keeps nothing of them.
  for (const Ref<Component>& part : {Ref<Component>(picture), Ref<Component>(price), Ref<Component>(button)})
    SetShown(part, goods != nullptr);
  name->SetText(goods ? Text(goods->title, CommonMethod::GetCommaText(goods->product_amount)) : "");
  desc->SetText(goods ? DescriptionOf(*goods) : "");
  const std::string path = Replaced(item.m_wstrImage, "[n]", GameOption::GetNationCode());
  SetShown(banner, goods && !path.empty());
  if (!goods) return;
  if (!path.empty()) banner->texture = AssetBundleManager::Load<Texture>(path);
  const std::int32_t missions = goods->mission_package_id;
  // An ID of 0 or less means that there is no package. The goods' own icon then serves as the
  // picture, as it does when PackageOf returns null.
  const auto* package = missions > 0 ? StoreData::PackageOf(missions) : nullptr;
  CommonMethod::SetSprite(picture, package ? package->packageImage : goods->icon);
  ShowButton(*goods);
}

void UI_StoreScrollViewItemType3::ShowButton(const StoreData::StoreItem& goods) {
  const bool isBoughtHere = item.IsBoughtHere();
  // Goods that are bought elsewhere count as purchasable even if they are sold out, because the
  // button then leads to their category and must stay usable.
  const PackageState state = isBoughtHere ? StateOf(goods) : PackageState::EnablePurchase;
  SetShown(price, isBoughtHere && state == PackageState::EnablePurchase);
  if (isBoughtHere) price->Show(goods);
  SetShown(button, item.m_nGoodsGetType != StoreData::PopularItem::onlyShows);
  const bool isSoldAgain = isBoughtHere && goods.mission_package_id < 1 && IsSoldAgain(goods);
  button->Allow(state != PackageState::None || isSoldAgain, "IDS_WhyNot_Bought");
  // The order of the tests matters. Goods that are sold again may be in state None, and would be
  // called sold out if that were tested first.
  buyText->SetText(Text(!isBoughtHere                          ? "IDS_Shop_Move_Button_01"
                        : isSoldAgain                          ? "IDS_Shop_SoldAgain"
                        : state == PackageState::None          ? "SysMsg_Sell_Complete"
                        : state == PackageState::EnableReceive ? "IDS_Shop_Package_Get_Btn_1"
                                                               : "IDS_Trade_Btn_Buy"));
}

void UI_StoreScrollViewItemType3::OnClickBuy() {
  UI_StoreManager::instance->EventClickedBuyPopularItemButton(item);
}
