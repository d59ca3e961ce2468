/*
 * Declares the one object through which the client reaches its game data. The tables are public
 * fields, grouped by the loader that fills them, and the private maps at the end are lists derived
 * from some of those tables. Data flows one way: OnCreate fills the tables and then builds the
 * maps, after which code reads the fields directly or calls the searches. A table that feeds a
 * derived map must not be replaced on its own, or the map no longer agrees with it. The localized,
 * stage and purchase tables feed none, which is why their loaders are public.
 */
#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/scene/component.h"
#include "tables/rows/table_parser.h"
#include "tables/stage_event_base_data.h"

// Declared by name alone, which is enough because Describe takes it by reference.
template <class T>
class Kind;

// The row types are declared by name so that this header does not pull in the many headers under
// tables/rows, which would make every user of the manager depend on each row. Code that reads the
// fields of a row includes the header that defines it. A new table needs its row type here, a
// field below and a line in the loader of its group.
struct ITableDataResources;
struct RES_GUILDWAR_ENEMY_ATTACK_START;
struct RES_ShopPurchaseIdEntity;
struct TableDataAblity;
struct TableDataAblityCost;
struct TableDataAdjust;
struct TableDataAttendContinue;
struct TableDataAttendNormal;
struct TableDataAttribute;
struct TableDataBaseCastle;
struct TableDataBaseCastleBattle;
struct TableDataBaseCastleRankReward;
struct TableDataBaseCharacter;
struct TableDataBaseGadget;
struct TableDataBaseInfoSkillEffect;
struct TableDataBaseInfoWarUnit;
struct TableDataBaseItem;
struct TableDataBaseLoadingInfo;
struct TableDataBaseMap;
struct TableDataBaseMapObject;
struct TableDataBaseMonster;
struct TableDataBaseRune;
struct TableDataBaseTitle;
struct TableDataBattleFieldInfo;
struct TableDataBossGuide;
struct TableDataBoxSlotInfo;
struct TableDataBuffContinueDefine;
struct TableDataChat;
struct TableDataChinaRankEvent;
struct TableDataChinaRankReward;
struct TableDataClientEnchantEffectColor;
struct TableDataCollectBookItem;
struct TableDataCommonSkill;
struct TableDataConversation;
struct TableDataDropItemGroup;
struct TableDataDropLink;
struct TableDataEnchantAddAbility;
struct TableDataEnchantData;
struct TableDataEnchantDefine;
struct TableDataErrorMsgPacket;
struct TableDataEventBitCoinScore;
struct TableDataEventMissionLimitShop;
struct TableDataEventRankBoardReward;
struct TableDataEventRoulette;
struct TableDataEventRouletteType6;
struct TableDataFieldArea;
struct TableDataFreeBattleBaseInfo;
struct TableDataFreeBattleReward;
struct TableDataGachaItem;
struct TableDataGachaPackageReward;
struct TableDataGadgetStatus;
struct TableDataGlobalServerList;
struct TableDataGradeGuide;
struct TableDataGuildDailyReward;
struct TableDataGuildFlag;
struct TableDataGuildLevel;
struct TableDataGuildRaid;
struct TableDataHelper;
struct TableDataItemAttribution;
struct TableDataItemCategory;
struct TableDataItemInfo;
struct TableDataItemLevelUpInfo;
struct TableDataJobStep;
struct TableDataJournalItem;
struct TableDataJournalItemList;
struct TableDataJournalStat;
struct TableDataLevelExp;
struct TableDataLevelUpExpItem;
struct TableDataLevelUpExpWarUnit;
struct TableDataLocalize;
struct TableDataMMOBossRaidClientMove;
struct TableDataMMOResult;
struct TableDataMailPath;
struct TableDataMakeItem;
struct TableDataMakeItemListBaseItem;
struct TableDataMapPathWay;
struct TableDataMapPathWayMultiple;
struct TableDataMarketingReward;
struct TableDataMaterialItem;
struct TableDataMine;
struct TableDataMonsterInfo;
struct TableDataNPCPlayer;
struct TableDataNormal_MakeItem;
struct TableDataOptionSlot;
struct TableDataOrbInfo;
struct TableDataPKChinaSystem;
struct TableDataPKIndicator;
struct TableDataPartyBonus;
struct TableDataPathLink;
struct TableDataPathPoint;
struct TableDataPkLowerStatus;
struct TableDataPortal;
struct TableDataProductItemType;
struct TableDataProductNotice;
struct TableDataProhibitedWords;
struct TableDataPurchaseID;
struct TableDataQuestAchieve;
struct TableDataQuestCategory;
struct TableDataQuestEpisode;
struct TableDataQuestLocalize;
struct TableDataQuestMMO;
struct TableDataQuestOverType;
struct TableDataQuestPeriod;
struct TableDataQuestScroll;
struct TableDataRandomBossRegion;
struct TableDataRandomMakeNickname;
struct TableDataRandomOption;
struct TableDataRankPoint;
struct TableDataRankTier;
struct TableDataRegionMap;
struct TableDataRegionWP;
struct TableDataResetWealth;
struct TableDataResultRank;
struct TableDataResultRankBoardReward;
struct TableDataResultRankSeason;
struct TableDataRevival;
struct TableDataRewardUI;
struct TableDataSafeZone;
struct TableDataSceneInfo;
struct TableDataSetOption;
struct TableDataShopCategory;
struct TableDataShopItem;
struct TableDataShopPackage;
struct TableDataSingleAtk;
struct TableDataSingleDungeon;
struct TableDataSkillInfo;
struct TableDataSkillLevelUp;
struct TableDataSkillList;
struct TableDataSkillSecretBook;
struct TableDataOrdealStageMonsters;
struct TableDataStageMonsters;
struct TableDataStageResult;
struct TableDataStageResultDayDungeon;
struct TableDataStageResultSeal;
struct TableDataStageResultTrial;
struct TableDataStatusID;
struct TableDataStatusInfo;
struct TableDataStatusPoint;
struct TableDataSystemClientCommand;
struct TableDataSystemVariable;
struct TableDataTradeCategory;
struct TableDataTutorial;
struct TableDataUIMainCategory;
struct TableDataUnlockMessage;
struct TableDataUpgradeItem;
struct TableDataVehicleInfo;
struct TableDataVehicleStatus;
struct TableDataWP;
struct TableDataWayPoint;
struct TableDataWealth;
struct TableDataWealthCost;
struct TableDataWorld;
struct TableDataWorldBuff;
struct TableDataWorldBuffEvent;
struct TableDataWorldBuffSpecial;
struct TableDataWorldGimmickRP;
struct TableDataWorldList;
struct TableDataWorldMapRP;
struct TableDataWorldMiniMap;
struct TableDataWorldMonster;
struct TableDataWorldRegion;
struct TableDataWorld_BossRaid;
struct TableDataWorld_BossRaidAddCondition;
struct TableDataWorld_BossRaidLocalize;
struct TableDataWorld_BossRaidLotation;
struct TableDataWorld_BossRaidNotice;
struct TableDataWorld_BossRaidOpenCondition;
struct TableDataWorld_BossRaidWave;
struct TableDataWorld_Dungeon;
struct TableDataWorld_Gimmick;
struct TableDataZoneReward;

