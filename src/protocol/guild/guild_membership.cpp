#include "protocol/guild/guild_membership.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddGuildMembershipMessages(MessageTable& table) {
  table.Add<Request_Guild_Member_Regist>({CM_GUILD_MEMBER_REGIST});
  table.Add<Receive_Guild_Member_Regist_A>({SM_GUILD_MEMBER_REGIST_A});
  table.Add<Receive_Guild_Member_Regist_M>({SM_GUILD_MEMBER_REGIST_M});
  table.Add<Request_Guild_Member_Approval_Myinfo>({CM_GUILD_MEMBER_APPROVAL_MYINFO});
  table.Add<Receive_Guild_Member_Approval_Myinfo>({SM_GUILD_MEMBER_APPROVAL_MYINFO});
  table.Add<Request_Guild_Member_Approval_Myinfo_Delete>({CM_GUILD_MEMBER_APPROVAL_MYINFO_DELETE});
  table.Add<Receive_Guild_Member_Approval_Myinfo_Delete>({SM_GUILD_MEMBER_APPROVAL_MYINFO_DELETE});
  table.Add<Request_Guild_Member_Approval_Info>({CM_GUILD_MEMBER_APPROVAL_INFO});
  table.Add<Receive_Guild_Member_Approval_Info>({SM_GUILD_MEMBER_APPROVAL_INFO});
  table.Add<Request_Guild_Member_Approval>({CM_GUILD_MEMBER_APPROVAL});
  table.Add<Receive_Guild_Member_Approval>({SM_GUILD_MEMBER_APPROVAL});
  table.Add<Request_Guild_Member_Not_Approval>({CM_GUILD_MEMBER_NOT_APPROVAL});
  table.Add<Receive_Guild_Member_Not_Approval>({SM_GUILD_MEMBER_NOT_APPROVAL});
  table.Add<Receive_Guild_Member_Approval_Exist_Info>({SM_GUILD_MEMBER_APPROVAL_EXISTINFO});
  table.Add<Request_Guild_Member_Unregist>({CM_GUILD_MEMBER_UNREGIST});
  table.Add<Receive_Guild_Member_Unregist>({SM_GUILD_MEMBER_UNREGIST});
  table.Add<Request_Guild_Member_Exile>({CM_GUILD_MEMBER_EXILE});
  table.Add<Receive_Guild_Member_Exile>({SM_GUILD_MEMBER_EXILE});
  table.Add<Request_Guild_Authority>({CM_GUILD_AUTHORITY});
  table.Add<Receive_Guild_Authority>({SM_GUILD_AUTHORITY});
  table.Add<Request_Guild_Entitle>({CM_GUILD_ENTITLE});
  table.Add<Receive_Guild_Entitle>({SM_GUILD_ENTITLE});
  table.Add<Request_Guild_Dismiss>({CM_GUILD_DISMISS});
  table.Add<Receive_Guild_Dismiss>({SM_GUILD_DISMISS});
  table.Add<Request_Guild_Donation>({CM_GUILD_DONTATION});
  table.Add<Receive_Guild_Donation>({SM_GUILD_DONATION});
  table.Add<Request_Guild_Member_Attendance>({CM_GUILD_MEMBER_ATTENDANCE});
  table.Add<Receive_Guild_Member_Attendance>({SM_GUILD_MEMBER_ATTENDANCE});
  table.Add<Request_Guild_Attendance_Info>({CM_GUILD_ATTENDANCE_INFO});
  table.Add<Receive_Guild_Attendance_Info>({SM_GUILD_ATTENDANCE_INFO});
}
