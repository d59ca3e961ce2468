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

// The shop for costumes. A figure behind the window tries them on, for any class. The player can only buy
// costumes for his own class.
class UI_CostumeShop : public Component {
 public:
  static inline Ref<UI_CostumeShop> instance;

  static void Describe(Kind<UI_CostumeShop>& kind);
  void OnCreate() override { instance = *this; }

  static void Ask(); // requests the costumes; the answer opens the window
  static void ReadAgain(); // requests the costumes again for the open window
  static void Handle(const Receive_Shop_Costume_Infos& received);
  void BackButtonClick() { backEntry.Close(); }
  void TabButtonClick(int type);
  void BuyButtonClick();
  void OnPressFigure(); // lets the player turn the figure with a finger

 private:
  void Init();
  void Listen(CommonEvent event, EventManager::EventFunc handler);
  void CloseEvent();

  void ShopListSetting();
  void SelectItem(std::int32_t id); // 0, or the id that is selected already, takes the costume off
  void EquipItem(const CostumeItemData* costume);
  void EquipSlotClick(ItemKind part);
  const CostumeItemData* Selected() const;
  bool CanBuy() const;
  void AskToBuy(const CostumeItemData& costume);

  std::int32_t currentCharacterType = 0; // class of the chosen tab
  std::int32_t myCharacterType = 0;
  std::int32_t currentSelectId = 0; // id of the costume that the figure tries on; 0: none

  Ref<UI_InvenTap> characterTab;
  std::vector<Ref<UI_EquipItemSlot>> EquipSlot;
  Ref<SceneObject> grid;
  Ref<DimButton> buyButton;
  Ref<ShopEventBanner> groupShopEvent;
  RowPool<UI_CostumeShopListItem> rows;
  BackEntry backEntry;
};
