/*
 * Fills the panels of the skill window with the skills that the caller passes in. Describe ties
 * the members to named widgets, and the Init methods then reuse the same slots for each skill or
 * group. They show a slot only if there is something to put in it, and mark the chosen one. The
 * panels don't follow later changes, so the caller has to run an Init method again after each.
 */
#include "gear/skills/skill_tab_panels.h"

#include "combat/skills/skill_info.h"
#include "engine/widgets/label.h"
#include "gear/bag/ui_equip_skill_book_slot.h"
#include "gear/skills/skill_figures.h"
#include "gear/skills/ui_skill_book_info.h"
#include "gear/skills/ui_skill_upgrade_slot.h"
#include "player/account/skill_record.h"
#include "tables/local_text.h"
#include "tables/rows/skill_tables.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_PanelActiveSkill);
COMPONENT(UI_PanelPassiveSkill);
COMPONENT(UI_PanelMetamorphosisSkill);

void UI_PanelActiveSkill::Describe(Kind<UI_PanelActiveSkill>& kind) {
  using Self = UI_PanelActiveSkill;
  kind.Widget("SkillSlot", &Self::skillSlot);
  kind.Widget("Label_SkillName", &Self::nameLabel);
  kind.Widget("SkillBook_Slot", &Self::equipSkillBookSlot);
  kind.Widget("SkillBook_Info", &Self::skillBookInfo);
  kind.Widget("Btn_ChangeSkill", &Self::changeSkillButton);
  kind.Member("listRuneSlot", &Self::listRuneSlot);
}

void UI_PanelActiveSkill::InitSkill(const SharedSkill& skill, std::int32_t rune) {
  SetShown(skillSlot, skill != nullptr);
  for (std::size_t i = 0; i < listRuneSlot.size(); ++i) {
    UI_SkillUpgradeSlot& slot = *listRuneSlot[i];
    // The order of the tests protects the access to the rune: first the skill, then the index,
    // then the ID. With three slots and the rune IDs 11 and 0, only the first slot is shown.
    const bool isUsed = skill && i < skill->Rune.size() && skill->Rune[i].ID > 0;
    slot.Object().SetActive(isUsed);
    if (!isUsed) continue;
    slot.InitSlot(*skill, skill->Rune[i]);
    slot.SelectObject(slot.Id == rune);
  }
  // The reason is worked out now and stored in the lambda, so it doesn't change until the next
  // InitSkill. An empty reason leaves the button usable.
  changeSkillButton->AllowUnless(
      [reason = skill ? WhyLocked(*skill, skill->UnlockLv) : Text("IDS_WhyNot_Choose")] { return reason; });
  nameLabel->SetText(skill ? SkillName(skill->ID) : "");
  // Everything below needs a skill, so the book's widgets are hidden here.
  if (!skill) {
    SetShown(equipSkillBookSlot, false);
    return SetShown(skillBookInfo, false);
  }
  skillSlot->InitSlot(*skill);
  skillSlot->SelectObject(rune == 0);
  SetSkillBook(*skill);
}

void UI_PanelActiveSkill::SetSkillBook(CSkillV& skill) const {
  const auto* row = SkillRow(skill.ID);
  const bool takesBooks = row && row->equip_skillBook == 1;
  SetShown(equipSkillBookSlot, takesBooks);
  SetShown(skillBookInfo, takesBooks);
  if (!takesBooks) return;
  const auto book = BookIn(skill);
  // A skill that takes books but has none still shows its slot, with a null book.
  equipSkillBookSlot->InitSlot(skill.ID, skill.UnlockLv, book, book != nullptr);
  skillBookInfo->InitSkillBookInfo(book.get());
}

void UI_PanelPassiveSkill::Describe(Kind<UI_PanelPassiveSkill>& kind) {
  kind.Widget("Label_SkillName", &UI_PanelPassiveSkill::nameLabel);
  kind.Member("listPassiveSlot", &UI_PanelPassiveSkill::listPassiveSlot);
}

void UI_PanelPassiveSkill::InitPassive(std::int32_t group, const SharedSkills& skills,
                                       const SharedSkill& selected) {
  nameLabel->SetText(PassiveGroupName(group));
  for (std::size_t i = 0; i < listPassiveSlot.size(); ++i) {
    UI_SkillUpgradeSlot& slot = *listPassiveSlot[i];
    // Skills beyond the last slot aren't shown, so the panel needs as many slots as its largest
    // group has skills.
    slot.Object().SetActive(i < skills.size());
    if (i >= skills.size()) continue;
    slot.InitSlot(*skills[i]);
    // Compares pointers and not IDs, so `selected` must be the same object as in the list. Null
    // marks nothing.
    slot.SelectObject(skills[i] == selected);
  }
}

void UI_PanelMetamorphosisSkill::InitMetamorphosis(const SharedSkills& skills, const SharedSkill& selected) {
  InitPassive(transformGroup, skills, selected);
}
