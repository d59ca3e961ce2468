#pragma once
#include "engine/scene/kind.h"
#include "features/shop/go_shop.h"
#include "features/shop/store_data.h"
#include "ui/hub/back_entry.h"

class Label;
class Panel;
class ShopEventBanner;
class Sprite;
class TopBar;
class UI_PopupBuyItem;
class UI_StoreMission;
class UI_StoreNormalSelectMenuScrollView;
class UI_StorePackageNotice;
class UI_StorePanelSelectGoods;
class UI_StorePanelSelectMenu;
class UI_StoreScrollViewType3;
class UI_TopMenu_Position;
struct TableDataShopCategory;

// The shop's window, with goods by category and with mission packages. Stores what the player has chosen, and
// asks him before he buys.
class UI_StoreManager : public Component {
 public:
  enum class StoreStatus : std::int32_t { NormalStore, MissionStore };

  static inline Ref<UI_StoreManager> instance;

  static void Describe(Kind<UI_StoreManager>& kind);
  void OnCreate() override;

  // Opens the shop when its data has arrived. Returns false if a quest still has to introduce the shop.
  static bool Open(bool gotoMissionStore = false);
  // Opens the shop with the data that the client has. `shopCategory` -1 means
  // `CommonMethod::showshopcategory`.
  static void OpenStore(bool gotoMissionStore, int shopCategory);
  void CloseEvent();
  void BackButton() { backEntry.Close(); }

  void Reveal(std::int32_t id); // scrolls to the goods with that id, or to goods that contain that item
  // Redraws the chosen category and the currencies.
  void Refresh();
  void TopInfoSetting();
  // Enables or disables scrolling of all lists. A lesson disables it while it points at something in them.
  void ScrollVeiwState(bool isFree);
  static bool isNPCShopCategoryNum(int category);
  double WalletBalance() const { return myFerlBalance; } // -1: unknown
  bool KnowsWallet() const { return myFerlBalance >= 0; }

  void EventClickedStoreItemButton(int category);
  void EventClickedMissionStoreItemButton(int package);
  void EventClickedChangeStoreButton();

  // Buying (store_buying.cpp).
  static void ReadAnew(); // call when the server has changed goods or prices
  void EventClickedBuyItemButton(const StoreData::Goods& goods);
  void EventClickedBuyMissionItemButton();
  void EventClickedBuyPopularItemButton(const StoreData::PopularItem& popular);
  void CheckCostTypeBeforeBuy(const StoreData::Goods& goods);
  void OfferAllowed(const StoreData::Goods& goods); // call when the server has allowed the purchase
  void BuyItem(const StoreData::Goods& goods, int count = 0);
  void EnableBuy() { enable_buying = true; }
  void ReceiveShopBuyFerlStore(bool refreshFerl); // `refreshFerl`: the wallet's balance has changed

  bool enable_buying = true; // false for a second after each purchase
  StoreStatus clicked_store_status{};
  int selected_category = 1;
  int selectedMissionPackage = 0; // package's id; 0: none

 private:
  void Show(bool gotoMissionStore, int shopCategory);
  void ChooseCategory(int asked);
  void ShowWealth(const TableDataShopCategory& category);

  void CloseQuestions();
  bool Refuses(const StoreData::StoreItem& goods);
  void OfferLimitReset(const StoreData::StoreItem& goods);

  // The token store's balance (token_store.cpp).
  void ResetFerlBalance();
  void AskFerlBalance();
  void ReceiveBalanceOfFerl(double balanceOfFerl);

  Ref<SceneObject> storeUI;
  Ref<ShopEventBanner> shopEvent;
  Ref<UI_StorePanelSelectMenu> selectMenu;
  Ref<TopBar> topMenu;
  Ref<UI_TopMenu_Position> wealthGroups;
  Ref<Label> wealthLabel;
  Ref<Sprite> wealthIcon;
  Ref<UI_StoreNormalSelectMenuScrollView> categories;
  Ref<Panel> townGoods; // list of goods in layout 2, which all shops of NPCs use
  Ref<UI_StoreScrollViewType3> popularGoods;
  Ref<UI_StoreMission> missions;
  Ref<UI_PopupBuyItem> popupBuyItem;
  Ref<UI_StorePanelSelectGoods> selectGoods;
  Ref<UI_StorePackageNotice> packageNotice;

  double myFerlBalance = -1; // balance of the linked wallet; -1: unknown
  int askedVersion = 0; // version of the shop when the open questions were asked
  BackEntry backEntry;
};
