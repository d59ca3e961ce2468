/*
 * Converts the server's guild war messages into records, from the pairing and phase of a war to
 * its result and the start of a single attack. The containers at the end each take one reply and
 * build their parts with the record constructors, using RecordsOf for lists. Units and places use
 * the record types of ordinary guild data, whose constructors are in guild_conversions.cpp. For an
 * attack, the opponent's half of the container later feeds RES_GUILDWAR_ENEMY_ATTACK_START.
 */
#include "player/records/guild_war_records.h"

#include "core/helpers/dates.h"
#include "player/stats/character_status.h"
#include "protocol/guild/guild_war.h"

namespace {

// The caller names Record, and Message is deduced. The iterator-pair constructor can use the
// records' explicit constructors and keeps the order and number of the messages.
template <class Record, class Message>
std::vector<Record> RecordsOf(const std::vector<Message>& messages) {
  return std::vector<Record>(messages.begin(), messages.end());
}

} // namespace

RES_GuildInfoSummaryEntity::RES_GuildInfoSummaryEntity(const CSPACKET_Guild_Info_Summary& guild)
    : guildIdx(guild.guildIdx),
      name(guild.name),
      markId(guild.markId),
      masterUserNickname(guild.masterUserNickname),
      masterCharType(guild.masterCharType),
      masterCharLevel(guild.masterCharLevel),
      botType(guild.botType) {}

RES_GuildMemberSummaryEntity::RES_GuildMemberSummaryEntity(const CSPACKET_Guild_Member_Summary& member)
    : userIdx(member.userIdx),
      nickName(member.nickName),
      charIdx(member.charIdx),
      charType(member.charType),
      charLevel(member.charLevel),
      battlePower(member.battlePower),
      memberGrade(static_cast<GuildPosion>(member.memberGrade)),
      rewardGold(member.rewardGold),
      attack1Nick(member.attack1Nick),
      attack1Star(member.attack1Star),
      attack1Destroy(member.attack1Destroy),
      attack2Nick(member.attack2Nick),
      attack2Star(member.attack2Star),
      attack2Destroy(member.attack2Destroy),
      fightCount(member.fightCount),
      isDefence(member.isDefence) {}

// Destruction is copied unscaled, so 7550 means 75.5 percent. productType, wealthType and amount
// aren't set; what the guild earned is in exp, guild_gold and guild_seal.
RES_GuildWarHistoryEntity::RES_GuildWarHistoryEntity(const CSPACKET_Guild_War_History& war)
    : opponentGuildIdx(war.opponentGuildIdx),
      opponentName(war.opponentName),
      opponentMarkId(war.opponentMarkId),
      opponentMasterNick(war.opponentMasterNick),
      opponentCharType(war.opponentCharType),
      opponentCharLevel(war.opponentCharLevel),
      score(war.score),
      destroy(war.destroy),
      winCnt(war.winCnt),
      starCnt(war.starCnt),
      opponentScore(war.opponentScore),
      opponentDestroy(war.opponentDestroy),
      opponentWinCnt(war.opponentWinCnt),
      opponentStarCnt(war.opponentStarCnt),
      exp(war.exp),
      guild_gold(war.guild_gold),
      guild_seal(war.guild_seal) {}

// The two guilds stay in the order of the message; nothing here puts the player's guild first, so
// compare the ids to tell the sides apart.
RES_GuildWarMatchingInfoEntity::RES_GuildWarMatchingInfoEntity(const CSPACKET_Guild_War_Matching_Info& match)
    : battleIdx(match.battleIdx),
      firstGuildIdx(match.firstGuildIdx),
      firstGuildName(match.firstGuildName),
      secondGuildIdx(match.secondGuildIdx),
      secondGuildName(match.secondGuildName),
      startDate(CommonMethod::ConvertTimeStampToDateTime(match.startDate)),
      endDate(CommonMethod::ConvertTimeStampToDateTime(match.endDate)),
      startTime(match.startTime),
      endTime(match.endTime) {}

