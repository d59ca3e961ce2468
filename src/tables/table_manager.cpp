/*
 * Loads the game's tables from data files into the fields of one lasting object, then derives
 * lookup lists from them. The folder depends on the world, and for many tables on the publisher;
 * some file names also carry the player's nation code. OnCreate runs the loaders in a fixed order
 * and builds the lists last, as these draw on both publisher and common tables. Later calls
 * replace single tables: the localized ones, the monsters of a stage, and the shop's purchase ids.
 * An enemy's line-up is turned into stage monsters with the help of common tables, so that works
 * only after OnCreate.
 */
#include "tables/table_manager.h"

#include <string>
#include <utility>

#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/profiling.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "core/settings/game_setting.h"
#include "engine/base/log.h"
#include "engine/scene/object.h"
#include "protocol/guild/guild_war_records.h"
#include "protocol/shop/shop_records.h"
#include "tables/hard_core.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/crafting_tables.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/event_tables.h"
#include "tables/rows/field_tables.h"
#include "tables/rows/guide_tables.h"
#include "tables/rows/guild_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/monster_tables.h"
#include "tables/rows/quest_tables.h"
#include "tables/rows/raid_tables.h"
#include "tables/rows/result_tables.h"
#include "tables/rows/shop_tables.h"
#include "tables/rows/skill_tables.h"
#include "tables/rows/stage_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/rows/text_tables.h"
#include "tables/xml_table.h"

COMPONENT(TableManager);

namespace {

// Hard-core worlds have tables of their own.
std::string Folder(std::string_view name) {
  // The check is itself a callable that may be unset, so it is tested before it is called; when
  // unset, the normal folder is used.
  const bool isHardCore = isInHardCoreWorld && isInHardCoreWorld();
  // "Common" gives Data/Table/GameData/Common/ in a normal world and
  // Data/Table/GameData/_Hardcore_Common/ in a hard-core one. The closing slash matters, as file
  // names are appended directly.
  return fmt::format("Data/Table/GameData/{}{}/", isHardCore ? "_Hardcore_" : "", name);
}

std::string CommonFolder() {
  return Folder("Common");
}

std::string PublisherFolder() {
  // The publisher's path comes from the settings and gets the same hard-core prefix as the common
  // folder.
  return Folder(GameSetting::GetInstance().GetPublisherDataPath());
}

// Fills tables from the files of one folder.
auto LoaderFrom(std::string folder) {
  // The folder is moved into the lambda, so the loader stays valid after the caller's string is
  // gone. The type of the field passed in decides how the file is read, so one loader serves
  // one-key and two-key tables alike.
  return [folder = std::move(folder)]<class Table>(std::string_view name, Table& table) {
    // Assigning a new table replaces the old rows, so loading again does not add to them. The name
    // is made a string first because a string and a string_view cannot be joined with a plus.
    table = Table(folder + std::string(name));
  };
}

// Picks the server list by the server the client connects to; servers without a case of their own
// share the plain list. The results are parts of file paths, so their spelling must match the
// files.
std::string_view GlobalServerList() {
  switch (GameSetting::GetInstance().GetConnectServerID()) {
    case GameSetting::CONNECT_SERVER_ID::TOVREN:
      return "GrobalServerList_Tovren";
    case GameSetting::CONNECT_SERVER_ID::DOLVIK:
      return "GrobalServerList_Dolvik";
    default:
      return "GrobalServerList";
  }
}

} // namespace

void TableManager::Describe(Kind<TableManager>&) {}

void TableManager::OnCreate() {
  // When this object does not become the instance, it is destroyed before a table is read, so a
  // second manager costs no loading and leaves the first one's tables alone.
  if (!BecomeLastingInstance(*this, instance)) return Object().Destroy();
  LogMgr::Log(LogEnum::Default, "TableDataWorldMonster Awake");
  LogMgr::Log(LogEnum::Default, "TableDataWorldMonster Awake : tableLocalize");
  Profiling::BeginProfiling("Tables");
  // Each group may look up rows of the groups before it, so a table that needs rows from a later
  // group cannot simply be placed in an earlier one.
  LoadLocalizedTable();
  LoadPublisherTable();
  LoadPublisherAndLocalizedTable();
  LoadCommonTable();
  // Must come after the loaders: the raid waves and level experience are common tables, while the
  // spawns, raids, rotation and field areas are the publisher's.
  BuildCaches();
  Profiling::EndProfiling("Tables");
}

