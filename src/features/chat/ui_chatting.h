#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/date.h"
#include "engine/scene/object.h"
#include "features/party/other_player.h"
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

// How much of the chat is shown: the window, the strip alone, or the page of all servers.
NAMED_ENUM(e_Chat_Size, std::int32_t, DETAIL, SIMPLE, DETAIL_GLOBAL)

// The front of the chat: a strip in every town and field, with the window that opens above it. It moves what
// is said to where it is read, and says what the player types. Whatever fills the screen stops it meanwhile:
// see chat_display.h.
class UI_Chatting : public Component {
 public:
  NAMED_MEMBER_ENUM(MEGAPHONEMODE, std::int32_t, SPECIAL_MEGAPHONE, NORMAL_MEGAPHONE, NONE)

  static inline Ref<UI_Chatting> instance;

  static void Describe(Kind<UI_Chatting>& kind);
  void OnCreate() override;

  static void StartConnect();
  void ClearList(); // the connection has come back
  void Forget(); // the account has gone

  void StartChat_UI(std::string_view scene);
  void StopChat_UI();
  void SetChattingState(std::string_view scene);
  void ShowChat(std::string_view nextScene); // as soon as that scene plays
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

  // Speaking (chat_speech.cpp). In the tab that is open; false when the line wasn't sent.
  bool SetMyChat(std::string_view typed);
  // What was typed goes through the rules, becomes what others may read, and is said. False when it can be
  // tried again.
  bool SayTyped(std::string& text, const std::function<bool(const std::string&)>& say);
  static bool IsMe(std::string_view nickname);
  static bool IsInParty();
  void StartPunishment(int seconds);
  bool RefusedByPunishment() const; // tells the player so
  bool RefusedByWhisperLevel() const; // this too
  static bool IsLevelTooLow();
  static void ShowRequiredLevel();
  // Whether a line that a developer has typed was a command of the client's. Others begin with "@" and go to
  // the server.
  static inline std::function<bool(std::string_view line)> askedFirst;
  Routine SendCheatMessage_Quest(std::string command);
  void SendCommand(const std::string& command);

  e_chatting_type curTab = e_chatting_type::CHATTING_ALL; // that is read, and written to
  std::optional<ChatUserInfoData> selectUserData; // the partner whom the window whispers with
  MEGAPHONEMODE megaPhoneMode = MEGAPHONEMODE::NONE; // of the next line
  bool isPress = false; // a line is held: the lists stand still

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

  Ref<UI_Chatting_Detail> obj_Chat_detail;
  Ref<UI_Chatting_Simple> obj_Chat_simple;
  Ref<UI_Chatting_Global> obj_Chat_global;
  Ref<UI_ChatUserMenu> obj_Chat_charMenu;
  Ref<UI_Chatting_UserInfo> obj_Chat_userInfo;
  Ref<SceneObject> obj_closeArea;
  BackEntry backEntry;
  e_Chat_Size curChatSizeType = e_Chat_Size::SIMPLE;
  bool isActivate = false; // the strip is shown, and lines move
  RoutineHandle following, punishment;
  DateTime punishmentEnd{};
  double nextMessageTime = 0;
};
