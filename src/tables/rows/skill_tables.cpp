/*
 * Maps the columns of the skill tables to the fields of a row by position. A call of cells names
 * its first column, counted from 0, and its fields take the columns from there on, an array one
 * for each element. The order of the arguments is therefore the table's layout: a field added,
 * dropped or resized shifts what follows it in the same call.
 */
#include "tables/rows/skill_tables.h"

void TableDataSkillInfo::Columns(Cells& cells) {
  Keys(cells);
  cells(1, name_eng, name_kor, skill_job, type, skill_group, skill_grade, TypeProjectile, icon_path,
        preview_path, desc, prefabs, max_skill_id);
  // The eight prefabs put max_skill_id at column 19. Columns 20, 22 and 24 have no field, hence
  // the separate calls.
  cells(21, rangeType);
  cells(23, equip_skillBook);
  cells(25, local_type, passive_group_id, passive_group_index, passive_statusViewCount, animationParamater,
        dungeon_reinforce_desc, skill_upgrade_desc, needSkillIndex, needSkillLevel);
}

void TableDataSkillLevelUp::Columns(Cells& cells) {
  Keys(cells);
  // hitCount takes columns 11 to 15 and runeID 21 to 23, which puts range at 30 and moveDistance
  // at 41 to 45.
  cells(1, two_key, skill_maxLv, upgradeID, upgrade_skillPoint_value, upgradeSkillPointType,
        return_skillPoint, reset_costType, reset_costValue, coolTime, adddmg_per, hitCount, Isknock,
        status_id, status_value, status_lifeTime, summonObject, runeID, skill_level_desc,
        skill_next_level_desc, material_id, material_count, wealth_id, wealth_count, range, IsknockPer,
        status_per, totalHitCount, apply_target, apply_rune, hitAngle, moveDistance);
}

void TableDataBaseRune::Columns(Cells& cells) {
  Keys(cells);
  cells(1, two_key, name_kor, desc, icon_name, max_lv, rune_unlock_lv, upgrade_skillPoint_value,
        return_skillPoint, reset_costType, reset_costValue, statusID, statusValue);
}

void TableDataSkillList::Columns(Cells& cells) {
  Keys(cells);
  cells(0, skillID, jobID, skillType, skillIndex, unlockLevel, unlockJobStep);
}

void TableDataCommonSkill::Columns(Cells& cells) {
  Keys(cells);
  cells(1, char_id, type, addDamage, isKnock, isKnock_per, isKnock_dis);
}

void TableDataBaseInfoSkillEffect::Columns(Cells& cells) {
  Keys(cells);
  cells(1, name_eng, prefab_path);
  cells(3, position.x, position.y, position.z, rotation.x, rotation.y, rotation.z, scale.x, scale.y, scale.z);
  // The cell holds a number: 0 gives false, any other value true.
  body_follow = cells.Get<std::int32_t>(12) != 0;
  rotation_follow = cells.Get<std::int32_t>(13) != 0;
}

void TableDataSkillSecretBook::Columns(Cells& cells) {
  Keys(cells);
  cells(1, local_name, grade, status_id, status_per_id, status_per_min, status_per_max, status_lifeTime_id,
        status_lifeTime_min, status_lifeTime_max, status_value_id, status_value_min, status_value_max,
        local_status_per_title, local_status_lifeTime_title, local_status_value_title,
        local_status_per_notation, local_status_lifeTime_notation, local_status_value_notation,
        local_status_per_makeItem, local_status_lifeTime_makeItem, local_status_value_makeItem, sell_type,
        sell_value, icon_name, bg_small, bg_big, add_rate_make);
  // The call above ends at column 27. Columns 28, 34, 35 and 37 have no field.
  cells(29, item_category, item_desc, type, item_group, item_group_sub);
  cells(36, sub_name);
  cells(38, warehouse_use, max_mount);
}