// Reads from the common folder, with the nation code at the end of each file name. It may run
// again at a change of language without BuildCaches, as no derived list draws on these tables.
void TableManager::LoadLocalizedTable() {
  const auto load = LoaderFrom(CommonFolder());
  const auto nation = GameOption::GetNationCode();
  load("Localize_" + nation, tableLocalize);
  load("Quest_Localize_" + nation, tableLocalizeQuest);
  load("World_CutScene_" + nation, tableConversation_Quest);
  load("CutScene_" + nation, tableConversation);
  load("ErrMsg_Packet_" + nation, tableDataErroMsgPacket);
  load("ProhibitedWordsChat_" + nation, tableDataProhibitedWords);
  // Chat uses the configured nation code rather than the one shared by the other tables here, so
  // the two can differ.
  load("chat_" + GameOption::GetConfigedNationCode(), tableDataChat);
  load("Random_Make_NickName_" + nation, tableDataRandomMakeNickname);
}

// The tables are listed in the order in which they are loaded, as a row may look up others while it is read.
void TableManager::LoadPublisherTable() {
  // Kept in a variable of its own because the log line for the world table prints it too; the
  // loader takes a copy.
  const auto folder = PublisherFolder();
  const auto load = LoaderFrom(folder);
  load("BaseInfo_Item", tableBaseItemInfo);
  load("BaseInfo_Title", tableDataBaseTitle);
  load("BaseMap", tableDataBaseMap);
  load("Event_Roulette", tableDataEventRoulette);
  load("Event_Roulette_Type6_Define", tableDataEventRouletteType6);
  load("Journal_Item", tableDataJournalItem);
  load("Journal_Item_List", tableDataJournalItemList);
  load("Journal_Stat", tableDataJournalStat);
  load("MMO_Quest", tableDataQuestMMO);
  load("Normal_MakeItem", tableDataNormalMakeItem);
  load("BaseInfo_Castle_Rank_Reward", tableDataBaseCastleRankReward);
  load("RegionMap", tableDataRegionMap);
  load("ShopCategory", tableDataShopCategory);
  load("System_Client_Command", tableDataSystemClientCommand);
  load("System_Variable", tableDataSystemVariable);
  load("UI_MainCategory", tableDataUIMainCategory);
  load("WayPoint", tableDataWayPoint);
  load("World_MapRP", tableDataWorldMapRP);
  load("World_Portal", tableDataPortal);
  load("SafeZone2", tableDataSafeZone);
  load("SetOption_New", tableDataSetOption);
  load("ChinaRank_Event", tableDataChinaRankEvent);
  load("ChinaRank_Reward", tableDataChinaRankReward);
  load("LevelUpInfo_Character", tableStatusInfo);
  load("StatusPoint", tableDataStatusPoint);
  load("BaseInfo_Castle_Battle", tableDataBaseCastleBattle);
  load("MMO_BossRaid_Lotation", tableDataWorldRaidLotation);
  // In other editions this table stays as it was constructed, with no file read into it.
  if (IsKwEdition()) load("Drop_Link", tableDropLink);
  load("MissionScroll", tableDataQuestScroll);
  load("MMOResult", tableDataMMOResult);
  load("DropItem_Group", tableDataDropItemGroup);
  load("LevelUpInfo_Skill", tableSkillLevelUp);
  load("RuneID", tableDataBaseRune);
  load("Achieve", tableDataQuestAchieve);
  load("Daily_Quest", tableDataQuestPeriod);
  load("BaseInfo_Castle", tableDataBaseCastle);
  load("BaseInfo_Character", tableBaseCharacter);
  load("BaseInfo_Skill", tableDataSkillInfo);
  load("BaseInfo_Vehicle", tableDataVehicleInfo);
  load("BaseMapObject", tableDataBaseMapObject);
  load("CollectBook_Item", tableDataCollectionBookItem);
  load("Enchant_Define", tableDataEnchantDefine);
  load("Enchant_Data", tableDataEnchantData);
  load("FreeBattle_Reward", tableDataFreeBattleReward);
  load("GachaPackage_Reward", tableGachaPackageReward);
  load("Grade_Guide", tableDataGradeGuide);
  load("Boss_Guide", tableDataBossGuide);
  load("Event_Mission_Limit_Shop", tableDataEventMissionLimitShop);
  load("GuildFlag", tableDataGuildFlag);
  load("LevelUpInfo_Vehicle", tableDataVehicleStatus);
  load("MaterialItem", tableMaterialItem);
  load("Mail_Path", tableDataMailPath);
  load("MMO_Quest_OverType", tableDataQuestOverType);
  load("QuestCategory", tableDataQuestCategory);
  load("Random_Boss_Region", tableDataRandomBossRegion);
  load("StageResult", tableDataStageResult);
  load("StageResult_Seal", tableDataStageResultSeal);
  load("StageResult_Trial", tableDataStageResultTrial);
  load("StageResult_DayDungeon", tableDataStageResultDayDungeon);
  load("TradeCategory", tableDataTradeCategory);
  load("Tutorial", tableDataTutorial);
  load("UpgradeItem", tableDataUpgradeItem);
  load("World_Region", tableDataWorldRegion);
  load("Result_Rank", tableDataResultRank);
  load("Result_Rank_Season", tableDataResultRankSeason);
  load("Result_RankBoard_Reward", tableDataResultRankBoardReward);
  load("Event_RankBoard_Reward", tableDataEventRankBoardReward);
  load("OptionSlot", tableDataOptionSlot);
  load("Event_BitCoinScore", tableDataEventBitCoinScore);
  // The one file name in this list that is chosen at run time, by the connected server.
  load(GlobalServerList(), tableDataGlobalServerList);
  load("Marketing_Reward", tableDataMarketingReward);
  load("RandomOption", tableDataRandomOption);
  load("Item_Category", tableDataItemCategory);
  load("BaseInfo_Character_SkillList", tableDataSkillList);
  load("UnlockInfo", tableDataUnlockMessage);
  // These rows are an intermediate step: they are read into a local table, turned into
  // stageEventBaseData, and dropped when the method returns.
  TableParser<TableDataStageEvent> stages;
  load("StageEvent", stages);
  stageEventBaseData = StageEventBaseData(stages);
  load("World_Monster", tableDataWorldMonster);
  load("MMO_BossRaid_Localize", tableDataWorldRaidLocal);
  load("MMO_BossRaid", tableDataWorldRaidDungeon);
  load("World", tableDataWorld);
  LogMgr::Log(LogEnum::Default, "CNTest :{}World", folder);
  // The count is logged straight after the table is read, so the log shows whether the folder
  // printed above yielded rows.
  LogMgr::Log(LogEnum::Default, "CNTest:TableDataWorldCount {}", tableDataWorld.GetCount());
  load("World_Gimmick", tableDataWorldGimmick);
  load("World_GimmickRP", tableDataWorldGimmickRP);
  load("Zone_Reward", tableDataZoneReward);
  load("Attend_Normal", tableDataAttendNormal);
  load("Attend_continue", tableDataAttendContinue);
  load("Attribute", tableDataAttribute);
  load("MMO_NPC", tableDataNPCPlayer);
  load("BoxSlot_Info", tableDataBoxSlotInfo);
  load("DungeonManagement", tableDataSingleDungeon);
  load("LevelUpInfo_Item", tableDataItemLevelUpInfo);
  load("Wealth_Cost", tableDataWealthCost);
  load("Revival_Table", tableDataRevival);
  load("Job_Step", tableDataJobStep);
  load("World_FieldArea", tableDataFieldArea);
  load("minimap", tableDataWorldMiniMap);
  load("Scene_total", tableDataSceneInfo);
  load("Item_Attribution", tableDataItemAttribution);
  load("Enchant_Add_Ability", tableDataEnchantAddAbility);
  load("PK_china_system", tableDataPKChinaSystem);
  load("PK_Lower_status", tableDataPkLowerStatus);
  load("Adjust", tableDataAdjust);
  load("Shop_Item", tableDataShopItem);
  load("MMO_BossRaid_Notice", tableDataWorldRaidNotice);
  load("World_Dungeon", tableDataWorldDungeon);
}

