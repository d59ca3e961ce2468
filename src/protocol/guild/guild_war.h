/*
 * Defines the records and messages that carry a guild war between client and server. Plain records
 * group the fields of a guild, a member, a duelling hero or a result, and the messages embed them.
 * Layout hands the members to the Codec one after another, so their order and widths are the
 * contract with the other side, and a change has to be made on both. Requests derive from
 * RequestPacket, replies and notices from ReceivePacket, and they inherit the constructors. A
 * message that declares no Layout adds no fields of its own.
 */
#pragma once
#include "protocol/guild/guild_records.h"
#include "protocol/hero/hero_records.h"
#include "protocol/items/item_records.h"
#include "protocol/wire/packet.h"

// The war between two guilds: entering, placing the defence, duels between members, state and result.
void AddGuildWarMessages(MessageTable& table);

// Embedded in both the status reply and the cheat key reply, so a change to its Layout alters both
// messages.
struct CSPACKET_Guild_War_Status {
  std::uint32_t guildWarState = 0;
  std::uint64_t startDate = 0; // when the present state of the war began
  std::uint64_t endDate = 0;
  void Layout(Codec& io) { io(guildWarState, startDate, endDate); }
};

// The result of a guild against its opponent, and its reward.
struct CSPACKET_Guild_War_History {
  // The fields up to opponentCharLevel describe the other guild; the guild's own index and name
  // are not in this record.
  std::uint64_t opponentGuildIdx = 0;
  std::string opponentName;
  std::uint32_t opponentMarkId = 0;
  std::string opponentMasterNick;
  std::uint32_t opponentCharType = 0;
  std::uint32_t opponentCharLevel = 0;
  // These four numbers belong to the own guild, and the four that start with opponent mirror them
  // in the same order. Adding a number to Layout for one side shifts all that follow it.
  std::uint32_t score = 0;
  std::uint32_t destroy = 0;
  std::uint32_t winCnt = 0;
  std::uint32_t starCnt = 0;
  std::uint32_t opponentScore = 0;
  std::uint32_t opponentDestroy = 0;
  std::uint32_t opponentWinCnt = 0;
  std::uint32_t opponentStarCnt = 0;
  // The reward fields are 64 bits wide, unlike the 32-bit scores and counts above.
  std::uint64_t exp = 0;
  std::uint64_t guild_gold = 0;
  std::uint64_t guild_seal = 0;
  void Layout(Codec& io) {
    io(opponentGuildIdx, opponentName, opponentMarkId, opponentMasterNick, opponentCharType,
       opponentCharLevel, score, destroy, winCnt, starCnt, opponentScore, opponentDestroy, opponentWinCnt,
       opponentStarCnt, exp, guild_gold, guild_seal);
  }
};

// Calls the guilds first and second, not own and opponent, so a reader has to compare an index
// with that of its own guild to learn which side it is on.
struct CSPACKET_Guild_War_Matching_Info {
  std::uint64_t battleIdx = 0;
  std::uint64_t firstGuildIdx = 0;
  std::string firstGuildName;
  std::uint64_t secondGuildIdx = 0;
  std::string secondGuildName;
  std::uint64_t startDate = 0;
  std::uint64_t endDate = 0;
  std::uint64_t startTime = 0;
  std::uint64_t endTime = 0;
  void Layout(Codec& io) {
    io(battleIdx, firstGuildIdx, firstGuildName, secondGuildIdx, secondGuildName, startDate, endDate,
       startTime, endTime);
  }
};

// One side of the war.
struct CSPACKET_Guild_Info_Summary {
  // The same record describes the own guild and the opponent in Receive_Guild_War_Participation;
  // only the member that holds it tells which one is meant.
  std::uint64_t guildIdx = 0;
  std::string name;
  std::uint32_t markId = 0;
  std::string masterUserNickname;
  std::uint32_t masterCharType = 0;
  std::uint32_t masterCharLevel = 0;
  std::uint16_t botType = 0;
  void Layout(Codec& io) {
    io(guildIdx, name, markId, masterUserNickname, masterCharType, masterCharLevel, botType);
  }
};

