#pragma once
#include <vector>

#include "gear/items/item_tabs.h"
#include "gear/items/ui_poup_item_base.h"
#include "ui/hub/back_entry.h"

class Price;
class TableLayout;
class UI_GemInfo;
class UI_ItemRandomOption;
class UI_ItemSetOption;
class UI_ItemStatusInfo;

// Shows the details of equipment, and buttons for what the player can do with it. The character window has
// two of these popups: for the touched item and for the worn one. In the market, there are no actions.
class UI_PopupItemInfo : public UI_PoupItemBase {
 public:
  static void Describe(Kind<UI_PopupItemInfo>& kind);

  void OpenPopupInfo(const SharedItem& item, eITEM_POPUP_TYPE type);
  void InitPopup(const SharedItem& item, eITEM_POPUP_TYPE type); // fills the popup without opening it
  void ClosePopupInfo();
  bool IsOpen() const { return groupObject->Active(); }

  // Actions of the buttons (equipment_actions.cpp).
  void EquipItem();
  void TakeOffItem();
  void OnClick_ReinforceItem();
  void OnClick_CombineItem();
  void OnClick_EquipGem();
  void OnClick_SelectTranscendence();
  void OnClick_EnchantItem();
  void OnClick_ChangeRandomOption();
  void OnClick_LockItem();
  void OnClick_ShareItem();
  void OnClick_DisassembleItem();
  void OnClick_ReleaseBelong();
  void OnClick_ReleaseBelongOk();
  void OnClickReleaseBelongClose();
  void OnClick_ReinforceStat();
  void OnClick_ReinforceStatClose();

  // Called when the server has answered the window's request and the bag is up to date.
  void NetworkComplete(eINVEN_PACKET_SEND_TYPE type);
  void RefreshLockState(std::int64_t itemId, bool isLocked);
  void RefreshBelongInfo(std::int64_t itemId);

 private:
  bool IsInert() const override { return !itemInfo || popupType == eITEM_POPUP_TYPE::MARKET; }
  void SetButtons();
  void ShowUpgradeButton();
  void ShowLockCaption();
  void ShowPage(CHAR_MANAGEMENT_TAB page);
  void OnOptionsChanged();
  void ShowEnchantRows();

  Ref<SceneObject> groupObject, equipMark, closeButton, enchantBonusButton, releaseBelongPopup,
      reinforceStatPopup;
  Ref<UI_ItemStatusInfo> statusInfo;
  Ref<UI_ItemRandomOption> randomOptionInfo;
  Ref<UI_ItemSetOption> setOptionInfo;
  Ref<UI_GemInfo> gemInfo;
  Ref<Label> horseTagLabel, labelLockItem;
  Ref<Price> releasePrice;
  Ref<TableLayout> statTable;
  std::vector<Ref<Label>> arr_lbl; // rows of the panel about enchant levels
  BackEntry releaseEntry, statEntry;
  eITEM_POPUP_TYPE popupType = eITEM_POPUP_TYPE::NONE;
};
