/*
 * Runs the shop's window: how it opens, which category or mission package it shows, and which
 * currencies stand at its top. GoShop and GoShopEvent wait for the shop's data and then call
 * OpenStore, which makes the window and calls Show. Clicks in the window change the stored choice
 * and call Refresh, which passes it on to the menu, the lists and the missions. Requests for a
 * category or for goods can also wait in CommonMethod::showshopcategory and showshopitem, so these
 * have to be reset once they are used or the opening fails.
 */
#include "features/shop/ui_store_manager.h"

#include "core/events/notices.h"
#include "core/settings/edition.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "features/limited_offers/ui_popup_store.h"
#include "features/mission_pass/ui_store_mission.h"
#include "features/shop/category_menu.h"
#include "features/shop/go_shop.h"
#include "features/shop/goods_lists.h"
#include "features/shop/product_notice.h"
#include "features/shop/purchases.h"
#include "features/shop/shop_event.h"
#include "features/shop/shop_event_banner.h"
#include "features/shop/shown_goods.h"
#include "features/shop/ui_popup_buy_item.h"
#include "features/shop/ui_store_package_notice.h"
#include "features/shop/ui_store_panel_select_goods.h"
#include "gear/items/quest_gate.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "player/stats/number_texts.h"
#include "stage/events/stage_teacher.h"
#include "stage/top_menu/ui_top_menu_position.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/tutorial_kinds.h"
#include "tables/rows/shop_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "ui/hub/scene_change.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/alerts.h"
#include "ui/popups/item_popups.h"
#include "ui/popups/stage_popups.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/top_bar.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_StoreManager);

namespace {

constexpr std::int32_t firstCategoryCommand = 45;
constexpr int usualCategory = 50;

const PageOf<UI_StoreManager> shopPage(Page::Shop,
                                       {.path = "Prefabs/OutGame/Store/StoreUI/StoreManager_KW",
                                        .disablesChat = true},
                                       [] { UI_StoreManager::Open(); });

// Calls `open` when the shop's data has arrived, unless the player has changed the scene.
void OpenOnceRead(std::function<void()> open) {
  ReadShop([open = std::move(open), scene = CommonMethod::sceneName] {
    if (CommonMethod::sceneName == scene) open();
  });
}

// Closes all windows at once, so that what opens until the shop is read stays open.
void GoOnceRead(std::function<void()> open) {
  // A request made while the shop is open is dropped here. UI_StoreManager::Open handles that case
  // itself by switching the window that is there.
  if (IsOpen(Page::Shop)) return;
  if (!IsLessonRunning()) AllClose(); // closing all windows would end the lesson
  OpenOnceRead(std::move(open));
}

const TableDataShopCategory* RowOf(int category) {
  const auto& categories = TableManager::instance->tableDataShopCategory;
  // Reads by index until the table returns null. A category without a row gives null, which the
  // callers have to check.
  for (int place = 0; const auto* row = categories.GetDataByIndex(place); ++place) {
    if (row->category_id == category) return row;
  }
  return nullptr;
}

bool IsOn(const TableDataShopCategory& category) {
  return category.on_off == 1 || category.on_off == 3;
}

void ForgetAskedGoods() {
  // -1 and 0 are the values for which ChooseCategory and Show assume that nothing was asked for.
  CommonMethod::showshopcategory = -1;
  CommonMethod::showshopitem = 0;
}

const DefineHook buying(IsPurchasePending, [] {
  // Without a window no purchase counts as pending.
  return UI_StoreManager::instance && !UI_StoreManager::instance->enable_buying;
});

} // namespace

void CommonMethod::GoShop(bool missionStore, int category) {
  GoOnceRead([=] { UI_StoreManager::OpenStore(missionStore, category); });
}

void CommonMethod::GoMissionStore() {
  GoShop(true);
}

