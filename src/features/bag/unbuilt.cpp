// What the character window doesn't do yet. Not built yet: each of these moves to the file of its topic.
#include "features/bag/ui_char_management.h"
#include "features/bag/ui_panel_buy_inven_bag.h"
#include "features/bag/ui_panel_sell_item.h"
#include "player/items/item_info.h"

// Stands in for the parts of the character window that have no real body, so that code calling
// them gets a harmless answer: nothing happens, true comes back, or an empty result. A few bodies
// do keep state, because other code depends on it: the current tab in CurTap, the chosen item in
// SelectedItem and the list of picks. The handlers in upgrade_results.cpp read the tab and the
// chosen item to decide where an outcome is shown, so these have to stay right even while no page
// is drawn.
COMPONENT(UI_CharManagement);
COMPONENT(UI_PanelBuyInvenBag);
COMPONENT(UI_PanelSellItem);

using Window = UI_CharManagement;

// character_window.cpp, with the line above
bool Window::Initialize() {
  // Nothing is set up here, yet success is reported, so a caller that tests the result goes on.
  return true;
}
bool Window::ObjectSetting() {
  return true;
}
void Window::OpenInventory(ItemCategory, ItemSortType) {}
void Window::GotoLobby() {}
void Window::TopInfoSetting() {}
Ref<SceneObject> Window::GetItemSlot(ItemSlotSize) const {
  // There is no slot object behind this result, so a caller has to test it before use.
  return {};
}

// multi_selection.cpp, once the lists stand
void Window::ClearMultiSelectItem() {
  // Only the list of picks is emptied; SelectedItem stays, and no marks on slots are touched.
  listMultiSelectedItems.clear();
}

// window_tabs.cpp
void Window::ShowTap(CHAR_MANAGEMENT_TAB tab, bool) {
  // The flag has no effect here. Noting the tab matters even so: ShowAnew passes CurTap back in,
  // and the upgrade handlers compare it with their own page.
  CurTap = tab;
}
void Window::BackButton() {}

// hosted_popups.cpp
void Window::OpenSelectPopup(SharedItem item) {
  // The item may be none. SelectedItem is then none too, and both ReloadSelectedItem and
  // IsStillChosen answer false.
  SelectedItem = std::move(item);
}
void Window::OpenEquipPopup(SharedItem, eITEM_POPUP_TYPE) {}
// Closing leaves SelectedItem as it was, unlike CloseUpgradeCostItemPopup, which drops it.
void Window::CloseSelectPopup() {}
void Window::CloseEquipPopup() {}
void Window::OpenEtcItemPopup(SharedItem item) {
  SelectedItem = std::move(item);
}
void Window::CloseEtcItemPopup() {}
void Window::OpenUpgradeCostItemPopup(SharedItem item) {
  SelectedItem = std::move(item);
}
void Window::CloseUpgradeCostItemPopup() {
  // An answer that arrives after this finds no chosen item, so IsStillChosen is false for whatever
  // piece it names.
  SelectedItem = nullptr;
}
void Window::OpenBuyInvenPopup() {}
void Window::CloseBuyInvenPopup() {}
void Window::OpenSellCostItem(ItemCategory, SharedItem) {}
void Window::SuccessItemUnBelong(std::uint64_t) {}

// inventory_sorting.cpp
SharedItems Window::SortListData(ItemCategory) {
  // Empty for each category, so a list filled from this shows no items.
  return {};
}
SharedItems Window::ExecuteSort(ItemCategory, ItemSortType, SharedItems items) const {
  // Category and sort order are ignored, and the items come back in the order given. The parameter
  // is the function's own copy, so returning it moves the list.
  return items;
}

// consumables.cpp
void Window::UseBuffItem(std::int32_t, bool) {}

// character_model.cpp
void Window::UpdateInvenCharacterTotalPower(float) {}
void Window::OpenPopup_ViewPower(float, float) {}

// equipment_results.cpp
void Window::Complete_Equip(const Receive_Equip_Equip&) {}
void Window::Complete_UnEquip(const Receive_EquipItem_UnEquip&) {}
void Window::Complete_AutoEquip_MMO(const Receive_Equip_AutoEquip&) {}
void Window::Complete_EquipSet_Change_MMO(const Receive_EquipItem_Set_Change&) {}
void Window::Complete_ShowCostume(const Receive_Inven_Costume_Setting_Change&) {}
void Window::RefreshLockState(const Receive_Inven_Equip_ItemLock&) {}

// upgrade_results.cpp
void Window::Complete_EnchantItem_MMO(const Receive_Inven_Equip_Enchant&) {}
void Window::Complete_TranscendenceItem_MMO(const Receive_Inven_Item_Transcend&) {}
void Window::Complete_TranscendenceItem_Enchant_MMO(const Receive_Inven_Item_Transcend_Enchant&) {}
void Window::Complete_AddOption(const Receive_Inven_Equip_Option_Unlock&) {}
void Window::Complete_ChangeRandomOption_MMO(const Receive_Inven_Equip_Option_Change&) {}
void Window::Complete_AddGemSocket(const Receive_Inven_Equip_Jewel_Unlock&) {}
void Window::Complete_EquipGem_MMO(const Receive_Inven_Equip_Jewel_Mount&) {}
void Window::Complete_RemoveGem_MMO(const Receive_Inven_Equip_Jewel_UnMount&) {}
void Window::Complete_ReinforceItem_MMO(const Receive_Inven_Equip_LevelUp&) {}
void Window::Complete_CombineEquipItem_MMO(const Receive_Inven_Equip_Upgrade&) {}
void Window::Complete_UpgradeCostItem_MMO(const Receive_Inven_Count_UpgradeItem_Combine&) {}
void Window::Complete_AutoUpgradeGem() {}
void Window::CloseEnchantResult() {}
void Window::ShowEnchantResult(ITEM_ENCHANT_RESULT, bool, std::shared_ptr<BaseEquipItem>,
                               std::shared_ptr<BaseEquipItem>) {}

// other_results.cpp
void Window::Complete_SellItem_MMO(const Receive_Inven_Equip_SellItem&) {}
void Window::Complete_SellCostItem_MMO(const Receive_Inven_Count_SellItem&) {}
void Window::Complete_SellSkillSecretBook_MMO(const Receive_Inven_SkillBook_SellItem&) {}
void Window::Complete_UseItem(const Receive_Item_Use&, bool) {}
void Window::Complete_UseItem(const Receive_Inven_Count_Use&, bool) {}
void Window::Complete_EquipPotion(std::int32_t) {}
void Window::Complete_UnEquipPotion() {}
void Window::Complete_ExpendInven() {}
void Window::Complete_ShowStatusWindow(const Receive_Hero_StatWindow_AllInfos&) {}
void Window::Complete_Stat_Info_MMO(const Receive_Hero_Stat_Info&) {}
// The type of the answer alone chooses between this and the next overload: a reset and a new
// setting share one name.
void Window::Complete_ChangeStat_MMO(const Receive_Hero_Stat_Reset&) {}
void Window::Complete_ChangeStat_MMO(const Receive_Hero_Stat_Set&) {}
void Window::Reset_Inventory_Stone() {}
void Window::ClearSlotCheck() {}
void Window::UpdateMineExp() {}
