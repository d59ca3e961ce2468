/*
 * Describes web requests, their results and the records inside them as constant text, so that
 * fields can be looked up as data. Three functions each return a view of one table: requests with
 * their command, results, and parts. A row pairs a record's name with a list of its fields in a
 * small notation. The tables refer to each other by name alone: RES_LOGIN has a field of type
 * ChatServerInfo, whose row is among the parts. The compiler sees only strings here, so it reports
 * neither a misspelled type nor a forgotten separator.
 */
#include "net/web/record_shapes.h"

#include "net/web/web_ids.h"

using enum WebCmd;

// A row holds the request's name, its command, a third text and the fields. REQ_INIT has one
// field, the text Token; REQ_TEAM_INFO has an empty list and so no fields. The command isn't a
// unique key: REQ_LOGIN and REQ_LoginEntity both have LOGIN, and REQ_BUY_SHOP_SALE_ITEM and
// REQ_GuildEntity both have UNKNOWN. A search by command must expect several matches, which the
// request's name tells apart. The third text may be empty, as it is in the last three rows.
std::span<const CommandShape> CommandShapes() {
  // A semicolon ends a group, and a comma adds a field of the same type: "int MakeID, MakeBaseID;
  // long BaseID; int BaseType" has four fields. After the word enum come the enum's type and then
  // the field's name, which can be the same word, as in "enum ApplyState ApplyState". Long lists
  // are split into several literals, which the compiler joins without adding anything. The space
  // before a break must therefore stay: in REQ_LOGIN, "int " and "OSType" would otherwise become
  // "intOSType".
  static constexpr CommandShape shapes[] = {
      // Account and session.
      {"REQ_LOGIN", LOGIN, "Login",
       "int AccountType, InviteType; text InviteInfo; int PushTokenOS; text PushToken; long PhoneIDX; int "
       "OSType, Market; text Contry, Language, Timezone, ProfileImageURL, gameVer, os, osVer, deviceToken, "
       "AuthProvider"},
      {"REQ_INIT", INIT, "InitClient", "text Token"},
      {"REQ_REINIT", REQUEST_REINIT, "RequestReInitClient", "text Token; int Destination"},
      {"REQ_REGIST_NICK", REGIST_NICK, "ResistNick", "text NickName; int CharacterID"},
      {"REQ_LINK_USER_ACCOUNT", REQUEST_LINK_USER_ACCOUNT, "RequestLinkUserAccount",
       "text NewPlatformType, NewPlatformUID"},
      {"REQ_UNREGIST_USER", UNREGIST_USER, "UnregistUser", ""},
      {"REQ_LOBBY_INFO", REQUEST_LOBBY_INFO, "RequestLobbyInfo", ""},
      {"REQ_NETWORK_LOBBY_STATUS", NETWORK_LOBBY_STATUS, "NetworkLobbyStatus", "int NetworkLobbyID"},
      {"REQ_RECONNECT_LOBBYSERVER_INFO", RECONNECT_LOBBYSERVER_INFO, "RequestReconnectLobbyServerInfo", ""},
      {"REQ_CHANGE_REGION_CODE", CHANGE_REGION_CODE, "RequestChangeRegionCode", "int Destination"},
      {"REQ_ATTEND_ROLL_INFO", REQUEST_ATTEND_ROLL_INFO, "RequestAttendRollInfo", ""},
      {"REQ_TUTORIAL_INFO", TUTORIAL_INFO, "RequestTutorialInfo", ""},
      {"REQ_TUTORIAL_COMPLETE", TUTORIAL_COMPLETE, "RequestTutorialComplete", "int TutoGroupID"},
      // Heroes and team.
      {"REQ_ADD_CHARATER", ADD_CHARATER, "AddCharater", "int CharacterID"},
      {"REQ_CHANGE_LEADER_CHARACTER", CHANGE_LEADER_CHARACTER, "ChangeLeaderCharacter", "int CharacterID"},
      {"REQ_IMPROVE_CHARACTER_STAT", IMPROVE_CHARACTER_STAT, "ImproveCharacterStat",
       "bool Reset; int CharacterID; ValueInfo[] Stats"},
      {"REQ_CHARACTER_SKILL_CMD", CHARACTER_SKILL_CMD, "CharacterSkillCmd",
       "enum SkillCmd SCmd; int CharacterID; map(text,int) SkillIDs; int RuneID, BuyPoint"},
      {"REQ_TEAM_INFO", TEAM_INFO, "RequestTeamInfo", ""},
      {"REQ_TEAM_CHANGE", TEAM_CHANGE, "TeamChange", "text token; int beforeMember, afterMember"},
      {"REQ_TEST_CHARACTER_LIST", TEST_CHARACTER_INFO_LIST, "TestCharacterInfoList", ""},
      // Items.
      {"REQ_USE_IMPROVE_ITEM", USE_IMPROVE_ITEM, "UseImproveItem",
       "text token; int characterID; enum ItemType useType; ValueInfo[] itemID; text target"},
      {"REQ_INVENTORY_INFO", INVENTORY_INFO, "InventoryInfo", "text TokenID"},
      {"REQ_INVENTORY_COMMAND", INVENTORY_COMMAND, "InventoryCommand",
       "enum ItemCmd ICmd; long TargetID; long[] SourceID; int CharacterID, SlotNum, Value"},
      {"REQ_UNPACKAGE_GACHA", UNPACKAGE_GACHA, "RequestUpackageGacha", "int OpenType; long ItemID"},
      {"REQ_CHANGE_EQUIPMENT_ITEM", CHANGE_EQUIPMENT_ITEM, "ChangeEquipmentItem",
       "text TokenID; int CharacterID, SlotID; long EquipmentItemID"},
      {"REQ_CHANGE_AUTO_EQUIPMENT_ITEM", CHANGE_AUTO_EQUIPMENT_ITEM, "ChangeAutoEquipmentItem",
       "text TokenID; int CharacterID, SlotNum; long[] EquipmentItemIDs"},
      {"REQ_CHANGE_EQUIP_SLOT_NUM", CHANGE_EQUIP_SLOT_NUM, "ChangeEquipSlotNum", "int SlotNum"},
      {"REQ_CHANGE_INVEN_REMOVE_LOCK", CHANGE_INVEN_REMOVE_LOCK, "ChangeInvenRemoveLock",
       "bool IsLock; long InvenID"},
      {"REQ_OPEN_MMO_ITEM_SLOT", OPEN_MMO_ITEM_SLOT, "OpenMMOItemSlot", ""},
      {"REQ_INVEN_MMOBAG_INFO", INVEN_MMOBAG_INFO, "RequestInvenMMOBagInfo", "int LeaderCharacter"},
      {"REQ_INVEN_EXPAND_SIZE", INVEN_EXPAND_SIZE, "RequestInvenExpandSize", "int ExpandSize"},
      {"REQ_SECRET_BOOK_INFO", SECRET_BOOK_INFO, "RequestSecretBookInfo", ""},
      {"REQ_EQUIP_SECRET_BOOK", EQUIP_SECRET_BOOK, "ReqEquipSecretBook", "int SkillID; long BookID"},
      {"REQ_SELL_SECRET_BOOK", SELL_SECRET_BOOK, "SellSecretBook", "long[] SellIDs"},
      {"REQ_QUICK_USE_REGIST", QUICK_USE_REGIST, "RequestQuickUseRegist",
       "short QuickUseType; int RegistItemID"},
      {"REQ_QUICK_USE_UNREGIST", QUICK_USE_UNREGIST, "RequestQuickUseUnregist", "short QuickUseType"},
      // Crafting.
      {"REQ_MAKE_ITEM_INFO", MAKE_ITEM_INFO, "RequestMakeItemInfo", ""},
      {"REQ_MAKE_ITEM_EQUIP", MAKE_ITEM_EQUIP, "RequestMakeItemEquip",
       "int MakeID, MakeBaseID; long BaseID; int BaseType"},
      {"REQ_MAKE_ITEM_SECRETBOOK", MAKE_ITEM_SECRETBOOK, "RequestMakeItemSecretBook",
       "int MakeID, MakeBaseID; long BaseID; int BaseType"},
      {"REQ_MAKE_ITEM_COST", MAKE_ITEM_COST, "RequestMakeItemCost",
       "int MakeID, MakeBaseID, BaseDataID, BaseType"},
      {"REQ_MAKE_ITEM_START", MAKE_ITEM_START, "RequestMakeItemStart",
       "bool IsSpecial; int MakeID; long BaseID"},
      // Shop.
      {"REQ_SHOP_SALE_LIST", REQUEST_SHOP_SALE_LIST, "RequestShopSaleList", ""},
      {"REQ_BUY_SHOP_ITEM", BUY_SHOP_ITEM, "BuyShopItem",
       "enum ShopIndexType ProductType; bool IsTicket; int ProductID"},
      {"REQ_BUY_SHOP_SALE_ITEM", UNKNOWN, "RequestBuyShopSaleItem",
       "int ShopSaleType, ShopSaleID, PucharseType; text PucharseReceipt"},
      // Stages.
      {"REQ_STAGELIST", STAGELIST, "StageList", "text token"},
      {"REQ_STAGE_START_TIME", STAGE_START_TIME, "StageStartTime", "enum StageStartType StartType"},
      {"REQ_STORY_STAGE_START", STORY_STAGE_START, "StoryStageStart",
       "int EnterType, Level, Stage, Leader; ValueInfo SubCharacter"},
      {"REQ_STORY_STAGE_RESULT", STORY_STAGE_RESULT, "StoryStageResult",
       "int StageID, Score; enum StageResult IsSuccess; date ReqTime; int PauserTime"},
      {"REQ_STORY_STAGE_THEME_REWARD", STORY_STAGE_THEME_REWARD, "StoryStageThemeReward",
       "int ThemeID, LeaderCaharacter"},
      {"REQ_SINGLE_STAGE_TICKET_INFO", SINGLE_STAGE_TICKET_INFO, "SingleStageTicketInfo", ""},
      {"REQ_SINGLE_STAGE_PLAY_CNT_RESET", SINGLE_STAGE_PLAY_CNT_RESET, "SingleStagePlayCntReset",
       "int DungeonType"},
      {"REQ_TEMP_START", TEMP_START, "TempStart", "text token; int level, stage"},
      {"REQ_TEMP_RESULT", TEMP_RESULT, "TempResult",
       "text token; int stageID, score; enum StageResult isSuccess; date reqTime; int pauserTime"},
      // Daily dungeons, sealed memories and the tower of trials.
      {"REQ_DAILY_DUNGEON_INFO", DAILY_DUNGEON_INFO, "RequestDailyDungeonInfo", ""},
      {"REQ_DAILY_DUNGEON_START", DAILY_DUNGEON_START, "RequestDailyDungeonStart",
       "int EnterType, DungeonType, DungeonID"},
      {"REQ_DAILY_DUNGEON_RESULT", DAILY_DUNGEON_RESULT, "RequestDailyDungeonResult",
       "int DungeonID, Score; enum StageResult IsSuccess; date ReqTime; int PauserTime"},
      {"REQ_DAILY_DUNGEON_RESET_TRY", DAILY_DUNGEON_RESET_TRY, "RequestDailyDungeonResetTryCount",
       "int DailyType"},
      {"REQ_SEAL_STONE_STAGE_INFO", SEAL_STONE_STAGE_INFO, "RequestSealStoneStageInfo",
       "int LeaderCharacter"},
      {"REQ_SEAL_STONE_STAGE_START", SEAL_STONE_STAGE_START, "SealStoneStageStart",
       "int EnterType, Stage, Leader, SubCharacter"},
      {"REQ_SEAL_STONE_STAGE_RESULT", SEAL_STONE_STAGE_RESULT, "SealStoneStageResult",
       "int StageID, Score; enum StageResult IsSuccess; int ClearTime, PauserTime"},
      {"REQ_SEAL_STONE_THEME_REWARD", SEAL_STONE_STAGE_THEME_REWARD, "SealStoneThemeReward",
       "int ThemeID, LeaderCaharacter"},
      {"REQ_TRIAL_TOWER_INFO", REQUEST_TRIAL_TOWER_INFO, "RequestTrialTowerInfo", "int LeaderCharacter"},
      {"REQ_TRIAL_TOWER_STAGE_START", TRIAL_TOWER_STAGE_START, "TrialTowerStageStart",
       "int EnterType, LeaderCharacter, StageID"},
      {"REQ_TRIAL_TOWER_STAGE_RESULT", TRIAL_TOWER_STAGE_RESULT, "TrialTowerStageResult",
       "int StageID, Score; enum StageResult IsSuccess; int KillCount, ClearTime, PauserTime"},
      {"REQ_TRIAL_TOWER_RESET", TRIAL_TOWER_RESET, "RequestTrialTowerReset", "int LeaderCharacter"},
      // Hero combat.
      {"REQ_HERO_COMBAT_INFO", HERO_COMBAT_INFO, "RequestHeroCombatInfo", ""},
      {"REQ_HERO_COMBAT_START", HERO_COMBAT_START, "RequestHeroCombatStart",
       "int CombatType; text TargetNickname; int EnterType"},
      {"REQ_HERO_COMBAT_RESULT", HERO_COMBAT_RESULT, "RequestHeroCombatResult",
       "int CombatType; enum StageResult IsSuccess; date ReqTime; int PauserTime"},
      {"REQ_HERO_COMBAT_RESET_RIVALS", HERO_COMBAT_RESET_RIVALS, "RequestResetHeroCombatRivals",
       "int CombatType"},
      {"REQ_HERO_COMBAT_GRADE_UP_INFO", HERO_COMBAT_GRADE_UP_INFO, "RequestHeroCombatGradeUpInfo", ""},
      {"REQ_HERO_COMBAT_REQUEST_REWARD", HERO_COMBAT_REQUEST_REWARD, "RequestHeroCombatReward",
       "enum PeriodType RewardType"},
      // Quests.
      {"REQ_QUEST_INFO", REQUEST_QUEST_INFO, "RequestQuestInfo", ""},
      {"REQ_QUEST_REWARD", REQUEST_QUEST_REWARD, "RequestQuestReward",
       "int QuestType, QuestID, NpcID, NextQuest"},
      {"REQ_QUEST_ACCEPT", REQUEST_QUEST_ACCEPT, "RequestQuestAccept", "int QuestType, QuestID, NPCID"},
      {"REQ_QUEST_PROGRESS", REQUEST_QUEST_PROGRESS, "RequestQuestProgress", "int TitleType, QuestID, NPCID"},
      {"REQ_QUEST_GRADE_RESET", REQUEST_QUEST_GRADE_RESET, "RequestQuestGradeReset", "int QuestID"},
      {"REQ_QUEST_SCROLL_USE", QUEST_SCROLL_USE, "RequestQuestScrollUse", "int ItemID"},
      {"REQ_QUEST_SCROLL_CANCEL", QUEST_SCROLL_CANCEL, "RequestQuestScrollCancel", "int QuestID"},
      // Guilds.
      {"REQ_CREAT_GUILD", CREAT_GUILD, "CreatGuild",
       "text GuildName; int GuildMarkID; text NoticeMsg; enum ApplyState ApplyState"},
      {"REQ_SEARCH_GUILD_INFO", SEARCH_GUILD_INFO, "SearchGuildInfoList",
       "text str; int skip; bool Option; int Rank, Level, MinMem, MaxMem; int[] ApplyType"},
      {"REQ_BOOKMARK_GUILD_INFO", BOOKMARK_GUILD_INFO, "BookmarkGuildList", ""},
      {"REQ_REQUEST_JOIN_GUILD", REQUEST_JOIN_GUILD, "RequestJoinGuild",
       "text GuildID, GuildName; int IsApply"},
      {"REQ_GUILD_COMMAND", GUILD_COMMAND, "GuildCommand",
       "enum GuildCmd GCmd; text Target; int GuildMarkID; enum ApplyState State; text Msg"},
      {"REQ_GUILD_INFO", GUILD_INFO, "RequestGuildInfo", "text GuildName"},
      {"REQ_GUILD_STRENGTH_INFO", GUILD_STRENGTH_INFO, "GuildStrengthInfo", ""},
      {"REQ_GUILD_STRENGTH_COMMAND", GUILD_STRENGTH_COMMAND, "GuildStrengthCommand",
       "enum GuildStrengthCmd GSCmd; text TargetID, ChangingTowerID"},
      {"REQ_GUILD_TOWER_INFO", GUILD_TOWER_INFO, "RequestGuildTowerInfo", ""},
      {"REQ_GUILD_TOWER_IMPROVE_CMD", GUILD_TOWER_IMPROVE_CMD, "RequestGuildTowerImproveCmd",
       "enum GuildTowerCmd TowerCmd; int TargetID, Value"},
      // Wars of guilds.
      {"REQ_PARTICIPATION_GUILD_WAR", PARTICIPATION_GUILD_WAR, "ParticipationGuildWar", "text[] EntryMember"},
      {"REQ_PARTICIPATION_GUILD_WAR_CANCLE", PARTICIPATION_GUILD_WAR_CANCLE, "ParticipationGuildWarCancle",
       ""},
      {"REQ_GUILD_WAR_INFO", GUILD_WAR_INFO, "RequestGuildWarInfo", ""},
      {"REQ_GUILD_WAR_TOWER_SETTING", GUILD_WAR_TOWER_SETTING, "RequestGuildWarTowerSetting",
       "enum GuildWarCmd GuildCmd; map(int,int) TowerInfos, BossMercenary; map(int,int[]) Mercenary"},
      {"REQ_GUILDWAR_ENEMY_ATTACK_START", GUILDWAR_ENEMY_ATTACK_START, "GuildwarEnemyAttackStart",
       "text EnemyID"},
      {"REQ_GUILDWAR_ENEMY_ATTACK_RESULT", GUILDWAR_ENEMY_ATTACK_RESULT, "GuildwarEnemyAttackResult",
       "text EnemyID; int score; enum StageResult isSuccess; int[] DestroyGuard; int DestroryTower, "
       "DestroryMerc"},
      {"REQ_GUILD_WAR_RESULT", GUILD_WAR_RESULT, "RequestGuildWarResult", ""},
      {"REQ_GUILD_WAR_STATE", GUILD_WAR_STATE, "RequestGuildWarState", ""},
      // Plunder.
      {"REQ_PARTICIPATION_PLUNDER_WAR", PARTICIPATION_PLUNDER_WAR, "ParticipationPlunderWar", "int DueTime"},
      {"REQ_CHANGE_PLUNDER_WAR_SETTING", CHANGE_PLUNDER_WAR_SETTING, "ChangePlunderWarSetting",
       "PlunderMember MemberInfo"},
      {"REQ_FIND_PLUNDER_ENEMY", FIND_PLUNDER_ENEMY, "FindPlunderEnemy", ""},
      {"REQ_ATTACK_PLUNDER_WAR_ENEMY", ATTACK_PLUNDER_WAR_ENEMY, "AttackPlunderWarEnemy", "text EnemyID"},
      {"REQ_ATTACK_PLUNDER_ENEMY_RESULT", ATTACK_PLUNDER_ENEMY_RESULT, "AttackPlunderWarEnemyResult",
       "text EnemyID; int Score"},
      {"REQ_REQUEST_PLUNDER_INFO", REQUEST_PLUNDER_INFO, "RequestPlunderInfo", ""},
      // Mail.
      {"REQ_POST_BOX_INFO", REQUEST_POST_BOX_INFO, "RequestPostBoxInfo",
       "enum PostBoxType BoxType; int FromNum"},
      {"REQ_POST_REWARD_ITEM", REQUEST_POST_REWARD_ITEM, "RequestPostRewardItem",
       "enum PostBoxType BoxType; long[] PostIDs"},
      {"REQ_SEND_POST", REQUEST_SEND_POST, "RequestSendPost", "text NickName, Message"},
      {"REQ_DELETE_POST", REQUEST_DELETE_POST, "RequestDeletePost",
       "enum PostBoxType BoxType; long[] PostIDs"},
      {"REQ_READ_POST", REQUEST_READ_POST, "RequestReadPost", "long PostID"},
      // Friends.
      {"REQ_FRIEND_INFO_LIST", REQUEST_FRIEND_INFO_LIST, "RequestFriendInfoList", ""},
      {"REQ_APPLY_FRIEND_LIST", REQUEST_FRIEND_APLLY_LIST, "RequestApplyFriendList", ""},
      {"REQ_FIND_FRIEND", REQUEST_FIND_FRIEND, "RequestFindFriend", "text Nickname"},
      {"REQ_APPLY_FRIEND", REQUEST_APPLY_FRIEND, "RequestApplyFriend", "bool IsApply; text Nickname"},
      {"REQ_ADD_FRIEND", REQUEST_ADD_FRIEND, "RequestAddFriend", "text FriendNick"},
      {"REQ_DENIED_FRIEND", REQUEST_DENIED_FRIEND, "RequestDeniedFriend", "text FriendNick"},
      {"REQ_DELETE_FRIEND", REQUEST_DELETE_FRIEND, "RequestDeleteFriend", "text FriendNick"},
      {"REQ_FRIEND_CHARACTER_INFO", FRIEND_CHARACTER_INFO, "FriendCharacterInfo",
       "text Nickname; int Leader"},
      {"REQ_TEMP_FRIEND_INFO_LIST", TEMP_FRIEND_INFO_LIST, "TempFriendInfoList", ""},
      // Tests and cheats.
      {"REQ_DB_RESET", DB_RESET, "DBReset", "text token"},
      {"REQ_CHEAT_ADD_ITEM", CHEAT_ADD_ITEM, "CheatAddItem", "text token, useType; VInfo valueInfo"},
      {"REQ_CHEAT_OPEN_STAGE", CHEAT_OPEN_STAGE, "CheatOpenStage", "text token; int OpenTheme, Value"},
      {"REQ_CHEAT_SEND_GUILD_NOTICE", CHEAT_SEND_GUILD_NOTICE, "CheatSendGuildNotice",
       "text token; GuildBroadcast packet"},
      {"REQ_CHEAT_SEND_MESSAGE", CHEAT_SEND_MESSAGE, "CheatSendMessage",
       "text NickName, Message; int CharacterID; enum PostType MessageType; BaseItem[] ItemList"},
      // Newer commands, which the client can't answer itself.
      {"REQ_LoginEntity", LOGIN, "",
       "text platformType = \"\", platformUserId = \"\", platformAccessToken = \"\"; short accountType; int "
       "inviteType; text inviteInfo = \"\"; short smsAlarm, pushAlarm, pushTokenOs; text pushToken = \"\", "
       "phoneIdx = \"\"; short currMarket, osType, market; text country = \"\", language = \"\", timezone = "
       "\"\""},
      {"REQ_GuildEntity", UNKNOWN, "", "long guildIdx; short isMain = 1"},
      {"REQ_GuildMemberAppovalEntity", UNKNOWN, "", "long guildIdx, userIdx"},
  };
  // The array is static, so the view stays valid after the return. The span takes its length from
  // the array, so a new row needs no count to be changed.
  return shapes;
}

