#pragma once
#include "features/shop/store_data.h"
#include "tables/rows/kinds/wealth_type.h"
#include "ui/popups/popup.h"

class DimButton;
class InputField;
class Label;
class Price;
class Sprite;
class UI_MarketPrice;

// Asks the player whether to buy the goods and, if they are sold by the piece, how many.
class UI_PopupBuyItem : public Popup {
 public:
  static void Describe(Kind<UI_PopupBuyItem>& kind);
  void OnCreate() override;

  void Open(const StoreData::Goods& asked);
  void Close();
  void Refresh(); // shows the current price

  void OnClickConfirmPopupBuyItemInfo();
  void OnClickClosePopupBuyItemInfo() { CloseOwn(0); }

  void OnClickMinCount() { SuggestCount(1); }
  void OnClickMaxCount();
  void OnClickMinus() {
    if (count > 1) SuggestCount(count - 1);
  }
  void OnClickPlus() { SuggestCount(count + 1); }

 private:
  bool IsByThePiece() const { return goods->product_id != 0 && goods->product_amount == 0; }
  bool IsPaidInTokens() const { return WealthType{goods->cost_id} == WealthType::Ferl; }
  int MostCount(int usual) const;
  void SetCountText(std::int64_t wanted);
  void SuggestCount(std::int64_t wanted); // the next digit that the player types replaces it
  void WriteCost(const std::string& amount);
  void OnChangeCount();

  Ref<Label> title, name, desc, nameBelowPrices;
  Ref<Sprite> icon;
  Ref<DimButton> confirm;
  Ref<Price> price;
  Ref<UI_MarketPrice> marketPrice;
  Ref<SceneObject> countGroup;
  Ref<InputField> entry;

  StoreData::Goods goods;
  int count = 1;
};
