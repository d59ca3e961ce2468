// Searches in the market, and the lists of their answers.
#include "engine/base/game_time.h"
#include "engine/widgets/choice_list.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "gear/market/market_item_popup.h"
#include "gear/market/market_pager.h"
#include "gear/market/ui_market.h"
#include "net/ask_once.h"
#include "net/when_reconnected.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/shop_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"

using enum ITEM_SORT_CATEGORY;
using enum ITEM_SORT_TYPE;

namespace {

constexpr double searchPause = 1; // least number of seconds between two searches by category

struct Order {
  std::string_view choice;
  ITEM_SORT_CATEGORY category;
  ITEM_SORT_TYPE type;
};
constexpr std::array<Order, 6> orders{{
    {"IDS_Auction_Dropdown_Register", ISC_DATE, IST_LOW},
    {"IDS_Auction_Dropdown_Date", ISC_DATE, IST_HIGH},
    {"IDS_Auction_Dropdown_Price_High", ISC_PRICE, IST_HIGH},
    {"IDS_Auction_Dropdown_Price_Low", ISC_PRICE, IST_LOW},
    {"IDS_Auction_Dropdown_Grade_High", ISC_GRADE, IST_HIGH},
    {"IDS_Auction_Dropdown_Grade_Low", ISC_GRADE, IST_LOW},
}};

// The server can't sort one seller's offers in descending order.
bool CanBeAsked(const Order& order, const MarketQuery& query) {
  return query.type != SEARCH_TYPE::ID || order.type == IST_LOW;
}

MarketQuery InOrder(MarketQuery query, const ChoiceList& choice) {
  const auto order = std::ranges::find(orders, choice.Chosen(), &Order::choice);
  if (order == orders.end() || !CanBeAsked(*order, query)) return query;
  query.orderBy = order->category;
  query.orderType = order->type;
  return query;
}

bool IsOf(SEARCH_TYPE list, UI_Market::PAGE_TYPE page) {
  using enum UI_Market::PAGE_TYPE;
  if (list == SEARCH_TYPE::MINE_SELL) return page == SELL;
  if (list == SEARCH_TYPE::MINE_SOLD) return page == RESULT;
  return page == CATEGORY || page == SEARCH;
}

std::vector<MarketRecord> KindsNamed(std::string_view text) {
  std::vector<MarketRecord> kinds;
  for (const auto* row : TableManager::instance->tableDataItemCategory.GetAllList()) {
    if (!text.empty() && Text(row->Name_Kor).find(text) != std::string::npos) kinds.push_back(row);
  }
  return kinds;
}

} // namespace

void UI_Market::Search(MarketQuery query) {
  if (query.IsSearch()) lastSearched = query;
  wanted = std::move(query);
  SendWanted();
}

void UI_Market::SearchGroup(std::int32_t group) {
  Search(InOrder({.group = static_cast<std::uint32_t>(group)}, *changeItemSort));
}

// Sends the wanted query. Only one request of each kind is sent at a time. When it ends, the last query that
// was wanted meanwhile follows. This also works if a closed window sent the first request.
void UI_Market::SendWanted() {
  if (!wanted) return;
  const auto goOn = [] {
    if (instance) instance->SendWanted();
  };
  const auto goOnWithout = [asked = *wanted](AskFailure failure) {
    if (instance) instance->GoOnWithout(asked, failure);
  };
  if (AskOnce(RequestFor(*wanted), {std::nullopt, goOn, goOnWithout})) wanted.reset();
}

// Continues after a failed request. If the answer was lost and the page is still empty, asks again.
void UI_Market::GoOnWithout(const MarketQuery& asked, AskFailure failure) {
  const bool isLatest = !asked.IsSearch() || asked == lastSearched;
  if (!failure.isLost && isLatest) lastSearched = found ? found->query : MarketQuery();
  if (failure.isLost && isLatest && !wanted && !shown && IsOf(asked.type, page)) {
    wanted = asked;
    StartRoutine(KeepSending());
  }
  SendWanted();
}

Routine UI_Market::KeepSending() {
  while (wanted) { // repeat, because there may be no connection yet
    SendWanted();
    co_await Seconds(1);
  }
}