// Combines both choices: the folder follows the publisher and the file name ends in the nation
// code. It is kept apart from LoadPublisherTable so that a change of language reloads two tables
// and not the whole list.
void TableManager::LoadPublisherAndLocalizedTable() {
  const auto load = LoaderFrom(PublisherFolder());
  const auto nation = GameOption::GetNationCode();
  load("Product_notice_" + nation, tableDataProductNotice);
  load("Helper_" + nation, tableDataHelper);
}

// Runs after the publisher's tables, so rows read here may look those up, but not the other way
// round.
void TableManager::LoadCommonTable() {
  const auto load = LoaderFrom(CommonFolder());
  load("Guild_Raid", tableDataGuildRaid);
  load("Orb", tableDataOrbInfo);
  load("MonsterStatus", tableMonsterInfo);
  load("LevelUpEXP_Character", tableLevelExp);
  load("ResourcesInfo", tableResources);
  load("BaseInfo_Monster", tableBaseMonster);
  load("GadgetStatus", tableDataGadgetStatus);
  load("BaseInfo_Gadget", tableDataBaseGadget);
  load("GuildLevel", tableDataGuildLevel);
  load("BaseInfo_Skill_Effect", tableDataInfoSkillEffect);
  load("StatusID", tableDataStatusID);
  load("LevelUpExp_Item", tableDataLevelUpExpItem);
  load("Wealth", tableDataWealth);
  load("Rank_Tier", tableDataRankTier);
  load("Reset_Wealth", tableDataResetWealth);
  load("GuildDailyReward", tableDataGuildDailyReward);
  load("BattleFieldInfo", tableDataBattleFieldInfo);
  load("LevelUpExp_WarUnit", tableDataLevelUpExpWarUnit);
  load("BaseInfo_WarUnit", tableDataBaseInfoWarUnit);
  load("Gacha_Item", tableDataGachaItem);
  load("Character_Common_Skill", tableDataCommonSkill);
  load("MMO_Buff", tableDataWorldBuff);
  load("MMO_Buff_Special", tableDataWorldBuffSpecial);
  load("MMO_Buff_Event", tableDataWorldBuffEvent);
  load("Episode_Action_List", tableDataQuestEpisode);
  load("MMO_BossRaid_AddCondition", tableDataWorldRaidAddCondition);
  load("MMO_BossRaid_Wave", tableDataWorldRaidWave);
  load("MMO_BossRaid_OpenCondition", tableDataWorldRaidOpenCondition);
  load("MMO_BossRaid_ClientMove", tableDataMMOBossRaidClientMove);
  load("MMOResultPB", tableDataPartyBonus);
  load("BaseInfo_MineSkill", tableDataMine);
  load("MapPathWay", tableDataMapPathWay);
  load("MapPathWay_Multiple", tableDataMapPathWay_Multiple);
  load("World_RegionWP", tableDataRegionWP);
  load("World_WP", tableDataWP);
  load("Skill_SecretBook", tableDataSkillSecretBook);
  load("WorldList", tableDataWorldList);
  load("FreeBattle_BaseInfo", tableDataFreeBattleBaseInfo);
  load("BaseInfo_SingleAtk", tableDataSingleAtk);
  load("Loading_Information", tableDataLoadingInfo);
  load("Client_Enchant_Effect_Color", tableDataClientEnchantEffectColor);
  load("MMO_Buff_Continue_Define", tableDataBuffContinueDefine);
  load("PK_Indicator", tableDataPKIndicator);
  load("PathLink", tableDataPathLink);
  load("PathPoint", tableDataPathPoint);
  load("ProductItemType", tableDataProductItemType);
  // This table comes from the XML reader and not from the path constructor that the loader calls,
  // so it needs the full path spelled out.
  tableItemInfo = XmlTable<TableDataItemInfo>(CommonFolder() + "ItemInfo");
  load("Ablity", tableDataAblity);
  load("AblityCost", tableDataAblityCost);
  load("RewardUI", tableDataRewardUI);
}

