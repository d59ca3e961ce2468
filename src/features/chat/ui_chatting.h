#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/date.h"
#include "engine/scene/object.h"
#include "features/chat/other_player.h"
#include "player/social/chat_records.h"
#include "ui/hub/back_entry.h"

template <class T>
class Kind;
class UI_ChatUserMenu;
class UI_Chatting_Detail;
class UI_Chatting_Global;
class UI_Chatting_Simple;
class UI_Chatting_UserInfo;
struct Receive_ChatCharacterInfo;

// How much of the chat is open: the window, the strip alone, or the page of all servers.
NAMED_ENUM(e_Chat_Size, std::int32_t, DETAIL, SIMPLE, DETAIL_GLOBAL)

// The chat on the screen: a strip in every town and field, and the window that opens above it. It moves new
// lines to where they are read, and sends what the player types. Windows that fill the screen hide it with
// `HideChat`.
class UI_Chatting : public Component {
 public:
  NAMED_MEMBER_ENUM(MEGAPHONEMODE, std::int32_t, SPECIAL_MEGAPHONE, NORMAL_MEGAPHONE, NONE)

  static inline Ref<UI_Chatting> instance;

  static void Describe(Kind<UI_Chatting>& kind);
  void OnCreate() override;
  void OnFrame() override;

  static void StartConnect();
  void ClearList(); // call this after a reconnect
  void Forget(); // call this when the account changes

  void StartChat_UI(std::string_view scene);
  void StopChat_UI();
  void SetChattingState(std::string_view scene);
  void ShowChat(std::string_view nextScene); // shows the chat once that scene has started
  void SetChatState(e_Chat_Size size);
  bool IsOpenDetailChatting() const { return curChatSizeType != e_Chat_Size::SIMPLE; }
  void OnClick_ShowChat_Big();
  void OnClick_ShowChat_Small() { backEntry.Close(); }
  void OnClick_ChangeGlobalChat() { SetChatState(e_Chat_Size::DETAIL_GLOBAL); }
  void OnClick_ChangeDetailChat() { SetChatState(e_Chat_Size::DETAIL); }
  void UpdateChatting();

  void SetChannel(int channel); // from 0
  void UpdateBlockList();
  void OpenMenu(const OtherPlayer& player);
  void OpenUserInfo(const ChatUserInfoData& partner);
  void CompleteWhisperInfo(const ChatUserInfoData& partner);
  void CompleteCharacterInfo(const Receive_ChatCharacterInfo& character);

  // Sending (chat_speech.cpp). Sends a line to the readers of the open tab. Returns false if the line wasn't
  // sent.
  bool SetMyChat(std::string_view typed);
  // Checks what the player has typed, replaces prohibited words, and calls `say` with the result. Returns
  // false if he can try again.
  bool SayTyped(std::string& text, const std::function<bool(const std::string&)>& say);
  static bool IsMe(std::string_view nickname);
  static bool IsInParty();
  void StartPunishment(int seconds);
  bool RefusedByPunishment() const; // also shows the player a message
  std::string WhisperRefusal() const; // empty unless the open tab is for whispers and the level is too low
  bool RefusedByWhisperLevel() const; // also shows the player a message
  static bool IsLevelTooLow();
  static void ShowRequiredLevel();
  // Returns true if a developer has typed a command of the client. Commands for the server begin with "@".
  static inline std::function<bool(std::string_view line)> askedFirst;
  Routine SendCheatMessage_Quest(std::string command);
  void SendCommand(const std::string& command);

  e_chatting_type curTab = e_chatting_type::CHATTING_ALL; // tab that the player reads, and to which he writes
  std::optional<ChatUserInfoData> selectUserData; // the partner whom the window whispers with
  MEGAPHONEMODE megaPhoneMode = MEGAPHONEMODE::NONE; // megaphone for the next line
  bool isPress = false; // the player holds a line, so the lists don't move

 private:
  void CloseEvent() { SetChatState(e_Chat_Size::SIMPLE); }
  void HidePanels();
  Routine FollowScene(std::string name);
  int RemainPunishment() const;
  std::string PunishmentText() const;
  Routine CountPunishment();
  bool RefusedByDelay() const;
  bool IsCommand(const std::string& typed);
  void AddMessage(ChatMessage line);
  bool Shout(ChatMessage line);

  Ref<UI_Chatting_Detail> chatDetail;
  Ref<UI_Chatting_Simple> chatSimple;
  Ref<UI_Chatting_Global> chatGlobal;
  Ref<UI_ChatUserMenu> userMenu;
  Ref<UI_Chatting_UserInfo> userInfo;
  Ref<SceneObject> closeAreaObject;
  BackEntry backEntry;
  e_Chat_Size curChatSizeType = e_Chat_Size::SIMPLE;
  bool isActivate = false; // the strip is shown, and new lines are added
  bool isCovered = false; // the picture that covers a new scene is shown
  RoutineHandle following, punishment;
  DateTime punishmentEnd{};
  double nextMessageTime = 0;
};