// A member who takes part, with the two duels that each may fight.
struct CSPACKET_Guild_Member_Summary {
  std::uint64_t userIdx = 0;
  std::string nickName;
  std::uint64_t charIdx = 0;
  std::uint32_t charType = 0;
  std::uint32_t charLevel = 0;
  std::uint32_t battlePower = 0;
  std::uint32_t memberGrade = 0;
  std::uint32_t rewardGold = 0;
  // The duels are two fixed groups of three fields, not a list, so a third duel would need new
  // members and a longer Layout.
  std::string attack1Nick; // the member attacked
  std::uint16_t attack1Star = 0;
  std::uint32_t attack1Destroy = 0;
  std::string attack2Nick;
  std::uint16_t attack2Star = 0;
  std::uint32_t attack2Destroy = 0;
  std::uint32_t fightCount = 0;
  std::uint16_t isDefence = 0;
  void Layout(Codec& io) {
    io(userIdx, nickName, charIdx, charType, charLevel, battlePower, memberGrade, rewardGold, attack1Nick,
       attack1Star, attack1Destroy, attack2Nick, attack2Star, attack2Destroy, fightCount, isDefence);
  }
};

// A hero who fights a duel.
struct CSPACKET_Guild_Battle_Member {
  std::uint32_t charType = 0;
  std::uint32_t charLevel = 0;
  std::uint32_t battlePower = 0;
  std::string nickName;
  std::uint8_t jobStep = 0;
  std::vector<CSPACKET_EQUIPITEMINFO> m_listEquips;
  // An array has a fixed length, unlike the vectors around it, so an unused entry stays 0 and
  // keeps its position instead of being left out.
  std::array<std::uint32_t, 5> m_selectSkill{}; // one for each button
  std::vector<CSPACKET_SKILLINFO> m_listSkill;
  std::vector<CSPACKET_SKILLBOOKITEMINFO> m_listSkillBook;
  std::vector<CSPACKET_STATUS_INFO> m_listStatus;
  void Layout(Codec& io) {
    io(charType, charLevel, battlePower, nickName, jobStep, m_listEquips, m_selectSkill, m_listSkill,
       m_listSkillBook, m_listStatus);
  }
};

// Used twice in Receive_Guild_War_Battle_Result, once for an amount gained and once for totals, so
// the record alone doesn't say which of the two it holds.
struct CSPACKET_GUILD_WAR_REWARD {
  std::uint64_t mMemberContribution = 0;
  std::uint64_t nMemberGold = 0;
  std::uint64_t nMemberGuildPoint = 0;
  void Layout(Codec& io) { io(mMemberContribution, nMemberGold, nMemberGuildPoint); }
};

// The client's own account of a duel, sent up in a request; stars and rewards are not part of it
// and come back in the reply.
struct CSPACKET_Guild_War_Attack_Result {
  std::string enemyNickname;
  std::uint32_t score = 0;
  // Destruction is split by kind here, while the reply sums it up in a single m_nDestroy.
  std::uint32_t destroyGuard = 0;
  std::uint32_t destroyTower = 0;
  std::uint32_t destroyMerc = 0; // always 0
  // A flag kept in 16 bits. Receive_GuildWarUserWinLose has a bool of the same name, so the two
  // can't share a Layout.
  std::uint16_t isSuccess = 0;
  void Layout(Codec& io) { io(enemyNickname, score, destroyGuard, destroyTower, destroyMerc, isSuccess); }
};

// Has no fields: it names neither a guild nor a member.
struct Request_Guild_War_Entry : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Guild_War_Entry : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t m_nEntryWar = 0;
  void Layout(Codec& io) override { io(m_nEntryWar); }
};

struct Request_Guild_War_Absence : RequestPacket {
  using RequestPacket::RequestPacket;
};

// Has the same single field as Receive_Guild_War_Entry, so the client can treat the value alike
// after entering and after withdrawing.
struct Receive_Guild_War_Absence : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t m_nEntryWar = 0;
  void Layout(Codec& io) override { io(m_nEntryWar); }
};

