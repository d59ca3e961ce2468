/*
 * Lets the player choose one product for a ticket and then buy it. The choice lives in
 * StoreData::Clicked_Select_Goods, which the panel, its rows and the buy button all read. A click
 * on a row goes up to the panel's Choose, which changes the choice and calls Show, and Show fills
 * the rows again so that their marks agree with it. Both opening and hiding the panel clear the
 * choice.
 */
#include "features/shop/ui_store_panel_select_goods.h"

#include "features/shop/ui_store_manager.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "ui/popups/item_popups.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_StoreScrollViewItemSelectGoods);
COMPONENT(UI_StorePanelSelectGoods);

namespace {

// Shows the goods in the slot. Equipment is replaced by the version for the hero's class.
void ShowGoods(Ref<UI_ItemObjectSlot>& slot, SceneObject& place, const StoreData::StoreItem& goods) {
  // The slot is made on first use and then reused. If it can't be made, the place stays empty.
  if (!slot) slot = UI_ItemObjectSlot::MakeUnder(place, ItemSlotSize::Big);
  if (!slot) return;
  const ProductType type{goods.product_type};
  // These types have the same id for all classes. Other ids are translated for the current
  // character.
  const bool isForAll =
      type == ProductType::Goods || type == ProductType::MaterialItem || type == ProductType::UpgradeItem;
  const std::int32_t heroClass = UserInfo::instance().GetCurrentCharacterStatus().ID;
  const std::int32_t id =
      isForAll ? goods.product_id : GameItem::GetItemID_CharacterType(goods.product_id, heroClass);
  slot->ShowViewOnly(MakeItem(type, 0, id, goods.product_amount), ItemSlotSize::Big);
}

} // namespace

void UI_StoreScrollViewItemSelectGoods::Describe(Kind<UI_StoreScrollViewItemSelectGoods>& kind) {
  kind.Widget("Item", &UI_StoreScrollViewItemSelectGoods::place);
  kind.Operation("OnClickItem", &UI_StoreScrollViewItemSelectGoods::OnClickItem);
}

void UI_StoreScrollViewItemSelectGoods::SetScrollItem(const StoreData::Goods& goods) {
  storeItem = goods;
  ShowGoods(itemSlot, *place, *storeItem);
  if (itemSlot) itemSlot->ShowSelectMark(storeItem == StoreData::Clicked_Select_Goods);
}

void UI_StoreScrollViewItemSelectGoods::OnClickItem() {
  // Rows have no pointer to their panel, so they work only below one, as in its grid.
  Object().GetAbove<UI_StorePanelSelectGoods>()->Choose(storeItem);
}

void UI_StorePanelSelectGoods::Describe(Kind<UI_StorePanelSelectGoods>& kind) {
  using Self = UI_StorePanelSelectGoods;
  kind.Widget("Frame/SelectedGoods/Item", &Self::selectedPlace);
  kind.Widget("Frame/SelectedGoods/Hint", &Self::hint);
  kind.Widget("Frame/List/Grid", &Self::grid);
  kind.Widget("Frame/BuyButton", &Self::buyButton);
  kind.Operation("OnClickBuy", &Self::OnClickBuy);
  kind.Operation("OnClickClose", &Self::OnClickClose);
}

void UI_StorePanelSelectGoods::OnCreate() {
  // The button reads the shared choice itself, so Choose and Hide needn't tell it about changes.
  buyButton->AllowWhile([] { return StoreData::Clicked_Select_Goods != nullptr; }, "IDS_WhyNot_Choose");
}

void UI_StorePanelSelectGoods::Open(const StoreData::Goods& asked) {
  ticket = asked;
  // Has to come before Show, which would otherwise display a choice left from elsewhere.
  StoreData::Clicked_Select_Goods = nullptr;
  Object().SetActive(true);
  backEntry.Open(UI_POPUP_STATE::STOREITEM_INFO, {this, &UI_StorePanelSelectGoods::Hide});
  Show();
}

// Chooses the goods, or cancels the choice if they were chosen already.
void UI_StorePanelSelectGoods::Choose(const StoreData::Goods& goods) {
  StoreData::Goods& chosen = StoreData::Clicked_Select_Goods;
  // With nothing chosen, a click on A chooses A. A second click on A gives null, while a click on
  // B replaces A.
  chosen = chosen == goods ? nullptr : goods;
  Show();
}

void UI_StorePanelSelectGoods::Show() {
  // The ticket's choice_group_id is matched with the category of the goods: a ticket with group 7
  // offers the goods whose category_id is 7.
  std::vector<StoreData::Goods> choice;
  std::ranges::copy_if(StoreData::GoodsOf(StoreData::NO_DP), std::back_inserter(choice),
                       [&](const auto& goods) { return goods->category_id == ticket->choice_group_id; });
  rows.Fill(choice, "Prefabs/OutGame/Store/StoreUI/UI_StoreScrollViewItemSelectGoods", *grid,
            [](UI_StoreScrollViewItemSelectGoods& row, const auto& goods) { row.SetScrollItem(goods); });
  const StoreData::Goods& chosen = StoreData::Clicked_Select_Goods;
  // The hint and the chosen product take turns. Without a choice the slot keeps its old content,
  // which is hidden along with its place.
  SetShown(hint, !chosen);
  SetShown(selectedPlace, chosen != nullptr);
  if (chosen) ShowGoods(itemSlot, *selectedPlace, *chosen);
}

void UI_StorePanelSelectGoods::Hide() {
  // The choice is shared, so it mustn't outlast the panel.
  StoreData::Clicked_Select_Goods = nullptr;
  Object().SetActive(false);
  CommonMethod::CreateEventClosePopupSimpleItem();
}

void UI_StorePanelSelectGoods::OnClickBuy() {
  UI_StoreManager::instance->EventClickedBuyItemButton(StoreData::Clicked_Select_Goods);
}
