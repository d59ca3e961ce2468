#pragma once
#include <vector>

#include "gear/items/ui_poup_item_base.h"
#include "ui/lists/row_pool.h"

class UI_ItemObjectSlot;
class UI_Quest_RewardSlot;
struct RewardLine;
struct TableDataMaterialItem;

// Shows the details of an item that can't be worn, and buttons for what the player can do with it.
class UI_PopupEtcItemInfo : public UI_PoupItemBase {
 public:
  static void Describe(Kind<UI_PopupEtcItemInfo>& kind);

  void OpenPopup(const SharedItem& item);
  void InitPopup(const SharedItem& item); // fills the popup without opening it
  void ClosePopup();
  bool IsOpen() const { return popupGroup->Active(); }

  // Actions of the buttons (gear/item_uses.cpp).
  void OnClick_UseItem();
  void OnClick_Equip(); // puts the item into a quick slot
  void OnClick_UnEquip();
  void OnClick_Sell();
  void OnClick_Close();

  // Requests to use the item. If the hero may not use it, tells the player instead.
  static void SendInvenCountUsePacket(std::int32_t tableID);
  static bool UseItemException(std::int32_t statusID); // returns true if the hero may not use the item

 private:
  void ShowDescription();
  void SetButtons();
  void ShowContinuedUse();
  void SetQuestInfo(const TableDataMaterialItem& scroll);
  void SetItemBoxInfo(std::int32_t boxId);
  void SetQuestRewardItem(std::vector<RewardLine> rewards);
  void UseRewardBuff();

  Ref<SceneObject> popupGroup, itemParent, equipMark, questInfoObject, bgQuestDescName, rewardRow;
  RowPool<UI_Quest_RewardSlot> rewardSlots;
  Ref<UI_ItemObjectSlot> itemSlot;
  Ref<Label> descLabel, makeDescLabel, questDescLabel, useButtonLabel;
  bool isEquip = false; // true if the item is in a quick slot
};
