/*
 * Fills the caller's message table with the membership messages, tying each packet type to its
 * protocol id. An entry with two types joins a client request to the server's answer, while an
 * entry with one type is a message from the server that has no request paired with it. The using
 * enum lines let the ids stand without their enum's name.
 */
#include "protocol/guild/guild_membership.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddGuildMembershipMessages(MessageTable& table) {
  table.Add<Request_Guild_Member_Regist, Receive_Guild_Member_Regist_A>(
      {{CM_GUILD_MEMBER_REGIST, SM_GUILD_MEMBER_REGIST_A}});
  // Entered alone because the join request above is already paired with
  // Receive_Guild_Member_Regist_A; a guild that has to approve the player leads to this message
  // instead.
  table.Add<Receive_Guild_Member_Regist_M>({SM_GUILD_MEMBER_REGIST_M});
  table.Add<Request_Guild_Member_Approval_Myinfo, Receive_Guild_Member_Approval_Myinfo>(
      {{CM_GUILD_MEMBER_APPROVAL_MYINFO, SM_GUILD_MEMBER_APPROVAL_MYINFO}});
  table.Add<Request_Guild_Member_Approval_Myinfo_Delete, Receive_Guild_Member_Approval_Myinfo_Delete>(
      {{CM_GUILD_MEMBER_APPROVAL_MYINFO_DELETE, SM_GUILD_MEMBER_APPROVAL_MYINFO_DELETE}});
  table.Add<Request_Guild_Member_Approval_Info, Receive_Guild_Member_Approval_Info>(
      {{CM_GUILD_MEMBER_APPROVAL_INFO, SM_GUILD_MEMBER_APPROVAL_INFO}});
  table.Add<Request_Guild_Member_Approval, Receive_Guild_Member_Approval>(
      {{CM_GUILD_MEMBER_APPROVAL, SM_GUILD_MEMBER_APPROVAL}});
  table.Add<Request_Guild_Member_Not_Approval, Receive_Guild_Member_Not_Approval>(
      {{CM_GUILD_MEMBER_NOT_APPROVAL, SM_GUILD_MEMBER_NOT_APPROVAL}});
  // No request belongs to this message, so a receiver can't treat it as an answer.
  table.Add<Receive_Guild_Member_Approval_Exist_Info>({SM_GUILD_MEMBER_APPROVAL_EXISTINFO});
  table.Add<Request_Guild_Member_Unregist, Receive_Guild_Member_Unregist>(
      {{CM_GUILD_MEMBER_UNREGIST, SM_GUILD_MEMBER_UNREGIST}});
  table.Add<Request_Guild_Member_Exile, Receive_Guild_Member_Exile>(
      {{CM_GUILD_MEMBER_EXILE, SM_GUILD_MEMBER_EXILE}});
  table.Add<Request_Guild_Authority, Receive_Guild_Authority>({{CM_GUILD_AUTHORITY, SM_GUILD_AUTHORITY}});
  table.Add<Request_Guild_Entitle, Receive_Guild_Entitle>({{CM_GUILD_ENTITLE, SM_GUILD_ENTITLE}});
  table.Add<Request_Guild_Dismiss, Receive_Guild_Dismiss>({{CM_GUILD_DISMISS, SM_GUILD_DISMISS}});
  table.Add<Request_Guild_Donation, Receive_Guild_Donation>({{CM_GUILD_DONTATION, SM_GUILD_DONATION}}, Costs);
  // Entered with Costs, like the donation, although its request has no fields; the query for
  // attendance below goes without it.
  table.Add<Request_Guild_Member_Attendance, Receive_Guild_Member_Attendance>(
      {{CM_GUILD_MEMBER_ATTENDANCE, SM_GUILD_MEMBER_ATTENDANCE}}, Costs);
  table.Add<Request_Guild_Attendance_Info, Receive_Guild_Attendance_Info>(
      {{CM_GUILD_ATTENDANCE_INFO, SM_GUILD_ATTENDANCE_INFO}});
}
