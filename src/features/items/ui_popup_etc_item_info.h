#pragma once
#include "features/items/ui_poup_item_base.h"

// All there is to say of an item that isn't worn, and what can be done with it.
// Not built yet: the popup itself.
class UI_PopupEtcItemInfo : public UI_PoupItemBase {
 public:
  void OpenPopup(const SharedItem& /*item*/) {}
  void InitPopup(const SharedItem& /*item*/) {} // fills it, shown or not
  void ClosePopup() {}
  bool IsOpen() const { return false; }

  // The player is told when he may not use it.
  static void SendInvenCountUsePacket(std::int32_t tableID);
  static bool UseItemException(std::int32_t statusID);
};
