/*
 * Runs the market window. Opening it registers the event handlers, prepares the list and the tree,
 * and shows the page of offers by category. A change of page starts in PageSetting, which drops
 * the list on display; then a query is sent or, on the two buy pages, the last result may be put
 * back. Server answers arrive as events: the four kinds of list answers share one handler, while
 * the others reload a list or pass data to a popup or to the token page. Which parts are visible
 * follows from `page` and `shown`, through conditions that are registered once.
 */
#include "gear/market/ui_market.h"

#include "core/events/common_event.h"
#include "core/events/on_event.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/scene/assets.h"
#include "engine/widgets/choice_list.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/bag/ui_inven_tap.h"
#include "gear/market/market_inven.h"
#include "gear/market/market_item_popup.h"
#include "gear/market/market_pager.h"
#include "gear/market/market_proceeds.h"
#include "gear/market/market_search_boxes.h"
#include "gear/market/market_tree.h"
#include "gear/market/token_balance.h"
#include "gear/market/ui_market_kestrix_trading_page.h"
#include "gear/market/ui_market_list_item.h"
#include "net/ask_to_show.h"
#include "player/account/wallet_board.h"
#include "player/changes.h"
#include "player/items/game_item.h"
#include "protocol/shop/token_wallet.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/rows/shop_tables.h"
#include "tables/system_values.h"
#include "ui/hub/page.h"
#include "ui/popups/alerts.h"
#include "ui/popups/questions.h"
#include "ui/widgets/panel_switch.h"
#include "ui/widgets/price.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_Market);

using enum UI_Market::PAGE_TYPE;

namespace {

// The tab that TabOf returns for KESTRIX_TRADING: 4 - 1 = 3. It must change together with
// PAGE_TYPE.
constexpr int tokenTab = 3;

const PageOf<UI_Market> marketPage(Page::Market,
                                   {.path = "Prefabs/OutGame/Market/UI_MarketKW", .disablesChat = true},
                                   [] { UI_Market::Open(); });

// Returns the main tab that contains the page.
int TabOf(UI_Market::PAGE_TYPE page) {
  // CATEGORY and SEARCH share the first tab, so the pages 0, 1, 2, 3, 4 give the tabs 0, 0, 1, 2,
  // 3. A page inserted into the enum shifts the tabs after it.
  return std::max(static_cast<int>(page) - 1, 0);
}

void ShowDone(std::string_view title, std::string_view text) {
  CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = Text(title), .text = Text(text)});
}

} // namespace

void UI_Market::Describe(Kind<UI_Market>& kind) {
  using Self = UI_Market;
  kind.Widget("Panel_Main/Tabs", &Self::topTabs);
  kind.Widget("Panel_Main", &Self::mainPopup);
  kind.Widget("Panel_Main/Body/Left/Buy/Tabs", &Self::leftTabs);
  kind.Widget("Panel_Main/Body/Left/Buy/Category", &Self::tree);
  kind.Widget("Panel_Main/Body/Left/Buy/Search", &Self::boxes);
  kind.Widget("Panel_Main/Body/Center/List", &Self::listObject);
  kind.Widget("Panel_Main/Body/Center/Pages", &Self::pager);
  kind.Widget("Panel_Main/Body/Center/LBItemSort", &Self::changeItemSort);
  kind.Widget("Panel_Main/Body/Center/SearchRow/Type", &Self::searchType);
  kind.Widget("Panel_Main/Body/Center/SearchRow/Input", &Self::textInput);
  kind.Widget("Panel_Main/Body/Left/Sell/Title", &Self::sellInfoBoxTitle);
  kind.Member("SellInfoBox", &Self::SellInfoBox);
  kind.Member("SellInfoBoxValue", &Self::SellInfoBoxValue);
  kind.Widget("Panel_Main/Tokens", &Self::tokenPage);
  kind.Widget("Panel_TopMenu/InfoGroup/Group_Ticket", &Self::ticketGroup);
  kind.Widget("Panel_TopMenu/InfoGroup/Group_Ticket/SpriteIcon", &Self::ticketIcon);
  kind.Widget("Panel_TopMenu/InfoGroup/Group_Ticket/LabelValue", &Self::ticketLabel);
  kind.Widget("InvenPopup", &Self::invenPopup);
  kind.Widget("ItemPopup", &Self::itemPopup);
  kind.Widget("Proceeds", &Self::proceeds);
  kind.Operation("BackButtonClick", &Self::BackButtonClick);
  kind.Operation("BuyTabClick", &Self::BuyTabClick);
  kind.Operation("SearchTabClick", &Self::SearchTabClick);
  kind.Operation("SellPage", &Self::SellPage);
  kind.Operation("ResultPage", &Self::ResultPage);
  kind.Operation("KestrixTradingClick", &Self::KestrixTradingClick);
  kind.Operation("RegisterButtonClick", &Self::RegisterButtonClick);
  kind.Operation("IDSearchClick", &Self::IDSearchClick);
  kind.Operation("ChangeItemSort", &Self::ChangeItemSort);
}

