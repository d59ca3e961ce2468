/*
 * Runs the crafting window from opening to closing: it builds the recipe menu, keeps one place
 * selected and redraws after touches, bag changes and server answers. OpenAt makes the window, and
 * Open sets up the listeners, builds the menu and makes the first selection. Later selections also
 * go through Select, which refills the lists that changed and then calls ShowMarks and SelectItem.
 * Those two read `selected`, `recipe` and the filled rows, so these must be up to date first.
 */
#include "features/crafting/ui_normal_make_item.h"

#include "core/events/common_event.h"
#include "core/events/on_event.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "engine/widgets/scroll_view.h"
#include "features/crafting/make_item_results.h"
#include "features/crafting/material_popup.h"
#include "features/crafting/product_popup.h"
#include "gear/bag/ui_popup_select_inven_item.h"
#include "gear/hero/lost_items.h"
#include "gear/items/ui_item_object_slot.h"
#include "net/ask_to_show.h"
#include "player/changes.h"
#include "player/items/craftable_recipes.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/crafting_tables.h"
#include "tables/system_values.h"
#include "ui/hub/helper_type.h"
#include "ui/hub/notice_manager.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/sequences/reveal.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"
#include "ui/widgets/top_bar.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_NormalMakeItem);

using enum NORMAL_MAKEITEM_LIST_TYPE;

namespace {

constexpr std::int32_t showRateCommand = 44;

// The page opens normal crafting, as OpenAt gets 0. A smith's own recipes need a call of OpenAt
// with his id.
const PageOf<UI_NormalMakeItem> smithyPage(Page::Smithy,
                                           {.path = "Prefabs/OutGame/NormalMakeItem/UI_MakeItem",
                                            .disablesChat = true,
                                            .hidesNpcCard = true},
                                           [] { UI_NormalMakeItem::OpenAt(0); });

// The key is Main_tap of the tab's first recipe. If that row names no main tab, it has 0 there and
// gets the default icon.
std::string_view TabIcon(std::int32_t mainTab) {
  switch (mainTab) {
    case 100000: // weapons
      return "window/Icon_Craft_Weapon";
    case 200000: // armour
      return "window/Icon_Craft_Armor";
    case 300000: // jewellery
      return "window/Icon_Craft_Accessory";
    case 600000: // supplies
      return "UI/prefab/ATL_Common1/Icon_Category_Expend";
    default:
      return "window/Icon_Craft_Other";
  }
}

} // namespace

// `slot` and `isUsed` aren't listed: ShowItemIcon makes the first when it is needed, and the
// second is the player's choice, which Select resets.
void UI_NormalMakeItem::Rune::Describe(RecordMembers<Rune>& members) {
  members.Member("group", &Rune::group);
  members.Member("itemPlace", &Rune::itemPlace);
  members.Member("check", &Rune::check);
  members.Member("label", &Rune::label);
}

void UI_NormalMakeItem::RecipeList::Describe(RecordMembers<RecipeList>& members) {
  members.Member("pattern", &RecipeList::pattern);
  members.Member("view", &RecipeList::view);
  members.Member("grid", &RecipeList::grid);
}

void UI_NormalMakeItem::Describe(Kind<UI_NormalMakeItem>& kind) {
  using Self = UI_NormalMakeItem;
  kind.Widget("Panel_TopMenu", &Self::topBar);
  // The order of the entries in the layout counts. Lists follow NORMAL_MAKEITEM_LIST_TYPE,
  // materials the recipe's material indices, and runes the order of RunesOf.
  kind.Member("list", &Self::lists);
  kind.Member("materials", &Self::materials);
  kind.Member("rune", &Self::runes);
  kind.Widget("Detail/Item", &Self::productPlace);
  kind.Widget("Detail/Name", &Self::productName);
  kind.Widget("Detail/Amount", &Self::productAmount);
  kind.Widget("Detail/Held", &Self::productHeld);
  kind.Widget("Detail/LimitTag", &Self::limitTag);
  kind.Widget("Detail/LimitNote", &Self::limitNote);
  kind.Widget("Detail/Limit", &Self::limitLabel);
  kind.Widget("Detail/Rate", &Self::rateLabel);
  kind.Widget("Detail/RateTitle", &Self::rateTitle);
  kind.Widget("Detail/Cost/Title", &Self::costTitle);
  kind.Widget("Detail/Cost/Price", &Self::cost);
  kind.Widget("Detail/SecondCost", &Self::secondCostGroup);
  kind.Widget("Detail/SecondCost/Title", &Self::secondCostTitle);
  kind.Widget("Detail/SecondCost/Price", &Self::secondCost);
  kind.Widget("Detail/Count", &Self::countLabel);
  kind.Widget("Detail/Btn_Make", &Self::makeButton);
  kind.Widget("Detail/Btn_Make/Label", &Self::makeLabel);
  kind.Widget("Making", &Self::making);
  kind.Widget("Making/Gauge", &Self::gauge);
  kind.Widget("ResultPopup", &Self::results);
  kind.Widget("ItemPopup", &Self::itemPopup);
  kind.Widget("SubItemPopup", &Self::subItemPopup);
  kind.Widget("Popup_SelectInvenItem", &Self::popupSelectInvenItem);
  kind.Operation("BackButton", &Self::BackButton);
  kind.Operation("ItemCountUpButton", &Self::ItemCountUpButton);
  kind.Operation("ItemCountDownButton", &Self::ItemCountDownButton);
  kind.Operation("RuneButtonClick", &Self::RuneButtonClick);
  kind.Operation("MakeButtonClick", &Self::ItemMake);
}

