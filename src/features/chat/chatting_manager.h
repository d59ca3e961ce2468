#pragma once
#include <cstddef>
#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/ordered_map.h"
#include "engine/scene/component.h"
#include "features/chat/prohibited_words_filter.h"
#include "player/social/chat_records.h"

template <class T>
class Kind;
struct ChatReceivePacket;
struct Receive_ChatBlockUserInfo;

// Chat lines, the newest first.
struct ChatHistory {
  std::deque<SharedChatMessage> lines;
  int changes = 0; // each change of the lines changes this number
};

// All chat lines: those that wait to be shown, and those of each tab and conversation. Also has the list of
// blocked players. Windows read the lines here and don't store them.
class ChattingManager : public Component {
 public:
  static inline Ref<ChattingManager> instance;

  static void Describe(Kind<ChattingManager>&) {}
  void OnCreate() override;
  void OnStart() override; // starts to handle the chat server's messages

  // Reads how many lines each tab stores, and shows the chat's warning.
  void InitChattingManager();
  void PrecautionNotice();
  // Deletes all lines, partners and other data of the account that was signed in.
  void Forget();

  // Adds a line to those that wait to be shown. Ignores lines of players who are blocked.
  void RegisterQueueChatMessage(SharedChatMessage line);
  // Moves the older half of the waiting lines to their tabs and conversations. Returns false if no line was
  // waiting.
  bool UpdateQueueChatMessage();
  // Returns the lines for the speech bubbles above the speakers' heads, and removes them from the queue.
  std::deque<SharedChatMessage> TakeBubbles() { return std::exchange(bubbleMessageQueue, {}); }

  // The lines of a tab, the newest first. `GetMaxCountChattingMessage` returns how many lines a tab can have.
  std::size_t GetMaxCountChattingMessage(e_chatting_type tab) const;
  std::vector<SharedChatMessage> GetLastMessage(e_chatting_type tab, std::size_t count) const;
  const ChatHistory& HistoryOf(e_chatting_type tab) const;
  // Deletes the lines of a tab. CHATTING_ALL stands for the whole chat, but not for whispers.
  void ClearList(e_chatting_type tab);

  // Call this when the player has a new name, or the chat would show his old lines as those of somebody else.
  void FollowOwnName(const std::string& former, const std::string& now);

  // Whisper partners, sorted by their first whisper. Index 0 is the newest partner.
  void SetWhisperId_number(ChatUserInfoData partner);
  const ChatUserInfoData* GetWhisperId_number(std::size_t index) const; // null if there is none
  std::size_t GetCountWhisperId_number() const { return listWhisperList.size(); }
  const ChatHistory& ConversationWith(const std::string& nickname) const;

  // Players whom this player has blocked, as the server stores them.
  void InitBlackList(const Receive_ChatBlockUserInfo& list);
  void SetBlackList(const std::string& nickname, std::int32_t heroClass);
  void RemoveBlackList(const std::string& nickname) { blackList.erase(nickname); }
  bool CheckBlackList(const std::string& nickname) const { return blackList.contains(nickname); }
  ChatBlockUserData GetBlackListData(std::size_t index) const;
  std::size_t GetBlackListCount() const { return blackList.size(); }

  // Convert a kind of lines into the server's number, and back.
  static std::uint8_t GetChatTabType_Server(e_chatting_type tab);
  static e_chatting_type GetServerChatTabType_Client(std::uint8_t kind);

  // Checks of what players type (chat_input.cpp).
  void RegistProhibitedWords();
  std::string ApplyProhibitedWords(std::string_view text) const {
    return chatProhibitedWordsFilter.Filter(text);
  }
  bool CheckProhibitedWords(std::string_view text) const { return chatProhibitedWordsFilter.CheckWord(text); }
  static bool CheckPossibleMessage(std::string_view text); // returns false if it is only white space
  static std::string RemoveLastSpaceBar(std::string_view text); // nothing calls this
  // Find five digits in a row, which may be a phone number, or replace them with stars. Nothing calls these.
  static bool CheckConsecutiveDigitsLength(std::string_view text);
  static std::string FilterConsecutiveDigits(std::string_view text);

  // Handles a message of the chat server (chat_messages.cpp).
  void PacketProcess(const std::shared_ptr<ChatReceivePacket>& packet);

 private:
  void AddChattingMessageList(const SharedChatMessage& line);
  void RegisterTypeMessage(e_chatting_type tab, const SharedChatMessage& line);
  void SetWhisper(const SharedChatMessage& line);
  void Insert(ChatHistory& history, const SharedChatMessage& line, std::size_t limit);

  std::deque<SharedChatMessage> chattingMessageQueue;
  std::deque<SharedChatMessage> bubbleMessageQueue;
  std::map<e_chatting_type, ChatHistory> messagesByType;
  std::map<e_chatting_type, std::size_t> maximaByType;
  OrderedMap<std::string, ChatHistory> whisperMessages; // the oldest conversation first
  std::vector<ChatUserInfoData> listWhisperList;
  OrderedMap<std::string, std::int32_t> blackList; // hero classes by nickname
  ProhibitedWordsFilter chatProhibitedWordsFilter;
  int changes = 0;
};