// Turns flat tables into lists grouped by the key they are searched by. Most of the lists are
// appended to without being cleared first, so this must run once for each object; a second run
// would enter every spawn, wave and visit twice.
void TableManager::BuildCaches() {
  // Goes by position, from 0 to the count less one, so the ids of the rows need not be
  // consecutive.
  for (std::int32_t place = 0; place < tableDataWorldMapRP.GetCount(); ++place) {
    const auto* spawn = tableDataWorldMapRP.GetDataByIndex(place);
    monsterInSceneList[spawn->worldMap_SceneNumber].push_back(spawn->reference_id);
  }
  for (const auto* wave : tableDataWorldRaidWave.GetDatas())
    monsterInRaidWave[wave->group_id].push_back(wave->map_rp_id);
  for (const auto* raid : tableDataWorldRaidDungeon.GetDatas()) {
    // A group of 0 or less means that the raid belongs to no set of difficulties.
    if (raid->dungeon_group <= 0) continue;
    // Ranks count from 1 and slots from 0, and ranks outside 1 to 3 go to the nearest end: rank 0
    // gives slot 0, rank 2 slot 1 and rank 5 slot 2.
    const auto rank = std::clamp(raid->dungeon_rank, 1, 3) - 1;
    // A new group starts with three zeros, so 0 marks a difficulty without a dungeon. If two raids
    // of a group share a slot, the later one stays.
    difficultyRaidDungeon[raid->dungeon_group][static_cast<std::size_t>(rank)] = raid->degeonID;
  }
  // Stores pointers to the rows and not copies, so the rotation table must keep its rows for as
  // long as these lists are in use.
  for (const auto* visit : tableDataWorldRaidLotation.GetDatas())
    bossRaidRotation[visit->npc_id][visit->open_day].push_back(visit);
  // Goes by id and not by position, as the ids are what the lists hold. The ids are expected to
  // run from 1 to the count, the last included; one without a row is skipped.
  for (std::int32_t id = 1; id <= tableDataFieldArea.GetCount(); ++id)
    if (const auto* area = tableDataFieldArea.GetData(id)) fieldAreas[area->regionCode].push_back(id);
  // The experience steps sit in the row with id 0. Without that row lst_levelExp stays empty, so
  // readers must not assume a first element.
  if (const auto* levels = tableLevelExp.GetData(0)) {
    lst_levelExp = {0};
    // Builds running totals: steps of 100, 200 and 300 give 0, 100, 300 and 600. The list has one
    // entry more than there are steps.
    for (const auto exp : levels->levelList) lst_levelExp.push_back(lst_levelExp.back() + exp);
  }
}

