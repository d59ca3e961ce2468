#pragma once
#include "features/rewards/ui_quest_reward_slot.h"
#include "features/shop/store_data.h"
#include "ui/lists/ui_scroll_item.h"

class Countdown;
class Label;
class Sprite;

// Some goods in a list of the shop, with what they cost, how often they can be bought, and why they can't.
// The lists' rows differ by their templates.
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
  Ref<SceneObject> contents; // where what the goods hold is shown
  RowPool<UI_Quest_RewardSlot> contentSlots;
  bool alwaysDescribes = false; // otherwise only what costs real money
};