// The dungeons of one group, by difficulty.
using RaidRanks = std::array<std::int32_t, 3>;
// The times when a boss appears, by day of the week.
using BossDays = std::map<std::int32_t, std::vector<const TableDataWorld_BossRaidLotation*>>;

// All game-data tables of the client, each in a field of its own. They are loaded when this object is
// created, and stay until the program ends.
class TableManager : public Component {
 public:
  // Passed to BecomeLastingInstance in OnCreate, which decides whether this object stays. Code
  // that runs before the manager is created cannot rely on it.
  static inline Ref<TableManager> instance;

  // The definition leaves the kind untouched; the tables are filled by code and not described
  // here.
  static void Describe(Kind<TableManager>& kind);
  // Loads everything in one go before it returns, so the tables and the derived maps are ready
  // together. An object that fails to become the instance destroys itself and loads nothing.
  void OnCreate() override;

  // Loads the tables that depend on the language again, after the player has changed it.
  void LoadLocalizedTable();
  // A change of language needs this call as well as LoadLocalizedTable, since the two cover
  // different folders. The derived maps need no rebuilding after either.
  void LoadPublisherAndLocalizedTable();

  // Loads the monsters of the next stage, from its table or from an enemy's line-up.
  void LoadStageMonster(std::string_view path);
  // Fills a table of its own, so the monsters set by LoadStageMonster stay as they are.
  void LoadOrdealStageMonster(std::string_view path);
  // Writes to the same table as the overload with a path and discards what was there. It looks
  // units up in the common tables, so these must be loaded first.
  void LoadStageMonster(const RES_GUILDWAR_ENEMY_ATTACK_START& enemy);
  // Replaces the whole set of ids and does not merge, so the caller passes the full list each
  // time.
  void LoadPurchaseID(const std::vector<RES_ShopPurchaseIdEntity>& records);

