/*
 * Defines the packets with which players apply to a guild, are admitted or refused, leave, change
 * grade, donate and attend. Packets with fields hand them to the codec in Layout, and the order of
 * that call, not of the declarations, is the order the codec sees. Applying leads to one of two
 * answers, membership at once or a wait for approval; a waiting application is then listed,
 * withdrawn, approved or refused by guild or user id. Packets without fields keep the Layout they
 * inherit.
 */
#pragma once
#include "protocol/guild/guild_records.h"
#include "protocol/wire/packet.h"

// Joining and leaving a guild, its members' grades, donations and attendance.
void AddGuildMembershipMessages(MessageTable& table);

// Opens both answers to a join request, so either one tells which guild was meant.
struct CSPACKET_Guild_Member_Regist {
  std::uint64_t guildIdx = 0;
  std::string joinType;
  void Layout(Codec& io) { io(guildIdx, joinType); }
};

// Someone who wants to join.
struct CSPACKET_Guild_Approval_Info {
  std::uint64_t userIdx = 0;
  std::string nickName;
  std::uint32_t charType = 0;
  std::uint32_t charLevel = 0;
  std::uint32_t battlePower = 0;
  std::uint64_t regDate = 0; // seconds since 1970
  void Layout(Codec& io) { io(userIdx, nickName, charType, charLevel, battlePower, regDate); }
};

// The grades match the first three values of GuildPosion: a member made sub-leader goes from 0 to
// 1. The enum's NUM, 3, stands for an outsider and isn't a grade here.
struct CSPACKET_Guild_Auth {
  std::uint64_t nUserIdx = 0;
  std::uint32_t nMemberGrade = 0; // 0 member, 1 sub-leader, 2 leader
  void Layout(Codec& io) { io(nUserIdx, nMemberGrade); }
};

struct Request_Guild_Member_Regist : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t m_nGuildIdx = 0;
  void Layout(Codec& io) override { io(m_nGuildIdx); }
};

// The guild admits everyone: the player is a member now.
struct Receive_Guild_Member_Regist_A : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_Guild_Member_Regist m_GuildMemberRegist;
  CSPACKET_Guild_Detail_Info m_GuildDetailInfo;
  CSPACKET_Guild_Member_Info m_MyInfo;
  // Bare ids, not records; the same rank also shows as memberGrade 1 in a member's record.
  std::vector<std::uint64_t> m_listSubLeaders;
  std::vector<CSPACKET_Guild_Member_Info> m_listMembers;
  std::vector<CSPACKET_Guild_War_Unit> m_listGuildWarUnit;
  std::vector<CSPACKET_Guild_War_Setting> m_listGuildWarSetting;
  void Layout(Codec& io) override {
    io(m_GuildMemberRegist, m_GuildDetailInfo, m_MyInfo, m_listSubLeaders, m_listMembers, m_listGuildWarUnit,
       m_listGuildWarSetting);
  }
};

// The guild has to approve the player.
struct Receive_Guild_Member_Regist_M : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_Guild_Member_Regist m_GuildMemberRegist;
  // The same record type as the entries in Receive_Guild_Member_Approval_Myinfo, so it can join
  // that list unchanged.
  CSPACKET_Guild_Info m_GuildInfo;
  void Layout(Codec& io) override { io(m_GuildMemberRegist, m_GuildInfo); }
};

// The player's side of the waiting list: asks which guilds still have to answer. It has no field
// for a player, as it concerns the sender.
struct Request_Guild_Member_Approval_Myinfo : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Guild_Member_Approval_Myinfo : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t m_nGuildIdx = 0; // the player's own guild
  std::vector<CSPACKET_Guild_Info> m_listApprovalInfo; // the guilds that haven't answered the player yet
  void Layout(Codec& io) override { io(m_nGuildIdx, m_listApprovalInfo); }
};

// Withdraws the player's application to one guild, so the guild's id is enough.
struct Request_Guild_Member_Approval_Myinfo_Delete : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t m_nGuildIdx = 0;
  void Layout(Codec& io) override { io(m_nGuildIdx); }
};

struct Receive_Guild_Member_Approval_Myinfo_Delete : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // The id by which a receiver can find the entry to drop from its m_listApprovalInfo.
  std::uint64_t m_nGuildIdx = 0;
  void Layout(Codec& io) override { io(m_nGuildIdx); }
};

// The guild's side of the waiting list: asks for the players who want to join, whereas the Myinfo
// request asks for the guilds that one player is waiting for.
struct Request_Guild_Member_Approval_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Guild_Member_Approval_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_Guild_Approval_Info> m_listApprovalInfo;
  void Layout(Codec& io) override { io(m_listApprovalInfo); }
};

struct Request_Guild_Member_Approval : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t m_nUserIdx = 0;
  void Layout(Codec& io) override { io(m_nUserIdx); }
};

