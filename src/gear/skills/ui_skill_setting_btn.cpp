/*
 * Fills one slot button from the slot's place, its skill id and the level that opens it.
 * SetBtnInfo compares the hero's level with that level once, and the icon, name, lock and reason
 * for refusal all follow from the result, so a button can be filled again for another skill.
 */
#include "gear/skills/ui_skill_setting_btn.h"

#include "combat/skills/skill_info.h"
#include "engine/widgets/button.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "gear/skills/skill_figures.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/skill_tables.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_SkillSettingBtn);

void UI_SkillSettingBtn::Describe(Kind<UI_SkillSettingBtn>& kind) {
  using Self = UI_SkillSettingBtn;
  kind.Widget("Button", &Self::button);
  kind.Widget("Icon", &Self::spriteIcon);
  kind.Widget("Number", &Self::labelSkillNumber);
  kind.Widget("Name", &Self::labelSkillName);
  kind.Widget("Lock", &Self::objectLock);
  kind.Widget("Lock/Level", &Self::labelLock);
}

void UI_SkillSettingBtn::SetBtnInfo(int slotIndex, std::int32_t skillId, int unlockLevel) {
  const bool isLocked = UserInfo::instance().GetLevel() < unlockLevel;
  // A locked slot looks up no row, so it shows neither icon nor name even if `skillId` is set.
  const auto* row = isLocked ? nullptr : SkillRow(skillId);
  SetShown(spriteIcon, row != nullptr);
  if (row) CommonMethod::SetSprite(spriteIcon, row->icon_path);
  labelSkillName->SetText(row ? Text(row->name_kor) : "");
  // Slots count from 0 but their texts from 1: slot 0 uses IDS_Skill_Skillslot_1.
  labelSkillNumber->SetText(Text(fmt::format("IDS_Skill_Skillslot_{}", slotIndex + 1)));
  SetShown(objectLock, isLocked);
  labelLock->SetText(std::to_string(unlockLevel));
  button->Object().GetOrAdd<DimButton>().AllowUnless(
      [isLocked, unlockLevel] { return isLocked ? Text("IDS_WhyNot_Level", unlockLevel) : ""; });
}
