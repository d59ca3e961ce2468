/*
 * Writes small table files, loads them through a TableManager and checks the lookups that it
 * builds over several rows. Common, Publisher and Write each put a file where the manager will
 * look, so they must come before Load. Which files are read also depends on shared settings such
 * as the language, the edition and the type of world, and the tests set these before they load.
 * Lookups that find nothing mostly return a null pointer or 0.
 */
#include "tables/table_manager.h"

#include <gmock/gmock.h>

#include "core/settings/game_option.h"
#include "kit/own_tables.h"
#include "net/network_manager.h"
#include "protocol/guild/guild_war_records.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/rows/text_tables.h"

using testing::ElementsAre;
using testing::Pointee;

// Without files, each table logs that it is missing, and the next one is tried.
TEST_F(OwnTables, LoadGroupByGroup) {
  // The language is static and outlives this test, so it is put back right after the load.
  GameOption::appliedLanguage = e_Game_language::THAILAND;
  Load();
  GameOption::appliedLanguage = e_Game_language::KOREA;
  std::vector<std::string> missing;
  for (const std::string& line : log)
    if (line.ends_with(" is not exist")) missing.push_back(line);
  // Each search starts from the last match, so the names must be missing in this very order. Other
  // tables may lie between them.
  auto next = missing.begin();
  for (const auto name :
       {"Common/Localize_ch", "Common/chat_ch", "Kestrix/BaseInfo_Item", "Kestrix/PK_china_system",
        "Kestrix/Helper_ch", "Common/Orb", "Common/MonsterStatus", "Common/PK_Indicator"}) {
    next = std::find(next, missing.end(), fmt::format("Data/Table/GameData/{} is not exist", name));
    ASSERT_NE(next, missing.end()) << name;
  }
}

TEST_F(OwnTables, TellLevelsByExperience) {
  // The first line holds what each level costs: 100 for the first and 200 for the second, so level
  // 3 begins at 300. No higher level follows, however much experience there is.
  Common("LevelUpEXP_Character", "100,200,300\n7,7,7\n");
  Common("GuildLevel", "1,,1000\n2,,3000\n");
  Common("BaseInfo_MineSkill", "1,10\n2,10\n3,10\n");
  const TableManager& tables = Load();
  for (const auto& [exp, level] : {std::pair(0, 1), {99, 1}, {100, 2}, {299, 2}, {300, 3}, {10000, 3}})
    EXPECT_EQ(tables.GetExpToLevel(exp), level) << exp;
  // The part behind the point is the share of the level that is done, cut to two places: 133 is 33
  // of 200 into level 2, or 0.165, which becomes 2.16.
  for (const auto& [exp, level] : {std::pair(0, 1.f), {50, 1.5f}, {133, 2.16f}, {10000, 3.f}})
    EXPECT_FLOAT_EQ(tables.GetExpToLevelFloat(exp, 2), level) << exp;
  // Of 150 points, 100 went into level 1, which leaves 50 for level 2. There is no level 0, so it
  // has none.
  EXPECT_EQ(tables.GetCurrentExp(0, 2, 150), 50);
  EXPECT_EQ(tables.GetCurrentExp(0, 0, 150), 0);
  EXPECT_EQ(tables.GetNextLevelExp(0, 3), 300);
  EXPECT_EQ(tables.GetNextLevelExp(0, 4), 0);
  for (const auto& [exp, level] : {std::pair(0, 1), {999, 1}, {1000, 2}, {5000, 2}})
    EXPECT_EQ(tables.GetGuildExpToLevel(exp), level) << exp;
  // Unlike the levels above, a step of 10 includes its end: 10 is still in the first row and 11 is
  // in the second. Past the sum of 30 the last row stays.
  for (const auto& [exp, id] : {std::pair(5, 1), {10, 1}, {11, 2}, {31, 3}})
    EXPECT_EQ(tables.GetMineData(exp)->reference_id, id) << exp;
}