  // Every search returns null, an empty value or 0 for an unknown key.
  const TableDataSceneInfo* GetRegionScene(std::int32_t regionCode) const;
  const TableDataSingleDungeon* GetRegionContent(std::int32_t regionCode) const; // the menu's row
  const std::vector<std::int32_t>* GetMonsterInScene(std::int32_t scene) const;
  const std::vector<std::int32_t>* GetRaidWave_MonRp(std::int32_t waveGroup) const;
  const RaidRanks* GetRaidDiffiecultyList(std::int32_t dungeonGroup) const;
  // BossDays is an ordered map, so a walk through the result visits the days in ascending order.
  // The visits are pointers to table rows, which the caller must not delete.
  const BossDays* GetBossInfoList(std::int32_t npcId) const;
  const std::vector<std::int32_t>* GetRegionFieldArea(std::int32_t regionCode) const;
  const TableDataFieldArea* GetFieldAreaInfo(std::int32_t regionCode, float x, float /*y*/, float z) const;
  const TableDataWorld_BossRaidOpenCondition* GetRaidOpenCondition(std::int32_t regionCode) const;
  const TableDataMine* GetMineData(std::int64_t mineExp) const;
  std::int32_t GetGuildExpToLevel(std::int64_t guildExp) const;
  // The total is unsigned here, while GetCurrentExp takes a signed one. A negative number passed
  // to this method would turn into a huge total.
  std::int32_t GetExpToLevel(std::uint64_t exp) const;
  // Returns the level with its completed part, rounded to this many decimals.
  float GetExpToLevelFloat(std::uint64_t exp, std::int32_t decimals) const;
  std::int64_t GetCurrentExp(std::int32_t /*unitId*/, std::int32_t level, std::int64_t exp) const;
  std::int64_t GetNextLevelExp(std::int32_t /*unitId*/, std::int32_t level) const;
  std::int32_t GetCurSectionHitCount(std::int32_t skillId, std::int32_t section) const;

  // In the language of the player.
  TableParser<TableDataLocalize> tableLocalize;
  TableParser<TableDataQuestLocalize> tableLocalizeQuest;
  // Read from World_CutScene_ and the nation code, while tableConversation comes from CutScene_.
  // Both have the same row type, so the compiler does not notice when one is used for the other.
  TableParserTwokey<TableDataConversation> tableConversation_Quest;
  TableParserTwokey<TableDataConversation> tableConversation;
  TableParser<TableDataErrorMsgPacket> tableDataErroMsgPacket;
  TableParser<TableDataProhibitedWords> tableDataProhibitedWords;
  // The one table of this group that follows the configured nation code, so its language can
  // differ from that of its neighbours.
  TableParser<TableDataChat> tableDataChat;
  TableParser<TableDataRandomMakeNickname> tableDataRandomMakeNickname;

