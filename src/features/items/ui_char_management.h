#pragma once
#include <memory>

#include "engine/scene/object.h"
#include "features/items/item_tabs.h"
#include "player/items/item_info.h"

class UI_Inventory;
class UI_PanelStatusInfo;

enum class ITEM_ENCHANT_RESULT : std::int32_t {
  SUCCESS = 10,
  PERFECT_SUCCESS = 20,
  FAIL = 30,
  PERFECT_FAIL = 40
};

enum class ItemSortType : std::int32_t {
  NONE,
  ID,
  BASIC,
  GRADE,
  LEVEL,
  AMOUNT,
  TYPE_HEAD,
  TYPE_ARMOR,
  TYPE_HANDS,
  TYPE_BOOTS,
  TYPE_WEAPON,
  TYPE_NECKLACE,
  TYPE_RING,
  TYPE_CLOAK,
  TYPE_QUEST_SCROLL,
  GACHA_DISPLAY
};

// The window in which the player looks after his heroes and their equipment.
// Not built yet.
class UI_CharManagement : public Component {
 public:
  static inline Ref<UI_CharManagement> instance;

  static void Describe(Kind<UI_CharManagement>&) {}
  void OnCreate() override { instance = *this; }

  static void SendQuckSlotChange(std::uint16_t slot, std::uint32_t itemID); // 0 empties it
  void Complete_EquipPotion(std::int32_t /*itemID*/) {}
  void Complete_UnEquipPotion() {}
  Ref<UI_Inventory> invenPanel;
  Ref<UI_PanelStatusInfo> statusPanel;

  void ClearSlotCheck() {} // of what is marked to be sold
  void UpdateInvenCharacterTotalPower(float /*power*/) {}
  void OpenPopup_ViewPower(float /*before*/, std::int32_t /*now*/) {}
  void CloseEnchantResult() {}
  void ShowEnchantResult(ITEM_ENCHANT_RESULT /*result*/, bool /*guarded*/,
                         std::shared_ptr<BaseEquipItem> /*before*/,
                         std::shared_ptr<BaseEquipItem> /*after*/) {}

  // Not built yet.
  bool Initialize() { return true; }
  void BackButton() {}
  void TopInfoSetting() {}

  bool IsInventory = false; // it shows
  void CloseEtcItemPopup() {}
  CHAR_MANAGEMENT_TAB CurTap = CHAR_MANAGEMENT_TAB::NONE;
};
