#pragma once
#include "engine/scene/kind.h"
#include "gear/market/market_pages.h"
#include "ui/hub/back_entry.h"

class ChildLayout;
class MarketPassword;
class MarketRegister;
class Price;
class UI_PopupEtcItemInfo;
class UI_PopupItemInfo;

// Shows an item of the bag, an offer or a trade, with buttons for what the player can do with it.
class MarketItemPopup : public Component {
 public:
  static void Describe(Kind<MarketItemPopup>& kind);

  // Without `newRecord`, the item is from the player's bag.
  void Open(const SharedItem& item, MarketRecord newRecord = {});
  // Closes this popup and the popups above it.
  void ItemPopupClose();

  // Removes the player's own offer from the market. Asks him first, unless the offer has expired.
  void UnRegisterItem(const CSPACKET_AUCTION_MYITEM_INFO& offer);

  void ItemPopupRegisterButtonClick();
  void ItemPopupBuyButtonClick();
  void ItemPopupPasswordButtonClick();
  void ItemPopupUnRegisterButtonClick();
  void ItemPopupReRegisterButtonClick();
  void ItemPopupSoldButtonClick();

  CSPACKET_AUCTION_SOLDITEM_INFO currSoldItemData; // trade whose money the player is collecting

 private:
  void ShowButtons();
  void ItemPopupCloseEvent() { Object().SetActive(false); }

  SharedItem itemInfo;
  MarketRecord record;
  Ref<UI_PopupItemInfo> invenEquipPopupCom;
  Ref<UI_PopupEtcItemInfo> invenEtcPopupCom;
  Ref<MarketRegister> registerPopup;
  Ref<MarketPassword> password;
  Ref<ChildLayout> buttons;
  Ref<Price> price;
  Ref<SceneObject> body, popupBg, pivotLeft, pivotCenter;
  BackEntry backEntry;
};
