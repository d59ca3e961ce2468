/*
 * Fills the popup of a piece of equipment and decides which actions it offers. OpenPopupInfo
 * activates the group, and InitPopup closes the side panels, stores the item and popupType, and
 * hands the item to the sections for stats, random options, gems and set bonus. SetButtons comes
 * after that and combines popupType, the item's table row, its token state and the edition.
 * Costumes and the horse tags of the edition KW take separate paths through these choices.
 */
#include "gear/items/ui_popup_item_info.h"

#include "core/settings/edition.h"
#include "engine/widgets/button.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_gem_info.h"
#include "gear/items/ui_item_options.h"
#include "gear/items/ui_item_status_info.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/widgets/price.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PopupItemInfo);

using enum eITEM_POPUP_TYPE;
using CommonClass::ItemInfo;

namespace {

// Returns false if the item has no row, so a true result also tells the caller that the row
// exists.
bool IsAtMostLevel(const ItemInfo& item) {
  const auto* row = EquipmentRow(item.GetTableID());
  return row && item.GetLevel() >= row->maxlv;
}

// Returns why the hero in the window can't wear the item, or an empty text.
std::string WhyNotWear(const ItemInfo& item) {
  const auto window = UI_CharManagement::instance;
  const auto* row = EquipmentRow(item.GetTableID());
  // Without the window there is no chosen hero to check against, so only the general text is
  // possible.
  if (!window || !row) return Text("IDS_Item_NotEquip_Desc");
  if (CanBeWorn(item.GetTableID(), window->curCharId)) return {};
  // Special varieties bring their own explanation in the table, which takes precedence over class
  // and level.
  if (ItemVariety{row->item_variety} != ItemVariety::NORMAL) return Text(row->unEquipItem_Desc);
  // If the class matches, the level is given as the reason: an item_equiplevel of 40 yields the
  // text with 40.
  return row->job != window->curCharId ? Text("IDS_Item_OtherClass")
                                       : Text("IDS_Item_WearLevel", row->item_equiplevel);
}

// Returns false if the item can't be combined into a higher grade.
bool HasNextGrade(const ItemInfo& item) {
  const auto* row = TableManager::instance->tableDataItemLevelUpInfo.GetData(item.GetTableID());
  // An item without a row counts as combinable. Only a row whose upgrade_id is 0 or less blocks
  // the button.
  return !row || row->upgrade_id > 0;
}

// Returns false in one case only: bindingCommand is set to 1 and the item's equipment data has a
// belong of 0.
bool CanBeReleased(const ItemInfo& item) {
  return CommandNumber(bindingCommand) != 1 || !item.equip_item || item.equip_item->belong != 0;
}

// The same kind of item in another edition is treated like other equipment.
bool IsHorseTagOfKw(const ItemInfo& item) {
  return IsKwEdition() && item.item_kind == ItemKind::MAPAE;
}

} // namespace

