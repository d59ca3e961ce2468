/*
 * Advertises one product from the notice table in a popup and leads from there into the shop. Open
 * creates the window once and later shows the same one again, and SetProductData fills it from a
 * row. If there has been no row yet, SetUpOnce picks one by the user's level and hands it back to
 * SetProductData. The row stays in `table`, which OnClickGoShop reads after the popup has closed.
 */
#include "features/shop/ui_popup_notice_event.h"

#include "core/resources/asset_bundle_manager.h"
#include "engine/drawing/texture.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "features/shop/go_shop.h"
#include "features/shop/product_notice.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "tables/local_text.h"
#include "tables/rows/quest_tables.h"
#include "tables/rows/shop_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"

COMPONENT(UI_PopupNoticeEvent);

void UI_PopupNoticeEvent::Describe(Kind<UI_PopupNoticeEvent>& kind) {
  kind.Widget("Frame/btn_shop", &UI_PopupNoticeEvent::shopButton);
  kind.Widget("Frame/TextureInfo", &UI_PopupNoticeEvent::texture);
  kind.Widget("Frame/SpriteTitle/LabelLabel", &UI_PopupNoticeEvent::titleLabel);
  kind.Operation("OnClickGoShop", &UI_PopupNoticeEvent::OnClickGoShop);
  kind.Operation("OnClickBackButton", &UI_PopupNoticeEvent::OnClickBackButton);
}

void UI_PopupNoticeEvent::Open(const TableDataProductNotice* row) {
  if (!instance) {
    const auto made = CreateWindow("Prefabs/OutGame/EventBoard/PopupNoticeEvent");
    instance = made->Get<UI_PopupNoticeEvent>();
  }
  instance->SetProductData(row);
  instance->Object().SetActive(true);
}

void UI_PopupNoticeEvent::OnEnable() {
  // Closing only hides the object, so `instance` and `table` survive, and each new showing has to
  // register its back entry again.
  backEntry.Open(UI_POPUP_STATE::NONE, {*this, [this] { Object().SetActive(false); }});
}

void UI_PopupNoticeEvent::SetUpOnce() {
  // A row that is already set wins over the choice by level.
  if (table) return;
  const auto rows = TableManager::instance->tableDataProductNotice.GetDatas();
  if (rows.empty()) return backEntry.Close();
  const int level = UserInfo::instance().GetLevel();
  const auto fitting =
      std::ranges::find_if(rows, [level](auto* row) { return row->IsLevelUpRewardNotice(level); });
  SetProductData(fitting == rows.end() ? rows.front() : *fitting);
}

void UI_PopupNoticeEvent::SetProductData(const TableDataProductNotice* row) {
  if (row) table = row;
  // A null row redraws the product kept in `table`. If there is none, SetUpOnce calls back with a
  // row of the table.
  if (!table) return SetUpOnce();
  titleLabel->SetText(Text(table->itemName));
  texture->texture = AssetBundleManager::Load<Texture>(table->itemIcon);
  shopCategory = table->moveShopCategory;
  // Category 0 leads nowhere in the shop, so the button is hidden.
  shopButton->SetActive(shopCategory != 0);
}

void UI_PopupNoticeEvent::OnClickGoShop() {
  backEntry.Close();
  if (table && table->IsLevelUpProductNotice(ThisHero().Of<ProductNotice>().level)) {
    ThisHero().Of<ProductNotice>() = {}; // the player has followed the notice
    RefreshOfferButtons();
  }
  // The pass store's number opens the missions, and -1 then leaves the category open. Any other
  // number, say 12, becomes GoShop(false, 12).
  const bool missionStore = shopCategory == TableDataQuestMMO::passStoreNum;
  CommonMethod::GoShop(missionStore, missionStore ? -1 : shopCategory);
}
