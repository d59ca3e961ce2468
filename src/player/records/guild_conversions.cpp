/*
 * Turns guild messages of the game server into the records declared in guild_records.h. The small
 * records copy one message field by field, and the containers assemble them by running those
 * constructors over the parts and lists of a single reply. A guild is filled in two steps:
 * initialisers take what only the detailed message carries, then FillBasics assigns the fields
 * shared with list rows.
 */
#include "player/records/guild_records.h"

#include "core/helpers/dates.h"
#include "core/helpers/log_mgr.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_membership.h"
#include "protocol/guild/guild_strength.h"

namespace {

// Makes a separate heap record for each member, in the order of the message, so no pointer in the
// list is null and an empty input gives an empty list.
std::vector<std::shared_ptr<RES_GuildMemberEntity>> MembersOf(
    const std::vector<CSPACKET_Guild_Member_Info>& members) {
  std::vector<std::shared_ptr<RES_GuildMemberEntity>> records;
  for (const auto& member : members) records.push_back(std::make_shared<RES_GuildMemberEntity>(member));
  return records;
}

// Copies what a guild's record and its row in lists have in common.
void FillBasics(auto& record, const auto& guild) {
  // Names are matched at compile time, so a field added here must exist in both record types and
  // both messages. Plain assignment also bridges guild_gold and guild_seal, which are signed in
  // RES_GuildEntity and unsigned in RES_GuildInfoEntity.
  record.guildIdx = guild.guildIdx;
  record.masterUserIdx = guild.masterUserIdx;
  record.masterUserNickname = guild.masterUserNickname;
  record.masterCharType = guild.masterCharType;
  record.masterCharLevel = guild.masterCharLevel;
  record.masterBattlePower = guild.masterBattlePower;
  record.name = guild.name;
  record.exp = guild.exp;
  record.level = guild.level;
  record.guild_gold = guild.guild_gold;
  record.guild_seal = guild.guild_seal;
  record.memberCnt = guild.memberCnt;
  record.memberMaxCnt = guild.memberMaxCnt;
  record.markId = guild.markId;
  record.joinType = guild.joinType;
  record.introduction = guild.introduction;
  record.notice = guild.notice;
  record.expRank = guild.expRank;
  record.warRank = guild.warRank;
}

} // namespace

// Neither the initialisers nor FillBasics set point, buffExpDate and regDate, so these keep their
// defaults.
RES_GuildEntity::RES_GuildEntity(const CSPACKET_Guild_Detail_Info& guild)
    : warCnt(guild.warCnt),
      warWinCnt(guild.warWinCnt),
      warApplication(guild.warApplication),
      growTargetMerc(guild.growTargetMerc),
      growTargetMercBoss(guild.growTargetMercBoss),
      growTargetTower(guild.growTargetTower),
      battleIdx(guild.battleIdx),
      buffType(guild.buffType),
      buffValue(guild.buffValue),
      guildWarState(static_cast<GuildWarState>(guild.guildWarState)) {
  FillBasics(*this, guild);
}

// The last visit is kept both converted and as the raw number. Any selectedEntryWar other than 0
// sets isEntryWarForce: 0 gives false, 1 or 2 gives true.
RES_GuildMemberEntity::RES_GuildMemberEntity(const CSPACKET_Guild_Member_Info& member)
    : guildIdx(member.guildIdx),
      userIdx(member.userIdx),
      nickName(member.nickName),
      charType(member.charType),
      charLevel(member.charLevel),
      battlePower(member.battlePower),
      memberGrade(static_cast<GuildPosion>(member.memberGrade)),
      playCnt(member.playCnt),
      winCnt(member.winCnt),
      loseCnt(member.loseCnt),
      drawCnt(member.drawCnt),
      visitDate(CommonMethod::ConvertTimeStampToDateTime(member.visitDate)),
      visitServerDate(member.visitDate),
      lastPlayDate(CommonMethod::ConvertTimeStampToDateTime(member.lastPlayDate)),
      isEntryWar(member.isEntryWar),
      isEntryWarForce(member.selectedEntryWar != 0),
      joinWarCnt(member.joinWarCnt),
      memberStatus(member.memberStatus),
      regDate(CommonMethod::ConvertTimeStampToDateTime(member.regDate)),
      guild_contribution(member.guild_contribution) {}

// For an applicant guildIdx and the war counts stay 0 and memberGrade stays MEMBER, so the grade
// alone can't tell applicants from plain members.
RES_GuildMemberEntity::RES_GuildMemberEntity(const CSPACKET_Guild_Approval_Info& applicant)
    : userIdx(applicant.userIdx),
      nickName(applicant.nickName),
      charType(applicant.charType),
      charLevel(applicant.charLevel),
      battlePower(applicant.battlePower),
      regDate(CommonMethod::ConvertTimeStampToDateTime(applicant.regDate)) {}