void UI_NormalMakeItem::OpenAt(std::int32_t smith) {
  if (RefusedOffline("IDS_PrivateLobby_NoCrafting")) return;
  const auto window = smithyPage.Make();
  if (!window) return;
  window->Open(smith);
}

// Both buttons are real choices here: yes asks for lost items, and no goes on to crafting. `smith`
// is captured by value because the answer can come after this function has returned.
void UI_NormalMakeItem::AskWhatFor(std::int32_t smith) {
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn({.title = Text("IDS_NPC_Moru_Menu_Title"),
                                                  .text = Text("IDS_NPC_Moru_Menu_Text"),
                                                  .yes = Text("IDS_NPC_Moru_Menu_Button2"),
                                                  .no = Text("IDS_NPC_Moru_Menu_Button1"),
                                                  .onYes = AskForLostItems,
                                                  .onNo = [smith] { OpenAt(smith); },
                                                  .backKey = BackKey::Closes});
}

void UI_NormalMakeItem::Open(std::int32_t smith) {
  MakeType = smith == 0 ? MakeItemType::Normal : MakeItemType::Special;
  const bool isNormal = MakeType == MakeItemType::Normal;
  topBar->SetTitle(isNormal ? "IDS_System_Menu_NormalMakeItem" : "IDS_Special_Make");
  topBar->help = isNormal ? HelperType::GENERAL_ITEMMAKE : HelperType::SPECIAL_ITEMMAKE;
  // Without a value for this command, the layout's own visibility stays. With one, 1 shows the
  // rate and other numbers hide it.
  if (const auto shows = CommandNumber(showRateCommand)) {
    SetShown(rateTitle, *shows == 1);
    SetShown(rateLabel, *shows == 1);
  }
  // WhyNotMake reads what the last SelectItem stored, so the button's reason follows each redraw.
  makeButton->AllowUnless([this] { return WhyNotMake(); });
  // A changed bag can change both the dots and the amounts held, so both are redrawn.
  OnChange(*this, Change::Bag, [this] {
    ShowMarks();
    SelectItem();
  });
  EventSetting();
  lstMakeItem = RecipeMenu(smith);
  // The wanted recipe is taken even if it is disabled, provided that this menu contains it.
  // Otherwise the search for an enabled one starts at the first place of the first main tab.
  Select(lstMakeItem.Find(wantedRecipe).value_or(lstMakeItem.FirstShown({})));
  backEntry.Open(UI_STATE::MAKE_NORMAL_ITEM, {this, &UI_NormalMakeItem::CloseMakeItem});
  // Sent after EventSetting, so the handler that stores the limits is already registered when the
  // answer comes.
  AskToShow(*this, Request_MakeItemLimitInfo(WorldMap_CM_Protocol::CM_MAKE_ITEM_LIMIT_INFO));
}

void UI_NormalMakeItem::EventSetting() {
  using enum CommonEvent;
  Listen(NormalMakeItemSuccess,
         [this](EventParam& event) { ItemMakeSuccess(event.param.As<Receive_MakeItem>()); });
  Listen(NormalMakeItemMakeQuantity, [this](EventParam& event) {
    // Replaces the old list as a whole. The count is clamped again in SelectItem, because the new
    // numbers can leave fewer uses.
    makeItemQuantityList = event.param.As<Receive_MakeItemLimitInfo>().listInfo;
    ShowMarks();
    SelectItem();
  });
  Listen(NormalMakeItemMaterialSelected, [this](EventParam&) { SelectItem(); });
  Listen(NormalMakeItemPacketError, [this](EventParam&) { Lock(2.2f); });
}

void UI_NormalMakeItem::Listen(CommonEvent event, EventManager::EventFunc handler) {
  OnEvent(*this, eEventMainKey::EMK_NORMAL_MAKE_ITEM, event, std::move(handler));
}

void UI_NormalMakeItem::CloseMakeItem() {
  // Comes before the refresh, so that the dot is worked out with these recipes already seen.
  // Destroy is last because it ends the window.
  MarkRecipesSeen();
  RefreshRedDot(NoticeType::NORMALMAKE);
  Object().Destroy();
}

// Each touch starts again at one piece. A main tab or sub tab leads to its first enabled recipe,
// while a recipe is selected directly, since disabled ones have hidden rows.
void UI_NormalMakeItem::ListItemClick(NORMAL_MAKEITEM_LIST_TYPE type, std::size_t num) {
  itemCount = 1;
  if (type == TOP) return Select(lstMakeItem.FirstShown({.top = num}));
  if (type == SUB) return Select(lstMakeItem.FirstShown({.top = selected.top, .sub = num}));
  Select({.top = selected.top, .sub = selected.sub, .item = num});
}