// Registers the members who take part.
struct Request_Guild_War_Participation : RequestPacket {
  using RequestPacket::RequestPacket;
  // Nothing in this type limits the length or removes repeated members, and an empty list is
  // possible.
  std::vector<std::uint64_t> m_listUserIdx;
  void Layout(Codec& io) override { io(m_listUserIdx); }
};

// A full snapshot of the war in one message: state, result and pairing first, then five fields for
// the own guild and the same five for the opponent.
struct Receive_Guild_War_Participation : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t m_nGuildWarState = 0;
  CSPACKET_Guild_War_History m_GuildWarHistory;
  CSPACKET_Guild_War_Matching_Info m_GuildWarMatchingInfo;
  CSPACKET_Guild_Info_Summary m_MyGuildInfo;
  std::vector<CSPACKET_Guild_Member_Summary> m_listMyGuildMembers;
  std::vector<CSPACKET_Guild_War_Unit> m_listMyGuildWarUnit;
  std::vector<CSPACKET_Guild_War_Setting> m_listMyGuildWarSetting;
  std::uint32_t m_nMyMaxBattleCnt = 0;
  // From here the fields repeat those of the own guild in the same order. As the types are equal
  // too, swapping a My field with its Dest twin still compiles and shows the wrong side.
  CSPACKET_Guild_Info_Summary m_DestGuildInfo; // the opponent
  std::vector<CSPACKET_Guild_Member_Summary> m_listDestGuildMembers;
  std::vector<CSPACKET_Guild_War_Unit> m_listDestGuildWarUnit;
  std::vector<CSPACKET_Guild_War_Setting> m_listDestGuildWarSetting;
  std::uint32_t m_nDestMaxBattleCnt = 0;
  void Layout(Codec& io) override {
    io(m_nGuildWarState, m_GuildWarHistory, m_GuildWarMatchingInfo, m_MyGuildInfo, m_listMyGuildMembers,
       m_listMyGuildWarUnit, m_listMyGuildWarSetting, m_nMyMaxBattleCnt, m_DestGuildInfo,
       m_listDestGuildMembers, m_listDestGuildWarUnit, m_listDestGuildWarSetting, m_nDestMaxBattleCnt);
  }
};

// Asks for the snapshot without registering anyone, hence no list of members.
struct Request_Guild_War_Participation_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

// Inherits the fields and the Layout of the participation reply, so a field added there appears
// here as well.
struct Receive_Guild_War_Participation_Info : Receive_Guild_War_Participation {
  using Receive_Guild_War_Participation::Receive_Guild_War_Participation;
};

struct Request_Guild_War_Cancel : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Guild_War_Cancel : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Gives the state of the war rather than a yes or no, so the client can take it over as it
  // stands.
  std::uint32_t m_nGuildWarState = 0;
  void Layout(Codec& io) override { io(m_nGuildWarState); }
};

struct Request_Guild_War_Result : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Guild_War_Result : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The same record that the participation reply carries as m_GuildWarHistory.
  CSPACKET_Guild_War_History m_GuildWarResult;
  void Layout(Codec& io) override { io(m_GuildWarResult); }
};

// The lighter query: its reply holds just the state and its two dates, without members or
// defences.
struct Request_Guild_War_Status : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Guild_War_Status : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_Guild_War_Status m_GuildWarStatus;
  void Layout(Codec& io) override { io(m_GuildWarStatus); }
};

// Starts the next state of the war, for tests.
struct Request_Guild_War_Cheatkey : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t m_nCheatKey = 0;
  void Layout(Codec& io) override { io(m_nCheatKey); }
};

// Carries the same record as Receive_Guild_War_Status, so the new state can be handled in the same
// way.
struct Receive_Guild_War_Cheatkey : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_Guild_War_Status m_GuildWarStatus;
  void Layout(Codec& io) override { io(m_GuildWarStatus); }
};

struct Request_Guild_War_Tower_Setting : RequestPacket {
  using RequestPacket::RequestPacket;
  std::vector<CSPACKET_Guild_War_Setting> m_listGuildWarSetting; // towers first, then soldiers, then generals
  void Layout(Codec& io) override { io(m_listGuildWarSetting); }
};

