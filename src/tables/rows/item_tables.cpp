/*
 * Fills the rows of the item tables from their cells: each Columns call takes one row and copies
 * runs of neighbouring columns into the fields, in the order in which the fields are passed. The
 * number at the start of a run is the column of its first field, so a field added or removed in
 * the middle shifts the rest of that run, while columns between two runs are skipped. Most rows
 * have their keys set by Keys before the other fields are read; item categories take the key from
 * another column, and TableDataItemInfo doesn't call it.
 */
#include "tables/rows/item_tables.h"

#include <algorithm>

void TableDataBaseItem::Columns(Cells& cells) {
  Keys(cells);
  cells(0, id, item_category, item_type, name_eng, name_kor, job);
  cells(6, grade);
  // An empty cell or a 0 becomes grade 1, so no piece of equipment is loaded with a lower grade.
  grade = std::max(grade, 1);
  cells(7, furyMode, atkDmg_min, atkDmg_max, option_main_type, option_main_value);
  // Three pairs of a type and a value take columns 12 to 17, so the next run starts at 18.
  cells.InTurn(12, option_sub_type, option_sub_value);
  cells(18, setGroup, randoption_cost, price, exp_id, spriteName, prefabname, maxlv, rand_wealth_type,
        bg_small, bg_big, item_material, item_group, item_group_sub, attribution_prob);
  cells(33, enchant_max_level, enchant_item_id, enchant_protect_item_id, enchant_plus_enchant_item_id,
        enchant_guard_item_id, item_variety);
  cells(40, sub_name, warehouse_use);
  cells(43, transcendence_condition_type, transcendence_rate, transcendence_rate_item_id,
        transcendence_protect_item_id, transcendence_rank_min, transcendence_rank_max, not_equip_rate,
        message_notification, transcendence_level, disassemble_item, disassemble_count_min,
        disassemble_count_max, needTrade_Greenruby);
  cells(59, gacha_display_grade, safe_enchant_grade, apply_option_enchantlevel);
  cells(68, useNft, useNftValue1, useNftValue2, useNftValue3);
  cells(73, unEquipItem_Desc);
  cells(75, randoption_cost_cashB, dropitem_link, randoption_cost_cashC, randomoption_maxgrade,
        item_equiplevel);
}

void TableDataMaterialItem::Columns(Cells& cells) {
  Keys(cells);
  cells(0, id, name_eng, name_kor, spriteName, type, level, mount, cost_gold, maxCount, get_type, get_id,
        sprite_name_bg_small, sprite_name_bg_big, item_category, item_desc, consum_time, consum_statusID,
        consum_value, consum_coolTime, questID, LimitPersons, item_group, item_group_sub, attribution_prob);
  cells(25, plus_enchant_rate);
  cells(38, JopId1, JopId2, JopId3, JopId4, Fatory_Type, Specal_Materia_Localize, sub_name, Sell_Type,
        warehouse_use, make_local, limit_lv);
  cells.InTurn(49, GuildType, GuildValue);
  cells(55, MovePortal, needTrade_Greenruby);
  cells(58, gacha_display_grade, UseLv_Min, UseLv_Max, enchant_ItemGroup, infiniteDungeon_Num);
}

void TableDataUpgradeItem::Columns(Cells& cells) {
  Keys(cells);
  cells(0, id, name_eng, name_kor, type, grade, upgrade_id, upgrade_amount, upgrade_goldcost, price,
        option_type, option_value, give_exp, max_slot_amount, max_amount, sprite_name, sprite_fullpath,
        sprite_bg_small, sprite_bg_big, item_category, item_desc, item_group, item_group_sub,
        attribution_prob);
  cells(24, option_rate, sub_name, warehouse_use, needTrade_Greenruby);
  cells(29, gacha_display_grade, sub_type);
}

void TableDataWealth::Columns(Cells& cells) {
  Keys(cells);
  cells(1, belong_type, name_kor, name_eng, init_amount, max_ap, max_amount, refill_type, refill_time,
        refill_amount, IconImage, small_bg, big_bg);
  // Exactly 1 turns the warning on; a 0, a 2 or an empty cell leaves it off.
  use_max_masseage = cells.Get<std::int32_t>(13) == 1;
  cells(14, wealth_usage, wealth_usage100, desc_idx);
}

void TableDataGachaItem::Columns(Cells& cells) {
  Keys(cells);
  cells(2, name, sprite_name);
  cells(70, bg_sprite_name);
  cells(73, desc);
}

void TableDataSetOption::Columns(Cells& cells) {
  Keys(cells);
  cells(1, two_key, option_id, option_value);
  // Small sets leave cells empty, which would be read as 0, the helmet.
  for (int column = 4; column < cells.Count(); ++column)
    if (!cells.Get<std::string>(column).empty()) list_equip_types.push_back(cells.Get<std::int32_t>(column));
}

void TableDataItemCategory::Columns(Cells& cells) {
  cells(0, Index);
  // The key is column 1, which is also Req_Job. Rows of one hero class therefore share their first
  // key, and the number from column 0 tells them apart as the second.
  Keys(cells, 1);
  cells(1, Req_Job, ItemTable_Group_Idx, Name_Kor, Item_Desc, Item_Sprite_Name, Bg_Sprite_Name);
  two_key = Index;
}

void TableDataWealthCost::Columns(Cells& cells) {
  Keys(cells);
  cells(1, wealth_type, cost_value, cost_count);
  // The second key is a copy of column 3, so it can be set only after cost_count has been read.
  two_key = cost_count;
}

void TableDataResetWealth::Columns(Cells& cells) {
  Keys(cells);
  cells(1, two_key, wealth_type, wealth_value);
}

void TableDataProductItemType::Columns(Cells& cells) {
  Keys(cells);
  cells(0, productID, description_Title, tableName);
}

void TableDataBaseItem_2nd::Columns(Cells& cells) {
  Keys(cells);
  cells(0, id, item_type, name_eng, name_kor, job, grade, furyMode, atkDmg_min, atkDmg_max, option_main_type,
        option_main_value);
  // The pairs start one column earlier than in TableDataBaseItem, because this layout has no
  // item_category.
  cells.InTurn(11, option_sub_type, option_sub_value);
  cells(17, setGroup, randoption_cost, price, spriteName, prefabname);
}

void TableDataItemInfo::Columns(Cells& cells) {
  // The order of the fields must match that of the names in `elements`: 0 is id, 6 is
  // Attack_Speed, 13 is STM_Recover_Mount.
  cells(0, reference_id, reference_code, startLevel, endLevel, minAttackPower, maxAttackPower, attackSpeed,
        defencePoint, criticalChance, moveSpeed, healthPoint, staminaPoint, manaPoint, recoveryStaminaPoint);
  // The table gives both speeds in hundredths: 150 becomes 1.5. The other stats stay as they are
  // read.
  attackSpeed *= 0.01f;
  moveSpeed *= 0.01f;
}