void UI_NormalMakeItem::ListItemItemInfoClick(std::size_t num) {
  if (const auto* listed = lstMakeItem.RecipeAt({.top = selected.top, .sub = selected.sub, .item = num}))
    itemPopup->OpenItemPopup(ProductType{listed->Product_itemType}, listed->Item_Idx);
}

bool UI_NormalMakeItem::SelectRecipe(std::int32_t id) {
  const auto place = lstMakeItem.Find(id);
  if (!place) return false;
  recipe = nullptr; // so that all lists scroll to the recipe
  Select(*place);
  return true;
}

// Selects a recipe. Rebuilds only the lists whose content changes.
void UI_NormalMakeItem::Select(RecipePlace wanted) {
  const RecipePlace before = std::exchange(selected, wanted);
  const auto* recipeBefore = std::exchange(recipe, lstMakeItem.RecipeAt(wanted));
  // Rune choices survive a new selection of the same recipe but not a change, since another recipe
  // can take other runes.
  if (recipe != recipeBefore) {
    for (Rune& rune : runes) rune.isUsed = false;
  }
  // Must come before SelectItem, which counts the picked pieces as held material.
  UI_PopupSelectInvenItem::ClearSavedSelecedItems();
  // From place (0, 1, 2) to (0, 1, 4) no list is refilled, to (0, 2, 0) only the recipes, and to
  // (1, 0, 0) the sub tabs and recipes. If there was no recipe before, all three are.
  const bool isFirst = !recipeBefore, isOtherTop = isFirst || before.top != wanted.top;
  if (isFirst) ShowTopMenu();
  if (isOtherTop) ShowSubMenu();
  if (isOtherTop || before.sub != wanted.sub) ShowItemMenu();
  ShowMarks();
  SelectItem();
}

// Fills the list, and scrolls to the selected row.
void UI_NormalMakeItem::ShowList(NORMAL_MAKEITEM_LIST_TYPE type, const auto& entries, std::size_t chosen,
                                 auto fill) {
  RecipeList& list = lists[static_cast<std::size_t>(type)];
  std::size_t num = 0;
  list.rows.Fill(entries, list.pattern, *list.grid, [&](UI_NormalMakeItemListItem& row, const auto& entry) {
    row.SetlistItem(type, num++);
    fill(row, entry);
  });
  // `last` is at least 1, which avoids a division by zero. Index 2 of 5 entries scrolls to 2 / 4 =
  // 0.5, and the only entry of a list to 0 / 1 = 0.
  const std::size_t last = std::max<std::size_t>(entries.size(), 2) - 1;
  list.view->SetFraction(Vec2(static_cast<float>(chosen) / static_cast<float>(last)));
}

void UI_NormalMakeItem::ShowTopMenu() {
  ShowList(TOP, lstMakeItem.Tabs(), selected.top, [](auto& row, const MakeItemMainTab& tab) {
    row.ShowTab(tab.TabName, TabIcon(tab.lst.front().lst.front()->Main_tap));
  });
}

// A disabled sub tab gets a hidden row instead of being left out. That way row numbers stay equal
// to indices in the menu, on which ListItemClick and ShowMarks depend.
void UI_NormalMakeItem::ShowSubMenu() {
  if (selected.top >= lstMakeItem.Tabs().size()) return;
  ShowList(SUB, lstMakeItem.Tabs()[selected.top].lst, selected.sub, [](auto& row, const MakeItemSubTab& tab) {
    row.ShowTab(tab.TabName);
    row.Object().SetActive(tab.lst.front()->OnOff != 0);
  });
}

void UI_NormalMakeItem::ShowItemMenu() {
  const MakeItemSubTab* tab = lstMakeItem.SubTab(selected);
  if (!tab) return;
  ShowList(ITEM, tab->lst, selected.item, [](auto& row, const TableDataNormal_MakeItem* listed) {
    row.ShowRecipe(*listed);
    row.Object().SetActive(listed->OnOff != 0);
  });
}

// Reaches the rows by menu index, so the lists must already be filled for `selected`. An empty
// menu has no sub tab there, and the early return keeps `tabs[selected.top]` from being read.
void UI_NormalMakeItem::ShowMarks() {
  const MakeItemSubTab* shown = lstMakeItem.SubTab(selected);
  if (!shown) return;
  // Made anew at each call so that the dots follow the current state, and shared by the three
  // loops.
  const RecipeDots dots;
  const auto& tabs = lstMakeItem.Tabs();
  for (std::size_t i = 0; i < tabs.size(); ++i)
    lists[0].rows[i].ShowMarks(i == selected.top, dots.On(tabs[i]));
  const auto& subTabs = tabs[selected.top].lst;
  for (std::size_t i = 0; i < subTabs.size(); ++i)
    lists[1].rows[i].ShowMarks(i == selected.sub, dots.On(subTabs[i]));
  for (std::size_t i = 0; i < shown->lst.size(); ++i)
    lists[2].rows[i].ShowMarks(i == selected.item, dots.On(*shown->lst[i]));
}
