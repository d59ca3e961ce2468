#pragma once
#include "features/items/item_tabs.h"
#include "features/items/ui_poup_item_base.h"

// All there is to say of a piece of equipment, and what can be done with it. The character window has two of
// them: for the piece that was touched, and for the one that is worn. In the market nothing can be done.
// Not built yet.
class UI_PopupItemInfo : public UI_PoupItemBase {
 public:
  void OpenPopupInfo(const SharedItem& /*item*/, eITEM_POPUP_TYPE /*type*/) {}
  void InitPopup(const SharedItem& /*item*/, eITEM_POPUP_TYPE /*type*/) {} // fills it, shown or not
  void ClosePopupInfo() {}
  bool IsOpen() const { return false; }
  void OnClick_EnchantItem() {}

  // The window has had the server's answer, and the bag is up to date.
  void NetworkComplete(eINVEN_PACKET_SEND_TYPE /*type*/) {}
  void RefreshLockState(std::int64_t /*itemId*/, bool /*isLocked*/) {}
  void RefreshBelongInfo(std::int64_t /*itemId*/) {}
};
