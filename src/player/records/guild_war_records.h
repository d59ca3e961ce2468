#pragma once
#include "player/records/guild_records.h"

struct CharacterStatus;
struct CSPACKET_Guild_Info_Summary;
struct CSPACKET_Guild_Member_Summary;
struct CSPACKET_Guild_War_History;
struct CSPACKET_Guild_War_Matching_Info;
struct CSPACKET_Guild_War_Status;
struct Receive_Guild_War_Battle_Start;
struct Receive_Guild_War_Cheatkey;
struct Receive_Guild_War_Participation;
struct Receive_Guild_War_Result;
struct Receive_Guild_War_Status;
enum class ProductType : std::int32_t;
enum class WealthType : std::int32_t;

// Records of a war between two guilds.

struct RES_GuildInfoSummaryEntity {
  RES_GuildInfoSummaryEntity() = default;
  explicit RES_GuildInfoSummaryEntity(const CSPACKET_Guild_Info_Summary& guild);

  std::int64_t guildIdx = 0;
  std::string name;
  std::int32_t markId = 0;
  std::string masterUserNickname;
  std::int32_t masterCharType = 0;
  std::int32_t masterCharLevel = 0;
  std::int16_t botType = 0;
};

// A member who takes part in the war, with his two attacks.
struct RES_GuildMemberSummaryEntity {
  RES_GuildMemberSummaryEntity() = default;
  explicit RES_GuildMemberSummaryEntity(const CSPACKET_Guild_Member_Summary& member);

  std::int64_t userIdx = 0;
  std::string nickName;
  std::int64_t charIdx = 0;
  std::int32_t charType = 0;
  std::int32_t charLevel = 0;
  std::int32_t battlePower = 0;
  GuildPosion memberGrade = GuildPosion::MEMBER;
  std::int32_t rewardGold = 0;
  std::string attack1Nick; // player whom the member has attacked; empty: nobody yet
  std::int16_t attack1Star = 0;
  std::int32_t attack1Destroy = 0;
  std::string attack2Nick;
  std::int16_t attack2Star = 0;
  std::int32_t attack2Destroy = 0;
  std::int32_t fightCount = 0;
  std::int16_t isDefence = 0; // 1 while the member is being attacked
};

// State or result of a war, seen from the player's guild. Destruction is in hundredths of a percent.
struct RES_GuildWarHistoryEntity {
  RES_GuildWarHistoryEntity() = default;
  explicit RES_GuildWarHistoryEntity(const CSPACKET_Guild_War_History& war);

  std::int64_t opponentGuildIdx = 0;
  std::string opponentName;
  std::int32_t opponentMarkId = 0;
  std::string opponentMasterNick;
  std::int32_t opponentCharType = 0;
  std::int32_t opponentCharLevel = 0;
  std::int32_t score = 0;
  std::int32_t destroy = 0;
  std::int32_t winCnt = 0;
  float starCnt = 0;
  std::int32_t opponentScore = 0;
  std::int32_t opponentDestroy = 0;
  std::int32_t opponentWinCnt = 0;
  float opponentStarCnt = 0;
  ProductType productType{}; // the game server doesn't send this reward
  WealthType wealthType{};
  std::int32_t amount = 0;
  std::uint64_t exp = 0; // earned by the guild
  std::uint64_t guild_gold = 0;
  std::uint64_t guild_seal = 0;
};

struct RES_GuildWarMatchingInfoEntity {
  RES_GuildWarMatchingInfoEntity() = default;
  explicit RES_GuildWarMatchingInfoEntity(const CSPACKET_Guild_War_Matching_Info& match);

  std::int64_t battleIdx = 0;
  std::int64_t firstGuildIdx = 0;
  std::string firstGuildName;
  std::int64_t secondGuildIdx = 0;
  std::string secondGuildName;
  DateTime startDate;
  DateTime endDate;
  std::int64_t startTime = 0; // `startDate` as the server sends it, in seconds since 1970
  std::int64_t endTime = 0;
};

// Phase of the war, with its beginning and end.
struct RES_GuildWarStatusEntity {
  RES_GuildWarStatusEntity() = default;
  explicit RES_GuildWarStatusEntity(const CSPACKET_Guild_War_Status& status);

  GuildWarState guildWarState = GuildWarState::NONE;
  DateTime startDate;
  DateTime endDate;
};

// One side of a guild war.
struct RES_GuildWarBattleInfoDataContainer {
  RES_GuildInfoSummaryEntity guildInfoSummaryEntity;
  std::vector<RES_GuildMemberSummaryEntity> guildMemberSummaryList;
  std::vector<RES_GuildWarUnitEntity> guildWarUnitList;
  std::vector<RES_GuildWarSettingEntity> guildWarSettingList;
  std::int32_t maxBattleCnt = 0; // number of attacks that each member may make
};

struct RES_GuildWarParticipationInfoDataContainer {
  RES_GuildWarParticipationInfoDataContainer() = default;
  explicit RES_GuildWarParticipationInfoDataContainer(const Receive_Guild_War_Participation& war);

  GuildWarState guildWarState = GuildWarState::NONE;
  RES_GuildWarHistoryEntity guildWarHistoryEntity;
  RES_GuildWarMatchingInfoEntity guildWarMatchingInfoEntity;
  RES_GuildWarBattleInfoDataContainer guildWarBattleInfoDataContainer; // the player's side
  RES_GuildWarBattleInfoDataContainer opponetGuildWarBattleInfoDataContainer;
};

struct RES_GuildWarResultDataContainer {
  explicit RES_GuildWarResultDataContainer(const Receive_Guild_War_Result& result);

  RES_GuildWarHistoryEntity guildWarHistoryEntity;
};

struct RES_GuildWarStatusDataContainer {
  explicit RES_GuildWarStatusDataContainer(const Receive_Guild_War_Status& reply);
  explicit RES_GuildWarStatusDataContainer(const Receive_Guild_War_Cheatkey& reply);

  RES_GuildWarStatusEntity guildWarStatusEntity;
};

// An attack on a member of the other guild, and that member's defence.
struct RES_GuildWarBattleStartDataContainer {
  explicit RES_GuildWarBattleStartDataContainer(const Receive_Guild_War_Battle_Start& start);

  std::vector<RES_GuildWarUnitEntity> guildWarUnitList;
  std::vector<RES_GuildWarSettingEntity> guildWarSettingList;
  std::vector<RES_GuildWarUnitEntity> opponentGuildWarUnitList;
  std::vector<RES_GuildWarSettingEntity> opponentGuildWarSettingList;
  std::shared_ptr<CharacterStatus> opponentStatus;
};