// Binds the widgets by path and the handlers by name; both must match the layout exactly. Widgets
// of the two side panels lie under the paths of their panels, so moving a panel changes several
// lines.
void UI_PopupItemInfo::Describe(Kind<UI_PopupItemInfo>& kind) {
  using Self = UI_PopupItemInfo;
  kind.Extends<UI_PoupItemBase>();
  kind.Widget("Group_ItemInfo", &Self::groupObject);
  kind.Widget("Group_ItemInfo/Frame/LB_ItemName", &Self::lbName);
  kind.Widget("Group_ItemInfo/Frame/BgGroup/Bg_Head", &Self::bgGrade);
  kind.Widget("Group_ItemInfo/Frame/EquipMark", &Self::equipMark);
  kind.Widget("Group_ItemInfo/Frame/Btn_Close", &Self::closeButton);
  kind.Widget("Group_ItemInfo/Frame/StatusGroup", &Self::statusInfo);
  kind.Widget("Group_ItemInfo/Frame/RandomGroup", &Self::randomOptionInfo);
  kind.Widget("Group_ItemInfo/Frame/SetItemGroup", &Self::setOptionInfo);
  kind.Widget("Group_ItemInfo/Frame/GemInfo", &Self::gemInfo);
  kind.Widget("Group_ItemInfo/Frame/LB_MapaeDesc", &Self::horseTagLabel);
  kind.Widget("Group_ItemInfo/Frame/BottomBtnGroup", &Self::buttons);
  kind.Widget("Group_ItemInfo/Frame/Btn_ReinforceStat", &Self::enchantBonusButton);
  kind.Widget("Group_ItemInfo/Frame/BottomBtnGroup/Btn_NFT", &Self::nftItemButton);
  kind.Widget("Group_ItemInfo/Frame/BottomBtnGroup/Btn_NFT/Label", &Self::labelNftItem);
  kind.Widget("Group_ItemInfo/Frame/BottomBtnGroup/Btn_LockItem/Label", &Self::labelLockItem);
  kind.Widget("Group_ItemInfo/Frame/ReleaseBelongPopup", &Self::releaseBelongPopup);
  kind.Widget("Group_ItemInfo/Frame/ReleaseBelongPopup/Frame/BuyButton/lb_cost_value", &Self::releasePrice);
  kind.Widget("Group_ItemInfo/Frame/ReinforceStatPopup", &Self::reinforceStatPopup);
  kind.Widget("Group_ItemInfo/Frame/ReinforceStatPopup/Frame/table", &Self::statTable);
  kind.Member("arr_lbl", &Self::arr_lbl);
  kind.Operation("EquipItem", &Self::EquipItem);
  kind.Operation("TakeOffItem", &Self::TakeOffItem);
  kind.Operation("OnClick_ReinforceItem", &Self::OnClick_ReinforceItem);
  kind.Operation("OnClick_CombineItem", &Self::OnClick_CombineItem);
  kind.Operation("OnClick_EquipGem", &Self::OnClick_EquipGem);
  kind.Operation("OnClick_SelectTranscendence", &Self::OnClick_SelectTranscendence);
  kind.Operation("OnClick_EnchantItem", &Self::OnClick_EnchantItem);
  kind.Operation("OnClick_ChangeRandomOption", &Self::OnClick_ChangeRandomOption);
  kind.Operation("OnClick_LockItem", &Self::OnClick_LockItem);
  kind.Operation("OnClick_ShareItem", &Self::OnClick_ShareItem);
  kind.Operation("OnClick_DisassembleItem", &Self::OnClick_DisassembleItem);
  kind.Operation("OnClick_ReleaseBelong", &Self::OnClick_ReleaseBelong);
  kind.Operation("OnClick_ReleaseBelongOk", &Self::OnClick_ReleaseBelongOk);
  kind.Operation("OnClickReleaseBelongClose", &Self::OnClickReleaseBelongClose);
  kind.Operation("OnClick_ReinforceStat", &Self::OnClick_ReinforceStat);
  kind.Operation("OnClick_ReinforceStatClose", &Self::OnClick_ReinforceStatClose);
}

void UI_PopupItemInfo::OpenPopupInfo(const SharedItem& item, eITEM_POPUP_TYPE type) {
  groupObject->SetActive(true);
  InitPopup(item, type);
}

void UI_PopupItemInfo::ClosePopupInfo() {
  // The side panels are closed through their own handlers, not merely hidden along with the group.
  OnClickReleaseBelongClose();
  OnClick_ReinforceStatClose();
  groupObject->SetActive(false);
}

void UI_PopupItemInfo::InitPopup(const SharedItem& item, eITEM_POPUP_TYPE type) {
  // Close the panels about the item that was shown before.
  OnClickReleaseBelongClose();
  OnClick_ReinforceStatClose();
  // Set this before SetButtons, which reads it, as do ShowUpgradeButton and IsInert.
  popupType = type;
  SetInfoData(item);
  // Without equipment data only the head is updated, since the sections below read equip_item.
  if (!item || !item->equip_item) return;

  // Both types show an item that the hero is wearing.
  equipMark->SetActive(type == EQUIP || type == COMPARE);
  statusInfo->InitItemStatusInfo(item);
  const auto window = UI_CharManagement::instance;
  // Differences to the worn item make sense only for a selected item of the hero's own class while
  // the window also shows the worn one. Otherwise false is passed, so that differences of an
  // earlier item don't stay.
  statusInfo->SetAddValue(type == SELECT && window && window->detailPopupState == COMPARE &&
                          item->equip_job == window->curCharId);
  // Costumes have neither random options nor gems, so these sections are hidden and not filled.
  SetShown(randomOptionInfo, !item->isCostume);
  SetShown(gemInfo, !item->isCostume);
  if (!item->isCostume) {
    randomOptionInfo->InitItemRandomStatusInfo(*item->equip_item);
    gemInfo->InitGemInfo(item);
  }
  SetShown(setOptionInfo, true);
  setOptionInfo->InitItemSetOption(*item);
  SetButtons();
  SetShown(horseTagLabel, IsHorseTagOfKw(*item));
  // The text is set for any item with a row, but the line above shows the label only for a horse
  // tag of the edition KW.
  if (const auto* row = EquipmentRow(item->GetTableID())) horseTagLabel->SetText(Text(row->unEquipItem_Desc));
}