  // Tables of the publisher's edition.
  TableParser<TableDataBaseItem> tableBaseItemInfo;
  TableParser<TableDataBaseTitle> tableDataBaseTitle;
  TableParser<TableDataBaseMap> tableDataBaseMap;
  TableParserTwokey<TableDataEventRoulette> tableDataEventRoulette;
  TableParser<TableDataEventRouletteType6> tableDataEventRouletteType6;
  TableParser<TableDataJournalItem> tableDataJournalItem;
  TableParserTwokey<TableDataJournalItemList> tableDataJournalItemList;
  TableParser<TableDataJournalStat> tableDataJournalStat;
  TableParser<TableDataQuestMMO> tableDataQuestMMO;
  TableParser<TableDataNormal_MakeItem> tableDataNormalMakeItem;
  TableParserTwokey<TableDataBaseCastleRankReward> tableDataBaseCastleRankReward;
  TableParser<TableDataRegionMap> tableDataRegionMap;
  TableParser<TableDataShopCategory> tableDataShopCategory;
  TableParser<TableDataSystemClientCommand> tableDataSystemClientCommand;
  TableParser<TableDataSystemVariable> tableDataSystemVariable;
  TableParser<TableDataUIMainCategory> tableDataUIMainCategory;
  TableParser<TableDataWayPoint> tableDataWayPoint;
  // The source of monsterInSceneList, which copies ids out of it once, at creation.
  TableParser<TableDataWorldMapRP> tableDataWorldMapRP;
  TableParser<TableDataPortal> tableDataPortal;
  // Read from the file SafeZone2, not from one named like the field.
  TableParser<TableDataSafeZone> tableDataSafeZone;
  TableParserTwokey<TableDataSetOption> tableDataSetOption;
  TableParser<TableDataChinaRankEvent> tableDataChinaRankEvent;
  TableParser<TableDataChinaRankReward> tableDataChinaRankReward;
  // Read from LevelUpInfo_Character. The experience for each level is not taken from here but from
  // tableLevelExp.
  TableParserTwokey<TableDataStatusInfo> tableStatusInfo;
  TableParserTwokey<TableDataStatusPoint> tableDataStatusPoint;
  TableParser<TableDataBaseCastleBattle> tableDataBaseCastleBattle;
  // bossRaidRotation points into the rows of this table, so replacing it after creation would
  // leave those pointers dangling.
  TableParser<TableDataWorld_BossRaidLotation> tableDataWorldRaidLotation;
  // Filled in the edition that IsKwEdition tests for; elsewhere no file is read, so lookups must
  // allow for no row.
  TableParser<TableDataDropLink> tableDropLink;
  // Read from the file MissionScroll.
  TableParser<TableDataQuestScroll> tableDataQuestScroll;
  TableParser<TableDataMMOResult> tableDataMMOResult;
  TableParser<TableDataDropItemGroup> tableDataDropItemGroup;
  // Read from LevelUpInfo_Skill, with two keys for each row.
  TableParserTwokey<TableDataSkillLevelUp> tableSkillLevelUp;
  TableParserTwokey<TableDataBaseRune> tableDataBaseRune;
  // Read from the file Achieve, while the periodic quests in the next field come from Daily_Quest.
  TableParser<TableDataQuestAchieve> tableDataQuestAchieve;
  TableParser<TableDataQuestPeriod> tableDataQuestPeriod;
  TableParser<TableDataBaseCastle> tableDataBaseCastle;
  TableParser<TableDataBaseCharacter> tableBaseCharacter;
  TableParser<TableDataSkillInfo> tableDataSkillInfo;
  TableParser<TableDataVehicleInfo> tableDataVehicleInfo;
  TableParserTwokey<TableDataBaseMapObject> tableDataBaseMapObject;
  TableParser<TableDataCollectBookItem> tableDataCollectionBookItem;
  TableParserTwokey<TableDataEnchantDefine> tableDataEnchantDefine;
  TableParser<TableDataEnchantData> tableDataEnchantData;
  TableParser<TableDataFreeBattleReward> tableDataFreeBattleReward;
  TableParser<TableDataGachaPackageReward> tableGachaPackageReward;
  TableParser<TableDataGradeGuide> tableDataGradeGuide;
  TableParser<TableDataBossGuide> tableDataBossGuide;
  TableParser<TableDataEventMissionLimitShop> tableDataEventMissionLimitShop;
  TableParser<TableDataGuildFlag> tableDataGuildFlag;
  TableParserTwokey<TableDataVehicleStatus> tableDataVehicleStatus;
  TableParser<TableDataMaterialItem> tableMaterialItem;
  TableParser<TableDataMailPath> tableDataMailPath;
  TableParser<TableDataQuestOverType> tableDataQuestOverType;
  TableParser<TableDataQuestCategory> tableDataQuestCategory;
  TableParser<TableDataRandomBossRegion> tableDataRandomBossRegion;
  TableParser<TableDataStageResult> tableDataStageResult;
  TableParser<TableDataStageResultSeal> tableDataStageResultSeal;
  TableParser<TableDataStageResultTrial> tableDataStageResultTrial;
  TableParser<TableDataStageResultDayDungeon> tableDataStageResultDayDungeon;
  TableParserTwokey<TableDataTradeCategory> tableDataTradeCategory;
  TableParserTwokey<TableDataTutorial> tableDataTutorial;
  TableParser<TableDataUpgradeItem> tableDataUpgradeItem;
  TableParser<TableDataWorldRegion> tableDataWorldRegion;
  TableParser<TableDataResultRank> tableDataResultRank;
  TableParser<TableDataResultRankSeason> tableDataResultRankSeason;
  TableParser<TableDataResultRankBoardReward> tableDataResultRankBoardReward;
  TableParserTwokey<TableDataEventRankBoardReward> tableDataEventRankBoardReward;
  TableParser<TableDataOptionSlot> tableDataOptionSlot;
  TableParser<TableDataEventBitCoinScore> tableDataEventBitCoinScore;
  // The file depends on the server the client connects to, as GlobalServerList chooses it.
  TableParser<TableDataGlobalServerList> tableDataGlobalServerList;
  TableParser<TableDataMarketingReward> tableDataMarketingReward;
  TableParser<TableDataRandomOption> tableDataRandomOption;
  TableParserTwokey<TableDataItemCategory> tableDataItemCategory;
  TableParser<TableDataSkillList> tableDataSkillList;
  TableParser<TableDataUnlockMessage> tableDataUnlockMessage;
  // Not a table but an object built from the rows of the StageEvent file. Those rows are not kept
  // in a field, so this is the way to reach their content.
  StageEventBaseData stageEventBaseData;
  TableParser<TableDataWorldMonster> tableDataWorldMonster;
  // Despite its name this is read from the publisher's folder without a nation code, so a change
  // of language does not reload it.
  TableParser<TableDataWorld_BossRaidLocalize> tableDataWorldRaidLocal;
  // The source of difficultyRaidDungeon. Raids with a group of 0 or less are in this table but not
  // in that map.
  TableParser<TableDataWorld_BossRaid> tableDataWorldRaidDungeon;
  TableParser<TableDataWorld> tableDataWorld;
  TableParser<TableDataWorld_Gimmick> tableDataWorldGimmick;
  TableParser<TableDataWorldGimmickRP> tableDataWorldGimmickRP;
  TableParser<TableDataZoneReward> tableDataZoneReward;
  TableParser<TableDataAttendNormal> tableDataAttendNormal;
  TableParser<TableDataAttendContinue> tableDataAttendContinue;
  TableParser<TableDataAttribute> tableDataAttribute;
  TableParser<TableDataNPCPlayer> tableDataNPCPlayer;
  TableParser<TableDataBoxSlotInfo> tableDataBoxSlotInfo;
  // Read from the file DungeonManagement.
  TableParser<TableDataSingleDungeon> tableDataSingleDungeon;
  // Read from LevelUpInfo_Item, and easily confused with tableDataLevelUpExpItem, which comes from
  // LevelUpExp_Item in the common folder.
  TableParser<TableDataItemLevelUpInfo> tableDataItemLevelUpInfo;
  TableParserTwokey<TableDataWealthCost> tableDataWealthCost;
  TableParser<TableDataRevival> tableDataRevival;
  TableParserTwokey<TableDataJobStep> tableDataJobStep;
  // Its ids are expected to run from 1 without gaps, because BuildCaches counts through them up to
  // the number of rows when it fills fieldAreas.
  TableParser<TableDataFieldArea> tableDataFieldArea;
  TableParser<TableDataWorldMiniMap> tableDataWorldMiniMap;
  // Read from the file Scene_total.
  TableParser<TableDataSceneInfo> tableDataSceneInfo;
  TableParser<TableDataItemAttribution> tableDataItemAttribution;
  TableParser<TableDataEnchantAddAbility> tableDataEnchantAddAbility;
  TableParser<TableDataPKChinaSystem> tableDataPKChinaSystem;
  TableParser<TableDataPkLowerStatus> tableDataPkLowerStatus;
  TableParser<TableDataAdjust> tableDataAdjust;
  TableParser<TableDataShopItem> tableDataShopItem;
  TableParser<TableDataWorld_BossRaidNotice> tableDataWorldRaidNotice;
  TableParser<TableDataWorld_Dungeon> tableDataWorldDungeon;