// These rows have no command, so a result is found by its name. That name can't always be derived
// from the request's: REQ_TEAM_INFO has RES_TEAM_INFO, but there is no RES_QUEST_INFO for
// REQ_QUEST_INFO. An empty list, as in RES_READ_POST, means a known record without fields, which
// differs from a record that has no row. The rows here whose names end in DataContainer begin with
// cmd and data, the names of the two members that NetCommandFunction sets itself in records
// derived from RES_BASEEntity.
std::span<const RecordShape> ResultShapes() {
  // Types can be nested: "map(int,pair(text,StatV[])) ContAttendList" is one field, a map from a
  // number to a pair of a text and a list. Commas in parentheses belong to the type and don't
  // start a new field, so RES_ATTEND_ROLL_INFO has five: NormalAttendList, ContAttendList,
  // ContAttend, AttendType and NormalAttend. A default belongs to the name before it: in "VInfo[]
  // PlayCnts = [], ResetCnts" the second list has none. Don't copy a type from a similar row: Gold
  // is long in RES_REINIT but int in RES_USE_IMPROVE_ITEM.
  static constexpr RecordShape shapes[] = {
      // Account and session.
      {"RES_LOGIN",
       "text userId; long userIDX; int status; text nickName; ChatServerInfo infoChatServer; text[] "
       "platformList; int contAttend, attendType, normalAttend; bool firstLogin; BaseItem loginReward"},
      {"RES_LINK_USER_ACCOUNT", ""},
      {"RES_LOBBY_INFO", "text IpAddress; int Port"},
      {"RES_NETWORK_LOBBY_STATUS", "LobbyMemberInfo[] member_list"},
      {"RES_RECONNECT_LOBBYSERVER_INFO", "text LobbyIP; int LobbyPort"},
      {"RES_REINIT",
       "long Gold, Crystal; int Stamina, MaxStamina; date UseStamina; RefillTicket[] RefilledTickets; "
       "CharacterStatus LeaderCharater"},
      {"RES_UNREGIST_USER", ""},
      {"RES_CHANGE_REGION_CODE", ""},
      {"RES_ATTEND_ROLL_INFO",
       "map(int,BaseItem) NormalAttendList; map(int,pair(text,StatV[])) ContAttendList; int ContAttend, "
       "AttendType, NormalAttend"},
      {"RES_TUTORIAL_INFO", "map(int,bool) dicTutorial = {}"},
      {"RES_TUTORIAL_COMPLETE", ""},
      {"RES_NTAuthResultEntity",
       "enum WebCmd cmd; text data; text account = \"\", NID = \"\"; bool success; text msg = \"\", "
       "gnidStatus = \"\", rvCafeURL = \"\""},
      // Heroes and team.
      {"RES_ADD_CHARATER", "CharacterStatus[] charaters, team; bool isSuccess; int OpenStage"},
      {"RES_CHANGE_LEADER_CHARACTER", "CharacterStatus LeaderCharacter; text AcceptIP; int AcceptPort"},
      {"RES_IMPROVE_CHARACTER_STAT", "CharacterStatus Character"},
      {"RES_CHARACTER_SKILL_CMD", "CharacterStatus charaters; long Gold, Crystal"},
      {"RES_TEAM_INFO", "int LeaderID; CharacterStatus[] Team"},
      {"RES_TEAM_CHANGE", "CharacterStatus[] Team"},
      {"RES_TEST_CHARACTER_LIST", "map(text,CharacterStatus) CharacterDic = {}"},
      // Items and shop.
      {"RES_USE_IMPROVE_ITEM", "CharacterStatus Status; ValueInfo[] Item; int Gold"},
      {"RES_INVENTORY_INFO",
       "CharacterStatus[] charaters = []; map(int,BaseEquipItem[]) SlotInfos = {}; BaseEquipItem[] "
       "equipments = []; long[] newItemList = []; BaseItem[] costItems = []; SecretBook[] bookItems = []"},
      {"RES_INVENTORY_COMMAND",
       "long Gold, Crystal; CharacterStatus[] Characters = []; BaseEquipItem[] Equipments = []; BaseItem[] "
       "CostItems = []; int slotNum; BaseEquipItem[] slotInfo = []"},
      {"RES_UNPACKAGE_GACHA",
       "long Gold, Crystal; CharacterStatus Characters; BaseItem[] RewardItems; BaseEquipItem[] EquipItems; "
       "SecretBook[] BookItems"},
      {"RES_CHANGE_EQUIPMENT_ITEM",
       "CharacterStatus charaters; BaseEquipItem[] equipments; int slotNum; BaseEquipItem[] slotInfo"},
      {"RES_CHANGE_AUTO_EQUIPMENT_ITEM",
       "CharacterStatus charaters; BaseEquipItem[] equipments = []; int slotNum; BaseEquipItem[] slotInfo = "
       "[]"},
      {"RES_CHANGE_EQUIP_SLOT_NUM", "CharacterStatus character"},
      {"RES_CHANGE_INVEN_REMOVE_LOCK", ""},
      {"RES_OPEN_MMO_ITEM_SLOT", "int SlotCnt; date UseOpenTime; long Crystal"},
      {"RES_INVEN_MMOBAG_INFO", "map(long,int) ItemList; date NextBoxOpenTime"},
      {"RES_INVEN_EXPAND_SIZE", "CharacterStatus Character; long Gold, Crystal, Cash"},
      {"RES_SECRET_BOOK_INFO", "SecretBook[] BookInfo = []"},
      {"RES_EQUIP_SECRET_BOOK", "CharacterStatus Character; SecretBook[] BookList = []"},
      {"RES_SELL_SECRET_BOOK", "long Gold; BaseItem Price; SecretBook[] BookItems = []"},
      {"RES_QUICK_USE_REGIST",
       "short QuickUseType; int RegistItemID, RegistItemType, UnregistItemID, UnregistItemType"},
      {"RES_QUICK_USE_UNREGIST", "short QuickUseType; int UnregistItemID, UnregistItemType"},
      {"RES_MAKE_ITEM_INFO",
       "int[] MakeItemList = []; int SpecialID; date StartDate, EndDate; int[] SpItemList = [], "
       "AvaSpItemList; int JobType; text BannerImg, BannerTitle; map(long,pair(int,int)) EquipItemList = {}; "
       "long[] RemoveLockList = []; SecretBook[] BookItemList = []; BaseItem[] MaterialItem = []"},
      {"RES_MAKE_ITEM_COST", "bool IsSuccess; BaseItem ItemInfo"},
      {"RES_MAKE_ITEM_EQUIP", "bool IsSuccess; BaseEquipItem ItemInfo"},
      {"RES_MAKE_ITEM_SECRETBOOK", "bool IsSuccess; SecretBook ItemInfo"},
      {"RES_MAKE_ITEM_START", "bool IsSuccess; BaseEquipItem ItemInfo; SecretBook BookItem"},
      {"RES_BUY_SHOP_ITEM",
       "int ProductID; long Gold, Crystal; int Stamina, MaxStamina; date UseStamina; ValueInfo[] BuyItem = "
       "[]; BaseEquipItem[] BuyEquip = []; RefillTicket[] TicketList = []"},
      {"RES_BUY_SHOP_SALE_ITEM",
       "int ShopSaleID; long Gold, Crystal, Cash; int Mileage; BaseItem[] BuyItem = []; BaseEquipItem[] "
       "BuyEquip = []"},
      // Stages.
      {"RES_STAGELIST",
       "int PlayStage, CurrentStage; StageInfo[] Stage = []; VInfo[] ThemeReward = []; map(text,int) "
       "PlayStageDic = {}; int PlayTicket"},
      {"RES_STAGE_START_TIME", "enum StageStartType StartType; bool Start"},
      {"RES_STORY_STAGE_START",
       "bool Start; int StageID; text Infos; CharacterStatus Leader; pair(text,CharacterStatus) "
       "SubCharacter"},
      {"RES_STORY_STAGE_RESULT",
       "text Infos; long Gold; int Exp, NextExp, IsLevelUp, ClearGrade, Stamina; date UseStamina; int "
       "ClearTime, NextStage, PlayStage; StageInfo CurrentStage; map(text,int) PlayStageDic; VInfo[] "
       "LevelUpChar; CharacterStatus[] LevelUpInfos; BaseItem[] RewardItem; BaseEquipItem[] RewardEquipItem"},
      {"RES_STORY_STAGE_THEME_REWARD", "int Gold; BaseItem[] ThemeReward; int ThemeID"},
      {"RES_SINGLE_STAGE_TICKET_INFO",
       "long Gold, Crystal; VInfo[] PlayCnts = [], ResetCnts; BaseItem[] TicketItems = []"},
      {"RES_SINGLE_STAGE_PLAY_CNT_RESET",
       "long Gold, Crystal, Cash; VInfo[] PlayCnts = [], ResetCnts; BaseItem[] TicketItems = []"},
      {"RES_TEMP_START", "bool Start; int StageID; text Infos"},
      {"RES_TEMP_RESULT",
       "text Infos; int Gold, Exp, NextExp, IsLevelUp, ClearGrade, ClearTime, NextStage, PlayStage, "
       "CurrentStage; StageInfo[] Stage; ValueInfo[] LevelUpChar; CharacterStatus[] LevelUpInfos; "
       "ValueInfo[] RewardItem"},
      // Daily dungeons, sealed memories and the tower of trials.
      {"RES_DAILY_DUNGEON_INFO",
       "int AnnihilGrade, DefenceGrade, AnnihilStage, DefenceStage, AnnihilCnt, DefenceCnt, PlayTicket"},
      {"RES_DAILY_DUNGEON_START", "int PlayCount, TicketCount, DungeonType, DungeonID"},
      {"RES_DAILY_DUNGEON_RESULT",
       "long Gold; CharacterStatus Character; BaseItem[] RewardItem; int AnnihilGrade, DefenceGrade, "
       "AnnihilStage, DefenceStage, AnnihilCnt, DefenceCnt"},
      {"RES_DAILY_DUNGEON_RESET_TRY",
       "long Gold, Crystal; int AnnihilGrade, DefenceGrade, AnnihilStage, DefenceStage, AnnihilCnt, "
       "DefenceCnt"},
      {"RES_SEAL_STONE_STAGE_INFO", "VInfo[] StageList = []; int[] ThemeReward = []; int PlayTicket"},
      {"RES_SEAL_STONE_STAGE_START",
       "int PlayCount, TicketCount; bool Start; int StageID; CharacterStatus Leader, SubCharacter"},
      {"RES_SEAL_STONE_STAGE_RESULT",
       "long Gold; int ClearGrade, SealStone; CharacterStatus Leader, SubCharacter; int Exp, NextStage; "
       "BaseItem[] RewardItem; BaseEquipItem[] RewardEquipItem"},
      {"RES_SEAL_STONE_THEME_REWARD",
       "int Gold, ThemeID; CharacterStatus character; BaseEquipItem[] EquipItems = []; VInfo[] CostItems = "
       "[]"},
      {"RES_TRIAL_TOWER_INFO",
       "int CurrentStage; int[] ClearStageList = [], RewardStageList; int PlayTicket"},
      {"RES_TRIAL_TOWER_STAGE_START",
       "int PlayCount, TicketCount, Stamina; date UseStamina; int ClearType, TypeValue"},
      {"RES_TRIAL_TOWER_STAGE_RESULT",
       "long Gold; int ClearGrade, Stamina; date UseStamina; int ClearTime, NextStage, StageUnlockLv; int[] "
       "ClearStage; BaseItem[] RewardItem; BaseEquipItem[] RewardEquipItem"},
      {"RES_TRIAL_TOWER_RESET", "int CurrentStage; int[] ClearStageList = []"},
      // Hero combat. Rivals are identified by their nicknames.
      {"RES_HERO_COMBAT_INFO",
       "int CombatGrade, CombatScore, WinCount, CombatSucc, CombatRank; map(text,int[]) CombatRivals = {}; "
       "map(text,CharacterStatus) CombatRialsInfo = {}; map(text,map(int,pair(int,int[]))) "
       "CombatRivalMemInfo = {}; map(text,map(int,int)) CombatRivalMemLvInfo = {}; int DailyCombatScore, "
       "SeasonCombatScore; bool DailyCombatReward, SeasonCombatReward; int CombatResetCnt, GradeUpResetCnt"},
      {"RES_HERO_COMBAT_START",
       "int CombatType; text TargetNickname; int TargetRankPoint; CharacterStatus[] CombatRialsInfo = []; "
       "date StartTime; int PlayCount, TicketCount"},
      {"RES_HERO_COMBAT_RESULT",
       "int GradeID, GradeScore, AddScore, WinCount, SuccScore, DailyScore, SeasonScore; bool "
       "DailyCombatReward, SeasonCombatReward, IsGradeUp; int Stamina; date UseStamina"},
      {"RES_HERO_COMBAT_RESET_RIVALS",
       "long Gold, Crystal; map(text,int[]) CombatRivals = {}; map(text,CharacterStatus) CombatRialsInfo = "
       "{}; map(text,map(int,pair(int,int[]))) CombatRivalMemInfo = {}; map(text,map(int,int)) "
       "CombatRivalMemLvInfo = {}; int CombatResetCnt, GradeUpResetCnt"},
      {"RES_HERO_COMBAT_GRADE_UP_INFO",
       "map(text,int[]) GradeUpRivals = {}; map(text,CharacterStatus) GradeUpRialsInfo = {}; "
       "map(text,map(int,pair(int,int[]))) CombatRivalMemInfo = {}; map(text,map(int,int)) "
       "CombatRivalMemLvInfo = {}"},
      {"RES_HERO_COMBAT_REQUEST_REWARD",
       "enum PeriodType RewardType; long Gold, Crystal; BaseItem[] RewardItemList = []; BaseEquipItem[] "
       "RewardEquipList = []"},
      // Guilds.
      {"RES_CREAT_GUILD",
       "text GuildName; int GuildMarkID; text GuildLeader; text[] SubLeaders; GMemberInfo[] Members; int "
       "GuildLevel, GuildPoint, WarWinCnt, GuildRank; enum ApplyState ApplyState; text NoticeMsg; date "
       "CreateTime; int GuildWarCnt; enum GuildWarState State"},
      {"RES_SEARCH_GUILD_INFO", "SearchGuildInfo[] InfoList = []"},
      {"RES_BOOKMARK_GUILD_INFO", "SearchGuildInfo[] InfoList = []"},
      {"RES_REQUEST_JOIN_GUILD",
       "text GuildName; int GuildMarkID; text GuildLeader; text[] SubLeaders; GMemberInfo[] Members; "
       "map(text,text) WaitList; int GuildLevel, GuildPoint, WarWinCnt, GuildRank; enum ApplyState "
       "ApplyState; text NoticeMsg; date CreateTime; int GuildWarCnt; enum GuildWarState State; "
       "SearchGuildInfo[] WaitGuild"},
      {"RES_GUILD_COMMAND", "enum GuildCmd GCmd; CharacterStatus TargetStatus"},
      {"RES_GUILD_INFO",
       "text GuildName; int GuildMarkID; text GuildLeader; text[] SubLeaders; GMemberInfo[] Members = []; "
       "map(text,text) WaitList; int GuildLevel; long GuildExp; int GuildPoint, WarWinCnt, GuildRank; enum "
       "ApplyState ApplyState; text NoticeMsg; date CreateTime; text[] LastBattleMem; int GuildWarCnt; enum "
       "GuildWarState State"},
      {"RES_GUILD_STRENGTH_INFO",
       "TowerInfo[] TowerList = []; ValueInfo[] GeneralList = [], SoldierList = [], MaterialList = []"},
      {"RES_GUILD_STRENGTH_COMMAND",
       "enum GuildStrengthCmd GSCmd; ValueInfoEX Info; TowerInfo Tower; ValueInfo[] UpgradeItems; long Gold, "
       "Crystal"},
      {"RES_GUILD_TOWER_INFO",
       "BaseWarUnit[] Mercenary = [], MercBoss = [], BaseTower; GWTowerInfo[] Towers = []; int TargetMerc, "
       "TargetMBoss, TargetTower; VInfo[] Guardians, MaterialItem = []; int MercenaryCost, MBossCost, "
       "TowerCost; enum GuildWarState State"},
      {"RES_GUILD_TOWER_IMPROVE_CMD",
       "BaseWarUnit[] Mercenary = [], MercBoss = [], BaseTower; GWTowerInfo[] Towers = []; int TargetMerc, "
       "TargetMBoss, TargetTower, MercenaryCost, MBossCost, TowerCost"},
      // Wars of guilds, and plunder.
      {"RES_PARTICIPATION_GUILD_WAR", "bool IsMatching; enum GuildWarState State"},
      {"RES_PARTICIPATION_GUILD_WAR_CANCLE", "enum GuildWarState State"},
      {"RES_GUILD_WAR_INFO",
       "text GuildName, GuildLeader; int GuildMarkID; map(text,int[]) Members = {}; int GuildPoint, "
       "FightPoint; map(text,map(int,pair(text,int[]))) DefenceStatus = {}; enum GuildWarState state; "
       "VInfo[] Guardians; GWTowerInfo[] Towers; int MyBattleCnt, LimitBattleCnt; map(text,text[]) "
       "NowBattleMem = {}; text OppenentName, OppenentLeader, OpGuildMark; map(text,int[]) OpeenentMembers = "
       "{}; int OpeenentPoint, OpeenentFightPoint; map(text,map(int,pair(text,int[]))) AttackStatus = {}; "
       "VInfo[] OpGuardians; GWTowerInfo[] OpTowers; date StartTime, EndTime"},
      {"RES_GUILD_WAR_TOWER_SETTING", "GWTowerInfo[] Towers = []; map(int,int) Guardians = {}"},
      {"RES_GUILDWAR_ENEMY_ATTACK_START",
       "bool isSuccess; map(int,int) Guardians = {}, Mercernarys = {}; GWTowerInfo[] Towers = []; "
       "CharacterStatus Character; bool init_success; text debug_log = \"\""},
      {"RES_GUILDWAR_ENEMY_ATTACK_RESULT", "bool isSuccess; int Star, Destroy; BaseItem[] RewardItem = []"},
      {"RES_GUILD_WAR_RESULT",
       "text GuildName; int DestroyRate, StarCnt, WinCnt; text OpponentGuildName; int OpponentDestroyRate, "
       "OpponentStarCnt, OpponentWinCnt; BaseItem[] RewardItems = []"},
      {"RES_GUILD_WAR_STATE", "date StartTime, EndTime; enum GuildWarState Status"},
      {"RES_PARTICIPATION_PLUNDER_WAR", "PlunderMember PlunderInfo"},
      {"RES_CHANGE_PLUNDER_WAR_SETTING", "bool isSuccess"},
      {"RES_FIND_PLUNDER_ENEMY", "bool isSuccess; PlunderMember opponentMemberInfo"},
      {"RES_ATTACK_PLUNDER_WAR_ENEMY", "bool isSuccess; PlunderMember opponentMemberInfo"},
      {"RES_ATTACK_PLUNDER_ENEMY_RESULT", "bool isSuccess; PlunderMember MemberInfo"},
      {"RES_REQUEST_PLUNDER_INFO", "PlunderMember PlunderInfo"},
      // Mail and friends.
      {"RES_SEND_POST", ""},
      {"RES_READ_POST", ""},
      {"RES_FRIEND_INFO_LIST", "FriendSimpleInfo[] FriendList"},
      {"RES_TEMP_FRIEND_INFO_LIST", "FriendSimpleInfo[] FriendList"},
      {"RES_ADD_FRIEND", "FriendSimpleInfo[] FriendList"},
      {"RES_DELETE_FRIEND", "FriendSimpleInfo[] FriendList"},
      {"RES_APPLY_FRIEND_LIST", "FriendSimpleInfo[] ApplyFriends"},
      {"RES_DENIED_FRIEND", "FriendSimpleInfo[] ApplyFriends"},
      {"RES_APPLY_FRIEND", ""},
      {"RES_FIND_FRIEND", "text Nickname; int Leader, CharacterLv; short IsApply"},
      {"RES_FRIEND_CHARACTER_INFO", "pair(text,CharacterStatus) SubCharacter"},
      // Rankings: the player's own row, and the best.
      {"RES_RankCharacterDataContainer",
       "enum WebCmd cmd; text data; RES_CharacterBattlePowerEntity characterBattlePowerList = {}; "
       "RES_CharacterBattlePowerEntity[] topCharacterBattlePowerList = []"},
      {"RES_RankCombatMainDataContainer",
       "enum WebCmd cmd; text data; RES_CombatRankEntity combatRankEntity = {}; RES_CombatRankEntity[] "
       "combatRankList = []"},
      {"RES_RankGuildLevelMainDataContainer",
       "enum WebCmd cmd; text data; RES_GuildLevelRankEntity guildLevelRankEntity = {}; "
       "RES_GuildLevelRankEntity[] guildLevelRankList = []"},
      {"RES_RankRaidDataContainer", "enum WebCmd cmd; text data; RES_RaidRankEntity[] raidRankList = []"},
      {"RES_RankRaidMainDataContainer",
       "enum WebCmd cmd; text data; RES_RaidRankEntity[] raidRankList = [], topRaidRankList = []"},
      // Guilds, their wars and the shop, as the game keeps them.
      {"RES_GuildInfoDataContainer",
       "enum WebCmd cmd; text data; RES_GuildEntity guildEntity = {}; RES_GuildMemberEntity "
       "guildMemberEntity = {}; long[] subLeaderUserIdx = []; RES_GuildMemberEntity[] guildMemberList = []; "
       "RES_GuildWarUnitEntity[] guildWarUnitList = []; RES_GuildWarSettingEntity[] guildWarSettingList = "
       "[]"},
      {"RES_GuildOpponentInfoDataContainer",
       "enum WebCmd cmd; text data; RES_GuildEntity guildEntity = {}; RES_GuildMemberEntity[] "
       "guildMemberList = []"},
      {"RES_GuildTowerInfoDataContainer",
       "enum WebCmd cmd; text data; RES_GuildGrowTargetEntity guildGrowTargetEntity = {}; "
       "RES_GuildWarUnitEntity[] guildWarUnitList = []; RES_GuildWarSettingEntity[] guildWarSettingList = "
       "[]; RES_CharacterInjectionEntity characterInjectionEntity = {}"},
      {"RES_GuildAttendDataContainer",
       "enum WebCmd cmd; text data; RES_GuildAttendEntity guildAttendEntity = {}"},
      {"RES_GuildWarResultDataContainer",
       "enum WebCmd cmd; text data; RES_GuildWarHistoryEntity guildWarHistoryEntity = {}"},
      {"RES_ShopSaleListDataContainer",
       "enum WebCmd cmd; text data; int shopVersion; long nextRefillTime; RES_ShopItemEntity[] "
       "shopItemEntities = []; bool isTrue; RES_ShopPackageGoodsEntity[] packageGoodsEntities = []; "
       "RES_ShopMissionPackageEntity[] missionPackageEntities = []; RES_ShopEventPopupEntity[] "
       "eventPopupEntity = []; RES_ShopPurchaseIdEntity[] purchaseIdEntity = []; RES_ShopFreeTicketEntity[] "
       "FreeTicketEntity = []; RES_ShopPurchasePackageEntity[] purchasePackageEntity = []; "
       "RES_ShopPurchasePackageMissionEntity[] purchasePackageMissionList = []"},
      // Tests and cheats.
      {"RES_DB_RESET",
       "int UserLevel; long Exp, NextLevelExp; int CurrentStage, PlayStage; StageInfo[] Stage; int "
       "LeaderCharater; CharacterStatus[] Team, Character; bool success"},
      {"RES_CHEAT_ADD_ITEM", "bool isSuccess"},
      {"RES_CHEAT_OPEN_STAGE", "bool IsSuccess; StageInfo[] Stage"},
      {"RES_CHEAT_SEND_GUILD_NOTICE", "bool isSuccess"},
      {"RES_CHEAT_SEND_MESSAGE", "bool isSuccess"},
  };
  // Repeated calls return the same rows, and copying the span copies only a pointer and a length.
  // Callers may therefore keep the span, or references to its rows, instead of copying the table.
  return shapes;
}

