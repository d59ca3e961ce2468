/*
 * Enters the sign-in messages in the caller's MessageTable, tying packet types to their protocol
 * ids. Where a request has a direct answer, both types go into one Add with a pair of client (CM)
 * and server (SM) ids. A message that stands alone is added with a plain list of ids.
 */
#include "protocol/account/sign_in.h"

#include "protocol/wire/protocol_ids.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

void AddSignInMessages(MessageTable& table) {
  // Two server ids share this type, so either one stands for the same message without fields.
  table.Add<Receive_ServerReady>({SM_ACCOUNT_SERVER_READY, LOBBY_SM_SERVER_READY});
  table.Add<Request_Client_Version_Check, Receive_Client_Version_Check>(
      {{CM_CLIENT_VERSION_CHECK, SM_CLIENT_VERSION_CHECK}});
  table.Add<Request_Captcha_Key, Receive_Captcha_Key>({{CM_CAPTCHA_KEY, SM_CAPTCHA_KEY}});
  table.Add<Request_Captcha_UserInput, Receive_Captcha_UserInput>(
      {{CM_CAPTCHA_USERINPUT, SM_CAPTCHA_USERINPUT}});
  table.Add<Request_Account_Login_QuickSDK>({CM_ACCOUNT_LOGIN_QUICKSDK});
  table.Add<Request_Account_login_unity, Receive_Account_login_unity>(
      {{CM_ACCOUNT_LOGIN_UNITY, SM_ACCOUNT_LOGIN_UNITY}});
  // The type names do not show it, but the answer paired with this login is the world list.
  table.Add<Request_Account_login_UserID, Receive_World_infos>({{CM_ACCOUNT_LOGIN_USERID, SM_WORLD_INFOS}});
  table.Add<Request_World_select>({CM_WORLD_SELECT});
  table.Add<Receive_Waitqueue_info>({SM_WAITQUEUE_INFO});
  table.Add<Receive_World_Connect_info>({SM_WORLD_CONNECT_INFO});
  table.Add<Receive_Account_Character_List>({SM_ACCOUNT_CHARACTER_LIST});
  table.Add<Request_CharacterList, Receive_CharacterList>({{CM_HERO_CHARACTER_LIST, SM_HERO_CHARACTER_LIST}});
  table.Add<Request_Character_create, Receive_Character_create>({{CM_CHARACTER_CREATE, SM_CHARACTER_CREATE}});
  table.Add<Request_Account_Character_Select>({CM_ACCOUNT_CHARACTER_SELECT});
  table.Add<Receive_CharacterChange>({SM_HERO_CHARACTER_CHANGE});
}
