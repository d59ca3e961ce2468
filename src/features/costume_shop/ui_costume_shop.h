#pragma once
#include "core/events/event_manager.h"
#include "features/costume_shop/ui_costume_shop_list_item.h"
#include "tables/rows/kinds/item_kinds.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class DimButton;
class ShopEventBanner;
class UI_EquipItemSlot;
class UI_InvenTap;
struct CostumeItemData;
struct Receive_Shop_Costume_Infos;
enum class CommonEvent : std::int32_t;

// Sells costumes. A figure behind the window tries them on, of any class; a player buys those of his own.
class UI_CostumeShop : public Component {
 public:
  static inline Ref<UI_CostumeShop> instance;

  static void Describe(Kind<UI_CostumeShop>& kind);
  void OnCreate() override { instance = *this; }

  static void Ask(); // the server, whose answer opens it
  static void ReadAgain(); // for the open window
  static void Handle(const Receive_Shop_Costume_Infos& received);
  void BackButtonClick() { backEntry.Close(); }
  void TabButtonClick(int type);
  void BuyButtonClick();
  void OnPressFigure(); // a finger turns it

 private:
  void Init();
  void Listen(CommonEvent event, EventManager::EventFunc handler);
  void CloseEvent();

  void ShopListSetting();
  void SelectItem(std::int32_t id); // 0, or the one that is selected, takes the costume off
  void EquipItem(const CostumeItemData* costume);
  void EquipSlotClick(ItemKind part);
  const CostumeItemData* Selected() const;
  bool CanBuy() const;
  void AskToBuy(const CostumeItemData& costume);

  std::int32_t CURR_CHARACTER_TYPE = 0; // the class of the chosen tab
  std::int32_t MY_CHARACTER_TYPE = 0;
  std::int32_t CurrSelectId = 0; // of the costume that is tried on

  Ref<UI_InvenTap> CharacterTab;
  std::vector<Ref<UI_EquipItemSlot>> EquipSlot;
  Ref<SceneObject> grid;
  Ref<DimButton> BuyButton;
  Ref<ShopEventBanner> GroupShopEvent;
  RowPool<UI_CostumeShopListItem> rows;
  BackEntry backEntry;
};