// Holds records that serve as types of fields. To expand "StageInfo[] Stage" in RES_STAGELIST,
// look up StageInfo here: each element has ID, Score, ClearGrade, ClearTime and IsClear. Parts can
// contain parts: RES_GuildWarParticipationInfoDataContainer contains
// RES_GuildWarBattleInfoDataContainer, which contains RES_GuildInfoSummaryEntity. A row may also
// refer to one further down, as RES_GuildWarBattleResultDataContainer does to
// CSPACKET_GUILD_WAR_REWARD, so a single pass from top to bottom can't resolve each name when it
// meets it. Some rows, such as RES_WorldEntity, aren't the type of a field in these tables.
std::span<const RecordShape> PartShapes() {
  // Defaults take several forms here: "" for a text, {} for a record, [] for a list, and also a
  // quoted date and a filled list. In RES_ShopItemEntity, "saleWeeks = [0, 0, 0, 0, 0, 0, 0]" is
  // one field with seven zeros, so commas in square brackets separate elements and not fields. In
  // GMemberInfo, "date date" is a field named like its type; only the position tells them apart.
  // The compiler doesn't compare rows with structs: GuildBroadcast has five fields here and three
  // in net/tcp_manager.h, so a change to one doesn't reach the other.
  static constexpr RecordShape shapes[] = {
      {"VInfo", "int ID, Value, Value2"},
      {"ValueInfo", "text ID; int value"},
      {"ValueInfoEX", "text ID; int value; text extra"},
      {"StatV", "int ID, Value"},
      {"BaseItem", "int Type, ID, Value; short belong"},
      {"RefillTicket", "int ID, Value; date LastUseUtcTime"},
      {"StageInfo", "int ID, Score, ClearGrade, ClearTime; bool IsClear"},
      {"ChatServerInfo", "text ipAddress; int port; text channelID"},
      {"LobbyMemberInfo", "text tokenID, nickName, userID; CharacterStatus character"},
      {"FriendSimpleInfo", "text Nickname; int Leader, CharacterLv; bool logon"},
      {"GMemberInfo", "text nickname; int level; enum GuildPosion position; date date; int IsEntryWar"},
      {"SearchGuildInfo",
       "text GuildName; int GuildMarkID, GuildRank; text GuildLeader; int GuildLevel; long GuildScore, "
       "GuildExp; int MemberCnt, WinCnt; enum ApplyState state"},
      {"TowerInfo", "text ID, TowerID; int Level, Location; text[] Mercenary = []"},
      {"BaseWarUnit", "int ID, Lv, Exp"},
      {"GWTowerInfo", "int ID, TowerID, Level, Exp, Location; int[] Mercenary = [], MercenaryLv"},
      {"PlunderMember",
       "text Nickname; int UserPoint, FightPoint, DefencePoint; text Leader; CharacterStatus[] Team = []; "
       "ValueInfoEX[] AttactStatus = [], EnemyStatus = []; TowerInfo[] Towers = [], SuppliedTowers = []; "
       "CharacterStatus[] Mercenary = []"},
      {"GuildBroadcast",
       "enum NotifyType type; enum GuildNotifyTarget target; text guildName; enum GuildWarState guildState; "
       "text jsonMessage"},
      {"RES_WorldEntity",
       "int worldIdx, realWorldID; text worldname = \"\"; int eventTab, worldStatus, country"},
      {"RES_AccountWorldListEntity", "int worldIdx; text nickname = \"\"; long lastTime"},
      {"RES_CharacterBattlePowerEntity",
       "text nick = \"\", guildNick = \"\"; long charIdx; int charType, charLevel, battlePower; long "
       "rankNum"},
      {"RES_CombatRankEntity",
       "text nick = \"\", guildNick = \"\"; long charIdx; int charType, charLevel, battlePower, "
       "combatGradeId; long combatScore, rankNum; bool freeBattleCheck"},
      {"RES_GuildLevelRankEntity",
       "long guildIdx; text nick = \"\", masterNick = \"\"; int markId, memberCnt, memberMaxCnt; long exp; "
       "int guildLevel; long guildPoint, rankNum; int warCnt, warWinCnt, warLoseCnt; real Score"},
      {"RES_RaidRankEntity",
       "int groupId; text nick = \"\", guildNick = \"\"; long charIdx; int charType, charLevel, battlePower; "
       "long charRaidExp, rankNum"},
      {"RES_GuildEntity",
       "long guildIdx, masterUserIdx; text masterUserNickname = \"\"; int masterCharType, masterCharLevel, "
       "masterBattlePower; text name = \"\"; long exp; int level; long point, guild_gold, guild_seal; int "
       "memberCnt, memberMaxCnt, markId; text joinType = \"\", introduction = \"\", notice = \"\"; int "
       "warCnt, warWinCnt; short warApplication; int growTargetMerc, growTargetMercBoss, growTargetTower; "
       "long battleIdx; int buffType, buffValue; date buffExpDate, regDate; enum GuildWarState "
       "guildWarState; long expRank, warRank"},
      {"RES_GuildMemberEntity",
       "long guildIdx, userIdx; text nickName = \"\"; int charType, charLevel, battlePower; enum GuildPosion "
       "memberGrade; int playCnt, winCnt, loseCnt, drawCnt; date visitDate; long visitServerDate; date "
       "lastPlayDate; short isEntryWar; bool isEntryWarForce; int joinWarCnt; short memberStatus; date "
       "regDate; long guild_contribution"},
      {"RES_GuildInfoEntity",
       "long guildIdx, masterUserIdx; text masterUserNickname = \"\"; int masterCharType, masterCharLevel, "
       "masterBattlePower; text name = \"\"; long exp; int level; long point; int memberCnt, memberMaxCnt, "
       "markId; text joinType = \"\", introduction = \"\", notice = \"\"; int warWinCnt; date regDate; long "
       "guild_gold, guild_seal, expRank, warRank"},
      {"RES_GuildWarUnitEntity", "long guildIdx; int warUnitId, warUnitExp, warUnitLevel; short warUnitType"},
      {"RES_GuildWarSettingEntity", "long guildIdx; short slot, type; int id, level"},
      {"RES_GuildGrowTargetEntity", "long guildIdx; int growTargetMerc, growTargetMercBoss, growTargetTower"},
      {"RES_GuildAttendEntity", "int memberCnt, memberVisitCnt, memberVisitPoint; bool isAttend"},
      {"RES_GuildInfoSummaryEntity",
       "long guildIdx; text name = \"\"; int markId; text masterUserNickname = \"\"; int masterCharType, "
       "masterCharLevel; short botType"},
      {"RES_GuildMemberSummaryEntity",
       "long userIdx; text nickName = \"\"; long charIdx; int charType, charLevel, battlePower; enum "
       "GuildPosion memberGrade; int rewardGold; text attack1Nick = \"\"; short attack1Star; int "
       "attack1Destroy; text attack2Nick = \"\"; short attack2Star; int attack2Destroy, fightCount; short "
       "isDefence"},
      {"RES_GuildWarHistoryEntity",
       "long opponentGuildIdx; text opponentName = \"\"; int opponentMarkId; text opponentMasterNick = \"\"; "
       "int opponentCharType, opponentCharLevel, score, destroy, winCnt; real starCnt; int opponentScore, "
       "opponentDestroy, opponentWinCnt; real opponentStarCnt; enum ProductType productType; enum WealthType "
       "wealthType; int amount; long exp, guild_gold, guild_seal"},
      {"RES_GuildWarMatchingInfoEntity",
       "long battleIdx, firstGuildIdx; text firstGuildName = \"\"; long secondGuildIdx; text secondGuildName "
       "= \"\"; date startDate, endDate; long startTime, endTime"},
      {"RES_GuildWarStatusEntity", "enum GuildWarState guildWarState; date startDate, endDate"},
      {"RES_GuildWarBattleInfoDataContainer",
       "RES_GuildInfoSummaryEntity guildInfoSummaryEntity = {}; RES_GuildMemberSummaryEntity[] "
       "guildMemberSummaryList = []; RES_GuildWarUnitEntity[] guildWarUnitList = []; "
       "RES_GuildWarSettingEntity[] guildWarSettingList = []; int maxBattleCnt"},
      {"RES_GuildWarParticipationInfoDataContainer",
       "enum GuildWarState guildWarState; RES_GuildWarHistoryEntity guildWarHistoryEntity = {}; "
       "RES_GuildWarMatchingInfoEntity guildWarMatchingInfoEntity = {}; RES_GuildWarBattleInfoDataContainer "
       "guildWarBattleInfoDataContainer = {}, opponetGuildWarBattleInfoDataContainer = {}"},
      {"RES_GuildWarStatusDataContainer", "RES_GuildWarStatusEntity guildWarStatusEntity = {}"},
      {"RES_GuildWarBattleStartDataContainer",
       "RES_GuildWarUnitEntity[] guildWarUnitList = []; RES_GuildWarSettingEntity[] guildWarSettingList = "
       "[]; RES_GuildWarUnitEntity[] opponentGuildWarUnitList = []; RES_GuildWarSettingEntity[] "
       "opponentGuildWarSettingList = []; CharacterStatus opponentStatus"},
      {"RES_ShopPurchaseIdEntity",
       "int tableId; text shopId = \"\", name = \"\"; real cashAOS, cashIOS; text puchaseCodeAOS = \"\", "
       "puchaseCodeIOS = \"\"; real cashONESTORE; text puchaseCodeONESTORE = \"\"; real cashKR"},
      {"RES_ShopItemEntity",
       "int shopId, category, goodsOder; date StartDay, EndDay; int goodsTag; text goodsName = \"\", "
       "goodsStringName = \"\", goodsDesc = \"\", goodsStringDesc = \"\"; int productItemType, sellItemId, "
       "sellItemCount, mileage, freeResetTime, freeCount, freeCoolTime, materialItemId, materialItemCount, "
       "wealthType, wealthValue; long saleCost; text goodsImage = \"\"; int playOpenScene, purchaseId, "
       "onOff, choiceGroupId, categoryId; short m_nLimitUse; int m_nLimitCount, m_nLimitCountResetTime; text "
       "m_strLimitTypeDesc, m_strLimitValueDesc; int m_nNeedLevel, GuildLevel; long orderGruop, orderList; "
       "int m_nRepurchaseType, m_nRepurchaseDay; short[] saleWeeks = [0, 0, 0, 0, 0, 0, 0]"},
      {"RES_ShopPackageGoodsEntity",
       "int id, category, packageOrder; text name = \"\", desc = \"\"; int goodsType1, goodsValue1, "
       "goodsCount1, goodsType2, goodsValue2, goodsCount2, goodsType3, goodsValue3, goodsCount3, goodsType4, "
       "goodsValue4, goodsCount4, goodsType5, goodsValue5, goodsCount5, goodsType6, goodsValue6, "
       "goodsCount6, goodsType7, goodsValue7, goodsCount7, mileage, wealthType, wealthValue; text "
       "packageImage = \"\", bgImage = \"\"; long saleCost; int onOff, missionPackageId; date "
       "startSalesDate, endSalesDate; int packageTag, purchaseId, repurchaseType, repurchaseDay, "
       "limitUserType, limitUserDate, buyType; text rewardMailTitle = \"\", rewardMailDesc = \"\"; short "
       "m_nLimitUse; int m_nLimitCount, m_nLimitCountResetTime; text m_strLimitTypeDesc, "
       "m_strLimitValueDesc; int needLevel, GuildLevel; long orderGruop, orderList; short[] saleWeeks = [0, "
       "0, 0, 0, 0, 0, 0]"},
      {"RES_ShopFreeTicketEntity", "long charIdx; int ticketId, ticketValue; date useTime"},
      {"RES_ShopEventPopupEntity", "int tableId, type, order; text popupImg = \"\", moveDepth = \"\""},
      {"RES_ShopMissionPackageEntity",
       "int missionPackageId, packageType, missionNum; text korName, desc = \"\"; int missionMinId, "
       "missionMaxId, clearType, clearValue, productId1, rewardId1, rewardCount1, productId2, rewardId2, "
       "rewardCount2, productId3, rewardId3, rewardCount3, rewardGetType; text rewardItemImg1 = \"\", "
       "rewardItemImg2 = \"\", rewardItemImg3 = \"\", rewardMailTitle = \"\", rewardMailDesc = \"\"; long "
       "rewradBuffId, rewradBuffTime"},
      {"RES_ShopPurchasePackageEntity",
       "long idx, charIdx; int packageId, maxCount, currentCount, getReward; date buyDate, completeDate = "
       "\"01/01/1970 00:00:00\""},
      {"RES_ShopPurchasePackageMissionEntity",
       "long packageIdx, charIdx; int missionId, missionValue; short isComplete; date updateDate"},
      {"RES_GuildWarBattleResultDataContainer",
       "int star, destroy; CSPACKET_GUILD_WAR_REWARD m_Rewardinfo = {}, m_Finalinfo = {}"},
      {"RES_CharacterInjectionEntity",
       "long charIdx; int mercValue, mercBossValue, towerValue; date lastDate"},
      {"CSPACKET_GUILD_WAR_REWARD", "long mMemberContribution, nMemberGold, nMemberGuildPoint"},
  };
  // CharacterStatus, BaseEquipItem and SecretBook are used as types of fields but have no row in
  // the three tables. Code that looks up a type by its name must expect to find nothing for these.
  return shapes;
}