struct Receive_Guild_Member_Approval : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // A full member record, since the applicant's record has no grade, war counts or contribution.
  CSPACKET_Guild_Member_Info m_GuildMemberInfo;
  void Layout(Codec& io) override { io(m_GuildMemberInfo); }
};

struct Request_Guild_Member_Not_Approval : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t m_nUserIdx = 0;
  void Layout(Codec& io) override { io(m_nUserIdx); }
};

struct Receive_Guild_Member_Not_Approval : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  // A refusal needs only the id: an applicant goes off the list and no member is added.
  std::uint64_t m_nUserIdx = 0;
  void Layout(Codec& io) override { io(m_nUserIdx); }
};

// Whether anyone is waiting to be admitted.
struct Receive_Guild_Member_Approval_Exist_Info : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  bool bExistApprovalInfo = false;
  void Layout(Codec& io) override { io(bExistApprovalInfo); }
};

// Leaves the guild. It carries no id because it concerns the sender; removing someone else takes
// Request_Guild_Member_Exile.
struct Request_Guild_Member_Unregist : RequestPacket {
  using RequestPacket::RequestPacket;
};

struct Receive_Guild_Member_Unregist : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint16_t m_nResult = 0;
  void Layout(Codec& io) override { io(m_nResult); }
};

struct Request_Guild_Member_Exile : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t m_nUserIdx = 0;
  void Layout(Codec& io) override { io(m_nUserIdx); }
};

struct Receive_Guild_Member_Exile : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint64_t m_nUserIdx = 0;
  void Layout(Codec& io) override { io(m_nUserIdx); }
};

// Hands the guild over to another member.
struct Request_Guild_Authority : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t m_nUserIdx = 0;
  void Layout(Codec& io) override { io(m_nUserIdx); }
};

// A handover changes at least two grades, the new leader's and the old leader's, so this answer
// holds a list where entitling and dismissing hold a single record.
struct Receive_Guild_Authority : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::vector<CSPACKET_Guild_Auth> m_listGuildAuth; // everyone whose grade changed
  void Layout(Codec& io) override { io(m_listGuildAuth); }
};

// Makes a member sub-leader.
struct Request_Guild_Entitle : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t m_nUserIdx = 0;
  void Layout(Codec& io) override { io(m_nUserIdx); }
};

struct Receive_Guild_Entitle : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_Guild_Auth m_GuildAuth;
  void Layout(Codec& io) override { io(m_GuildAuth); }
};

// Makes a sub-leader a plain member.
struct Request_Guild_Dismiss : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint64_t m_nUserIdx = 0;
  void Layout(Codec& io) override { io(m_nUserIdx); }
};

struct Receive_Guild_Dismiss : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  CSPACKET_Guild_Auth m_GuildAuth;
  void Layout(Codec& io) override { io(m_GuildAuth); }
};

struct Request_Guild_Donation : RequestPacket {
  using RequestPacket::RequestPacket;
  std::uint32_t nDonationType = 0; // the currency
  std::uint64_t nDonationQty = 0;
  void Layout(Codec& io) override { io(nDonationType, nDonationQty); }
};

// Repeats the type and amount of the gift, then gives five nFinal values. Those are resulting
// totals, to be stored as they are and not added to the old ones.
struct Receive_Guild_Donation : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t nDonationType = 0;
  std::uint64_t nDonationQty = 0;
  std::uint64_t nFinalQty = 0;
  std::uint64_t nFinalCharGuildPoint = 0;
  std::uint64_t nFinalCharGuildContribution = 0;
  std::uint64_t nFinalGuildGold = 0;
  std::uint64_t nFinalGuildSeal = 0;
  void Layout(Codec& io) override {
    io(nDonationType, nDonationQty, nFinalQty, nFinalCharGuildPoint, nFinalCharGuildContribution,
       nFinalGuildGold, nFinalGuildSeal);
  }
};

struct Request_Guild_Member_Attendance : RequestPacket {
  using RequestPacket::RequestPacket;
};

// Also the base of Receive_Guild_Attendance_Info, so a field added here changes both messages.
struct Receive_Guild_Member_Attendance : ReceivePacket {
  using ReceivePacket::ReceivePacket;
  std::uint32_t nCurCount = 0; // number of members who have attended today
  std::uint32_t nMaxCount = 0;
  std::uint32_t nCurPoint = 0;
  bool bAttendanceAble = false;
  void Layout(Codec& io) override { io(nCurCount, nMaxCount, nCurPoint, bAttendanceAble); }
};

struct Request_Guild_Attendance_Info : RequestPacket {
  using RequestPacket::RequestPacket;
};

// Has the same content as the answer to attending, but an id of its own. A dynamic_cast to the
// base also matches this type, so code that tells the two apart must test for this one first.
struct Receive_Guild_Attendance_Info : Receive_Guild_Member_Attendance {
  using Receive_Guild_Member_Attendance::Receive_Guild_Member_Attendance;
};
