/*
 * Enters the chat server's messages in a table of their own, separate from the one for the game's
 * messages. Each entry gives one type and the ids it serves; requests and replies are entered
 * singly and not as pairs, so the table does not say which reply belongs to which request.
 */
#include "protocol/social/chat.h"

void AddChatMessages(ChatMessageTable& table) {
  using enum Chat_CM_Protocol;
  using enum Chat_SM_Protocol;
  table.Add<CHAT::Request_AccountCheckIn>({REQUEST_ACCOUNT_CHECKIN});
  table.Add<CHAT::Receive_AccountCheckIn>({RESPONSE_ACCOUNT_CHECKIN});
  table.Add<CHAT::Request_KeepAlive>({CM_SYS_KEEPALIVE});
  table.Add<CHAT::Receive_KEEPALIVE>({SM_SYS_KEEPALIVE});
  table.Add<CHAT::Receive_Error>({SM_ERROR});
  table.Add<CHAT::Receive_SystemMsg>({SM_SYSTEM_MSG});
  table.Add<Request_ChatChannelEnter>({CM_CHAT_CHANNEL_ENTER});
  table.Add<Receive_ChatChannelEnter>({SM_CHAT_CHANNEL_ENTER});
  table.Add<Request_ChatChannelChange>({CM_CHAT_CHANNEL_CHANGE});
  table.Add<Receive_ChatChannelChange>({SM_CHAT_CHANNEL_CHANGE});
  table.Add<Request_ChatChannel>({CM_CHAT_CHANNEL});
  table.Add<Receive_ChatChannel>({SM_CHAT_CHANNEL});
  table.Add<Request_ChatParty>({CM_CHAT_PARTY});
  table.Add<Receive_ChatParty>({SM_CHAT_PARTY});
  table.Add<Request_ChatGuild>({CM_CHAT_GUILD});
  table.Add<Receive_ChatGuild>({SM_CHAT_GUILD});
  table.Add<Receive_ChatGuildHistory>({SM_CHAT_GUILD_HISTORY});
  table.Add<Request_ChatWhisper>({CM_CHAT_WHISPER});
  table.Add<Receive_ChatWhisper>({SM_CHAT_WHISPER});
  table.Add<Request_ChatWhisperInfo>({CM_CHAT_WHISPER_INFO});
  table.Add<Receive_ChatWhisperInfo>({SM_CHAT_WHISPER_INFO});
  // Two requests with the same single field share this type. The sender must choose the id, since
  // the type fits both.
  table.Add<Request_ChatCharacterInfo>({CM_CHAT_CHARACTER_INFO, CM_CHAT_GUILD_MEMBER_CHARACTER_INFO});
  table.Add<Receive_ChatCharacterInfo>({SM_CHAT_CHARACTER_INFO});
  table.Add<Receive_ChatBlockUserInfo>({SM_CHAT_BLOCK_USER_INFO});
  table.Add<Request_ChatBlockUserRegist>({CM_CHAT_BLOCK_USER_REGIST});
  table.Add<Receive_ChatBlockUserRegist>({SM_CHAT_BLOCK_USER_REGIST});
  table.Add<Request_ChatBlockUserDelete>({CM_CHAT_BLOCK_USER_DELETE});
  table.Add<Receive_ChatBlockUserDelete>({SM_CHAT_BLOCK_USER_DELETE});
  table.Add<ChatRequestPacket>({CM_ACCOUNT_CHECKOUT});
  // The base types themselves serve for messages without fields. If one of these ids gains a
  // field, it needs a type of its own and must leave this list.
  table.Add<ChatReceivePacket>(
      {SM_ACCOUNT_READY_TO_CHECK_IN, SM_ACCOUNT_CHECKOUT, SM_CHAT_READY_TO_CHANNEL_ENTER, SM_CHAT_RESULT});
}
