/*
 * Fills a slot with a cost item and handles a touch on it. InitSlot sets up either the empty look
 * or the item's data, amount and gem mark; the other views then change that result by hiding parts
 * or switching touches off. ShowSelectMark writes both IsSelected and the check mark, so the two
 * agree. OnClick reports to the gem panel of the character window, and only once SettingSlot has
 * set the tab to EQUIPGEM.
 */
#include "gear/bag/ui_cost_item_slot.h"

#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/upgrade/ui_panel_equip_gem.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_CostItemSlot);

void UI_CostItemSlot::Describe(Kind<UI_CostItemSlot>& kind) {
  kind.Extends<UI_ItemSlotBase>();
  kind.Member("lb_Conut", &UI_CostItemSlot::lb_Conut);
  kind.Operation("OnClick", &UI_CostItemSlot::OnClick);
}

void UI_CostItemSlot::InitSlot(const SharedItem& info, ItemSlotSize size) {
  const bool isEmpty = !info || info->GetTableID() <= 0;
  SetEmptySlot(isEmpty);
  if (isEmpty) return;
  slot_item_info = info;
  slotItemSize = size;
  SetSlotData_CostItem(info);
  // SetEmptySlot(false) has just shown gemInfo, so it is hidden again here; only a gem in a small
  // slot gets it back from SetGemViewSlot.
  SetShown(gemInfo, false);
  if (size == ItemSlotSize::Small) SetGemViewSlot(*info);
  const std::string unit = size == ItemSlotSize::Big ? Text("IDS_Inventory_Msg_Unit") : "";
  lb_Conut->SetText(CommonMethod::GetLocalTextDirect(std::to_string(info->GetAmount()) + unit, {}));
  ShowSelectMark(IsSelected);
}

void UI_CostItemSlot::InitSlot_ViewResult(const SharedItem& info, ItemSlotSize size) {
  InitSlot(info, size);
  if (info && info->GetTableID() > 0) SetViewOnly(false);
}

void UI_CostItemSlot::SetEmptySlot(bool isEmpty) {
  SetShown(lb_Conut, !isEmpty);
  SetShown(gemInfo, !isEmpty);
  SetShown(lb_grade, !isEmpty);
  if (isEmpty) CommonMethod::SetSprite(bgGrade, "item_bg_grade_01");
  if (imgIcon) imgIcon->SetAlpha(isEmpty ? 80 / 255.0f : 1);
}

// Gems also show their grade.
void UI_CostItemSlot::SetGemViewSlot(const CommonClass::ItemInfo& info) {
  // A missing row gives MAX, which is neither GEM nor STONE, so the method returns before the
  // grade is read from the row.
  const auto* row = UpgradeItemRow(info.GetTableID());
  const ItemKind kind = row ? ItemKind{row->type} : ItemKind::MAX;
  if (kind != ItemKind::GEM && kind != ItemKind::STONE) return;
  SetShown(gemInfo, kind == ItemKind::GEM);
  SetShown(icon_GemOn, kind == ItemKind::GEM);
  if (lb_GemCnt) lb_GemCnt->SetText(std::to_string(row->grade));
}

void UI_CostItemSlot::ShowSelectMark(bool isShow) {
  IsSelected = isShow;
  SetShown(SelectCheck, isShow);
}

void UI_CostItemSlot::SetTouchable(bool isTouchable) {
  if (const auto area = Object().Get<TouchArea>()) area->SetEnabled(isTouchable);
  if (const auto button = Object().Get<Button>()) button->SetEnabled(isTouchable);
}

void UI_CostItemSlot::SetViewOnly(bool isView) {
  ShowSelectMark(false);
  SetTouchable(!isView);
  // Set for both values of isView, so after InitSlot_ViewResult the widgets are enabled but
  // OnClick still returns at once.
  isDontTouch = true;
}

void UI_CostItemSlot::UpdateSlot() {
  ShowSelectMark(IsSelected);
  if (slot_item_info) lb_Conut->SetText(std::to_string(slot_item_info->GetAmount()));
}

void UI_CostItemSlot::SettingSlot(CHAR_MANAGEMENT_TAB tab, bool isShowCheck) {
  tabType = tab;
  IsShowTouchImage = isShowCheck;
}

void UI_CostItemSlot::SetMaterialView(bool isView) {
  SetShown(lb_Conut, !isView);
  SetShown(gemInfo, !isView);
  IsShowTouchImage = false;
  ShowSelectMark(false);
  SetTouchable(!isView);
}

void UI_CostItemSlot::SetCountView(int amount) {
  // This hides the amount too, so the label has to be shown again after it.
  SetMaterialView(true);
  SetShown(lb_Conut, true);
  lb_Conut->SetText(std::to_string(amount));
}

void UI_CostItemSlot::OnClick() {
  const auto window = UI_CharManagement::instance;
  if (isDontTouch || tabType != CHAR_MANAGEMENT_TAB::EQUIPGEM || !window) return;
  // The window's picks are cleared before this slot sets its own mark, so the clearing can't
  // remove it. A touch on a picked slot skips this, turns the mark off and passes false to the
  // panel.
  if (!IsSelected) window->ClearMultiSelectItem();
  ShowSelectMark(IsShowTouchImage && !IsSelected);
  window->SelectedItem = slot_item_info;
  if (window->equipGemPanel) window->equipGemPanel->ChangeEquipGemInfo(IsSelected, slot_item_info);
}
