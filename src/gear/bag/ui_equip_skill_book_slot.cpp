/*
 * Shows a skill's book and keeps the skill, required level and book from InitSlot, so that a later
 * touch can check the level and open the popup with them.
 */
#include "gear/bag/ui_equip_skill_book_slot.h"

#include "core/events/notices.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/skills/ui_panel_skill_book.h"
#include "player/account/user_info.h"
#include "player/items/item_info.h"
#include "tables/local_text.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_EquipSkillBookSlot);

void UI_EquipSkillBookSlot::Describe(Kind<UI_EquipSkillBookSlot>& kind) {
  kind.Widget("Item_Parent", &UI_EquipSkillBookSlot::itemParent);
  kind.Operation("OnClick_Slot", &UI_EquipSkillBookSlot::OnClick_Slot);
}

void UI_EquipSkillBookSlot::InitSlot(std::int32_t skill, std::int32_t unlockLevel,
                                     std::shared_ptr<SecretBook> data, bool isEquip) {
  skillId = skill;
  requiredLevel = unlockLevel;
  equipData = std::move(data);
  if (!slot) slot = UI_ItemObjectSlot::MakeUnder(*itemParent, ItemSlotSize::Small);
  // A book that isn't equipped stays hidden, but equipData still keeps it for the popup.
  const bool isShown = equipData && isEquip;
  SetShown(slot, isShown);
  if (!isShown) return;
  slot->ShowViewOnly(MakeItem(equipData), ItemSlotSize::Small);
}

void UI_EquipSkillBookSlot::OnClick_Slot() {
  // Reaching the required level is enough: with requiredLevel 30, level 29 gets the tooltip and
  // level 30 goes on to the popup.
  if (UserInfo::instance().GetLevel() < requiredLevel)
    return CommonMethod::CreateEventOpenTooltip(Text("IDS_SkillBook_LevelLimit", requiredLevel));
  if (UI_PanelSkillBook::instance)
    UI_PanelSkillBook::instance->OpenPopup(skillId, equipData, SkillBook_InvenTab::INVEN);
}
