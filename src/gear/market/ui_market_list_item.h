#pragma once
#include "engine/scene/kind.h"
#include "gear/market/market_pages.h"

class Button;
class Label;
class Sprite;
class UI_ItemObjectSlot;

// Row of the market's lists. A touch shows the item's details. The button buys, withdraws or collects,
// depending on the list.
class UI_MarketListItem : public Component {
 public:
  static void Describe(Kind<UI_MarketListItem>& kind);

  void SetlistItem(const MarketRecord& newRecord);
  void ButtonClick();
  void SubButtonClick();

 private:
  void Fill(const TableDataItemCategory* kind);
  void Fill(const CSPACKET_AUCTION_ITEM_INFO& offer);
  void Fill(const CSPACKET_AUCTION_MYITEM_INFO& offer);
  void Fill(const CSPACKET_AUCTION_SOLDITEM_INFO& trade);
  void Clear();
  void ShowItem(std::uint32_t price);
  void ShowButton(std::string_view text, std::string_view sprite);

  MarketRecord record;
  Ref<SceneObject> itemPlace, kindGroup, itemLock, costGroup, sellerGroup;
  Ref<UI_ItemObjectSlot> slot;
  Ref<Sprite> itemIcon, itemBG, buyTypeIcon;
  Ref<Label> itemName, itemInfo, sellUser, sellTime, sellCost;
  Ref<Button> subButton;
};
