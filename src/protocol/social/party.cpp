/*
 * Binds the party packets to their protocol ids. Many of these messages exist twice, with a LOBBY
 * id and a FIELD id, and one Add call then lists both so that the same packet type serves either
 * place. Messages whose ids have neither prefix are listed once.
 */
#include "protocol/social/party.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddPartyMessages(MessageTable& table) {
  // Each inner pair joins a request id with the answer id of the same place. Mixing them, such as
  // a LOBBY request with a FIELD answer, would tie the request to the wrong answer.
  table.Add<Request_Party_Match, Receive_PartyInfo>({{LOBBY_CM_REQUEST_PARTY_MATCH, LOBBY_SM_PARTYINFO},
                                                     {FIELD_CM_REQUEST_PARTY_MATCH, FIELD_SM_PARTYINFO}});
  // Creating a party has a FIELD id only and is added without an answer type, whereas matching is
  // paired with Receive_PartyInfo.
  table.Add<Request_Party_Create>({FIELD_CM_PARTY_CREATE});
  table.Add<Request_Party_Halt>({LOBBY_CM_PARTY_HALT, FIELD_CM_PARTY_HALT});
  table.Add<Receive_Party_MemberEnter>({LOBBY_SM_PARTYMEMBERENTER, FIELD_SM_PARTYMEMBERENTER});
  table.Add<Receive_PartyMemberInfo>({SM_PARTY_MEMBERINFO});
  // Leaving is the exception to the shared types: the request type is the same, but lobby and
  // field have separate answer types, so it takes two Add calls with one id pair each.
  table.Add<Request_Party_Leave, Receive_Party_Leave_Lobby>({{LOBBY_CM_PARTY_LEAVE, LOBBY_SM_PARTY_LEAVE}});
  table.Add<Request_Party_Leave, Receive_Party_Leave_Field>({{FIELD_CM_PARTY_LEAVE, FIELD_SM_PARTY_LEAVE}});
  table.Add<Request_Party_Deport>({LOBBY_CM_PARTY_DEPORT, FIELD_CM_PARTY_DEPORT});
  table.Add<Request_Party_Delegate, Receive_Party_Delegate>(
      {{FIELD_CM_PARTY_DELEGATE, FIELD_SM_PARTY_DELEGATE},
       {LOBBY_CM_PARTY_DELEGATE, LOBBY_SM_PARTY_DELEGATE}});
  table.Add<Request_Party_Invite_InServer, Receive_Party_Invite_InServer>(
      {{FIELD_CM_PARTY_INVITE_INSERVER, FIELD_SM_PARTY_INVITE_INSERVER},
       {LOBBY_CM_PARTY_INVITE_INSERVER, LOBBY_SM_PARTY_INVITE_INSERVER}});
  table.Add<Request_Party_InviteReply_InServer, Receive_Party_InviteReply_InServer>(
      {{FIELD_CM_PARTY_INVITEREPLY_INSERVER, FIELD_SM_PARTY_INVITEREPLY_INSERVER},
       {LOBBY_CM_PARTY_INVITEREPLY_INSERVER, LOBBY_SM_PARTY_INVITEREPLY_INSERVER}});
  table.Add<Request_Party_Invite_OutServer, Receive_Party_Invite_OutServer>(
      {{FIELD_CM_PARTY_INVITE_OUTSERVER, FIELD_SM_PARTY_INVITE_OUTSERVER},
       {LOBBY_CM_PARTY_INVITE_OUTSERVER, LOBBY_SM_PARTY_INVITE_OUTSERVER}});
  table.Add<Request_Party_InviteReply_OutServer, Receive_Party_InviteReply_OutServer>(
      {{FIELD_CM_PARTY_INVITEREPLY_OUTSERVER, FIELD_SM_PARTY_INVITEREPLY_OUTSERVER},
       {LOBBY_CM_PARTY_INVITEREPLY_OUTSERVER, LOBBY_SM_PARTY_INVITEREPLY_OUTSERVER}});
  table.Add<Receive_Party_Member_CheckIN>({LOBBY_SM_PARTY_MEMBER_CHECKIN, FIELD_SM_PARTY_MEMBER_CHECKIN});
  table.Add<Receive_Party_Member_CheckOUT>({LOBBY_SM_PARTY_MEMBER_CHECKOUT, FIELD_SM_PARTY_MEMBER_CHECKOUT});
  table.Add<Receive_Party_Member_HP_Changed>({SM_PARTY_MEMBER_HP_CHANGED});
  table.Add<Request_Party_Call, Receive_PartyCalled>({{CM_PARTY_HELP, SM_PARTY_HELP}});
  // The only party message registered with Costs. It has no answer type here.
  table.Add<Request_Party_Moveto_Member>({FIELD_CM_PARTY_MOVETO_MEMBER, LOBBY_CM_PARTY_MOVETO_MEMBER}, Costs);
  table.Add<Receive_Party_IndunInfo>({FIELD_SM_PARTY_INDUNINFO});
  table.Add<Request_Party_Board_List, Receive_Party_Board_List>({{CM_PARTY_BOARD_LIST, SM_PARTY_BOARD_LIST}});
  table.Add<Request_Party_Board_Insert, Receive_Party_Board_Insert>(
      {{CM_PARTY_BOARD_INSERT, SM_PARTY_BOARD_INSERT}});
  table.Add<Request_Party_Board_Delete, Receive_Party_Board_Delete>(
      {{CM_PARTY_BOARD_DELETE, SM_PARTY_BOARD_DELETE}});
  table.Add<Request_Party_Board_Subscribe, Receive_Party_Board_Subscribe>(
      {{CM_PARTY_BOARD_SUBSCRIBE, SM_PARTY_BOARD_SUBSCRIBE}});
}