RES_GuildInfoEntity::RES_GuildInfoEntity(const CSPACKET_Guild_Info& guild) {
  FillBasics(*this, guild);
}

RES_GuildWarUnitEntity::RES_GuildWarUnitEntity(const CSPACKET_Guild_War_Unit& unit)
    : warUnitId(unit.warUnitId),
      warUnitExp(unit.warUnitExp),
      warUnitLevel(unit.warUnitLevel),
      warUnitType(static_cast<std::int16_t>(unit.warUnitType)) {}

// The record's level stays 0; the level of a placed unit has to be looked up in the unit list by
// id, as AddTower does for towers.
RES_GuildWarSettingEntity::RES_GuildWarSettingEntity(const CSPACKET_Guild_War_Setting& place)
    : slot(place.slot), type(place.type), id(place.id) {}

RES_GuildGrowTargetEntity::RES_GuildGrowTargetEntity(const CSPACKET_Guild_Grow_Target& targets)
    : growTargetMerc(targets.growTargetMerc),
      growTargetMercBoss(targets.growTargetMercBoss),
      growTargetTower(targets.growTargetTower) {}

RES_GuildAttendEntity::RES_GuildAttendEntity(const Receive_Guild_Member_Attendance& attendance)
    : memberCnt(attendance.nMaxCount),
      memberVisitCnt(attendance.nCurCount),
      memberVisitPoint(attendance.nCurPoint),
      isAttend(attendance.bAttendanceAble) {
  // isAttend is already set when the body runs. "True" in the log means that the player can still
  // attend, not that he has done so.
  LogMgr::Log(LogEnum::MMOPacket, fmt::format("isAttend : {}", isAttend ? "True" : "False"));
}

// The iterator-pair constructors build each element directly from a message, which lets them use
// the records' explicit constructors. guildMemberEntity is an object of its own: changing it
// doesn't change an entry for the same player in guildMemberList.
RES_GuildInfoDataContainer::RES_GuildInfoDataContainer(const Receive_Guild_Info& own)
    : guildEntity(own.m_GuildInfo),
      guildMemberEntity(std::make_shared<RES_GuildMemberEntity>(own.m_MyInfo)),
      subLeaderUserIdx(own.m_listSubLeaders.begin(), own.m_listSubLeaders.end()),
      guildMemberList(MembersOf(own.m_listMembers)),
      guildWarUnitList(own.m_listGuildWarUnit.begin(), own.m_listGuildWarUnit.end()),
      guildWarSettingList(own.m_listGuildWarSetting.begin(), own.m_listGuildWarSetting.end()) {}

RES_GuildInfoDataContainer::RES_GuildInfoDataContainer(const Receive_Guild_Member_Regist_A& joined)
    : guildEntity(joined.m_GuildDetailInfo),
      guildMemberEntity(std::make_shared<RES_GuildMemberEntity>(joined.m_MyInfo)),
      subLeaderUserIdx(joined.m_listSubLeaders.begin(), joined.m_listSubLeaders.end()),
      guildMemberList(MembersOf(joined.m_listMembers)),
      guildWarUnitList(joined.m_listGuildWarUnit.begin(), joined.m_listGuildWarUnit.end()),
      guildWarSettingList(joined.m_listGuildWarSetting.begin(), joined.m_listGuildWarSetting.end()) {}

// guildMemberEntity stays null and the sub-leader, unit and setting lists stay empty, so code that
// handles containers from every source must test the pointer first.
RES_GuildInfoDataContainer::RES_GuildInfoDataContainer(const Receive_Guild_Opponent_Info& other)
    : guildEntity(other.m_GuildDetailInfo), guildMemberList(MembersOf(other.m_listMembers)) {}

RES_GuildOpponentInfoDataContainer::RES_GuildOpponentInfoDataContainer(
    const Receive_Guild_Opponent_Info& other)
    : guildEntity(other.m_GuildDetailInfo), guildMemberList(MembersOf(other.m_listMembers)) {}

RES_GuildTowerInfoDataContainer::RES_GuildTowerInfoDataContainer(const Receive_Guild_Tower_Info& towers)
    : guildGrowTargetEntity(towers.m_GuildGrowTarget),
      guildWarUnitList(towers.m_listGuildWarUnit.begin(), towers.m_listGuildWarUnit.end()),
      guildWarSettingList(towers.m_listGuildWarSetting.begin(), towers.m_listGuildWarSetting.end()),
      characterInjectionEntity(towers.m_GuildUnitInjection) {}
