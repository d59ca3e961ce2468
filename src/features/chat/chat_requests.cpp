/*
 * Builds a request for each thing a player does in the chat, fills in its fields and moves it into
 * `SendToChat`. Lines for the common, party and guild channels share one template, and both
 * questions about a hero share one function, so only the request type or the protocol id differs
 * between them. The account check-in takes its own path through the packet manager. None of these
 * functions waits for an answer.
 */
#include "features/chat/chat_requests.h"

#include "core/helpers/log_mgr.h"
#include "features/chat/ui_chatting.h"
#include "net/chat_packet_manager.h"
#include "net/client_network.h"
#include "protocol/social/chat.h"

using enum Chat_CM_Protocol;

namespace {

// `Request` must be constructible from the protocol id and have a `chat_message` field. The
// arguments don't reveal the type, so each caller has to name it.
template <class Request>
void Say(Chat_CM_Protocol channel, const std::string& text) {
  Request request(channel);
  request.chat_message = text;
  SendToChat(std::move(request));
}

void AskForHero(Chat_CM_Protocol id, const std::string& nickname) {
  Request_ChatCharacterInfo request(id);
  request.user_nickname = nickname;
  SendToChat(std::move(request));
}

} // namespace

void SendChatRequestAccount() {
  LogMgr::Log(LogEnum::Default, "ChattingManager : SendChatRequestAccount() -> SEND");
  // Clear the lines after a reconnect, because the server sends them again.
  if (ClientNetwork::Instance().chat.isReconnect && UI_Chatting::instance) UI_Chatting::instance->ClearList();
  // Without a packet manager nothing is sent, though the log entry above has been written by then.
  if (Chat_PacketManager::instance)
    Chat_PacketManager::instance->SendAccountCheckinRequest(REQUEST_ACCOUNT_CHECKIN);
}

void SendChatChannelEnter() {
  SendToChat(Request_ChatChannelEnter(CM_CHAT_CHANNEL_ENTER));
}

void SendChangeChatChannel(std::uint32_t channel) {
  Request_ChatChannelChange request(CM_CHAT_CHANNEL_CHANGE);
  request.channelID = channel;
  SendToChat(std::move(request));
}

void SendChatMessage_Common(const std::string& text) {
  Say<Request_ChatChannel>(CM_CHAT_CHANNEL, text);
}

void SendChatMessage_Party(const std::string& text) {
  Say<Request_ChatParty>(CM_CHAT_PARTY, text);
}

void SendChatMessage_Guild(const std::string& text) {
  Say<Request_ChatGuild>(CM_CHAT_GUILD, text);
}

void SendChatMessage_Whisper(const std::string& receiver, const std::string& text) {
  Request_ChatWhisper request(CM_CHAT_WHISPER);
  request.receiver_user_nickname = receiver;
  request.chat_message = text;
  SendToChat(std::move(request));
}

void SendChatMessage_CharacterInfo(const std::string& nickname) {
  AskForHero(CM_CHAT_CHARACTER_INFO, nickname);
}

void SendChatMessage_GuildMemberCharacterInfo(const std::string& nickname) {
  AskForHero(CM_CHAT_GUILD_MEMBER_CHARACTER_INFO, nickname);
}

void SendChatBlockUserDelete(const std::string& nickname) {
  Request_ChatBlockUserDelete request(CM_CHAT_BLOCK_USER_DELETE);
  request.user_nickname = nickname;
  SendToChat(std::move(request));
}
