/*
 * Connects the player to the host's chat service and turns its messages into lines for
 * `ChattingManager`. `Initialize` registers the callbacks that choose the channel and receive
 * lines, so it belongs before `ConnectChatServer`. The answer to the connection fills `player`,
 * after which the nickname and class are brought up to date. Sending, receiving and updating all
 * do nothing while `player` is empty.
 */
#include "features/chat/game_chat_sdk.h"

#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "core/settings/game_setting.h"
#include "features/chat/chatting_manager.h"
#include "net/network_manager.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/hero_class.h"

using enum e_chat_systemMsg_type;

namespace {

constexpr std::string_view region = "sg";

ChatService& Service() {
  return *ThisHost().chat;
}

void ShowLog(std::string_view title, std::string_view text) {
  LogMgr::Log(LogEnum::GameChatSdk, "{}: {}", title, text);
}

// Sets the kind for every caller, so that all lines from here land in the global tab. Without a
// chat manager the line is dropped.
void Queue(ChatMessage line) {
  line.m_chat_type = e_chatting_type::CHATTING_GLOBAL_COMMON;
  if (ChattingManager::instance)
    ChattingManager::instance->RegisterQueueChatMessage(std::make_shared<ChatMessage>(std::move(line)));
}

void Announce(const std::string& text) {
  Queue({.m_message = text,
         .m_system_msg_type = CHAT_SYSTEM_MSG_NOTICE,
         .m_notice_alarm_type = e_chat_notice_alarm_type::NOTICE});
}

// Returns 0 if the profile names no class.
std::int32_t ClassIn(const std::string& profile) {
  std::int32_t heroClass = 0;
  return ReadNumber(profile, heroClass) ? heroClass : 0;
}

std::string MyClass() {
  return std::to_string(UserInfo::instance().Account().LeaderCharater);
}

} // namespace

void GameChatSdk::Initialize(std::function<void()> connected) {
  // Subscribes before calling `connected`, so `channelId` is already set if the page sends a line
  // from there.
  const auto enter = [this, connected = std::move(connected)](const std::string& text) {
    SubscribeChannel();
    Announce(Text("IDS_Chatting_Global_Notic"));
    Announce(Text("IDS_System_Chat_Notice_002", Text("IDS_Chat_Global")));
    connected();
    ShowLog("onSocketConnected", text);
  };
  const auto hear = [this](const ChatServiceMessage& message) {
    // `SendChatMessage` has already shown the player's own lines, so those with his id are dropped
    // here and don't appear twice.
    if (player && message.channel == channelId && message.sender.id != player->id) PrintChatMessage(message);
  };
  // The callbacks that use this object are wrapped in `WhileBound`, because the service can call
  // them after its end. The two that only write to the log need no such guard.
  Service().Initialise(
      std::string(region), GameSetting::GetInstance().gameChatProject,
      {.connected = WhileBound(enter),
       .disconnected = [](const std::string& text) { ShowLog("onSocketDisconnected", text); },
       .failed =
           [](const std::string& text, int code, const std::string& message) {
             ShowLog("onErrorReceived", fmt::format("error code : {0}, error message : {1} ,message : {2}",
                                                    code, message, text));
           },
       .received = WhileBound(hear)});
}

bool GameChatSdk::IsConnected() {
  return Service().Connected();
}

void GameChatSdk::ConnectChatServer() {
  const NetworkManager& network = NetworkManager::instance();
  if (IsConnected() || network.selectServerName.empty()) return;
  // Joins the server's name and the user id, as in "north_42". `PrintChatMessage` takes the
  // server's name from the part before the underscore, so both places must keep the same format.
  const std::string member = fmt::format("{0}_{1}", network.selectServerName, network.userId);
  const auto enter = [this](const ChatMember* known, const std::string& failure) {
    // Must run before `UpdateUserData`, which compares the account with the stored member.
    Keep(known, failure);
    UpdateUserData();
  };
  Service().Connect(member, WhileBound(enter));
}

void GameChatSdk::DisconnectChatServer() {
  Service().Disconnect();
  player.reset();
}

// Copies the member, so the pointer isn't needed after the call. After a refusal the former data
// stays, so a rejected nickname doesn't make the player count as signed out.
void GameChatSdk::Keep(const ChatMember* member, const std::string& failure) {
  if (member) player = *member;
  if (!member) ShowLog("the service has refused", failure);
}

// Sends only what differs from the service's data, so repeated calls without a change cost no
// requests.
void GameChatSdk::UpdateUserData() {
  if (!IsConnected() || !player) return;
  const std::string& nickname = UserInfo::instance().Account().NickName;
  const auto keep = [this](const ChatMember* member, const std::string& failure) { Keep(member, failure); };
  if (player->nickname != nickname) Service().SetNickname(nickname, WhileBound(keep));
  if (player->profile != MyClass()) SetProfileImage();
}

// Tells the service the hero's class. If that fails, the player appears with the default class.
void GameChatSdk::SetProfileImage() {
  const auto keep = [this](const ChatMember* member, const std::string& failure) {
    Keep(member, failure);
    // Changes only the local copy, which sets the class on the player's own lines. If his real
    // class is another one, the next `UpdateUserData` sees the difference and tries again.
    if (!member && player) player->profile = std::to_string(static_cast<int>(E_CHARACTER::LONG_SWARD));
  };
  Service().SetProfile(MyClass(), WhileBound(keep));
}

void GameChatSdk::SubscribeChannel() {
  const GameSetting& setting = GameSetting::GetInstance();
  // Without a `GameOption` object the ordinary channel is used.
  const bool isTest = GameOption::instance && GameOption::instance->savedConnectServerID ==
                                                  GameSetting::CONNECT_SERVER_ID::KESTRIX_APP_PLAYER_TEST;
  channelId = isTest ? setting.gameChatTestChannel : setting.gameChatChannel;
  Service().Subscribe(channelId);
}

bool GameChatSdk::SendChatMessage(const std::string& text) {
  if (!IsConnected() || !player) return false;
  Service().Send(channelId, text);
  // Uses the name and class stored at the service and not those of the account, so the line
  // matches what the service knows about the player.
  Queue({.m_user_nick = player->nickname,
         .m_character_type = ClassIn(player->profile),
         .m_message = text,
         .serverName = NetworkManager::instance().selectServerName});
  return true;
}

void GameChatSdk::PrintChatMessage(const ChatServiceMessage& message) const {
  // The sender "north_42" gives the server name "north". An id without an underscore is kept
  // whole, because `substr` then runs to the end.
  Queue({.m_user_nick = message.sender.nickname,
         .m_character_type = ClassIn(message.sender.profile),
         .m_message = message.text,
         .serverName = message.sender.id.substr(0, message.sender.id.find('_'))});
}
