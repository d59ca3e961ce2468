/*
 * Connects the windows for a weapon's details and for its level-up with their layouts. Both
 * Activate methods ask IsKnown first, so an id that the item table doesn't have leaves the window
 * as it was. The level-up window then hands over to the crafting window in uiMakeItem.
 */
#include "app/showrooms/weapon_windows.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/crafting/ui_make_item.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_WeaponManagement);
COMPONENT(UI_WeaponDetail);
COMPONENT(UI_WeaponLevelUp);

namespace {

bool IsKnown(std::int32_t weaponID) {
  // Just the existence of the row counts here. TableManager::instance has to exist before a window
  // is activated.
  return TableManager::instance->tableBaseItemInfo.GetData(weaponID) != nullptr;
}

} // namespace

void UI_WeaponDetail::Describe(Kind<UI_WeaponDetail>& kind) {
  kind.Member("unitImage", &UI_WeaponDetail::unitImage);
  kind.Member("unitLevel", &UI_WeaponDetail::unitLevel);
  kind.Member("unitName", &UI_WeaponDetail::unitName);
  kind.Member("spt_SkillImages", &UI_WeaponDetail::spt_SkillImages);
  kind.Member("lbl_skillLevel", &UI_WeaponDetail::lbl_skillLevel);
  kind.Member("lst_status", &UI_WeaponDetail::lst_status);
  kind.Member("obj_orderUnit", &UI_WeaponDetail::obj_orderUnit);
  kind.Operation("OnClickOrderUnit", &UI_WeaponDetail::OnClickOrderUnit);
}

void UI_WeaponDetail::Activate(std::int32_t weaponID, const std::vector<std::int32_t>& /*skillIDs*/) const {
  if (!IsKnown(weaponID)) return;
  // Empties each line, so that no status of the weapon shown before remains.
  for (const Ref<Label>& line : lst_status) line->SetText("");
}

void UI_WeaponDetail::OnClickOrderUnit() const {
  SetShown(obj_orderUnit, true);
}

void UI_WeaponLevelUp::Describe(Kind<UI_WeaponLevelUp>& kind) {
  kind.Member("lbl_weaponName", &UI_WeaponLevelUp::lbl_weaponName);
  kind.Member("lbl_makeItemName", &UI_WeaponLevelUp::lbl_makeItemName);
  kind.Member("lbl_itemName", &UI_WeaponLevelUp::lbl_itemName);
  kind.Member("lbl_itemNumber", &UI_WeaponLevelUp::lbl_itemNumber);
  kind.Member("lbl_statusNames", &UI_WeaponLevelUp::lbl_statusNames);
  kind.Member("lbl_statusNumber", &UI_WeaponLevelUp::lbl_statusNumber);
  kind.Member("uiMakeItem", &UI_WeaponLevelUp::uiMakeItem);
  // The string, and not the method's name, is what a layout refers to, so the two can't be renamed
  // independently of the layout.
  kind.Operation("OnCliclLevelUp", &UI_WeaponLevelUp::OnCliclLevelUp);
}

void UI_WeaponLevelUp::Activate(std::int32_t weaponID, int /*weaponLevel*/) const {
  // uiMakeItem is optional, and without it the call does nothing. It is activated without the id,
  // so it isn't told which weapon was chosen.
  if (IsKnown(weaponID) && uiMakeItem) uiMakeItem->Activate();
}

void UI_WeaponLevelUp::OnCliclLevelUp() const {
  LogMgr::Log(LogEnum::Default, "OnClick Weapon Level Up");
}
