#pragma once
#include "features/limited_offers/ui_popup_store_listitem.h"
#include "features/shop/store_data.h"
#include "gear/rewards/ui_quest_reward_slot.h"
#include "ui/hub/back_entry.h"

class GoodsPrice;
class Label;

// The limited offers: a tab for each group with something to sell, and the contents of the chosen package.
class UI_PopupStore : public Component {
 public:
  static inline Ref<UI_PopupStore> instance;

  static void Describe(Kind<UI_PopupStore>& kind);
  void OnCreate() override { instance = *this; }

  static void Open(int group); // -1: opens the first group
  // Shows the first offer that this level unlocks, unless it has started before.
  static void OfferFrom(int level);
  void SetLeftTab(int group);
  void OnClickbuyItem();
  void OnClickCloseButton() { backEntry.Close(); }
  void CloseEvent();

 private:
  void OpenPopupStore(int group);
  void Show(int group);

  StoreData::Goods storeitem; // goods on display
  int shownGroup = 0;
  RowPool<UI_PopupStoreListitem> tabs;
  RowPool<UI_Quest_RewardSlot> contents;
  Ref<SceneObject> buttonTable, itemsObject;
  Ref<Label> packageNameLabel;
  Ref<GoodsPrice> costLabel;
  BackEntry backEntry;
};
