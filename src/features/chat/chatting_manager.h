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

// Lines, the newest first.
struct ChatHistory {
  std::deque<SharedChatMessage> lines;
  int changes = 0; // another number: other lines
};

// All that is said: what has still to be shown, what was said in each tab and with whom, and who is blocked.
// Windows read it and keep nothing.
class ChattingManager : public Component {
 public:
  static inline Ref<ChattingManager> instance;

  static void Describe(Kind<ChattingManager>&) {}
  void OnCreate() override;
  void OnStart() override; // listens to the chat server

  // Reads what the tabs keep, and warns the player.
  void InitChattingManager();
  void PrecautionNotice();
  // Forgets all that belongs to the account.
  void Forget();

  // Takes a line from anybody; none from players who are blocked.
  void RegisterQueueChatMessage(SharedChatMessage line);
  // Moves the older half of what waits to where it is read. False when nothing has waited.
  bool UpdateQueueChatMessage();
  // What is to be said aloud, over the speakers' heads.
  std::deque<SharedChatMessage> TakeBubbles() { return std::exchange(que_bubble_message, {}); }

  // The newest line comes first.
  std::size_t GetMaxCountChattingMessage(e_chatting_type tab) const;
  std::vector<SharedChatMessage> GetLastMessage(e_chatting_type tab, std::size_t count) const;
  const ChatHistory& HistoryOf(e_chatting_type tab) const;
  // The whole chat for CHATTING_ALL, but for whispers.
  void ClearList(e_chatting_type tab);

  // Partners, by the time of their first whisper; index 0 is the last one.
  void SetWhisperId_number(ChatUserInfoData partner);
  const ChatUserInfoData* GetWhisperId_number(std::size_t index) const; // null for none
  std::size_t GetCountWhisperId_number() const { return listWhisperList.size(); }
  const ChatHistory& ConversationWith(const std::string& nickname) const;

  // Those whom the player doesn't want to hear, as the server keeps them.
  void InitBlackList(const Receive_ChatBlockUserInfo& list);
  void SetBlackList(const std::string& nickname, std::int32_t heroClass);
  void RemoveBlackList(const std::string& nickname) { dicBlackList.erase(nickname); }
  bool CheckBlackList(const std::string& nickname) const { return dicBlackList.contains(nickname); }
  ChatBlockUserData GetBlackListData(std::size_t index) const;
  std::size_t GetBlackListCount() const { return dicBlackList.size(); }

  // The kinds of lines as the server numbers them.
  static std::uint8_t GetChatTabType_Server(e_chatting_type tab);
  static e_chatting_type GetServerChatTabType_Client(std::uint8_t kind);

  // What players type (chat_input.cpp).
  void RegistProhibitedWords();
  std::string ApplyProhibitedWords(std::string_view text) const {
    return chat_prohibitedWordsFilter.Filter(text);
  }
  bool CheckProhibitedWords(std::string_view text) const {
    return chat_prohibitedWordsFilter.CheckWord(text);
  }
  static bool CheckPossibleMessage(std::string_view text); // false for blanks alone
  // Five digits in a row might be somebody's number: in lines that go to all they become stars.
  static bool CheckConsecutiveDigitsLength(std::string_view text);
  static std::string FilterConsecutiveDigits(std::string_view text);

  // What the chat server says (chat_messages.cpp).
  void PacketProcess(const std::shared_ptr<ChatReceivePacket>& packet);

 private:
  void AddChattingMessage_List(const SharedChatMessage& line);
  void RegisterTypeMessage(e_chatting_type tab, const SharedChatMessage& line);
  void SetWhisper(const SharedChatMessage& line);
  void Insert(ChatHistory& history, const SharedChatMessage& line, std::size_t limit);

  std::deque<SharedChatMessage> que_chatting_message;
  std::deque<SharedChatMessage> que_bubble_message;
  std::map<e_chatting_type, ChatHistory> dic_type_message;
  std::map<e_chatting_type, std::size_t> dic_type_max;
  OrderedMap<std::string, ChatHistory> dicWhisperMessage; // the oldest conversation first
  std::vector<ChatUserInfoData> listWhisperList;
  OrderedMap<std::string, std::int32_t> dicBlackList; // hero classes by nickname
  ProhibitedWordsFilter chat_prohibitedWordsFilter;
  int changes = 0;
};