  // Tables of the edition, in the player's language.
  TableParser<TableDataProductNotice> tableDataProductNotice;
  TableParser<TableDataHelper> tableDataHelper;

  // Tables that all editions share.
  TableParser<TableDataGuildRaid> tableDataGuildRaid;
  TableParser<TableDataOrbInfo> tableDataOrbInfo;
  // Read from MonsterStatus, whereas tableBaseMonster comes from BaseInfo_Monster. The names given
  // to guild war units are taken from the latter.
  TableParser<TableDataMonsterInfo> tableMonsterInfo;
  // Holds the experience step of each level as a list in one row, the one with id 0. For totals
  // use lst_levelExp, which is summed up from it.
  TableParser<TableDataLevelExp> tableLevelExp;
  TableParser<ITableDataResources> tableResources;
  TableParser<TableDataBaseMonster> tableBaseMonster;
  TableParser<TableDataGadgetStatus> tableDataGadgetStatus;
  TableParser<TableDataBaseGadget> tableDataBaseGadget;
  TableParser<TableDataGuildLevel> tableDataGuildLevel;
  TableParser<TableDataBaseInfoSkillEffect> tableDataInfoSkillEffect;
  TableParser<TableDataStatusID> tableDataStatusID;
  TableParser<TableDataLevelUpExpItem> tableDataLevelUpExpItem;
  TableParser<TableDataWealth> tableDataWealth;
  TableParser<TableDataRankTier> tableDataRankTier;
  TableParserTwokey<TableDataResetWealth> tableDataResetWealth;
  TableParser<TableDataGuildDailyReward> tableDataGuildDailyReward;
  TableParserTwokey<TableDataBattleFieldInfo> tableDataBattleFieldInfo;
  // Needs both the unit's id and its level. A guild war unit without a row for its exact level is
  // not placed in the stage.
  TableParserTwokey<TableDataLevelUpExpWarUnit> tableDataLevelUpExpWarUnit;
  // Holds the base status id of each war unit, to which LoadStageMonster adds the level.
  TableParser<TableDataBaseInfoWarUnit> tableDataBaseInfoWarUnit;
  TableParser<TableDataGachaItem> tableDataGachaItem;
  TableParser<TableDataCommonSkill> tableDataCommonSkill;
  TableParser<TableDataWorldBuff> tableDataWorldBuff;
  TableParser<TableDataWorldBuffSpecial> tableDataWorldBuffSpecial;
  TableParserTwokey<TableDataWorldBuffEvent> tableDataWorldBuffEvent;
  TableParser<TableDataQuestEpisode> tableDataQuestEpisode;
  TableParser<TableDataWorld_BossRaidAddCondition> tableDataWorldRaidAddCondition;
  // The source of monsterInRaidWave, which groups its spawn ids by wave group.
  TableParser<TableDataWorld_BossRaidWave> tableDataWorldRaidWave;
  TableParser<TableDataWorld_BossRaidOpenCondition> tableDataWorldRaidOpenCondition;
  TableParser<TableDataMMOBossRaidClientMove> tableDataMMOBossRaidClientMove;
  // Read from the file MMOResultPB.
  TableParser<TableDataPartyBonus> tableDataPartyBonus;
  // Read from the file BaseInfo_MineSkill.
  TableParser<TableDataMine> tableDataMine;
  TableParser<TableDataMapPathWay> tableDataMapPathWay;
  TableParser<TableDataMapPathWayMultiple> tableDataMapPathWay_Multiple;
  TableParser<TableDataRegionWP> tableDataRegionWP;
  TableParser<TableDataWP> tableDataWP;
  TableParser<TableDataSkillSecretBook> tableDataSkillSecretBook;
  TableParser<TableDataWorldList> tableDataWorldList;
  TableParser<TableDataFreeBattleBaseInfo> tableDataFreeBattleBaseInfo;
  TableParser<TableDataSingleAtk> tableDataSingleAtk;
  TableParser<TableDataBaseLoadingInfo> tableDataLoadingInfo;
  TableParser<TableDataClientEnchantEffectColor> tableDataClientEnchantEffectColor;
  TableParser<TableDataBuffContinueDefine> tableDataBuffContinueDefine;
  TableParser<TableDataPKIndicator> tableDataPKIndicator;
  TableParser<TableDataPathLink> tableDataPathLink;
  TableParser<TableDataPathPoint> tableDataPathPoint;
  TableParser<TableDataProductItemType> tableDataProductItemType;
  // The one table here that is read with XmlTable and not through the shared loader.
  TableParser<TableDataItemInfo> tableItemInfo;
  TableParser<TableDataAblity> tableDataAblity;
  TableParser<TableDataAblityCost> tableDataAblityCost;
  TableParser<TableDataRewardUI> tableDataRewardUI;