void CommonMethod::GoShopEvent() {
  if (LockedByQuest(TeachingQuest::Combining)) return;
  GoOnceRead([] {
    // Looks for the goods only now, when the shop's data has arrived. An event without goods still
    // opens the shop, but explains itself in a tooltip.
    const auto goods = FirstGoodsOfEvent();
    if (const auto* event = RunningShopEvent(); event && !goods) ShowTooltipText(event->buffDesc);
    UI_StoreManager::OpenStore(false, goods ? goods->category : -1);
    // Has to follow OpenStore, which creates the lists that scroll. OpenStore may also have made
    // no window, hence the check.
    if (goods && UI_StoreManager::instance) UI_StoreManager::instance->Reveal(goods->id);
  });
}

void CommonMethod::GoPopupShop(int index) {
  OpenOnceRead([index] { UI_PopupStore::Open(index); });
}

void UI_StoreManager::Describe(Kind<UI_StoreManager>& kind) {
  using Self = UI_StoreManager;
  kind.Widget("UI_StoreRenewal_KW", &Self::storeUI);
  kind.Widget("UI_StoreRenewal_KW/Panel_TopMenu", &Self::topMenu);
  kind.Widget("UI_StoreRenewal_KW/Panel_TopMenu", &Self::wealthGroups);
  kind.Widget("UI_StoreRenewal_KW/Panel_TopMenu/InfoGroup/Group_Mileage/LabelValue", &Self::wealthLabel);
  kind.Widget("UI_StoreRenewal_KW/Panel_TopMenu/InfoGroup/Group_Mileage/SpriteIcon", &Self::wealthIcon);
  kind.Widget("UI_StoreRenewal_KW/PanelSelectMenu", &Self::selectMenu);
  kind.Widget("UI_StoreRenewal_KW/PanelSelectMenu/NomalStore/Scroll View", &Self::categories);
  kind.Widget("UI_StoreRenewal_KW/PanelStoreItemsInfo/Group_ShopEvent", &Self::shopEvent);
  kind.Widget("UI_StoreRenewal_KW/PanelStoreItemsInfo/ScrollView/ScrollViewType2", &Self::townGoods);
  kind.Widget("UI_StoreRenewal_KW/PanelStoreItemsInfo/ScrollView/ScrollViewType3", &Self::popularGoods);
  kind.Widget("UI_StoreRenewal_KW/PanelMissionStore", &Self::missions);
  kind.Widget("UI_StoreRenewal_KW/Popup_BuyItem", &Self::popupBuyItem);
  kind.Widget("UI_StoreRenewal_KW/PanelSelectGoods", &Self::selectGoods);
  kind.Widget("UI_StoreRenewal_KW/PackageNotice", &Self::packageNotice);
  kind.Operation("BackButton", &Self::BackButton);
  kind.Operation("EnableBuy", &Self::EnableBuy);
}

void UI_StoreManager::OnCreate() {
  instance = *this;
  // A change of the purse redraws only the currencies. A change of the shop redraws everything,
  // including the purchase popup.
  OnChange(*this, Change::Purse, [this] { TopInfoSetting(); });
  OnChange(*this, Change::Shop, [this] {
    Refresh();
    popupBuyItem->Refresh();
  });
}

bool UI_StoreManager::Open(bool gotoMissionStore) {
  if (LockedByQuest(TeachingQuest::Combining)) return false;
  const bool isThere = IsOpen(Page::Shop) && instance;
  const bool isTownspersons = isThere && IsKwEdition() && isNPCShopCategoryNum(instance->selected_category);
  if (isThere && !isTownspersons) {
    // With -1, ChooseCategory takes showshopcategory: what a caller has asked for, or else the
    // category with which the window was last shown.
    instance->Show(gotoMissionStore, -1); // the shop is open already, so only switch its category
    return true;
  }
  if (isTownspersons) { // an NPC's shop has no menu, so open the shop again
    const int asked = CommonMethod::showshopcategory;
    // Has to come before GoShop, which does nothing while the shop is open.
    instance->BackButton();
    CommonMethod::showshopcategory = asked; // BackButton has reset it
  }
  CommonMethod::GoShop(gotoMissionStore);
  return true;
}

