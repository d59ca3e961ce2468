/*
 * Shows what a package contains, costs and allows before the player buys it. Open keeps the goods
 * and fills the widgets from them, and OnClickBuy hands them to UI_StoreManager, which goes on
 * with the purchase. Closing only hides the popup, so the next Open reuses its widgets and rows.
 */
#include "features/shop/ui_store_package_notice.h"

#include "engine/widgets/label.h"
#include "features/shop/goods_price.h"
#include "features/shop/ui_store_manager.h"

COMPONENT(UI_StorePackageNotice);

void UI_StorePackageNotice::Describe(Kind<UI_StorePackageNotice>& kind) {
  using Self = UI_StorePackageNotice;
  kind.Widget("SpriteFrame/LabelDesc", &Self::desc);
  kind.Widget("SpriteFrame/BuyButton/Price", &Self::price);
  kind.Widget("SpriteFrame/List/Grid", &Self::grid);
  kind.Widget("SpriteFrame/LabelRepurchaseType", &Self::repurchase);
  kind.Widget("SpriteFrame/LabelBuyType", &Self::buyType);
  kind.Operation("OnClickBuy", &Self::OnClickBuy);
  kind.Operation("Close", &Self::Close);
}

void UI_StorePackageNotice::Open(const StoreData::Goods& asked) {
  goods = asked;
  Object().SetActive(true);
  desc->SetText(DescriptionOf(*goods));
  price->Show(*goods);
  const auto* package = StoreData::PackageById(goods->id);
  repurchase->SetText(StoreData::GetLabelRepurcahse(package));
  buyType->SetText(StoreData::GetLabelBuyType(package));
  ShowContents(rows, ContentsOf(*goods), *grid);
  backEntry.Open(UI_POPUP_STATE::STOREITEM_INFO, {this, &UI_StorePackageNotice::Hide});
}

void UI_StorePackageNotice::OnClickBuy() {
  // Closes the popup before the next question can open. Hide leaves `goods` alone, so they are
  // still there for the call below.
  Close();
  UI_StoreManager::instance->CheckCostTypeBeforeBuy(goods);
}
