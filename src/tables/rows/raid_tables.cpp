/*
 * Fills the rows of the raid tables from the cells of one table line. Keys runs first in each row
 * type, then every call names a first column and binds the fields after it to that column and the
 * ones following. The order of arguments is therefore the order of columns, and a field added or
 * moved inside a call shifts those behind it. An array takes one column for each element.
 */
#include "tables/rows/raid_tables.h"

void TableDataWorld_BossRaid::Columns(Cells& cells) {
  Keys(cells);
  cells(0, degeonID, dungeon_group, dungeon_type, dungeon_rank, ingameTime, login_wait_time, loadmapID);
  cells(7, switchID_1, switch_X1, switch_Y1, switchID_2, switch_X2, switch_Y2);
  cells(13, switchID_3, switch_X3, switch_Y3, switchID_4, switch_X4, switch_Y4);
  cells(19, bossID, boss_appear_type, boss_appear_value, boss_angry_condition, boss_angry_condition_value,
        boss_angry_life_time, boss_angry_buff_id, boss_angry_type_value);
  // The five elements of addCondition_id take columns 27 to 31, so boss_grrogy_life_time is column
  // 32 and awakeTime is 34. Resizing the array in the header would shift these three.
  cells(27, addCondition_id, boss_grrogy_life_time, awakeID, awakeTime);
  // Two arrays of five and one of six fill columns 35 to 50, which puts leave_wait_time at 52.
  // Columns 53 and 54 are not bound, hence the new start at 55.
  cells(35, clear_reward_group, add_condition_reward_group, clear_rank_time, time_out_warning,
        leave_wait_time);
  cells(55, need_item_id, rank_btn_use);
}

void TableDataWorld_BossRaidLocalize::Columns(Cells& cells) {
  Keys(cells);
  cells(1, inField_dungeon_msg_start, msg_end, msg_close, dungeon_name, dungeon_boss_sprite_path,
        dungeon_difficulty_path, dungeon_fnt);
  cells(8, dunegeon_species, dunegeon_weekpoint, dunegeon_story, dunegeon_hidden);
  cells(12, party_login_wait, party_timeout, player_timeout);
  cells(15, before_boss_appear, boss_appear, boss_angry, boss_grrogy, gimmick_on, awake_guardian);
  cells(21, gimmick_buffApply);
  cells(25, dungeon_timeout_warning, dungeon_win, dungeon_lose, inventory_lack, dungeon_waitleave);
  // Three arrays of ten share columns 30 to 59, one element of each in turn, so an item's sprite,
  // background and description stand together.
  cells.InTurn(30, view_item_sprite, view_item_bg_sprite, view_item_desc);
  cells(60, shield_enable_msg, shield_disable_msg, noti_boss_icon_path, noti_boss_alarm_desc, open_time_title,
        open_time_desc, dungeon_LoadingIMG);
  // Column 67 holds a number, and only 1 sets the flag; 0 or 2 leaves it false.
  time_ui_check = cells.Get<std::int32_t>(67) == 1;
}

void TableDataWorld_BossRaidLotation::Columns(Cells& cells) {
  Keys(cells);
  cells(1, lotation_id, indun_group_id, indun_id, open_day, open_time, close_day, close_time, npc_id);
}

void TableDataWorld_BossRaidAddCondition::Columns(Cells& cells) {
  Keys(cells);
  cells(0, condition_id, type, type_id, type_method, type_value, addCondition_local, addCondition_icon);
}

void TableDataWorld_BossRaidOpenCondition::Columns(Cells& cells) {
  Keys(cells);
  cells(1, region_code, entryMon_1, entryMon_2, entryMon_3, entryMon_4, openTime);
}

void TableDataWorld_BossRaidWave::Columns(Cells& cells) {
  Keys(cells);
  cells(1, group_id, wave_id, map_rp_id, gen_wait_time, next_gen_wait_time);
}

void TableDataMMOBossRaidClientMove::Columns(Cells& cells) {
  Keys(cells);
  cells(1, baseMapObjectId, needNotiLevelStart, needNotiLevelEnd);
}

void TableDataWorld_BossRaidNotice::Columns(Cells& cells) {
  Keys(cells);
  cells(1, npc_id, day_type, boss_texture, boss_name_ids, admission_time_ids);
}
