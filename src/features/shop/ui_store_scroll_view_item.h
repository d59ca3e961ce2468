#pragma once
#include "features/shop/store_data.h"
#include "gear/rewards/ui_quest_reward_slot.h"
#include "ui/lists/ui_scroll_item.h"

class Countdown;
class Label;
class Sprite;

// Row of a list with some goods: price, limit, and why they can't be bought. Each list has its own template
// for this class.
class UI_StoreScrollViewItem : public UI_ScrollItem<StoreData::Goods> {
 public:
  static void Describe(Kind<UI_StoreScrollViewItem>& kind);
  void OnCreate() override;
  void SetScrollItem(const StoreData::Goods& goods) override;

  void CreateEventClickedBuyItem();
  void OnClick_ShopItemInfo();

 protected:
  StoreData::Goods item;

 private:
  void ShowPrice();
  void ShowLimit(bool isShown);
  void ShowFreeUse();
  std::string CostText() const;

  Ref<Label> title, desc, mileage, buyText, cost, standardCost, limit, lockText;
  Ref<Sprite> icon, frame, tag, costIcon, redLine;
  Ref<SceneObject> mileageIcon, notice, infoButton, dimmed, lock;
  Ref<Countdown> limitReset, freeAgain;
  Ref<SceneObject> contents; // parent of the slots for the goods' contents
  RowPool<UI_Quest_RewardSlot> contentSlots;
  bool alwaysDescribes = false; // if false, only goods for real money have a description
};