void UI_StoreManager::OpenStore(bool gotoMissionStore, int shopCategory) {
  const auto window = shopPage.Make();
  if (!window && !IsOpen(Page::Shop)) ForgetAskedGoods(); // otherwise the shop would show them next time
  if (!window) return;
  window->Show(gotoMissionStore, shopCategory);
}

void UI_StoreManager::Show(bool gotoMissionStore, int shopCategory) {
  CommonMethod::CreateEventCloseNotice();
  CommonMethod::CreateEventClosePopupAreaName();
  // During a lesson the goods are shown even if the missions were asked for.
  clicked_store_status =
      gotoMissionStore && !IsLessonRunning() ? StoreStatus::MissionStore : StoreStatus::NormalStore;
  storeUI->SetActive(true);
  shopEvent->Object().SetActive(false);
  CloseQuestions();
  // Has to come before Refresh, which draws whatever selected_category and selectedMissionPackage
  // hold.
  ChooseCategory(shopCategory);
  if (const auto packages = ShownMissionPackages(); !packages.empty())
    selectedMissionPackage = packages.front()->mission_package_id;
  ResetFerlBalance();
  Refresh();
  // Taking the request also clears it, so that the next showing doesn't scroll there again.
  // Refresh has to run first, because it gives the lists their category.
  if (const std::int32_t item = std::exchange(CommonMethod::showshopitem, 0); item != 0) Reveal(item);
  backEntry.Open(UI_STATE::STORE, {this, &UI_StoreManager::CloseEvent});
}

// Chooses the category to show. In the edition KW, goods that NPCs sell aren't in the menu. The menu is then
// hidden, and their list uses its space.
void UI_StoreManager::ChooseCategory(int asked) {
  // The first source with a value wins: the argument, showshopcategory, the command number, and
  // then usualCategory. If the first two are -1 and there is no command number, the result is 50.
  int category = asked;
  if (category == -1) category = CommonMethod::showshopcategory;
  if (category == -1) category = CommandNumber(firstCategoryCommand).value_or(usualCategory);
  const bool isTownsperson = IsKwEdition() && isNPCShopCategoryNum(asked);
  selectMenu->Object().SetActive(!isTownsperson);
  // Nothing here restores the narrower region, so leaving an NPC's shop takes a new window. Open
  // sees to that by closing the old one first.
  if (isTownsperson) townGoods->SetRegion({-105, 0}, {1250, townGoods->Size().y});
  CommonMethod::showshopcategory = category;
  const auto* row = RowOf(category);
  // A category that is unknown or switched off leaves the selection as it was, which is 1 in a new
  // window.
  if (row && IsOn(*row)) selected_category = category;
}

void UI_StoreManager::Reveal(std::int32_t id) {
  for (const auto& list : storeUI->GetAllBelow<UI_StoreGoodsList>()) list->StartRoutine(list->Reveal(id));
}

void UI_StoreManager::CloseEvent() {
  // The lines after this one use no members, and it should stay so, because the object is on its
  // way out.
  Object().Destroy();
  if (UI_MainCategory::instance) UI_MainCategory::instance->Exit_MainCategory(true);
  // Otherwise the next opening without a category would return to this one instead of the usual
  // one.
  CommonMethod::showshopcategory = -1;
  CommonMethod::CreateEventClosePopupSimpleItem();
}

void UI_StoreManager::Refresh() {
  // std::exchange stores the new version and returns the old one, so questions close once per
  // change of the data. With askedVersion 3 and version 4 it returns 3, stores 4 and closes them;
  // the next Refresh compares 4 with 4 and leaves new questions open.
  if (std::exchange(askedVersion, StoreData::version) != StoreData::version) CloseQuestions();
  const bool showsGoods = clicked_store_status == StoreStatus::NormalStore;
  const auto* category = RowOf(selected_category);
  // Layout 0 means that no goods are shown, either because the missions are or because the
  // category has no row. The event's banner is then hidden too.
  const int layout = showsGoods && category ? category->display_type : 0;
  selectMenu->Show(showsGoods);
  for (const auto& list : storeUI->GetAllBelow<UI_StoreGoodsList>(true))
    list->Show(selected_category, layout);
  popularGoods->Show(layout == popularLayout);
  // Package 0 is none, so the missions have nothing to show while the goods are on display.
  missions->Show(showsGoods ? 0 : selectedMissionPackage);
  // Popular goods show no prices, so the banner of an event isn't needed.
  layout != 0 && layout != popularLayout ? shopEvent->Show() : shopEvent->Object().SetActive(false);
  TopInfoSetting();
}

