/*
 * Turns rows of the stage, monster, dungeon, raid and reward tables into fields, by the position
 * of their columns. Two layouts of monsters share MonsterColumns, which reads the same fourteen
 * fields from a different first column. A monster can also be built without a table, through
 * SetData. The numbers in the calls must match the tables, since a wrong one fills fields from
 * their neighbours' columns.
 */
#include "tables/rows/stage_tables.h"

void TableDataStageEvent::Columns(Cells& cells) {
  Keys(cells);
  cells(1, stage_type, stageid, theme, stage, theme_title, theme_story, stage_name, id_stageicon, scene_name,
        event_prefab_name, monster_table, cost);
  // The cell holds a word and the field an enum, so it is read as text and translated first.
  mode_type = ParsingModeType(cells.Get<std::string>(13));
  cells(14, ingame_uptheme, ingame_downtheme, fn_mon_id, stage_difficult);
  // Columns 18 and 19 have no field. The six ids end at column 25, just before the rewards.
  cells(20, enemy_id);
  // Type and id alternate here: the first reward is columns 26 and 27, the tenth 44 and 45. A
  // plain call would read ten types and then ten ids.
  cells.InTurn(26, ui_reward_type, ui_reward_id);
  cells(46, drop_item_sprite, drop_info_desc, nextstageid, setpSound);
}

// The match is exact and in lower case; any other text, an empty one too, gives Normal.
eStageModeType TableDataStageEvent::ParsingModeType(std::string_view text) {
  if (text == "defence") return eStageModeType::SealStone;
  if (text == "time") return eStageModeType::TimeAttack;
  return eStageModeType::Normal;
}

void TableDataStageMonsters::Columns(Cells& cells) {
  cells(0, reference_id, reference_code);
  // The fourteen shared fields take columns 2 to 15, so the summons start at 16. A field added to
  // MonsterColumns moves that start.
  MonsterColumns(cells, 2);
  cells(16, summon_index_1, summon_index_2, summon_count, summon_count_2, summon_countmax, summon_countmax_2);
}

// group_id takes column 2 and pushes the shared fields to 3 to 16. The inherited summon fields
// aren't read and keep their defaults of 0.
void TableDataOrdealStageMonsters::Columns(Cells& cells) {
  cells(0, reference_id, reference_code, group_id);
  MonsterColumns(cells, 3);
}

void TableDataStageMonsters::MonsterColumns(Cells& cells, int first) {
  cells(first, monster_id, monster_name, status_index, monster_type, size, probability, monster_skill1,
        monster_skill2, monster_skill3, monster_IsKnockback, normalattack_min, normalattack_max,
        monster_skill1cool, monster_skill2cool);
}

// Sets just the fields it has arguments for. The others, such as probability, the second and third
// skill and the summons, keep their values, so start from a new row.
void TableDataStageMonsters::SetData(std::int32_t id, std::string code, std::int32_t monsterId,
                                     std::string monsterName, std::int32_t statusIndex,
                                     std::int32_t monsterType, std::int32_t monsterSize, std::int32_t skillId,
                                     std::int32_t skillCool, std::int32_t isKnockback) {
  reference_id = id;
  reference_code = std::move(code);
  monster_id = monsterId;
  monster_name = std::move(monsterName);
  status_index = statusIndex;
  monster_type = monsterType;
  size = static_cast<float>(monsterSize);
  monster_skill1 = skillId;
  monster_skill1cool = static_cast<float>(skillCool);
  monster_IsKnockback = isKnockback;
}

void TableDataBattleFieldInfo::Columns(Cells& cells) {
  Keys(cells);
  cells(1, two_key, stargroup, end_condition);
}

void TableDataSingleDungeon::Columns(Cells& cells) {
  Keys(cells);
  cells(1, localize_name, type, conditionQuest, free_entercount, free_maxentercount, ticket_id,
        ticket_entercount, cash_id, cash_entercount, charge_day_max, ticket_icon_path, ticket_pic_path,
        description, openType, openValue, cash_id2, cash_entercount2, eventId, single_dungeon_type,
        moveDungeonID);
  // Columns 21 and 22 have no field. unlockAnimationState isn't read here, as it belongs to the
  // menu.
  cells(23, usecontents);
}

void TableDataSingleAtk::Columns(Cells& cells) {
  Keys(cells);
  cells(0, jobID);
  // Columns 1 and 10 have no field.
  cells(2, atk_1, atk_2, atk_3, atk_4, chargeatk, batk_1, batk_2, batk_3);
  cells(11, catchdam_1, catchdam_2);
}

void TableDataRevival::Columns(Cells& cells) {
  Keys(cells);
  cells(1, wealthID, value);
}

void TableDataFreeBattleBaseInfo::Columns(Cells& cells) {
  Keys(cells);
  cells(2, max_user_cnt);
}

void TableDataFreeBattleReward::Columns(Cells& cells) {
  Keys(cells);
  cells(1, group_id, subgroup_id, item_name, group_array, goalpoint_value, reward_fildname, reward_item_type,
        reward_item_id, reward_item_cnt, reward_item_rate, result_type, season_etc_rank, season_min_rank,
        season_max_rank);
}

void TableDataGuildRaid::Columns(Cells& cells) {
  Keys(cells);
  cells(1, raidName, raidImage, rankType, entryLimit, portalIndex, unlockGuildLevel, unlockWealthValue,
        openWealthValue01, openWealthTime01, openWealthValue02, openWealthTime02);
}

void TableDataWorld_Dungeon::Columns(Cells& cells) {
  Keys(cells);
  cells(0, degeonID, openTime, ingameTime, entryMon_1, entryMon_2, entryMon_3, entryMon_4, loadmapID);
  // A switch takes three columns, its id, X and Y, so the four start at 8, 11, 14 and 17, and the
  // boss follows at 20.
  cells(8, switchID_1, switch_X1, switch_Y1, switchID_2, switch_X2, switch_Y2);
  cells(14, switchID_3, switch_X3, switch_Y3, switchID_4, switch_X4, switch_Y4);
  cells(20, bossID, boss_X, boss_Y, awakeID, awake_X, awake_Y, awakeTime, resurrection_X, resurrection_Y);
}