TEST_F(OwnTables, FindWhatStandsInARegion) {
  Publisher("Scene_total", "1,Town,,,,1000\n2,Field,,,,2000\n3,Cave,,,,2000\n");
  Publisher("World_MapRP", "5,,,,,,,,,,,,,,,,,,7\n6,,,,,,,,,,,,,,,,,,7\n");
  Publisher("World_FieldArea", "1,2000,,,0,0,10,10\n2,2000,,,0,0,20,20\n4,2000,,,0,0,90,90\n");
  const TableManager& tables = Load();
  // Two scenes share region 2000, and the first in the file is returned.
  EXPECT_EQ(tables.GetRegionScene(2000)->sceneName, "Field");
  EXPECT_EQ(tables.GetRegionScene(1), nullptr);
  EXPECT_THAT(tables.GetMonsterInScene(7), Pointee(ElementsAre(5, 6)));
  EXPECT_EQ(tables.GetMonsterInScene(8), nullptr);
  // Areas must be numbered without gaps. The third row has a number that is too high, so it is never reached.
  EXPECT_THAT(tables.GetRegionFieldArea(2000), Pointee(ElementsAre(1, 2)));
  // The middle coordinate is ignored, so 99 does no harm. Point 5, 5 lies in both areas, and the
  // lower number wins.
  EXPECT_EQ(tables.GetFieldAreaInfo(2000, 5, 99, 5)->reference_id, 1);
  // The upper edge does not belong to an area: 10 is out of the first one, and 20 below is out of
  // the second.
  EXPECT_EQ(tables.GetFieldAreaInfo(2000, 10, 0, 5)->reference_id, 2);
  EXPECT_EQ(tables.GetFieldAreaInfo(2000, 20, 0, 5), nullptr);
  EXPECT_EQ(tables.GetFieldAreaInfo(9, 5, 0, 5), nullptr);
}

TEST_F(OwnTables, SortRaidsByDifficultyWaveAndDay) {
  Publisher("MMO_BossRaid", "301,1,,0\n302,1,,9\n303,0,,2\n");
  Publisher("MMO_BossRaid_Lotation", "1,,,,6,,,,9001\n2,,,,0,,,,9001\n3,,,,6,,,,9001\n");
  Common("MMO_BossRaid_Wave", "1,7,,41\n2,8,,42\n3,7,,43\n");
  const TableManager& tables = Load();
  // The list has a slot for each of three difficulties, with 0 where there is no raid. Difficulty
  // 9 lands in the last slot. Group 0 gets no list, although raid 303 names it.
  EXPECT_THAT(tables.GetRaidDiffiecultyList(1), Pointee(ElementsAre(301, 0, 302)));
  EXPECT_EQ(tables.GetRaidDiffiecultyList(0), nullptr);
  EXPECT_THAT(tables.GetRaidWave_MonRp(7), Pointee(ElementsAre(41, 43)));
  const auto& visits = tables.tableDataWorldRaidLotation;
  // Visits are grouped by the day in column 4, and those of one day keep the order of the file.
  EXPECT_EQ(*tables.GetBossInfoList(9001),
            (BossDays{{0, {visits.GetData(2)}}, {6, {visits.GetData(1), visits.GetData(3)}}}));
  EXPECT_EQ(tables.GetBossInfoList(9002), nullptr);
}

TEST_F(OwnTables, CountTheHitsOfASkill) {
  // The hits of the sections begin in column 11, so section 1 of skill 3106 has 2. Skill 3107 has
  // two rows, and the answer of 4 comes from the second.
  Publisher("LevelUpInfo_Skill", "3106,6,,,,,,,,,,3,2\n3107,0,,,,,,,,,,1\n3107,1,,,,,,,,,,4\n");
  const TableManager& tables = Load();
  EXPECT_EQ(tables.GetCurSectionHitCount(3106, 1), 2);
  EXPECT_EQ(tables.GetCurSectionHitCount(3106, 5), 0);
  EXPECT_EQ(tables.GetCurSectionHitCount(3107, 0), 4);
  // A section past the end and an unknown skill both give 0, but the unknown skill is also logged.
  EXPECT_EQ(tables.GetCurSectionHitCount(9, 0), 0);
  EXPECT_TRUE(Logged("The tables have no hits for skill 9"));
}