void UI_Market::Open(const TableDataTradeCategory* category) {
  const auto window = marketPage.Make();
  if (!window) return;
  window->MarketOpen(category);
}

// The order counts at the end: BuyPage asks the tree for its open category and refills the list,
// so the tree and the list view have to be ready before it.
void UI_Market::MarketOpen(const TableDataTradeCategory* openData) {
  instance = *this;
  EventSetting();
  SetShownParts();
  topTabs->InitTab("bg_tab_01_on", "bg_tab_01_off");
  // Without a GameOption instance, the tab of tokens is hidden as well.
  topTabs->SetShowTap(tokenTab, GameOption::instance && GameOption::instance->isShowP2EUI);
  leftTabs->InitTab("bg_tab_02_on", "bg_tab_02_off");
  listView.m_ItemList = listObject;
  listView.m_Item = LoadTemplate("Prefabs/OutGame/Market/UI_MarketLietItem");
  listView.m_ItemPadding = {0, 4};
  // The row callback below reads `shown` without a test. It relies on this count being 0 while no
  // list has arrived.
  listView.OnGetItemCount = [this] { return shown ? static_cast<int>(shown->records.size()) : 0; };
  listView.OnUpdateItem = [this](int index, SceneObject& row) {
    row.Get<UI_MarketListItem>()->SetlistItem(shown->records[static_cast<std::size_t>(index)]);
  };
  listView.Init();
  tree->Open(openData);
  boxes->SearchDatainit(*tree);
  BuyPage(CATEGORY);
  backEntry.Open(UI_STATE::MARKET, {this, &UI_Market::CloseEvent});
}

// Ties each part to a condition on `page` or `shown`, so PageSetting and the handlers only change
// those two fields and don't switch the parts one by one.
void UI_Market::SetShownParts() {
  const SceneObject& main = mainPopup->Object();
  const auto show = [&](std::string_view part, std::function<bool()> holds) {
    // The result of Find is used without a test, so each path below must exist in the prefab.
    mainPopup->ShowWhile(*main.Find(part), std::move(holds));
  };
  const auto sells = [this] { return page == SELL; };
  const auto searches = [this] { return IsSearchShown(); };
  show("Body", [this] { return page != KESTRIX_TRADING; });
  show("Tokens", [this] { return page == KESTRIX_TRADING; });
  show("Body/Left/Buy", [this] { return IsBuyPage(); });
  show("Body/Left/Buy/Category", [this] { return page == CATEGORY; });
  show("Body/Left/Buy/Search", [this] { return page == SEARCH; });
  // This also holds for KESTRIX_TRADING, but then the whole Body is hidden.
  show("Body/Left/Sell", [this] { return !IsBuyPage(); });
  // On the other pages, the search row has this place.
  show("Body/Center/LB_List", [this] { return !IsBuyPage(); });
  show("Body/Left/Sell/Box3", [this] { return page == RESULT; });
  show("Body/Left/Sell/btn_Register", sells);
  show("Body/Left/Sell/Notice", sells);
  show("Body/Center/SearchRow", [this] { return IsBuyPage(); });
  // Depends on the list on display and not on the page: the choice of order stays hidden until the
  // result of a search is there to be sorted.
  show("Body/Center/LBItemSort", searches);
  // An unset `shown` means that the answer is still awaited. Only a list that has arrived without
  // records counts as empty.
  show("Body/Center/Null", [this] { return shown && shown->records.empty(); });
}

