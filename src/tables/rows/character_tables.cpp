/*
 * Assigns the columns of the hero, level, NPC and title tables to their fields. A call names its
 * first column, and each further field takes the next one, so the order of the arguments is the
 * order in the file. A field added in the middle of a call moves all that follow it there. Columns
 * between two calls are skipped on purpose of the numbering, as 17 to 19 are for hero classes.
 */
#include "tables/rows/character_tables.h"

void TableDataBaseCharacter::Columns(Cells& cells) {
  Keys(cells);
  cells(1, name_eng, name_kor, baseWeaponIndex, limiteLevel, skillPoint_buyLimit);
  // The first three slots are in columns 6 to 8, the last two in 49 and 50.
  cells(6, skillSlot_unlockLv[0], skillSlot_unlockLv[1], skillSlot_unlockLv[2]);
  cells(9, spritePath, outgameprefabPath, ingameprefabPath, default_stage, base_move_speed, base_attack_speed,
        demonForm_sprite, attackStart_ID);
  cells(20, specialActionID);
  cells(26, animatorController, chargeAttackID, demonformID);
  cells(32, skillslot1_power_gauge, skillslot2_power_gauge, skillslot3_power_gauge, transform_gauge);
  cells(37, bTypeAttackStartID, inven_init, inven_limit, fath_spritename_long, fath_spritename_short,
        fath_spritename_icon, leader_skill_id);
  cells(45, default_status_id, default_status_value, warehouse_int, warehouse_limit);
  cells(49, skillSlot_unlockLv[3], skillSlot_unlockLv[4]);
  cells(51, skillslot4_power_gauge, skillslot5_power_gauge, Add_Stat_Str, Add_Stat_Dex, Add_Stat_Int,
        Add_Stat_Vit);
}

void TableDataJobStep::Columns(Cells& cells) {
  Keys(cells);
  // Column 1 is both the second key and `step`, so it is read twice.
  cells(1, two_key);
  // The two arrays at the end take five columns each, 10 to 14 and 15 to 19.
  cells(1, step, stepName, stepIcon, unlockLevel, normalAttackCount, chargeAttackCombo, stepDesc,
        stepStatusDesc, stepSpecialActionDesc, unlockActiveSkill, unlockPassiveSkill);
  cells(22, specialActionID);
  cells(31, ChargeCoolTime);
}

void TableDataStatusInfo::Columns(Cells& cells) {
  Keys(cells);
  cells(1, two_key, attack_damage_max, pvp_attack_rate, pvp_defence_rate);
  cells(5, status.minAttackDamage, status.maxAttackDamage, status.criticalChance, status.minCriticalDamage,
        status.maxCriticalDamage, status.attackSpeed, status.moveSpeed, status.defencePoint,
        status.healthPoint, status.manaPoint, status.staminaPoint, status.around_checktime);
  cells(17, strength, dexterity, intelligence, vital, up_strength, up_dexterity, up_intelligence, up_vital,
        status_point, skill_point, reset_status_cost_value, reset_status_cost_type);
}

void TableDataStatusPoint::Columns(Cells& cells) {
  Keys(cells);
  cells(1, two_key, atk_value);
  // Pairs of stat and gain run to the line's end; seven cells give the pairs 3-4 and 5-6. A last
  // column without a partner is ignored. Pairs of zeros stay, which keeps both lists equally long.
  for (int column = 3; column + 1 < cells.Count(); column += 2) {
    target_Id.push_back(cells.Get<std::int32_t>(column));
    target_value.push_back(cells.Get<float>(column + 1));
  }
}

void TableDataNPCPlayer::Columns(Cells& cells) {
  Keys(cells);
  cells(0, npcID, prefabs, localize_title, localize_nickname, pos_x, pos_y, pos_z, rotation_y, scale,
        sceneName, dialogRadius, markRadius);
  cells(13, job);
}

void TableDataBaseTitle::Columns(Cells& cells) {
  Keys(cells);
  cells(0, id, name, title_desc, title_get_desc, grade);
  // Each of the five conditions takes four neighbouring columns: the first 5 to 8, the second 9 to
  // 12, up to column 24.
  cells.InTurn(5, title_type, Title_Type_Job_Condition, Title_Type_Condition, Title_Type_Count);
  cells.InTurn(25, option_type, option_value);
  cells(45, sprite_name, use_type, type_get_desc, useTime, ImagePath);
}

void TableDataLevelExp::Columns(Cells& cells) {
  // The line has no key column, as experience starts at column 0, so the row gets a fixed code.
  // `Rest` keeps empty cells as 0, so an index in the list equals its column.
  reference_code = "0";
  cells.Rest(0, levelList);
}
