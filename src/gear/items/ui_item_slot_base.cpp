/*
 * Draws the simpler item slots from table rows: the icon, the grade's background and tag, and the
 * names of item and grade. The setters store the item's id, look up its row and pass the results
 * to small helpers that the item types share. A null item leaves the slot as it was. Selection is
 * separate from drawing, so new data does not clear it.
 */
#include "gear/items/ui_item_slot_base.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/items/game_item.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_ItemSlotBase);

namespace {

// Part "bg" with grade 3 gives "item_bg_grade_large_03" for a big slot and "item_bg_grade_03" for
// a small one. The 0 is fixed text, so the names fit grades of one digit.
std::string GradeSprite(std::string_view part, ItemSlotSize size, int grade) {
  return Format("item_{0}_grade_{1}0{2}", part, size == ItemSlotSize::Big ? "large_" : "", grade);
}

} // namespace

void UI_ItemSlotBase::Describe(Kind<UI_ItemSlotBase>& kind) {
  kind.Member("imgIcon", &UI_ItemSlotBase::imgIcon);
  kind.Member("bgGrade", &UI_ItemSlotBase::bgGrade);
  kind.Member("bg_gradeText", &UI_ItemSlotBase::bg_gradeText);
  kind.Member("icon_GemOn", &UI_ItemSlotBase::icon_GemOn);
  kind.Member("lb_name", &UI_ItemSlotBase::lb_name);
  kind.Member("lb_grade", &UI_ItemSlotBase::lb_grade);
  kind.Member("lb_GemCnt", &UI_ItemSlotBase::lb_GemCnt);
  kind.Member("gemInfo", &UI_ItemSlotBase::gemInfo);
  kind.Member("SelectCheck", &UI_ItemSlotBase::SelectCheck);
  kind.Operation("TouchItemImage", &UI_ItemSlotBase::TouchItemImage); // no layout calls this
}

void UI_ItemSlotBase::SetSlotData_CostItem(const SharedItem& item) {
  if (!item || item->GetTableID() <= 0) return;
  slotItemType = ItemSlotType::CostItem;
  tableItemId = item->GetTableID();
  const auto* row = TableManager::instance->tableDataUpgradeItem.GetData(tableItemId);
  if (!row) return;
  ShowIcon(row->sprite_name);
  SetGrade(row->grade);
  CommonMethod::SetSprite(bgGrade, GradeSprite("bg", slotItemSize, row->grade));
  SetShown(lb_name, slotItemSize == ItemSlotSize::Big);
  if (lb_name) lb_name->SetText(Text(row->name_kor));
}

void UI_ItemSlotBase::SetSlotData_InvenItem(const std::shared_ptr<BaseEquipItem>& piece) {
  if (!piece) return;
  slotItemType = ItemSlotType::InvenItem;
  uniqueItemId = piece->ID;
  tableItemId = piece->ItemID;
  const auto* row = TableManager::instance->tableBaseItemInfo.GetData(tableItemId);
  if (!row) return;
  ShowIcon(row->spriteName);
  CommonMethod::SetSprite(bgGrade, GradeSprite("bg", ItemSlotSize::Small, row->grade));
  ShowGradeName(row->grade);
}

void UI_ItemSlotBase::ShowIcon(std::string_view sprite) {
  if (!imgIcon) return;
  CommonMethod::SetSprite(imgIcon, sprite);
  imgIcon->TakeNaturalSize();
}

// The tag's sprite uses the grade as given, while the name and color treat a negative grade as 0.
void UI_ItemSlotBase::SetGrade(int grade) {
  CommonMethod::SetSprite(bg_gradeText, GradeSprite("tag", slotItemSize, grade));
  ShowGradeName(std::max(grade, 0));
}

void UI_ItemSlotBase::ShowGradeName(int grade) {
  if (!lb_grade) return;
  lb_grade->SetText(GameItem::GetItemGradeName(grade));
  // Colors are looked up one below the grade: grade 3 has name 3 but color 2.
  lb_grade->color = GameItem::GetItemGradeColor(grade - 1);
}

void UI_ItemSlotBase::TouchItemImage() {
  IsSelected = !IsSelected;
  // Deselecting hides the mark in every case, while selecting shows it only if IsShowTouchImage is
  // set. A mark therefore cannot stay behind if that flag is turned off while the slot is
  // selected.
  if (!IsSelected || IsShowTouchImage) SetShown(SelectCheck, IsSelected);
}