// Returns the settings together with the war's state, which the request doesn't contain.
struct Receive_Guild_War_Tower_Setting : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t m_nGuildWarState = 0;
  std::vector<CSPACKET_Guild_War_Setting> m_listGuildWarSetting;
  void Layout(Codec& io) override { io(m_nGuildWarState, m_listGuildWarSetting); }
};

struct Request_Guild_War_Battle_Start : RequestPacket {
  using RequestPacket::RequestPacket;
  // The opponent is chosen by nickname, not by the userIdx that the participation request uses.
  std::string m_wstrTargetNick;
  void Layout(Codec& io) override { io(m_wstrTargetNick); }
};

// Brings all that a duel needs for both sides: a hero, the units and the settings, first for the
// own side and then in the same order for the opponent.
struct Receive_Guild_War_Battle_Start : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_Guild_Battle_Member m_myInfo;
  std::vector<CSPACKET_Guild_War_Unit> m_listMyGuildWarUnit;
  std::vector<CSPACKET_Guild_War_Setting> m_listMyGuildWarSetting;
  CSPACKET_Guild_Battle_Member m_destInfo;
  std::vector<CSPACKET_Guild_War_Unit> m_listDestGuildWarUnit;
  std::vector<CSPACKET_Guild_War_Setting> m_listDestGuildWarSetting;
  void Layout(Codec& io) override {
    io(m_myInfo, m_listMyGuildWarUnit, m_listMyGuildWarSetting, m_destInfo, m_listDestGuildWarUnit,
       m_listDestGuildWarSetting);
  }
};

struct Request_Guild_War_Battle_Result : RequestPacket {
  using RequestPacket::RequestPacket;
  CSPACKET_Guild_War_Attack_Result m_GuildWarAttackResult;
  void Layout(Codec& io) override { io(m_GuildWarAttackResult); }
};

struct Receive_Guild_War_Battle_Result : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t m_nStar = 0;
  std::uint32_t m_nDestroy = 0;
  // With 200 gold before the duel and a reward of 50, nMemberGold is 50 here and 250 in
  // m_Finalinfo; adding the two would count the reward twice.
  CSPACKET_GUILD_WAR_REWARD m_rewardInfo; // reward for this duel
  CSPACKET_GUILD_WAR_REWARD m_Finalinfo; // the member's totals after the reward
  void Layout(Codec& io) override { io(m_nStar, m_nDestroy, m_rewardInfo, m_Finalinfo); }
};

// The war has entered another state.
struct Receive_GuildWarInfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // Only 16 bits wide, while the replies above carry the state in 32 bits, so the field can't be
  // changed to their type on one side alone.
  std::uint16_t guild_war_state = 0;
  void Layout(Codec& io) override { io(guild_war_state); }
};

// Both fields are strings, so exchanging them in Layout would decode without an error and reverse
// the roles.
struct Receive_GuildWarUserBattleStart : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::string attacker;
  std::string defender;
  void Layout(Codec& io) override { io(attacker, defender); }
};

// Reports a finished duel by the nicknames of both members. Its stars are 16 bits wide, against 32
// for m_nStar in the reply to the battle result.
struct Receive_GuildWarUserWinLose : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  bool isSuccess = false;
  std::string attacker_nick;
  std::string defender_nick;
  std::uint16_t stars = 0;
  std::uint16_t destroyed_rate = 0;
  std::uint8_t m_nAttackNum = 0; // which of the attacker's duels this was
  void Layout(Codec& io) override {
    io(isSuccess, attacker_nick, defender_nick, stars, destroyed_rate, m_nAttackNum);
  }
};

// Name and stars alternate in Layout, first guild and then second. As in the matching record, the
// numbering doesn't say which guild is the receiver's own.
struct Receive_GuildWarRegularReport : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::string guild_name_1;
  std::uint16_t total_star_1 = 0;
  std::string guild_name_2;
  std::uint16_t total_star_2 = 0;
  void Layout(Codec& io) override { io(guild_name_1, total_star_1, guild_name_2, total_star_2); }
};