  // Filled while the game runs.
  TableParser<TableDataStageMonsters> tableDataStageMonsters;
  TableParser<TableDataOrdealStageMonsters> tableDataOrdealStageMonsters; // filled for developers only
  // Empty until LoadPurchaseID is called, as its rows come from records passed in and not from a
  // file.
  TableParser<TableDataPurchaseID> tableDataPurchaseID;

  // No file fills these. The practice server reads the packages of the shop.
  TableParser<TableDataShopPackage> tableDataShopPackage;
  TableParser<TableDataRankPoint> tableDataRankPoint;
  TableParser<TableDataMakeItem> tableDataMakeItem;
  TableParser<TableDataMakeItemListBaseItem> tableDataMakeItemListBaseItem;

  // The total experience needed to leave each level, from 0 on.
  std::vector<std::int64_t> lst_levelExp;

 private:
  // The three steps below are private because their order matters and OnCreate keeps it: publisher
  // tables, then common ones, then the derived maps.
  void LoadPublisherTable();
  void LoadCommonTable();
  // Appends to the maps without clearing them, so it is not meant to be called again after a
  // reload.
  void BuildCaches();

  // Spawn reference ids by scene number, in the order of the rows. A spawn id that occurs in
  // several rows is listed as often.
  std::unordered_map<std::int32_t, std::vector<std::int32_t>> monsterInSceneList;
  // Spawn ids by wave group, gathered from all rows that share the group.
  std::unordered_map<std::int32_t, std::vector<std::int32_t>> monsterInRaidWave;
  // Dungeon ids by raid group, with rank 1 at index 0 and rank 3 at index 2. A group with dungeons
  // 501 for rank 1 and 503 for rank 3 holds 501, 0, 503, so a reader must check for 0 before using
  // an id.
  std::unordered_map<std::int32_t, RaidRanks> difficultyRaidDungeon;
  // Visits by boss and then by day. The row pointers belong to tableDataWorldRaidLotation and are
  // valid only while that table keeps its rows.
  std::unordered_map<std::int32_t, BossDays> bossRaidRotation;
  // Ids of the field areas by region code, in ascending order, as BuildCaches counts upwards. They
  // are keys for tableDataFieldArea and not positions in it.
  std::unordered_map<std::int32_t, std::vector<std::int32_t>> fieldAreas;
};
