/*
 * Shows an item with the options from its gems and, if the popup has that part, its sockets.
 * InitPopup and UpdatePopup share ShowItem and differ in whether the socket part is set up or
 * updated. The methods that use gemInfo also work without it.
 */
#include "gear/upgrade/ui_popup_equip_gem.h"

#include "gear/items/ui_gem_info.h"
#include "gear/items/ui_item_options.h"
#include "gear/items/ui_item_status_info.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "tables/rows/item_tables.h"

COMPONENT(UI_PopupEquipGem);

void UI_PopupEquipGem::Describe(Kind<UI_PopupEquipGem>& kind) {
  kind.Extends<UI_PoupItemBase>();
  kind.Member("statusInfo", &UI_PopupEquipGem::statusInfo);
  kind.Member("gemOptions", &UI_PopupEquipGem::gemOptions);
  kind.Member("gemInfo", &UI_PopupEquipGem::gemInfo);
}

void UI_PopupEquipGem::ShowItem(const SharedItem& item) {
  SetInfoData(item);
  statusInfo->InitItemStatusInfo(item);
  statusInfo->SetAddValue(false);
  gemOptions->InitGemOptionInfo(*item);
}

void UI_PopupEquipGem::InitPopup(const SharedItem& item) {
  ShowItem(item);
  if (!gemInfo) return;
  gemInfo->InitGemInfo(item);
  gemInfo->SetAddGemSocketUI();
}

void UI_PopupEquipGem::UpdatePopup(const SharedItem& item) {
  ShowItem(item);
  if (!gemInfo) return;
  gemInfo->UpdateGemInfo(item);
  gemInfo->SetAddGemSocketUI();
}

bool UI_PopupEquipGem::GetIsPossibleEuqip() const {
  // Without a socket part this is false, although GetRemainEquipSlot then returns 0, so one can't
  // be derived from the other.
  return gemInfo && gemInfo->GetIsPossibleEuqip();
}

int UI_PopupEquipGem::GetRemainEquipSlot() const {
  return gemInfo ? gemInfo->GetRemainEquipSlot() : 0;
}

void UI_PopupEquipGem::SetSelectSlot(int socket, bool isSelect) {
  if (gemInfo) gemInfo->SetSelectSlot(socket, isSelect);
}

void UI_PopupEquipGem::ShowSelectOption(const SharedItem& gem, int socket) {
  const auto* row = gem ? UpgradeItemRow(gem->GetTableID()) : nullptr;
  // A null gem and a gem without a row are treated alike: socket 0 is passed and the preview is
  // removed. The options are rebuilt first, and the preview is added to them afterwards.
  gemOptions->InitGemOptionInfo(*itemInfo, row ? socket : 0);
  row ? gemOptions->AddSelectOption(ValueInfo::From({row->option_type, row->option_value}))
      : gemOptions->RemoveSelectOption();
}