void UI_PopupItemInfo::SetButtons() {
  const ItemInfo& item = *itemInfo;
  const auto* row = EquipmentRow(item.GetTableID());
  // An item without a row counts as enchantable; a row rules it out with an enchant_max_level of
  // 0.
  const bool canEnchant = !row || row->enchant_max_level != 0;
  const bool plain = !item.isCostume, tag = IsHorseTagOfKw(item), own = popupType != MARKET;
  HideButtons();
  enchantBonusButton->SetActive(own && !item.isCostume); // the bonus only counts worn equipment
  SetShown(closeButton, popupType == SELECT || popupType == EQUIP);
  SetNftItem();
  // For an unlocked token the rest of the bottom row stays hidden, as HideButtons left it.
  // Costumes continue in any case.
  if (plain && item.GetNftItemState() == ItemInfo::NftItemState::UnlockedNftItem) return;

  ShowUpgradeButton();
  ShowButtons({"Btn_DisassembleItem"}, row && row->disassemble_item != 0);
  ShowButtons({"Btn_ShareItem"}, !tag);
  ShowButtons({"Btn_ChangeOption", "Btn_EquipGem"}, plain && !tag);
  ShowButtons({"Btn_Transcendence"}, own && plain && !tag && row && row->transcendence_condition_type != 0);
  // Costumes can be locked only in the popups for the selected and the worn item. For other
  // equipment only the horse tag is excluded.
  ShowButtons({"Btn_LockItem"}, plain ? !tag : popupType == SELECT || popupType == EQUIP);
  // A costume with an enchant_max_level of 0 still gets this button if it is selected in the bag
  // and the edition is not KW.
  ShowButtons({"Btn_Enchant_Inven"},
              own && (canEnchant || (!plain && popupType == SELECT && !IsKwEdition())));
  ShowButtons({"Btn_ReleaseBelong"}, own && plain && CanBeReleased(item));
  // This button and Btn_TakeOff exclude each other: one needs the type SELECT, the other any type
  // but SELECT and MARKET.
  ShowButtons({"Btn_Equip"}, popupType == SELECT);
  ShowButtons({"Btn_TakeOff"}, own && popupType != SELECT && !tag);
  // The button stays visible if the hero can't wear the item, but it is blocked with the reason.
  AllowButtonUnless("Btn_Equip", WhyNotWear(item));
  ShowLockCaption();
}

// Offers to level up the item, or at its highest level to combine it into the next grade.
void UI_PopupItemInfo::ShowUpgradeButton() {
  // The bag and the other popups have separate buttons for the same actions. Only one set is
  // touched here, so HideButtons must have run before.
  const bool inBag = popupType == SELECT, atMost = IsAtMostLevel(*itemInfo);
  const std::string_view combine = inBag ? "Btn_Combine_Inven" : "Btn_Combine_Equip";
  const auto* row = EquipmentRow(itemInfo->GetTableID());
  // SetButtons lets costumes past its own check, so a costume that is an unlocked token is stopped
  // here.
  if (itemInfo->GetNftItemState() == ItemInfo::NftItemState::UnlockedNftItem) return;
  ShowButtons({inBag ? "Btn_Reinforce_Inven" : "Btn_Reinforce_Equip"}, !atMost);
  // With a maxlv of 30, an item of level 29 can be levelled up and one of level 30 combined. With
  // a maxlv of 0 it gets neither button. The row is read only if atMost is true, which requires
  // that it exists.
  ShowButtons({combine}, atMost && row->maxlv != 0);
  AllowButtonUnless(combine, HasNextGrade(*itemInfo) ? "" : Text("IDS_Inventory_Msg_ReachGradeLimit"));
}

// The caption follows the current lock state, so call this again whenever the lock changes.
void UI_PopupItemInfo::ShowLockCaption() {
  labelLockItem->SetText(Text(itemInfo->GetLock() ? "IDS_Restore_UnButton" : "IDS_Button_Lock"));
}
