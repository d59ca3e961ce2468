/*
 * Builds the shop's menu from the category table and switches it between categories and mission
 * packages. ListedCategories filters and sorts the rows for both the scroll list and the search
 * for event goods, so the two agree on what is hidden and what comes first. The selected category
 * isn't kept here: rows read it from UI_StoreManager and send their clicks back there, so the
 * manager must exist before the list is filled.
 */
#include "features/shop/category_menu.h"

#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/mission_pass/mission_menu.h"
#include "features/shop/purchases.h"
#include "features/shop/shop_event.h"
#include "features/shop/shown_goods.h"
#include "features/shop/ui_store_manager.h"
#include "player/records_of.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/shop_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_StoreNormalSelectMenuScrollViewItem);
COMPONENT(UI_StoreNormalSelectMenuScrollView);
COMPONENT(UI_StorePanelSelectMenu);

namespace {

bool IsListed(const TableDataShopCategory& row) {
  if (row.category_id == StoreData::FERLSTORE_CATEGORY) {
    // Without a GameOption, the token store counts as not allowed and stays hidden.
    const bool isAllowed = GameOption::instance && GameOption::instance->isShowP2EUI;
    // On some servers, the token store has no goods.
    if (!isAllowed || StoreData::GoodsOf(row.category_id).empty()) return false;
  }
  if (IsKwEdition() && row.npc_job != 0) return false; // an NPC sells these goods
  return row.on_off == 1 || row.on_off == 3;
}

std::vector<const TableDataShopCategory*> ListedCategories() {
  auto rows = TableManager::instance->tableDataShopCategory.GetDatas();
  std::erase_if(rows, [](const auto* row) { return !IsListed(*row); });
  // The sort is stable, so categories with the same order value keep the order in which GetDatas
  // returned them.
  std::ranges::stable_sort(rows, {}, &TableDataShopCategory::order);
  return rows;
}

} // namespace

StoreData::Goods FirstGoodsOfEvent() {
  for (const auto* category : ListedCategories()) {
    if (category->display_type == popularLayout) continue;
    const auto goods = ShownGoods(category->category_id);
    const auto found = std::ranges::find_if(goods, [](const StoreData::Goods& each) {
      // Goods with a lock are passed over even if the event applies to them, so the result is the
      // first unlocked match in menu order.
      return LockOf(*each).empty() && CheckShopEventType(*each) != SpecialEventBuffType::NONE;
    });
    if (found != goods.end()) return *found;
  }
  return {};
}

void UI_StoreNormalSelectMenuScrollViewItem::Describe(Kind<UI_StoreNormalSelectMenuScrollViewItem>& kind) {
  using Self = UI_StoreNormalSelectMenuScrollViewItem;
  kind.Widget("Select", &Self::select);
  kind.Widget("Select/Label", &Self::selectedName);
  kind.Widget("UnSelect", &Self::unselect);
  kind.Widget("UnSelect/Label", &Self::name);
  kind.Widget("SpriteBtn", &Self::ground);
  kind.Widget("SpriteIcon", &Self::icon);
  kind.Widget("SpriteNotice", &Self::notice);
  kind.Operation("CreateEventOnClick", &Self::CreateEventOnClick);
}

void UI_StoreNormalSelectMenuScrollViewItem::SetScrollItem(const TableDataShopCategory* const& row) {
  category = row->category_id;
  Object().name = fmt::format("Category_{}", category);
  const std::string text = Text(row->category_name);
  selectedName->SetText(text);
  name->SetText(text);
  CommonMethod::SetSprite(ground, row->btn_image);
  CommonMethod::SetSprite(icon, row->btn_icon);
  // Read only when the row is filled. After another category is selected, the rows have to be
  // filled again to show it.
  const bool isSelected = category == UI_StoreManager::instance->selected_category;
  select->SetActive(isSelected);
  unselect->SetActive(!isSelected);
  notice->SetActive(StoreData::IsTicketItems(category));
}

