#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/date.h"
#include "player/records/ranking_records.h"
#include "protocol/guild/guild_kinds.h"
#include "protocol/guild/guild_war_state.h"

struct CSPACKET_Guild_Approval_Info;
struct CSPACKET_Guild_Detail_Info;
struct CSPACKET_Guild_Grow_Target;
struct CSPACKET_Guild_Info;
struct CSPACKET_Guild_Member_Info;
struct CSPACKET_Guild_War_Setting;
struct CSPACKET_Guild_War_Unit;
struct Receive_Guild_Info;
struct Receive_Guild_Member_Attendance;
struct Receive_Guild_Member_Regist_A;
struct Receive_Guild_Opponent_Info;
struct Receive_Guild_Tower_Info;

// Guilds. A field that the game server doesn't send keeps its first value.

struct RES_GuildEntity {
  RES_GuildEntity() = default;
  explicit RES_GuildEntity(const CSPACKET_Guild_Detail_Info& guild);

  std::int64_t guildIdx = 0; // 0: no guild
  std::int64_t masterUserIdx = 0;
  std::string masterUserNickname;
  std::int32_t masterCharType = 0;
  std::int32_t masterCharLevel = 0;
  std::int32_t masterBattlePower = 0;
  std::string name;
  std::int64_t exp = 0; // within the present level
  std::int32_t level = 0;
  std::int64_t point = 0;
  std::int64_t guild_gold = 0;
  std::int64_t guild_seal = 0;
  std::int32_t memberCnt = 0;
  std::int32_t memberMaxCnt = 0;
  std::int32_t markId = 0;
  std::string joinType; // "A", "M" or "B": an ApplyState
  std::string introduction;
  std::string notice;
  std::int32_t warCnt = 0;
  std::int32_t warWinCnt = 0;
  std::uint8_t warApplication = 0;
  std::int32_t growTargetMerc = 0; // the units that the guild develops: soldier, general, tower
  std::int32_t growTargetMercBoss = 0;
  std::int32_t growTargetTower = 0;
  std::int64_t battleIdx = 0;
  std::int32_t buffType = 0;
  std::int32_t buffValue = 0;
  DateTime buffExpDate;
  DateTime regDate;
  GuildWarState guildWarState = GuildWarState::NONE;
  std::uint32_t expRank = 0; // 0: the guild has no rank yet
  std::uint32_t warRank = 0;
};

// A member, or a player who has applied for membership.
struct RES_GuildMemberEntity {
  RES_GuildMemberEntity() = default;
  explicit RES_GuildMemberEntity(const CSPACKET_Guild_Member_Info& member);
  explicit RES_GuildMemberEntity(const CSPACKET_Guild_Approval_Info& applicant);

  std::int64_t guildIdx = 0;
  std::int64_t userIdx = 0;
  std::string nickName;
  std::int32_t charType = 0;
  std::int32_t charLevel = 0;
  std::int32_t battlePower = 0;
  GuildPosion memberGrade = GuildPosion::MEMBER;
  std::int32_t playCnt = 0; // number of fights in guild wars
  std::int32_t winCnt = 0;
  std::int32_t loseCnt = 0;
  std::int32_t drawCnt = 0;
  DateTime visitDate;
  std::uint64_t visitServerDate = 0; // `visitDate` in seconds since 1970; 0: unknown
  DateTime lastPlayDate;
  std::int16_t isEntryWar = 0; // 1 if the member wants to take part in the war
  bool isEntryWarForce = false; // the leader has selected the member for the war
  std::int32_t joinWarCnt = 0;
  std::int16_t memberStatus = 0;
  DateTime regDate; // when the member joined or applied
  std::uint64_t guild_contribution = 0;
};

// A guild in lists.
struct RES_GuildInfoEntity {
  RES_GuildInfoEntity() = default;
  explicit RES_GuildInfoEntity(const CSPACKET_Guild_Info& guild);

