#pragma once
#include "engine/scene/kind.h"
#include "features/market/market_pages.h"
#include "ui/hub/back_entry.h"

class ChildLayout;
class MarketPassword;
class MarketRegister;
class Price;
class UI_PopupEtcItemInfo;
class UI_PopupItemInfo;

// An item of the bag, of an offer or of a trade, with what the player can do about it.
class MarketItemPopup : public Component {
 public:
  static void Describe(Kind<MarketItemPopup>& kind);

  // Without a record it is an item of his bag.
  void Open(const SharedItem& item, MarketRecord newRecord = {});
  // With the popups that stand above it.
  void ItemPopupClose();

  // Takes an offer of his own off the market. He is asked first, unless it is over.
  void UnRegisterItem(const CSPACKET_AUCTION_MYITEM_INFO& offer);

  void ItemPopupRegisterButtonClick();
  void ItemPopupBuyButtonClick();
  void ItemPopupPasswordButtonClick();
  void ItemPopupUnRegisterButtonClick();
  void ItemPopupReRegisterButtonClick();
  void ItemPopupSoldButtonClick();

  CSPACKET_AUCTION_SOLDITEM_INFO currSoldItemData; // the trade that is being settled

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
  Ref<SceneObject> body, PopupBg, PivotLeft, PivotCenter;
  BackEntry backEntry;
};
