#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "player/items/item_info.h"

enum class ITEM_ENCHANT_RESULT : std::int32_t {
  SUCCESS = 10,
  PERFECT_SUCCESS = 20,
  FAIL = 30,
  PERFECT_FAIL = 40
};

// The window in which the player looks after his heroes and their equipment.
// Not built yet.
class UI_CharManagement : public Component {
 public:
  static inline Ref<UI_CharManagement> instance;

  void ClearSlotCheck() {} // of what is marked to be sold
  bool IsInventory() const { return false; } // that tab is shown
  void UpdateInvenCharacterTotalPower(float /*power*/) {}
  void OpenPopup_ViewPower(float /*before*/, std::int32_t /*now*/) {}
  void CloseEnchantResult() {}
  void ShowEnchantResult(ITEM_ENCHANT_RESULT /*result*/, bool /*guarded*/,
                         std::shared_ptr<BaseEquipItem> /*before*/,
                         std::shared_ptr<BaseEquipItem> /*after*/) {}
};
