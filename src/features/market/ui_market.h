#pragma once
#include <optional>
#include <vector>

#include "core/events/event_manager.h"
#include "engine/scene/event_listener.h"
#include "features/market/market_pages.h"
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

// The market, where players sell to one another: what is on offer, the player's own offers, his trades, and
// in the token edition the exchange of tokens. What a deal changes is in the bag by the time that the window
// hears of it (market_messages.cpp).
class UI_Market : public Component, public EventListener {
 public:
  enum class PAGE_TYPE : std::int32_t { CATEGORY, SEARCH, SELL, RESULT, KESTRIX_TRADING };

  static inline Ref<UI_Market> instance;

  static void Describe(Kind<UI_Market>& kind);

  // With the offers of that category, or of the first.
  static void Open(const TableDataTradeCategory* category = nullptr);
  void BackButtonClick() { backEntry.Close(); }

  void BuyTabClick() { BuyPage(PAGE_TYPE::CATEGORY); }
  void SearchTabClick() { BuyPage(PAGE_TYPE::SEARCH); }
  void SellPage();
  void ResultPage();
  void KestrixTradingClick();
  void RegisterButtonClick();

  // Searches and lists (market_search.cpp).
  void CategoryItemSearch(const TableDataTradeCategory& category);
  void IDSearchClick();
  void ChangeItemSort();
  void SetOrder(std::string_view choice); // asks nothing
  void AskForPage(int page);
  void SearchAgain(); // for what is shown
  // For deals: what is refused may be gone, and what is lost may have been done.
  static AskCallbacks ReadsAnew(bool closesItem = true);
  // A touch on a row.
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
  void SendWanted();
  void GoOnWithout(const MarketQuery& asked, AskFailure failure);
  Routine KeepSending();
  void Handle(MarketPage answer);
  void ShowList();
  void ShowOrders();
  void CategoryItemSearchName(std::string_view Name);
  void OpenItem(const MarketRecord& record);

  Ref<UI_InvenTap> TopButton, LeftButton;
  Ref<PanelSwitch> MainPopup;
  Ref<MarketTree> tree;
  Ref<MarketSearchBoxes> boxes;
  Ref<MarketInven> InvenPopup;
  Ref<MarketPager> pager;
  Ref<MarketProceeds> proceeds;
  Ref<UI_MarketKestrixTradingPage> tokenPage;
  Ref<ChoiceList> changeItemSort, searchType;
  Ref<InputField> textInput;
  Ref<SceneObject> listObject, ticketGroup;
  Ref<Sprite> ticketIcon;
  Ref<Label> ticketLabel, SellInfoBoxTitle;
  std::vector<Ref<Label>> SellInfoBox, SellInfoBoxValue;

  CUIListView listView;
  PAGE_TYPE page = PAGE_TYPE::CATEGORY;
  std::optional<MarketPage> shown; // none until the page's list has come
  std::optional<MarketPage> found; // by the last search, whatever page is open
  std::optional<MarketQuery> wanted; // while another question is out
  MarketQuery lastSearched; // what has been asked for before comes too late
  double lastSearch = -1; // by RealTime()
  bool awaitsTokens = false; // the player wants to see their page
  BackEntry backEntry;
};
