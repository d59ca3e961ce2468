#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "tables/rows/table_data.h"

enum class eStageModeType : std::int32_t { Normal, SealStone, TimeAttack };

// A stage: its scene, its script, its monsters and its rewards. Ids run from 1 without gaps.
struct TableDataStageEvent : ITableData {
  std::string stage_type; // a word, such as "Theme"
  std::int32_t stageid = 0;
  std::int32_t theme = 0;
  std::int32_t stage = 0;
  std::string theme_title;
  std::string theme_story;
  std::string stage_name;
  std::int32_t id_stageicon = 0;
  std::string scene_name;
  std::string event_prefab_name;
  std::string monster_table; // path of its table of TableDataStageMonsters
  std::int32_t cost = 0;
  eStageModeType mode_type = eStageModeType::Normal;
  std::string ingame_uptheme;
  std::string ingame_downtheme;
  std::int32_t fn_mon_id = 0;
  std::int32_t stage_difficult = 0;
  std::array<std::int32_t, 6> enemy_id{};
  std::array<std::int32_t, 10> ui_reward_type{};
  std::array<std::string, 10> ui_reward_id{};
  std::array<std::string, 3> drop_item_sprite{};
  std::string drop_info_desc;
  std::int32_t nextstageid = 0;
  std::array<std::string, 3> setpSound{};
  void Columns(Cells& cells) override;

 private:
  static eStageModeType ParsingModeType(std::string_view text);
};

// A monster that a stage places.
struct TableDataStageMonsters : ITableData {
  std::int32_t monster_id = 0;
  std::string monster_name;
  std::int32_t status_index = 0;
  std::int32_t monster_type = 0;
  float size = 0;
  float probability = 0;
  std::int32_t monster_skill1 = 0;
  std::int32_t monster_skill2 = 0;
  std::int32_t monster_skill3 = 0;
  std::int32_t monster_IsKnockback = 0;
  float normalattack_min = 0;
  float normalattack_max = 0;
  float monster_skill1cool = 0;
  float monster_skill2cool = 0;
  std::int32_t summon_index_1 = 0;
  std::int32_t summon_index_2 = 0;
  std::int32_t summon_count = 0;
  std::int32_t summon_count_2 = 0;
  std::int32_t summon_countmax = 0;
  std::int32_t summon_countmax_2 = 0;
  void Columns(Cells& cells) override;
  // Fills a row that isn't read from a file.
  void SetData(std::int32_t id, std::string code, std::int32_t monsterId, std::string monsterName,
               std::int32_t statusIndex, std::int32_t monsterType, std::int32_t monsterSize,
               std::int32_t skillId, std::int32_t skillCool, std::int32_t isKnockback);

 protected:
  // Reads the columns from the monster's id to its skills' cool-downs.
  void MonsterColumns(Cells& cells, int first);
};

// A monster on a floor of the tower, in the older layout: by groups, and without summons.
struct TableDataOrdealStageMonsters : TableDataStageMonsters {
  std::int32_t group_id = 0;
  void Columns(Cells& cells) override;
};

// The behaviour of a monster in a stage's fight; the second key is its place in the stage's table.
struct TableDataBattleFieldInfo : ITableDataTwokey {
  std::int32_t stargroup = 0;
  std::int32_t end_condition = 0; // 1: the stage ends only after it is killed
  void Columns(Cells& cells) override;
};

enum class UnlockAnimationState : std::int32_t { Locked, ShowUnlock, Unlocked };

// A dungeon of the menu: its requirements and the price of an entry.
struct TableDataSingleDungeon : ITableData {
  std::string localize_name;
  std::int32_t type = 0;
  std::int32_t conditionQuest = 0;
  std::int32_t free_entercount = 0;
  std::int32_t free_maxentercount = 0;
  std::int32_t ticket_id = 0;
  std::int32_t ticket_entercount = 0;
  std::int32_t cash_id = 0;
  std::int32_t cash_entercount = 0;
  std::int32_t charge_day_max = 0;
  std::string ticket_icon_path;
  std::string ticket_pic_path;
  std::string description;
  std::int32_t openType = 0;
  std::int32_t openValue = 0; // level that opens it
  std::int32_t cash_id2 = 0;
  std::int32_t cash_entercount2 = 0;
  std::int32_t eventId = 0; // menu that lists it
  std::int32_t single_dungeon_type = 0;
  std::int32_t moveDungeonID = 0;
  std::int32_t usecontents = 0; // 1 lists it
  // No column: the menu saves here how much of the opening it has shown.
  mutable UnlockAnimationState unlockAnimationState = UnlockAnimationState::Locked;
  void Columns(Cells& cells) override;
};

// The effects of a hero class's attacks, as factors of its strength.
struct TableDataSingleAtk : ITableData {
  std::int32_t jobID = 0;
  float atk_1 = 0;
  float atk_2 = 0;
  float atk_3 = 0;
  float atk_4 = 0;
  float chargeatk = 0;
  float batk_1 = 0;
  float batk_2 = 0;
  float batk_3 = 0;
  float catchdam_1 = 0;
  float catchdam_2 = 0;
  void Columns(Cells& cells) override;
};

// The price of the next revival in a fight.
struct TableDataRevival : ITableData {
  std::int32_t wealthID = 0;
  std::int32_t value = 0;
  void Columns(Cells& cells) override;
};

// A field of the free battle.
struct TableDataFreeBattleBaseInfo : ITableData {
  std::int32_t max_user_cnt = 0;
  void Columns(Cells& cells) override;
};

// A reward of the free battle.
struct TableDataFreeBattleReward : ITableData {
  std::int32_t group_id = 0;
  std::int32_t subgroup_id = 0;
  std::string item_name;
  std::int32_t group_array = 0;
  std::int32_t goalpoint_value = 0;
  std::string reward_fildname;
  std::int32_t reward_item_type = 0;
  std::int32_t reward_item_id = 0;
  std::int32_t reward_item_cnt = 0;
  std::int32_t reward_item_rate = 0;
  std::int32_t result_type = 0;
  std::int32_t season_etc_rank = 0;
  std::int32_t season_min_rank = 0;
  std::int32_t season_max_rank = 0;
  void Columns(Cells& cells) override;
};

// A raid for guilds; its id is also that of its map's scene.
struct TableDataGuildRaid : ITableData {
  std::string raidName;
  std::string raidImage;
  std::int32_t rankType = 0;
  std::int32_t entryLimit = 0;
  std::int32_t portalIndex = 0;
  std::int32_t unlockGuildLevel = 0;
  std::int32_t unlockWealthValue = 0;
  std::int32_t openWealthValue01 = 0;
  std::int32_t openWealthTime01 = 0;
  std::int32_t openWealthValue02 = 0;
  std::int32_t openWealthTime02 = 0;
  void Columns(Cells& cells) override;
};

// A dungeon in the field: its switches, its boss and how the boss is woken.
struct TableDataWorld_Dungeon : ITableData {
  std::int32_t degeonID = 0;
  std::int32_t openTime = 0;
  std::int32_t ingameTime = 0;
  std::int32_t entryMon_1 = 0;
  std::int32_t entryMon_2 = 0;
  std::int32_t entryMon_3 = 0;
  std::int32_t entryMon_4 = 0;
  std::int32_t loadmapID = 0;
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
  std::int32_t bossID = 0;
  float boss_X = 0;
  float boss_Y = 0;
  std::int32_t awakeID = 0;
  float awake_X = 0;
  float awake_Y = 0;
  std::int32_t awakeTime = 0;
  float resurrection_X = 0;
  float resurrection_Y = 0;
  void Columns(Cells& cells) override;
};