TEST_F(OwnTables, PlaceTheLineUpOfAnEnemyGuild) {
  Common("BaseInfo_Monster", "10,Tower\n20,Soldier\n30,Guard\n");
  Common("BaseInfo_WarUnit", "10,tower,,500\n20,merc,,600\n30,mboss,,700\n");
  Common("LevelUpExp_WarUnit", "10,,,1001,5,,,,,,,2\n20,,,1002,6,,,,,,,3\n20,,,1003,7,,,,,,,0\n");
  TableManager& tables = Load();
  RES_GUILDWAR_ENEMY_ATTACK_START enemy;
  enemy.Towers = {{.ID = 10,
                   .TowerID = 10,
                   .Level = 2,
                   .Exp = 0,
                   .Location = 4,
                   .Mercenary = {20, 20, 99},
                   .MercenaryLv = {}}};
  enemy.Mercernarys = {{20, 3}};
  enemy.Guardians = {{7, 20}, {8, 30}}; // the last guardian has no row for its level
  // Joins the enemy's line-up with the base, unit and level tables. A unit without the rows it
  // needs is left out, as happens to unit 99 and to guardian 8.
  tables.LoadStageMonster(enemy);
  const auto& monsters = tables.tableDataStageMonsters;
  // A tower's id is its location, 4. Its mercenaries get 100 times that plus their place, so 401
  // and 402, and the guardian gets 10000 + 7.
  EXPECT_THAT(monsters.GetIDList(), ElementsAre(4, 401, 402, 10007));
  EXPECT_EQ(monsters.GetData("401")->monster_name, "Soldier");
  // The unit's base of 600 plus the level 3 that the enemy lists for this mercenary.
  EXPECT_EQ(monsters.GetData(401)->status_index, 603);
  EXPECT_EQ(monsters.GetData(4)->monster_skill1, 1001);
  enemy.Mercernarys.clear();
  tables.LoadStageMonster(enemy);
  // The second load replaces the first. As the enemy no longer lists a level for unit 20, it
  // counts as level 0, for which there is a row.
  EXPECT_EQ(monsters.GetData(401)->status_index, 600);
}

TEST_F(OwnTables, FollowTheEditionOfTheGame) {
  Publisher("Drop_Link", "1,1\n");
  Publisher("GrobalServerList_Dolvik", "1,1,Test\n");
  Write("KestrixKW", "GrobalServerList", "1,1,Korea\n");
  auto& setting = GameSetting::GetInstance();
  setting = {}; // each edition has its own folder
  setting.connectServerID = GameSetting::CONNECT_SERVER_ID::DOLVIK;
  TableManager& tables = Load();
  EXPECT_EQ(tables.tableDataGlobalServerList.GetData(1)->categoryName, "Test");
  // The file is there, but this edition does not read it.
  EXPECT_EQ(tables.tableDropLink.GetCount(), 0);
  // A second manager is removed.
  auto& second = Load();
  EXPECT_EQ(TableManager::instance, Ref(tables));
  // Only the first manager loads its tables. The other one stays empty and does not take over the
  // instance.
  EXPECT_EQ(second.tableDataGlobalServerList.GetCount(), 0);

  // The first manager must be gone at once, or the next one would be the surplus one and stay
  // empty.
  tables.Object().DestroyNow();
  setting.connectServerID = {};
  setting.publisherDataType = GameSetting::PUBLISHER_DATA_TYPE::PDT_KESTRIX_KW;
  Write("KestrixKW", "Drop_Link", "1,1\n");
  // The server mode is read during the load, so the option has to exist before it.
  NewObject("GameOption").Add<GameOption>().servermode = e_Server_Mode::KW;
  const TableManager& korean = Load();
  EXPECT_EQ(korean.tableDataGlobalServerList.GetData(1)->categoryName, "Korea");
  EXPECT_EQ(korean.tableDropLink.GetCount(), 1);
}

TEST_F(OwnTables, OfAHardCoreWorldStandApart) {
  Common("Localize_kr", "IDS_Yes,yes\n");
  Write("_Hardcore_Common", "Localize_kr", "IDS_Yes,harder\n");
  TableManager& tables = Load();
  // Kept across both reloads for the last check.
  const auto* before = tables.tableLocalize.GetData("IDS_Yes");
  NetworkManager::instance().worldType = NetworkManager::WorldType::HardCoreKW;
  tables.LoadLocalizedTable();
  // HardCoreKW does not count as a hard core world here, so the common text stays.
  EXPECT_EQ(tables.tableLocalize.GetData("IDS_Yes")->text, "yes");
  NetworkManager::instance().worldType = NetworkManager::WorldType::HardCore;
  tables.LoadLocalizedTable();
  EXPECT_EQ(tables.tableLocalize.GetData("IDS_Yes")->text, "harder");
  EXPECT_EQ(before->text, "yes"); // a stored row stays valid
}