RES_GuildWarStatusEntity::RES_GuildWarStatusEntity(const CSPACKET_Guild_War_Status& status)
    : guildWarState(static_cast<GuildWarState>(status.guildWarState)),
      startDate(CommonMethod::ConvertTimeStampToDateTime(status.startDate)),
      endDate(CommonMethod::ConvertTimeStampToDateTime(status.endDate)) {}

// Each side is an aggregate, so its values must stand in the order in which
// RES_GuildWarBattleInfoDataContainer declares them. The summary's constructor is explicit and has
// to be named, and braces forbid narrowing, which the cast of the attack limit makes explicit.
// Fields named My fill the player's side, those named Dest the other.
RES_GuildWarParticipationInfoDataContainer::RES_GuildWarParticipationInfoDataContainer(
    const Receive_Guild_War_Participation& war)
    : guildWarState(static_cast<GuildWarState>(war.m_nGuildWarState)),
      guildWarHistoryEntity(war.m_GuildWarHistory),
      guildWarMatchingInfoEntity(war.m_GuildWarMatchingInfo),
      guildWarBattleInfoDataContainer{
          RES_GuildInfoSummaryEntity(war.m_MyGuildInfo),
          RecordsOf<RES_GuildMemberSummaryEntity>(war.m_listMyGuildMembers),
          RecordsOf<RES_GuildWarUnitEntity>(war.m_listMyGuildWarUnit),
          RecordsOf<RES_GuildWarSettingEntity>(war.m_listMyGuildWarSetting),
          static_cast<std::int32_t>(war.m_nMyMaxBattleCnt),
      },
      opponetGuildWarBattleInfoDataContainer{
          RES_GuildInfoSummaryEntity(war.m_DestGuildInfo),
          RecordsOf<RES_GuildMemberSummaryEntity>(war.m_listDestGuildMembers),
          RecordsOf<RES_GuildWarUnitEntity>(war.m_listDestGuildWarUnit),
          RecordsOf<RES_GuildWarSettingEntity>(war.m_listDestGuildWarSetting),
          static_cast<std::int32_t>(war.m_nDestMaxBattleCnt),
      } {}

RES_GuildWarResultDataContainer::RES_GuildWarResultDataContainer(const Receive_Guild_War_Result& result)
    : guildWarHistoryEntity(result.m_GuildWarResult) {}

RES_GuildWarStatusDataContainer::RES_GuildWarStatusDataContainer(const Receive_Guild_War_Status& reply)
    : guildWarStatusEntity(reply.m_GuildWarStatus) {}

// Both kinds of reply carry the same status message, so readers of the container needn't know
// which one came.
RES_GuildWarStatusDataContainer::RES_GuildWarStatusDataContainer(const Receive_Guild_War_Cheatkey& reply)
    : guildWarStatusEntity(reply.m_GuildWarStatus) {}

// Makes a new CharacterStatus, so opponentStatus isn't null after construction.
// RES_GUILDWAR_ENEMY_ATTACK_START takes it only if the opponent's lists pass its checks.
RES_GuildWarBattleStartDataContainer::RES_GuildWarBattleStartDataContainer(
    const Receive_Guild_War_Battle_Start& start)
    : guildWarUnitList(RecordsOf<RES_GuildWarUnitEntity>(start.m_listMyGuildWarUnit)),
      guildWarSettingList(RecordsOf<RES_GuildWarSettingEntity>(start.m_listMyGuildWarSetting)),
      opponentGuildWarUnitList(RecordsOf<RES_GuildWarUnitEntity>(start.m_listDestGuildWarUnit)),
      opponentGuildWarSettingList(RecordsOf<RES_GuildWarSettingEntity>(start.m_listDestGuildWarSetting)),
      opponentStatus(std::make_shared<CharacterStatus>(start.m_destInfo)) {}