void UI_Market::EventSetting() {
  using enum CommonEvent;
  // These answers all carry a MarketPage, so one handler can take them, whichever page asked.
  for (const CommonEvent list : {MarketCategorySearchSuccess, MarketCategorySearchByNickSuccess,
                                 MarketMySellItemSearchSuccess, MarketItemSoldListSuccess})
    Listen(list, [this](EventParam& answer) { Handle(answer.param.As<MarketPage>()); });
  Listen(MarketInvenListItemClick,
         [this](EventParam& touch) { itemPopup->Open(touch.param.As<SharedItem>()); });
  Listen(MarketItemRegisterSuccess, [this](EventParam&) { RegisterSuccess(); });
  Listen(MarketItemReRegisterSuccess, [this](EventParam&) { SellListChanged(); });
  Listen(MarketItemUnRegisterSuccess, [this](EventParam&) { SellListChanged(); });
  Listen(MarketSellListReset, [this](EventParam&) { SellListChanged(); });
  Listen(MarketItemBuySuccess, [this](EventParam&) { ItemBuySuccess(); });
  Listen(MarketitemSoldSuccess, [this](EventParam& answer) {
    SoldItemItemSuccess(answer.param.As<CSPACKET_AUCTION_SETTLEUP_RLT>());
  });
  Listen(MarketClose, [this](EventParam&) { backEntry.Close(); });
  Listen(MarketFTExchangeBaseInfoSuccess,
         [this](EventParam& answer) { ReceiveFTExchangeBaseInfoSuccess(answer); });
  Listen(MarketFTExchangeSuccess, [this](EventParam&) { ReceiveFTExchangeSuccess(); });
  OnChange(*this, Change::OtherPlayers, [this] { SearchAgain(); });
}

void UI_Market::Listen(CommonEvent event, EventManager::EventFunc handler) {
  OnEvent(*this, eEventMainKey::EMK_MARKET, event, std::move(handler));
}

// Runs when the back entry closes. The back button and the event MarketClose both close that entry
// instead of destroying the window themselves, so the two stay in step.
void UI_Market::CloseEvent() {
  Object().Destroy();
}

// The common start of each page change. It empties `shown`, so rows of the old page don't stay
// under the new page's titles while an answer is awaited. The caller then sends a query or sets
// `shown` again; `found` is kept for the return to a buy page.
void UI_Market::PageSetting(PAGE_TYPE type) {
  invenPopup->CloseInven();
  page = type;
  // Going to a page cancels an earlier wish for the tokens. Otherwise a late answer would pull the
  // player away from the page he has chosen since.
  awaitsTokens = false;
  shown.reset();
  ShowList();
  LabelSetting();
  topTabs->SetInvenTab(TabOf(page));
  leftTabs->SetInvenTab(page == SEARCH ? 1 : 0);
  const std::int32_t feeItem = SystemVariable(VariableId::fixedFeeItem);
  // Only the edition KW with a fee item shows the ticket, and 0 means that no item is set. Steps
  // for all editions belong above this line.
  if (!IsKwEdition() || feeItem == 0) return;
  ticketGroup->SetActive(true);
  CommonMethod::SetSprite(ticketIcon,
                          GameItem::GetIconSpritePath(GameItem::GetItemType_ProductType(feeItem), feeItem));
  ShowHeld(*ticketLabel, feeItem);
}

void UI_Market::LabelSetting() {
  static constexpr std::array<std::string_view, 4> selling{"IDS_Trade_Sell_Info", "IDS_Trade_Sell_Info_Ing",
                                                           "IDS_Trade_Sell_Info_Failure", ""},
      results{"IDS_Trade_Total_Sell_Item_Total_Item", "IDS_Trade_Total_Item_Buy", "IDS_Trade_Total_Item_Sell",
              "IDS_Trade_Total_Sell_Item_Unit_Value_Wait"};
  // The buy pages get the selling texts too, which does no harm because the panel is hidden there.
  const auto& keys = page == RESULT ? results : selling;
  sellInfoBoxTitle->SetText(Text(keys[0]));
  // Key 0 is the title and key box + 1 belongs to the box, so four keys serve at most three boxes.
  // Each box also needs an entry in SellInfoBoxValue. The values are cleared because those of the
  // former page don't fit the new labels.
  for (std::size_t box = 0; box < SellInfoBox.size(); ++box) {
    if (!keys[box + 1].empty()) SellInfoBox[box]->SetText(Text(keys[box + 1]));
    SellInfoBoxValue[box]->SetText("");
  }
}

