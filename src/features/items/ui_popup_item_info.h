#pragma once
#include <vector>

#include "features/items/item_tabs.h"
#include "features/items/ui_poup_item_base.h"
#include "ui/hub/back_entry.h"

class Price;
class TableLayout;
class UI_GemInfo;
class UI_ItemRandomOption;
class UI_ItemSetOption;
class UI_ItemStatusInfo;

// All there is to say of a piece of equipment, and what can be done with it. The character window has two of
// them: for the piece that was touched, and for the one that is worn. In the market nothing can be done.
class UI_PopupItemInfo : public UI_PoupItemBase {
 public:
  static void Describe(Kind<UI_PopupItemInfo>& kind);

  void OpenPopupInfo(const SharedItem& item, eITEM_POPUP_TYPE type);
  void InitPopup(const SharedItem& item, eITEM_POPUP_TYPE type); // fills it, shown or not
  void ClosePopupInfo();
  bool IsOpen() const { return obj_group->Active(); }

  // What its buttons do (equipment_actions.cpp).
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

  // The window has had the server's answer, and the bag is up to date.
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

  Ref<SceneObject> obj_group, equipMark, btnClose, btnEnchantBonus, ReleaseBelongPopup, ReinforceStatPopup;
  Ref<UI_ItemStatusInfo> statusInfo;
  Ref<UI_ItemRandomOption> randomOptionInfo;
  Ref<UI_ItemSetOption> setOptionInfo;
  Ref<UI_GemInfo> gemInfo;
  Ref<Label> lbl_mapae, labelLockItem;
  Ref<Price> releasePrice;
  Ref<TableLayout> statTable;
  std::vector<Ref<Label>> arr_lbl; // the rows of the panel of enchant levels
  BackEntry releaseEntry, statEntry;
  eITEM_POPUP_TYPE popupType = eITEM_POPUP_TYPE::NONE;
};
