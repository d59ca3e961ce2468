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

// The shop's window: a store of goods by category, and one of packages that pay for missions. It knows what
// is chosen, and asks before anything is bought.
class UI_StoreManager : public Component {
 public:
  enum class StoreStatus : std::int32_t { NormalStore, MissionStore };

  static inline Ref<UI_StoreManager> instance;

  static void Describe(Kind<UI_StoreManager>& kind);
  void OnCreate() override;

  // Once the server has told its goods; false while a quest has still to teach the shop.
  static bool Open(bool gotoMissionStore = false);
  // With the goods that are known, on that category, or else the one that `CommonMethod::showshopcategory`
  // names.
  static void OpenStore(bool gotoMissionStore, int shopCategory);
  void CloseEvent();
  void BackButton() { backEntry.Close(); }

  // Shows anew what is chosen, with the purse.
  void Refresh();
  void TopInfoSetting();
  // The lists hold still while a lesson points at something in them.
  void ScrollVeiwState(bool isFree);
  static bool isNPCShopCategoryNum(int category);
  bool KnowsWallet() const { return myFerlBalance >= 0; }

  void EventClickedStoreItemButton(int category);
  void EventClickedMissionStoreItemButton(int package);
  void EventClickedChangeStoreButton();

  // Buying (store_buying.cpp).
  static void ReadAnew(); // the server has other goods or prices
  void EventClickedBuyItemButton(const StoreData::Goods& goods);
  void EventClickedBuyMissionItemButton();
  void EventClickedBuyPopularItemButton(const StoreData::PopularItem& popular);
  void CheckCostTypeBeforeBuy(const StoreData::Goods& goods);
  void OfferAllowed(const StoreData::Goods& goods); // as the server has said
  void BuyItem(const StoreData::Goods& goods, int count = 0);
  void EnableBuy() { enable_buying = true; }
  void ReceiveShopBuyFerlStore(bool refreshFerl); // with a new balance of the wallet

  bool enable_buying = true; // not for a second after a purchase was asked for
  StoreStatus clicked_store_status{};
  int selected_category = 1;
  int selected_mission_package = 0; // its id; 0 while there is none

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

  Ref<SceneObject> StoreUI;
  Ref<ShopEventBanner> shopEvent;
  Ref<UI_StorePanelSelectMenu> SelectMenu;
  Ref<TopBar> top_menu;
  Ref<UI_TopMenu_Position> wealthGroups;
  Ref<Label> lbWealth;
  Ref<Sprite> sptWealth;
  Ref<UI_StoreNormalSelectMenuScrollView> categories;
  Ref<Panel> townGoods; // the list in which townspeople sell
  Ref<UI_StoreScrollViewType3> popularGoods;
  Ref<UI_StoreMission> missions;
  Ref<UI_PopupBuyItem> popupBuyItem;
  Ref<UI_StorePanelSelectGoods> selectGoods;
  Ref<UI_StorePackageNotice> packageNotice;

  double myFerlBalance = -1; // of the linked wallet; -1 while it isn't known
  int askedVersion = 0; // of the shop whose prices the open questions name
  BackEntry backEntry;
};
