/*
 * Holds the chat in memory and sorts it into tabs and conversations. A new line enters through
 * `RegisterQueueChatMessage`, which drops blocked speakers and fills one queue for the windows and
 * another for speech bubbles. `UpdateQueueChatMessage` later moves waiting lines into the
 * histories, which share the same line objects instead of copying them. `InitChattingManager` has
 * to run before that, because a tab without a limit stores nothing.
 */
#include "features/chat/chatting_manager.h"

#include "core/events/notices.h"
#include "features/chat/system_notice.h"
#include "features/chat/ui_chatting.h"
#include "player/account/user_info.h"
#include "player/changes.h"
#include "protocol/social/chat.h"
#include "tables/local_text.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"

COMPONENT(ChattingManager);

using enum e_chatting_type;

namespace {

constexpr std::size_t mostPartners = 30;

// Decides whether a line gets a speech bubble. Guild history is recognised by its message type and
// not by its kind, so the default branch has to check that too.
bool IsSaidAloud(const ChatMessage& line) {
  switch (line.m_chat_type) {
    case CHATTING_SYSTEM:
    case CHATTING_BLACK_LIST:
    case CHATTING_SYSTEM_GUILD:
    case CHATTING_SYSTEM_CONNECT:
    case CHATTING_GLOBAL_COMMON:
      return false;
    default:
      return line.m_system_msg_type != e_chat_systemMsg_type::CHAT_SYSTEM_MSG_GUILD_HISTORY;
  }
}

ChatUserInfoData SpeakerOf(const ChatMessage& line) {
  return {.user_nick = line.m_user_nick,
          .character_type = line.m_character_type,
          .isGuild_member = line.m_isGuild,
          .grade_in_guild = line.m_grade_in_guild,
          .guild_mark = line.m_guild_mark,
          .guild_name = line.m_guildName};
}

} // namespace

void ChattingManager::OnCreate() {
  instance = *this;
  OnChange(*this, Change::NewItem, WarnOfFullBag);
}

void ChattingManager::InitChattingManager() {
  maximaByType.clear();
  // The table has the limit of a tab in the row after the tab's own, which has its hint.
  for (std::int32_t tab = 0; TableManager::instance && tab <= 7; ++tab) {
    // Tab 0 reads row 1 and tab 7 reads row 8. A limit of 0 or less becomes 1, while a tab without
    // a row gets no entry and stores nothing.
    if (const auto* row = TableManager::instance->tableDataChat.GetData(tab + 1))
      maximaByType[e_chatting_type{tab}] = static_cast<std::size_t>(std::max(row->text_limit, 1));
  }
  // Must come after the loop, which reads the limit of the common tab. If that tab had no row,
  // both get 0 here and store nothing.
  maximaByType[CHATTING_GLOBAL_COMMON] = maximaByType[CHATTING_COMMON];
  PrecautionNotice();
}

void ChattingManager::PrecautionNotice() {
  ShowSystemNoticeInChatWindow(Text("IDS_Chatting_Warnning"));
}

// Keeps the limits, which belong to the table and not to the account. `changes` runs on as well,
// so a history built for the next account doesn't repeat a number given before.
void ChattingManager::Forget() {
  chattingMessageQueue.clear();
  bubbleMessageQueue.clear();
  messagesByType.clear();
  whisperMessages.clear();
  listWhisperList.clear();
  blackList.clear();
}

void ChattingManager::RegisterQueueChatMessage(SharedChatMessage line) {
  // Lines without a speaker pass this check, because `SetBlackList` doesn't store an empty name.
  if (!line || CheckBlackList(line->m_user_nick)) return;
  // Has to come before the move below, which leaves `line` empty.
  if (IsSaidAloud(*line)) bubbleMessageQueue.push_back(line);
  chattingMessageQueue.push_back(std::move(line));
}

bool ChattingManager::UpdateQueueChatMessage() {
  // Rounds up, so that a single waiting line is moved too. Five lines take three calls, which move
  // 3, 1 and 1. The number is fixed before the loop because the queue shrinks inside it.
  const std::size_t half = (chattingMessageQueue.size() + 1) / 2;
  for (std::size_t i = 0; i < half; ++i) {
    AddChattingMessageList(chattingMessageQueue.front());
    chattingMessageQueue.pop_front();
  }
  return half > 0;
}

// Global lines stay in their own tab. Any other line goes to CHATTING_ALL and then to the places
// for its kind: a notice that a guild member has connected ends up in the all, guild and system
// tabs.
void ChattingManager::AddChattingMessageList(const SharedChatMessage& line) {
  if (line->m_chat_type == CHATTING_GLOBAL_COMMON) return RegisterTypeMessage(CHATTING_GLOBAL_COMMON, line);
  RegisterTypeMessage(CHATTING_ALL, line);
  switch (line->m_chat_type) {
    case CHATTING_WHISPER:
      return SetWhisper(line);
    case CHATTING_SYSTEM_CONNECT:
      if (line->m_system_msg_type == e_chat_systemMsg_type::CHAT_SYSTEM_MSG_CONNECT_GUILD_MEMBER)
        RegisterTypeMessage(CHATTING_GUILD, line);
      return RegisterTypeMessage(CHATTING_SYSTEM, line);
    case CHATTING_SYSTEM_GUILD:
      RegisterTypeMessage(CHATTING_GUILD, line);
      return RegisterTypeMessage(CHATTING_SYSTEM, line);
    // The line is already in this tab through the call above; storing it again would show it
    // twice.
    case CHATTING_ALL:
      return;
    default:
      return RegisterTypeMessage(line->m_chat_type, line);
  }
}

