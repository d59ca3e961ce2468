/*
 * Fills numbered rows with the icon, name and description of a hero's skills and hides the rows
 * left over. InitSkillDesc sets each row anew, so it can be called again for another hero.
 */
#include "stage/map/ui_stage_char_skill_desc.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "tables/local_text.h"
#include "tables/rows/skill_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_StageCharSkillDesc);

void UI_StageCharSkillDesc::Describe(Kind<UI_StageCharSkillDesc>& kind) {
  kind.Operation("OnClick_Close", &UI_StageCharSkillDesc::OnClick_Close);
}

void UI_StageCharSkillDesc::InitSkillDesc(std::int32_t charId, const ChosenSkills& selectSkill) {
  const std::size_t rows = selectSkill.size();
  std::size_t row = 0;
  for (const std::int32_t id : selectSkill) {
    const auto* skill = TableManager::instance->tableDataSkillInfo.GetData(id);
    // The last row is kept for the special action: with a size of 6, chosen skills fill rows 0 to
    // 4 at most. An id without a table row is skipped and leaves no gap.
    if (skill && row + 1 < rows) ShowRow(row++, skill);
  }
  ShowRow(row++, SpecialActionOf(charId));
  while (row < rows) ShowRow(row++, nullptr);
  backEntry.Open(UI_POPUP_STATE::NONE, {*this, [this] { Object().SetActive(false); }});
}

void UI_StageCharSkillDesc::ShowRow(std::size_t row, const TableDataSkillInfo* skill) {
  // Rows count from 0 but the layout's groups from 1, so row 0 is Desc_group_1.
  SceneObject& group = *Object().Find(fmt::format("Desc_group_{}", row + 1));
  group.SetActive(skill != nullptr);
  if (!skill) return;
  CommonMethod::SetSprite(FindWidget<Sprite>(group, "spt_skill_icon"), skill->icon_path);
  FindWidget<Label>(group, "lbl_skill_name")->SetText(Text(skill->name_kor));
  FindWidget<Label>(group, "lbl_skill_desc")->SetText(Text(skill->dungeon_reinforce_desc));
}
