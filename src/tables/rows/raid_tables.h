#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "tables/rows/table_data.h"

// A dungeon or a raid of the field.
struct TableDataWorld_BossRaid : ITableData {
  std::int32_t degeonID = 0;
  std::int32_t dungeon_group = 0; // dungeons that differ in difficulty; 0 for none
  std::int32_t dungeon_type = 0;
  std::int32_t dungeon_rank = 0; // difficulty within the group, 1 to 3
  std::int32_t ingameTime = 0;
  std::int32_t login_wait_time = 0;
  std::int32_t loadmapID = 0; // scene of the dungeon
  std::int32_t switchID_1 = 0;
  float switch_X1 = 0;
  float switch_Y1 = 0;
  std::int32_t switchID_2 = 0;
  float switch_X2 = 0;
  float switch_Y2 = 0;
  std::int32_t switchID_3 = 0;
  float switch_X3 = 0;
  float switch_Y3 = 0;
  std::int32_t switchID_4 = 0;
  float switch_X4 = 0;
  float switch_Y4 = 0;
  std::int32_t bossID = 0; // where the boss stands, a row of World_MapRP
  std::int32_t boss_appear_type = 0; // 4: with the waves of boss_appear_value
  std::int32_t boss_appear_value = 0;
  std::int32_t boss_angry_condition = 0;
  std::int32_t boss_angry_condition_value = 0;
  std::int32_t boss_angry_life_time = 0;
  std::int32_t boss_angry_buff_id = 0;
  std::int32_t boss_angry_type_value = 0;
  std::array<std::int32_t, 5> addCondition_id{};
  std::int32_t boss_grrogy_life_time = 0;
  std::int32_t awakeID = 0;
  std::int32_t awakeTime = 0;
  std::array<std::int32_t, 5> clear_reward_group{};
  std::array<std::int32_t, 5> add_condition_reward_group{};
  std::array<std::int32_t, 6> clear_rank_time{}; // seconds after which the shown rank drops by one
  std::int32_t time_out_warning = 0;
  std::int32_t leave_wait_time = 0;
  std::int32_t need_item_id = 0;
  std::int32_t rank_btn_use = 0;
  void Columns(Cells& cells) override;
};

// The name of a dungeon and the lines spoken in it: keys of texts.
struct TableDataWorld_BossRaidLocalize : ITableData {
  std::int32_t inField_dungeon_msg_start = 0;
  std::int32_t msg_end = 0;
  std::int32_t msg_close = 0;
  std::string dungeon_name;
  std::string dungeon_boss_sprite_path;
  std::string dungeon_difficulty_path;
  std::int32_t dungeon_fnt = 0; // the recommended combat power
  std::string dunegeon_species;
  std::string dunegeon_weekpoint;
  std::string dunegeon_story;
  std::string dunegeon_hidden;
  std::string party_login_wait;
  std::string party_timeout;
  std::string player_timeout;
  std::string before_boss_appear;
  std::string boss_appear;
  std::string boss_angry;
  std::string boss_grrogy;
  std::string gimmick_on;
  std::string awake_guardian;
  std::array<std::string, 4> gimmick_buffApply{};
  std::string dungeon_timeout_warning;
  std::string dungeon_win;
  std::string dungeon_lose;
  std::string inventory_lack;
  std::string dungeon_waitleave;
  std::array<std::string, 10> view_item_sprite{};
  std::array<std::string, 10> view_item_bg_sprite{};
  std::array<std::string, 10> view_item_desc{};
  std::string shield_enable_msg;
  std::string shield_disable_msg;
  std::string noti_boss_icon_path;
  std::string noti_boss_alarm_desc;
  std::string open_time_title;
  std::string open_time_desc;
  std::string dungeon_LoadingIMG;
  bool time_ui_check = false;
  void Columns(Cells& cells) override;
};

// When a raid opens in the week. Times are written as hour * 100 + minute.
struct TableDataWorld_BossRaidLotation : ITableData {
  std::int32_t lotation_id = 0;
  std::int32_t indun_group_id = 0;
  std::int32_t indun_id = 0;
  std::int32_t open_day = 0;
  std::int32_t open_time = 0;
  std::int32_t close_day = 0;
  std::int32_t close_time = 0;
  std::int32_t npc_id = 0;
  void Columns(Cells& cells) override;
};

// An additional task of a raid: what is counted, and how much is needed.
struct TableDataWorld_BossRaidAddCondition : ITableData {
  std::int32_t condition_id = 0;
  std::int32_t type = 0;
  std::int32_t type_id = 0;
  std::int32_t type_method = 0;
  std::int32_t type_value = 0;
  std::string addCondition_local;
  std::string addCondition_icon;
  void Columns(Cells& cells) override;
};

// The monsters that open the dungeon of a region when they are killed.
struct TableDataWorld_BossRaidOpenCondition : ITableData {
  std::int32_t region_code = 0;
  std::int32_t entryMon_1 = 0;
  std::int32_t entryMon_2 = 0;
  std::int32_t entryMon_3 = 0;
  std::int32_t entryMon_4 = 0;
  std::int32_t openTime = 0;
  void Columns(Cells& cells) override;
  bool IsEntryMonster(std::int32_t monster) const {
    return monster == entryMon_1 || monster == entryMon_2 || monster == entryMon_3 || monster == entryMon_4;
  }
};

// Monsters of one wave of a group.
struct TableDataWorld_BossRaidWave : ITableData {
  std::int32_t group_id = 0;
  std::int32_t wave_id = 0;
  std::int32_t map_rp_id = 0;
  std::int32_t gen_wait_time = 0;
  std::int32_t next_gen_wait_time = 0;
  void Columns(Cells& cells) override;
};

// The warp that a system message offers to players of some levels; the id is that of the message.
struct TableDataMMOBossRaidClientMove : ITableData {
  std::int32_t baseMapObjectId = 0;
  std::int32_t needNotiLevelStart = 0;
  std::int32_t needNotiLevelEnd = 0;
  void Columns(Cells& cells) override;
};

// The announcement of a raid on one day.
struct TableDataWorld_BossRaidNotice : ITableData {
  std::int32_t npc_id = 0;
  std::int32_t day_type = 0;
  std::string boss_texture;
  std::string boss_name_ids;
  std::string admission_time_ids;
  void Columns(Cells& cells) override;
};