void ChattingManager::RegisterTypeMessage(e_chatting_type tab, const SharedChatMessage& line) {
  Insert(messagesByType[tab], line, GetMaxCountChattingMessage(tab));
}

// Puts the newest line in front and drops the last one if the history is full: with a limit of 3,
// adding d to c, b, a leaves d, c, b. All histories draw their numbers from one counter, so a
// reader can tell two filled histories apart by the number alone.
void ChattingManager::Insert(ChatHistory& history, const SharedChatMessage& line, std::size_t limit) {
  if (limit == 0) return;
  if (history.lines.size() >= limit) history.lines.pop_back();
  history.lines.push_front(line);
  history.changes = ++changes;
}

// Stores a sent or received whisper in the conversation with the partner. If there are too many
// conversations, a new partner replaces the oldest one.
void ChattingManager::SetWhisper(const SharedChatMessage& line) {
  const bool isMine = UI_Chatting::IsMe(line->m_user_nick);
  const std::string& partner = isMine ? line->m_whisper_targetId : line->m_user_nick;
  if (!isMine) SetWhisperId_number(SpeakerOf(*line));
  // Only a new partner can push out a conversation. The one that began first goes, even if it was
  // used a moment ago.
  if (!whisperMessages.contains(partner) && whisperMessages.size() >= mostPartners)
    whisperMessages.erase(whisperMessages.begin());
  Insert(whisperMessages[partner], line, GetMaxCountChattingMessage(CHATTING_WHISPER));
}

std::size_t ChattingManager::GetMaxCountChattingMessage(e_chatting_type tab) const {
  const auto found = maximaByType.find(tab);
  return found == maximaByType.end() ? 0 : found->second;
}

std::vector<SharedChatMessage> ChattingManager::GetLastMessage(e_chatting_type tab, std::size_t count) const {
  const auto& lines = HistoryOf(tab).lines;
  return {lines.begin(), lines.begin() + static_cast<std::ptrdiff_t>(std::min(count, lines.size()))};
}

// The shared empty history lets this return a reference for a tab without lines, and no entry is
// added to the map.
const ChatHistory& ChattingManager::HistoryOf(e_chatting_type tab) const {
  static const ChatHistory none;
  const auto found = messagesByType.find(tab);
  return found == messagesByType.end() ? none : found->second;
}

// Lines that still wait in the queue aren't touched, so they appear with the next update.
void ChattingManager::ClearList(e_chatting_type tab) {
  if (tab == CHATTING_ALL) return messagesByType.clear();
  messagesByType.erase(tab);
}

// A line can be in several histories at once. That does no harm, because a second visit finds the
// new name and changes nothing.
void ChattingManager::FollowOwnName(const std::string& former, const std::string& now) {
  const auto follow = [&](const auto& lines) {
    for (const SharedChatMessage& line : lines) {
      if (line->m_user_nick == former) line->m_user_nick = now;
    }
  };
  follow(chattingMessageQueue);
  for (const auto& [tab, history] : messagesByType) follow(history.lines);
  for (const auto& [partner, history] : whisperMessages) follow(history.lines);
}

// Skips empty names, the player himself and known partners, so writing again doesn't move anybody
// to the front. When the list is full, the partner at its end makes room.
void ChattingManager::SetWhisperId_number(ChatUserInfoData partner) {
  if (partner.user_nick.empty() || UI_Chatting::IsMe(partner.user_nick) ||
      std::ranges::count(listWhisperList, partner.user_nick, &ChatUserInfoData::user_nick) > 0)
    return;
  if (listWhisperList.size() >= mostPartners) listWhisperList.pop_back();
  listWhisperList.insert(listWhisperList.begin(), std::move(partner));
}

// The pointer leads into the vector, so it is valid only until the list changes.
const ChatUserInfoData* ChattingManager::GetWhisperId_number(std::size_t index) const {
  return index < listWhisperList.size() ? &listWhisperList[index] : nullptr;
}

const ChatHistory& ChattingManager::ConversationWith(const std::string& nickname) const {
  static const ChatHistory none;
  const auto found = whisperMessages.find(nickname);
  return found == whisperMessages.end() ? none : found->second;
}

// Replaces the former list instead of adding to it, so players who are missing from the new one
// are no longer blocked.
void ChattingManager::InitBlackList(const Receive_ChatBlockUserInfo& list) {
  blackList.clear();
  for (const CSPACKET_CHAT_BLOCK_USER& user : list.listInfo)
    SetBlackList(user.block_nick, static_cast<std::int32_t>(user.char_type));
}

void ChattingManager::SetBlackList(const std::string& nickname, std::int32_t heroClass) {
  if (!nickname.empty()) blackList[nickname] = heroClass;
}

ChatBlockUserData ChattingManager::GetBlackListData(std::size_t index) const {
  if (index >= blackList.size()) return {};
  const auto& [nickname, heroClass] = blackList.begin()[static_cast<std::ptrdiff_t>(index)];
  return {nickname, heroClass};
}

std::uint8_t ChattingManager::GetChatTabType_Server(e_chatting_type tab) {
  return tab == CHATTING_PARTY ? 1 : 0;
}

// 1 is the party and 2 the guild; every other number, including 0, counts as the common channel.
e_chatting_type ChattingManager::GetServerChatTabType_Client(std::uint8_t kind) {
  return kind == 1 ? CHATTING_PARTY : kind == 2 ? CHATTING_GUILD : CHATTING_COMMON;
}
