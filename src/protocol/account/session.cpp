/*
 * Registers the messages that open, keep and end a session. Town and field servers have separate
 * ids for the same messages, so one type can stand under several ids.
 */
#include "protocol/account/session.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddSessionMessages(MessageTable& table) {
  // Two pairs share these types. A reply is tied to the request of its own server, lobby to lobby
  // and field to field.
  table.Add<Request_AccountCheckIn, Receive_AccountCheckIn>(
      {{LOBBY_CM_ACCOUNT_CHECKIN, LOBBY_SM_ACCOUNT_CHECKIN},
       {FIELD_CM_ACCOUNT_CHECKIN, FIELD_SM_ACCOUNT_CHECKIN}});
  table.Add<Receive_AccountEnterRoom>({FIELD_SM_ACCOUNT_ENTER_ROOM});
  table.Add<Receive_Account_Reconnect>({LOBBY_SM_ACCOUNT_RECONNECT, FIELD_SM_ACCOUNT_RECONNECT});
  // Has its own request type because this check-in also carries a dungeonType.
  table.Add<Request_WEBLobby_CheckIn, Receive_WEBLobby_CheckIn>(
      {{CM_ACCOUNT_CHECKIN_WEBLOBBY, SM_ACCOUNT_CHECKIN_WEBLOBBY}});
  table.Add<Request_AccountCheckOut>({LOBBY_CM_ACCOUNT_CHECKOUT, FIELD_CM_ACCOUNT_CHECKOUT});
  table.Add<Receive_Map_Web_Enter>({SM_MAP_WEB_ENTER});
  table.Add<Receive_Map_Dungeon_Enter>({SM_MAP_DUNGEON_ENTER});
  table.Add<Request_KeepAlive, Receive_KEEPALIVE>({{CM_SYS_KEEPALIVE, SM_SYS_KEEPALIVE}});
  table.Add<RequestServerGmtOffset, ReceiveServerGmtOffset>({{CM_SERVER_GMTOFF, SM_SERVER_GMTOFF}});
  // The three error messages differ in their fields, so each needs its own type.
  table.Add<Receive_Error>({SM_ERROR});
  table.Add<Receive_Error2>({SM_ERROR2});
  table.Add<Receive_Error3>({SM_ERROR3});
  table.Add<Receive_SystemMsg>({SM_SYSTEM_MSG});
  table.Add<Receive_Disconnect_info>({SM_DISCONNECT_INFO});
}