void UI_StoreManager::EventClickedStoreItemButton(int category) {
  selected_category = category;
  Refresh();
  ResetFerlBalance();
}

void UI_StoreManager::EventClickedMissionStoreItemButton(int package) {
  selectedMissionPackage = package;
  Refresh();
  CommonMethod::CreateEventClosePopupSimpleItem();
}

void UI_StoreManager::EventClickedChangeStoreButton() {
  // Noted before the switch, because only a change to the missions needs fresh data.
  const bool showedGoods = clicked_store_status == StoreStatus::NormalStore;
  clicked_store_status = showedGoods ? StoreStatus::MissionStore : StoreStatus::NormalStore;
  Refresh();
  if (showedGoods) ReadShop(); // missions may have been completed since the shop was opened
  CommonMethod::CreateEventClosePopupSimpleItem();
}

void UI_StoreManager::TopInfoSetting() {
  // Also runs when the purse changes, so it has to cope with a missing account or an unknown
  // category. The old texts then stay.
  if (const auto* row = RowOf(selected_category); row && UserInfo::instance().HasAccount()) ShowWealth(*row);
}

// Shows the currencies of the category's prices next to those that every window shows.
void UI_StoreManager::ShowWealth(const TableDataShopCategory& category) {
  const WealthType first{category.wealth_id};
  // Ferl is held in the linked wallet, so its amount comes from myFerlBalance and not from
  // UserInfo. A balance of -1 shows the text for an unknown value, while 0 is a real balance and
  // is shown as a number.
  const bool isInWallet = first == WealthType::Ferl;
  if (isInWallet && myFerlBalance < 0) {
    wealthLabel->SetText(Text("IDS_Unknow_Msg"));
  } else {
    wealthLabel->SetText(isInWallet ? CommonMethod::GetCommaText(myFerlBalance)
                                    : CommonMethod::GetCommaText(UserInfo::instance().GetGoods(first)));
  }
  if (category.wealth_id >= 1)
    CommonMethod::SetSprite(wealthIcon, GameItem::GetIconSpritePath(ProductType::Goods, category.wealth_id));
  // A category without a second currency shows cash in this place. The call below gets the raw ids
  // instead, so it can still tell that there is none.
  topMenu->SetWealth(2, category.wealth_id2 >= 1 ? WealthType{category.wealth_id2} : WealthType::Cash);
  wealthGroups->SetStoreTopMenu(category.wealth_id, category.redruby_display_onoff, category.wealth_id2);
}

void UI_StoreManager::ScrollVeiwState(bool isFree) {
  for (const auto& list : storeUI->GetAllBelow<ScrollView>(true)) {
    // The lists are reset before they are locked, so a lesson doesn't start from wherever the
    // player had scrolled.
    if (!isFree) list->Reset();
    list->SetEnabled(isFree);
  }
  // With scrolling disabled the player can't reach the category himself, so the menu moves to the
  // one for the lesson.
  if (const auto lesson = isFree ? nullptr : StageTeacher::Running())
    categories->Reveal(lesson->IsQuestTutorialState(QuestTutorial::Gacha) ? StoreData::GACHA_CATEGORY
                                                                          : StoreData::POSTION_CATEGORY);
}

bool UI_StoreManager::isNPCShopCategoryNum(int category) {
  // A category without a row counts as one that no NPC sells.
  const auto* row = RowOf(category);
  return row && row->npc_job != 0;
}
