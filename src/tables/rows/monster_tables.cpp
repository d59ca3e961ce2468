/*
 * Fills the rows of monsters, breakable objects and war units from the cells of their tables, by
 * column number. Most fields are copied as they are; the drops of TableDataMonsterInfo are also
 * gathered in a list, so that they can be handled alike.
 */
#include "tables/rows/monster_tables.h"

void TableDataBaseMonster::Columns(Cells& cells) {
  // Takes the keys itself instead of calling Keys. Column 2 is read twice, as reference_code here
  // and as isfixskill in the next run.
  cells(0, reference_id, name_kor, reference_code);
  cells(2, isfixskill, image_name, prefabname, sprite_name_1, material_name, sprite_name_dispose,
        sprite_name_g);
}

void TableDataMonsterInfo::Columns(Cells& cells) {
  Keys(cells);
  cells(1, type, attribute, level, minAttackDamage, maxAttackDamage, attackSpeed, defencePoint,
        minCriticalDamage, maxCriticalDamage, criticalChance, moveSpeed, healthPoint, healthPointMount,
        healthPointRate, resistRate_stun, resistRate_slow, resistRate_poison, resistRate_bleed,
        resistRate_freeze, avoidRate, reflectRate, immuneRate);
  // Reads an orb and its chance from two neighbouring columns, into their own fields and into
  // lst_orbInfo. A cell of 2500 means a chance of 25%. The list grows with each call, so filling
  // the same row twice would double it.
  const auto drop = [&](int column, std::int32_t& orb, float& chance) {
    cells(column, orb);
    chance = static_cast<float>(cells.Get<std::int32_t>(column + 1)); // whole ten-thousandths
    lst_orbInfo.push_back({orb, chance});
  };
  drop(23, dropGold, dropGoldChance);
  drop(25, dropExp, dropEXPChance);
  drop(27, dropHP, dropHPChance);
  drop(29, dropMP, dropMPChance);
  drop(31, dropShinmu, dropShinmuChance);
  cells(33, around_checktime, battlePoint);
  // The order of the calls is the order of the list: the skill orbs are its last three entries, at
  // indexes 5 to 7.
  drop(35, dropSkill_1, dropSkill_1_Chance);
  drop(37, dropSkill_2, dropSkill_2_Chance);
  drop(39, dropSkill_3, dropSkill_3_Chance);
  cells(41, element_type, element_value, race_atk_type, race_atk_value, human_def_value, dragon_def_value,
        demon_def_value, taoist_def_value, element_ui, race_ui, resistRate_electric, resistTime_poison,
        resistTime_bleed, resistTime_freeze, resistTime_stun, resistTime_slow, resistTime_electric,
        resistDmg_poison, resistDmg_bleed, resistDmg_freeze, resistDmg_slow, resistDmg_electric, main_class,
        sub_class);
}

void TableDataWorldMonster::Columns(Cells& cells) {
  Keys(cells);
  cells(1, prefabName, localizeName, korName, monsterType, attackType);
  cells(12, walkspeed, movespeed);
  cells(18, level);
  cells(22, attackspeed);
  cells(33, immuneRate);
  cells(35, resistRate_knockback, resistRate_knockout, resistRate_knockair);
  cells(40, skillid1);
  cells(44, skillid2);
  cells(48, skillid3);
  cells(61, monsterclass, normalattackid);
  cells(70, sideType, exceptionType, animstateType, monstersubclass, materialname, movable);
  cells(77, knockable);
  cells(86, element_sprite_name, tribe_text);
  cells(104, thumbnail_path, fx_appear_path, fx_die_path);
  cells(112, grabDistance);
  cells(117, weakAttribute);
}

void TableDataBaseGadget::Columns(Cells& cells) {
  Keys(cells);
  // Column 0 holds the key, and id gets the same cell again.
  cells(0, id, name_kor, prefabname, soul_use);
}

void TableDataGadgetStatus::Columns(Cells& cells) {
  Keys(cells);
  cells(1, gold, exp, hp, mp, shinmu, skill_1, skill_2, skill_3);
}

void TableDataBaseInfoWarUnit::Columns(Cells& cells) {
  Keys(cells);
  cells(1, type, attribute, status_id, desc, regen_time);
}

void TableDataLevelUpExpWarUnit::Columns(Cells& cells) {
  Keys(cells);
  // The level, two_key, isn't at the front of this table: it is read within the run, from column
  // 11.
  cells(1, group_id, name, skillid_01, skill01_cool, skillid_02, skill02_cool, skillid_03, skill03_cool,
        status_id, type, two_key, upgrade_cost, material_id, material_value, type_nid, unlock_type, unlock_id,
        unlock_value);
}