// The caller gives the whole path, as no folder is added here. The table is shared with the guild
// war overload, so whichever ran last decides its content.
void TableManager::LoadStageMonster(std::string_view path) {
  tableDataStageMonsters = TableParser<TableDataStageMonsters>(path);
}

void TableManager::LoadOrdealStageMonster(std::string_view path) {
  tableDataOrdealStageMonsters = TableParser<TableDataOrdealStageMonsters>(path);
}

void TableManager::LoadPurchaseID(const std::vector<RES_ShopPurchaseIdEntity>& records) {
  // Starts from an empty table, so the records of an earlier answer do not linger, and an empty
  // list leaves no ids at all.
  tableDataPurchaseID = {};
  for (const auto& record : records) tableDataPurchaseID.AddData(TableDataPurchaseID(record));
}

// Builds the rows of a stage from an enemy's towers, their mercenaries and the guardians. Each
// unit gets a location number that tells its role: a tower at 3 keeps 3, its mercenaries get 301,
// 302 and so on, and a guardian at 3 gets 10003. The numbers stay distinct as long as tower
// locations run from 1 to 99 and no tower has more than 99 mercenaries.
void TableManager::LoadStageMonster(const RES_GUILDWAR_ENEMY_ATTACK_START& enemy) {
  tableDataStageMonsters = {};
  const auto place = [this](std::int32_t id, std::int32_t location, std::int32_t level) {
    const auto* monster = tableBaseMonster.GetData(id);
    const auto* unit = tableDataBaseInfoWarUnit.GetData(id);
    const auto* strength = tableDataLevelUpExpWarUnit.GetData(id, level);
    // A unit needs its monster row, its war unit row and a strength row for exactly this level; if
    // one of them is not found, the unit is left out and the rest are still placed.
    if (!monster || !unit || !strength) return;
    TableDataStageMonsters row;
    // The status is found by adding the level to the unit's base status id: base 5000 at level 3
    // gives 5003. The skill and its cooldown come from the strength row, so they also vary with
    // the level.
    row.SetData(location, std::to_string(location), id, monster->name_kor, level + unit->status_id, 1, 1,
                strength->skillid_01, strength->skill01_cool, 0);
    tableDataStageMonsters.AddData(std::move(row));
  };
  // Mercenaries and guardians are listed without a level, which is looked up in a map by unit id.
  // An id that is not in the map counts as level 0, and is placed only if the strength table has a
  // row for that level.
  const auto levelOf = [&enemy](std::int32_t mercenary) {
    const auto found = enemy.Mercernarys.find(mercenary);
    return found == enemy.Mercernarys.end() ? 0 : found->second;
  };
  for (const auto& tower : enemy.Towers) {
    place(tower.TowerID, tower.Location, tower.Level);
    std::int32_t location = tower.Location * 100;
    // The location moves on even when a mercenary is left out, so those after it keep the numbers
    // of their own slots.
    for (const auto mercenary : tower.Mercenary) place(mercenary, ++location, levelOf(mercenary));
  }
  // The offset of 10000 puts guardians above the highest mercenary number, 9999 for slot 99 of
  // tower 99.
  for (const auto& [location, mercenary] : enemy.Guardians)
    place(mercenary, location + 10000, levelOf(mercenary));
}