  std::int64_t guildIdx = 0;
  std::int64_t masterUserIdx = 0;
  std::string masterUserNickname;
  std::int32_t masterCharType = 0;
  std::int32_t masterCharLevel = 0;
  std::int32_t masterBattlePower = 0;
  std::string name;
  std::int64_t exp = 0;
  std::int32_t level = 0;
  std::int64_t point = 0;
  std::int32_t memberCnt = 0;
  std::int32_t memberMaxCnt = 0;
  std::int32_t markId = 0;
  std::string joinType;
  std::string introduction;
  std::string notice;
  std::int32_t warWinCnt = 0;
  DateTime regDate;
  std::uint64_t guild_gold = 0;
  std::uint64_t guild_seal = 0;
  std::uint32_t expRank = 0;
  std::uint32_t warRank = 0;
};

struct RES_GuildWarUnitEntity {
  RES_GuildWarUnitEntity() = default;
  explicit RES_GuildWarUnitEntity(const CSPACKET_Guild_War_Unit& unit);

  std::int64_t guildIdx = 0;
  std::int32_t warUnitId = 0;
  std::int32_t warUnitExp = 0;
  std::int32_t warUnitLevel = 0;
  std::int16_t warUnitType = 0; // a GuildStrengthType
};

// Position of a unit in the guild's defence.
struct RES_GuildWarSettingEntity {
  RES_GuildWarSettingEntity() = default;
  explicit RES_GuildWarSettingEntity(const CSPACKET_Guild_War_Setting& place);

  std::int64_t guildIdx = 0;
  std::int16_t slot = 0;
  std::int16_t type = 0; // a GuildStrengthType
  std::int32_t id = 0; // UI_GuildWarData::PlayerID stands for the defending member's own hero
  std::int32_t level = 0;
};

struct RES_GuildGrowTargetEntity {
  RES_GuildGrowTargetEntity() = default;
  explicit RES_GuildGrowTargetEntity(const CSPACKET_Guild_Grow_Target& targets);

  std::int64_t guildIdx = 0;
  std::int32_t growTargetMerc = 0;
  std::int32_t growTargetMercBoss = 0;
  std::int32_t growTargetTower = 0;
};

// How many members of the guild have attended today.
struct RES_GuildAttendEntity {
  RES_GuildAttendEntity() = default;
  explicit RES_GuildAttendEntity(const Receive_Guild_Member_Attendance& attendance);

  std::int32_t memberCnt = 0;
  std::int32_t memberVisitCnt = 0;
  std::int32_t memberVisitPoint = 0;
  bool isAttend = false; // the player can still attend today
};

struct RES_GuildInfoDataContainer {
  RES_GuildInfoDataContainer() = default;
  explicit RES_GuildInfoDataContainer(const Receive_Guild_Info& own);
  explicit RES_GuildInfoDataContainer(const Receive_Guild_Member_Regist_A& joined);
  explicit RES_GuildInfoDataContainer(
      const Receive_Guild_Opponent_Info& other); // sets only guild and members

  RES_GuildEntity guildEntity;
  std::shared_ptr<RES_GuildMemberEntity> guildMemberEntity; // the player
  std::vector<std::int64_t> subLeaderUserIdx;
  std::vector<std::shared_ptr<RES_GuildMemberEntity>> guildMemberList;
  std::vector<RES_GuildWarUnitEntity> guildWarUnitList;
  std::vector<RES_GuildWarSettingEntity> guildWarSettingList;
};

struct RES_GuildOpponentInfoDataContainer {
  explicit RES_GuildOpponentInfoDataContainer(const Receive_Guild_Opponent_Info& other);

  RES_GuildEntity guildEntity;
  std::vector<std::shared_ptr<RES_GuildMemberEntity>> guildMemberList;
};

struct RES_GuildTowerInfoDataContainer {
  explicit RES_GuildTowerInfoDataContainer(const Receive_Guild_Tower_Info& towers);

  RES_GuildGrowTargetEntity guildGrowTargetEntity;
  std::vector<RES_GuildWarUnitEntity> guildWarUnitList;
  std::vector<RES_GuildWarSettingEntity> guildWarSettingList;
  RES_CharacterInjectionEntity characterInjectionEntity;
};

struct RES_GuildAttendDataContainer {
  explicit RES_GuildAttendDataContainer(const Receive_Guild_Member_Attendance& attendance)
      : guildAttendEntity(attendance) {}

  RES_GuildAttendEntity guildAttendEntity;
};