void UI_StoreNormalSelectMenuScrollViewItem::CreateEventOnClick() {
  UI_StoreManager::instance->EventClickedStoreItemButton(category);
}

void UI_StoreNormalSelectMenuScrollView::OnEnable() {
  SetListInfo(ListedCategories());
  StartRoutine(RevealChosen());
}

// Waits a frame, because the window chooses its category while it opens.
Routine UI_StoreNormalSelectMenuScrollView::RevealChosen() {
  co_await NextFrame();
  Reveal(UI_StoreManager::instance->selected_category);
}

int UI_StoreNormalSelectMenuScrollView::FindShopCategoryIndex(int category) const {
  const auto found = std::ranges::find(allInfos, category, [](const auto* row) { return row->category_id; });
  return found == allInfos.end() ? -1 : static_cast<int>(found - allInfos.begin());
}

// Turns the index into a fraction of the scroll range: in a list of five categories, index 2 gives
// 2 / 4 = 0.5. A list with a single row is left alone, since the divisor would be zero, and so is
// a category that isn't listed.
void UI_StoreNormalSelectMenuScrollView::Reveal(int category) {
  const int index = FindShopCategoryIndex(category);
  if (scrollView && index >= 0 && allInfos.size() > 1)
    scrollView->SetFraction({0, static_cast<float>(index) / (allInfos.size() - 1)});
}

void UI_StorePanelSelectMenu::Describe(Kind<UI_StorePanelSelectMenu>& kind) {
  using Self = UI_StorePanelSelectMenu;
  kind.Widget("NomalStore", &Self::normalStore);
  kind.Widget("MissionStore", &Self::missionStore);
  kind.Widget("NomalStore/Scroll View", &Self::categories);
  kind.Widget("MissionStore/Scroll View", &Self::packages);
  kind.Widget("MissionPackageButton", &Self::button);
  kind.Widget("MissionPackageButton/Label", &Self::label);
  kind.Widget("MissionPackageButton/SpriteLock", &Self::lock);
  kind.Widget("MissionPackageButton/Dot", &Self::dot);
  kind.Member("ofGoods", &Self::ofGoods);
  kind.Operation("OnClickChangeStore", &Self::OnClickChangeStore);
}

void UI_StorePanelSelectMenu::Show(bool showsGoods) {
  normalStore->SetActive(showsGoods);
  missionStore->SetActive(!showsGoods);
  // The category list gets its rows in its own OnEnable, so it only needs a reset here, while the
  // packages are handed over at each call.
  showsGoods ? categories->ResetList() : packages->SetListInfo(ShownMissionPackages());
  if (!showsGoods) std::ranges::for_each(ofGoods, [](const auto& part) { part->SetActive(false); });
  const std::string_view toPasses = IsKwEdition() ? "IDS_Store_menu_01KW" : "IDS_Store_menu_01";
  // The label sits on the button that switches the menu, so it depends on which list is showing
  // now.
  label->SetText(Text(showsGoods ? toPasses : "IDS_Store_menu_02"));
  // The dot points to mission rewards behind the button, so it is left out once the packages are
  // showing.
  dot->SetActive(showsGoods && !ThisAccount().Of<MissionRewards>().goodsOf.empty());
  // Without any goods in the mission package category, the button is refused with a message and
  // shows its lock.
  const bool exists = !StoreData::GoodsOf(StoreData::MISSION_PACKAGE_CATEGORY_INDEX).empty();
  button->Allow(exists, "IDS_System_NotOpenYet");
  lock->SetActive(!exists);
}

// When the command's number is 1, the click only brings up a notice and the menu stays as it is.
// Any other result lets the manager switch the store.
void UI_StorePanelSelectMenu::OnClickChangeStore() {
  if (CommandNumber(closedTestCommand) != 1)
    return UI_StoreManager::instance->EventClickedChangeStoreButton();
  ShowAlert(Text("IDS_CBT_Message_Desc_01"));
}
