#pragma once
#include <optional>
#include <vector>

#include "core/events/event_manager.h"
#include "engine/scene/event_listener.h"
#include "gear/market/market_pages.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/cui_list_view.h"

class ChoiceList;
class InputField;
class Label;
class MarketInven;
class MarketItemPopup;
class MarketPager;
class MarketProceeds;
class MarketSearchBoxes;
class MarketTree;
class PanelSwitch;
class Sprite;
class UI_InvenTap;
class UI_MarketKestrixTradingPage;
struct AskFailure;
struct AskCallbacks;
enum class CommonEvent : std::int32_t;
struct TableDataTradeCategory;

// The market, where players trade with each other. It has pages for all offers, the player's own offers, his
// trades, and in the token edition the exchange of tokens. Server answers change the bag even if this window
// is closed (market_messages.cpp).
class UI_Market : public Component, public EventListener {
 public:
  enum class PAGE_TYPE : std::int32_t { CATEGORY, SEARCH, SELL, RESULT, KESTRIX_TRADING };

  static inline Ref<UI_Market> instance;

  static void Describe(Kind<UI_Market>& kind);

  // Shows the offers of the category, or of the first one if it is null.
  static void Open(const TableDataTradeCategory* category = nullptr);
  void BackButtonClick() { backEntry.Close(); }

  void BuyTabClick() { BuyPage(PAGE_TYPE::CATEGORY); }
  void SearchTabClick() { BuyPage(PAGE_TYPE::SEARCH); }
  void SellPage();
  void ResultPage();
  void KestrixTradingClick();
  void RegisterButtonClick();

  // Searches and lists (market_search.cpp).
  // Searches for the category's offers. Returns false without a search if the last one was sent a moment ago.
  bool CategoryItemSearch(const TableDataTradeCategory& category);
  void IDSearchClick();
  void ChangeItemSort();
  void SetOrder(std::string_view choice); // sends no request
  void AskForPage(int page);
  void SearchAgain(); // repeats the query of the list on display
  // Callbacks for requests of deals. After a failure they search again: a refused offer may be gone, and a
  // lost request may have been carried out.
  static AskCallbacks ReadsAnew(bool closesItem = true);
  // Called when the player touches a row.
  void ItemClick(const TableDataItemCategory* kind);
  void ItemClick(const CSPACKET_AUCTION_ITEM_INFO& offer) { OpenItem(offer); }
  void ItemClick(const CSPACKET_AUCTION_MYITEM_INFO& offer) { OpenItem(offer); }
  void ItemClick(const CSPACKET_AUCTION_SOLDITEM_INFO& trade) { OpenItem(trade); }

  Ref<MarketItemPopup> itemPopup;

 private:
  void MarketOpen(const TableDataTradeCategory* openData);
  void EventSetting();
  void Listen(CommonEvent event, EventManager::EventFunc handler);
  void CloseEvent();

  void PageSetting(PAGE_TYPE type);
  void BuyPage(PAGE_TYPE type);
  void LabelSetting();
  void SetShownParts();

  void RegisterSuccess();
  void SellListChanged();
  void ItemBuySuccess();
  void SoldItemItemSuccess(const CSPACKET_AUCTION_SETTLEUP_RLT& paid);
  void OpenKestrixTradingPage();
  void ReceiveFTExchangeBaseInfoSuccess(EventParam& answer);
  void ReceiveFTExchangeSuccess();
  void AskForBalance();

  bool IsBuyPage() const { return page == PAGE_TYPE::CATEGORY || page == PAGE_TYPE::SEARCH; }
  bool IsSearchShown() const { return shown && shown->query.IsSearch(); }
  void Search(MarketQuery query);
  void SearchGroup(std::int32_t group);
  void SendWanted();
  void GoOnWithout(const MarketQuery& asked, AskFailure failure);
  Routine KeepSending();
  void Handle(MarketPage answer);
  void ShowList(bool keepsPlace = false);
  void ShowOrders();
  void CategoryItemSearchName(std::string_view name);
  void OpenItem(const MarketRecord& record);

  Ref<UI_InvenTap> topTabs, leftTabs;
  Ref<PanelSwitch> mainPopup;
  Ref<MarketTree> tree;
  Ref<MarketSearchBoxes> boxes;
  Ref<MarketInven> invenPopup;
  Ref<MarketPager> pager;
  Ref<MarketProceeds> proceeds;
  Ref<UI_MarketKestrixTradingPage> tokenPage;
  Ref<ChoiceList> changeItemSort, searchType;
  Ref<InputField> textInput;
  Ref<SceneObject> listObject, ticketGroup;
  Ref<Sprite> ticketIcon;
  Ref<Label> ticketLabel, sellInfoBoxTitle;
  std::vector<Ref<Label>> SellInfoBox, SellInfoBoxValue;

  CUIListView listView;
  PAGE_TYPE page = PAGE_TYPE::CATEGORY;
  std::optional<MarketPage> shown; // list on display; empty until it has arrived
  std::optional<MarketPage> found; // result of the last search, even while another page is open
  std::optional<MarketQuery> wanted; // next query, while another request is waiting for its answer
  MarketQuery lastSearched; // query of the last search; answers to older searches are ignored
  double lastSearch = -1; // when the last search was sent, by RealTime()
  bool awaitsTokens = false; // true if the player has asked to open the page of tokens
  BackEntry backEntry;
};