void UI_Market::Handle(MarketPage answer) {
  const bool isSearch = answer.query.IsSearch();
  if (isSearch && answer.query != lastSearched) return;
  if (isSearch) found = answer;
  if (!IsOf(answer.query.type, page)) return;
  const bool isReadAgain = shown && shown->query == answer.query; // after a trade
  shown = std::move(answer);
  for (std::size_t box = 0; !isSearch && box < SellInfoBoxValue.size(); ++box)
    SellInfoBoxValue[box]->SetText(Text("IDS_Trade_Sell_Info_Value", std::to_string(shown->counts[box])));
  ShowList(isReadAgain);
}

void UI_Market::ShowList(bool keepsPlace) {
  if (IsSearchShown()) ShowOrders();
  keepsPlace ? listView.Refresh() : listView.Reset();
  pager->PageSetting(shown ? static_cast<int>(shown->pages) : 0, shown ? static_cast<int>(shown->page) : 0);
}

bool UI_Market::CategoryItemSearch(const TableDataTradeCategory& category) {
  if (category.Item_Group_Idx == 0) return true;
  if (lastSearch >= 0 && RealTime() - lastSearch < searchPause) {
    ShowTooltipText("IDS_StoreReset_TimeMSG");
    return false;
  }
  lastSearch = RealTime();
  SearchGroup(category.Item_Group_Idx);
  return true;
}

void UI_Market::ItemClick(const TableDataItemCategory* kind) {
  if (kind) SearchGroup(kind->ItemTable_Group_Idx);
}

void UI_Market::IDSearchClick() {
  const std::string& name = textInput->Text();
  if (searchType->Chosen() != "IDS_exchange_seller") return CategoryItemSearchName(name);
  if (name.empty()) return ShowTooltipText("IDS_Friend_Message_08");
  Search(InOrder({.type = SEARCH_TYPE::ID, .seller = name}, *changeItemSort));
}

// Lists the kinds of items whose name contains the text. Needs no request, because the client knows all
// kinds.
void UI_Market::CategoryItemSearchName(std::string_view name) {
  MarketPage kinds;
  kinds.records = KindsNamed(name.substr(0, name.find_last_not_of(' ') + 1));
  if (kinds.records.empty()) return ShowTooltipText("SysMsg_Item_name_typing");
  wanted.reset();
  lastSearched = {};
  shown = found = std::move(kinds);
  ShowList();
}

void UI_Market::ChangeItemSort() {
  if (!IsSearchShown()) return;
  MarketQuery query = InOrder(shown->query, *changeItemSort);
  query.page = 1;
  Search(std::move(query));
}

// Lists the orders that are possible for the list, and selects its present one.
void UI_Market::ShowOrders() {
  const MarketQuery query = shown->query;
  std::vector<std::string> choices;
  std::string_view current;
  for (const Order& order : orders) {
    if (!CanBeAsked(order, query)) continue;
    choices.emplace_back(order.choice);
    if (order.category == query.orderBy && order.type == query.orderType) current = order.choice;
  }
  // While `shown` is empty, choosing an order sends no request.
  auto kept = std::exchange(shown, std::nullopt);
  if (changeItemSort->Entries() != choices) changeItemSort->SetEntries(std::move(choices));
  if (changeItemSort->Chosen() != current) changeItemSort->Choose(current);
  shown = std::move(kept);
}

void UI_Market::SetOrder(std::string_view choice) {
  auto kept = std::exchange(shown, std::nullopt);
  changeItemSort->Choose(choice);
  shown = std::move(kept);
}

void UI_Market::AskForPage(int number) {
  if (!shown) return;
  MarketQuery query = shown->query;
  query.page = static_cast<std::uint32_t>(number);
  Search(std::move(query));
}

void UI_Market::SearchAgain() {
  if (!shown || shown->query == MarketQuery()) return; // lists of kinds need no request
  // The player may be waiting for another search than the one on display.
  const bool isSearch = shown->query.IsSearch() && lastSearched.IsSearch();
  Search(isSearch ? lastSearched : shown->query);
}

AskCallbacks UI_Market::ReadsAnew(bool closesItem) {
  return {.answered = Nothing, .otherwise = [closesItem] {
            if (!instance) return;
            if (closesItem) instance->itemPopup->ItemPopupClose();
            WhenReconnected([] {
              if (instance) instance->SearchAgain();
            });
          }};
}

void UI_Market::OpenItem(const MarketRecord& record) {
  itemPopup->Open(ListedItem(record), record);
}