// Shows the result of the last search while it is requested again. If another search is still unanswered,
// requests that one. Beside the tree, only offers of its open category are shown.
void UI_Market::BuyPage(PAGE_TYPE type) {
  PageSetting(type);
  const TableDataTradeCategory* category = tree->Opened();
  // Nothing has been searched for yet, as when the window opens, so the open category provides the
  // first query.
  if (!found && !lastSearched.IsSearch()) {
    if (category) CategoryItemSearch(*category);
    return;
  }
  // Group 0 skips the next check. If the tree is open at group 5 and the last search was for group
  // 7, CATEGORY searches for group 5, while SEARCH brings back the result for group 7.
  const std::int32_t group = type == CATEGORY && category ? category->Item_Group_Idx : 0;
  if (group != 0 && std::cmp_not_equal(group, lastSearched.group)) return SearchGroup(group);
  if (lastSearched.IsSearch() && (!found || found->query != lastSearched)) return Search(lastSearched);
  // `found` is set here, since the cases without it have returned above. The copy has to come
  // before SearchAgain, which repeats the query of the list on display.
  shown = found;
  ShowList();
  SearchAgain();
}

void UI_Market::SellPage() {
  PageSetting(SELL);
  Search({.type = SEARCH_TYPE::MINE_SELL});
}

void UI_Market::ResultPage() {
  PageSetting(RESULT);
  Search({.type = SEARCH_TYPE::MINE_SOLD});
}

void UI_Market::RegisterButtonClick() {
  invenPopup->OpenInven();
}

void UI_Market::RegisterSuccess() {
  SellListChanged();
  ShowDone("IDS_Trade_Btn_Buy_Register", "IDS_Trade_Btn_Buy_Register_Waiting_Message");
}

// SellPage reloads everything and closes the bag popup through PageSetting. Other pages need
// nothing, because opening SELL requests the list anyway.
void UI_Market::SellListChanged() {
  if (page == SELL) SellPage();
}

void UI_Market::ItemBuySuccess() {
  // The offer has been bought, so its popup closes before the list is requested again.
  itemPopup->ItemPopupClose();
  SearchAgain();
  ShowDone("IDS_Trade_Right_Away_Success", "IDS_Shop_Infor_Message_001");
}

void UI_Market::SoldItemItemSuccess(const CSPACKET_AUCTION_SETTLEUP_RLT& paid) {
  if (page == RESULT) ResultPage();
  // The price is taken from the trade in the item popup. The indexes are compared because that may
  // be another trade by the time the answer arrives; then no proceeds are shown.
  const CSPACKET_AUCTION_SOLDITEM_INFO& trade = itemPopup->currSoldItemData;
  if (trade.nAuctionIdx == paid.nAuctionIdx)
    proceeds->Show(trade.nSellPrice, Convert<std::int64_t>(paid.nGetCrystalRed));
}

// Doesn't open the page itself. It notes the wish, and ReceiveFTExchangeBaseInfoSuccess opens the
// page once there are rates to show.
void UI_Market::KestrixTradingClick() {
  awaitsTokens = true;
  AskToShow(*this, Request_FT_Exchange_Base_Info(WorldMap_CM_Protocol::CM_FT_EXCHANGE_BASE_INFO));
  KestrixBlackboard::walletAddress.clear(); // the player may have linked another wallet
  AskForBalance();
}

void UI_Market::AskForBalance() {
  // The balance may arrive after the window has closed, so the callback holds a Ref and tests it
  // instead of capturing `this`. It may also arrive before the page opens: the page stores it and
  // shows it again with the rates.
  SendBalanceOfFerl([window = Ref<UI_Market>(*this)](double tokens) {
    if (window) window->tokenPage->RefreshWealthData(tokens);
  });
}

void UI_Market::OpenKestrixTradingPage() {
  PageSetting(KESTRIX_TRADING);
  // SetShownParts ties the same object to `page`. Here it becomes active before the caller fills
  // it and its routine starts.
  tokenPage->Object().SetActive(true);
}

void UI_Market::ReceiveFTExchangeBaseInfoSuccess(EventParam& answer) {
  // The page also requests this data by itself, at the daily reset, and so does a finished
  // exchange. Such answers only refresh the numbers, because PageSetting has cleared the flag.
  if (awaitsTokens && page != KESTRIX_TRADING) OpenKestrixTradingPage();
  tokenPage->ReceiveFTExchangeBaseInfo(answer.param.As<Receive_FT_Exchange_Base_Info>());
}

// An exchange changes both the remaining limit and the balance, so both are requested anew.
void UI_Market::ReceiveFTExchangeSuccess() {
  ShowTooltipText("IDS_Success_ChangeFT");
  AskToShow(*this, Request_FT_Exchange_Base_Info(WorldMap_CM_Protocol::CM_FT_EXCHANGE_BASE_INFO));
  AskForBalance();
}
