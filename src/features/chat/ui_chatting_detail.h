#pragma once
#include "features/chat/chat_line_list.h"
#include "player/social/chat_records.h"
#include "ui/hub/back_entry.h"

class Button;
class InputField;
template <class T>
class Kind;
class Label;
class UI_InvenTap;

// Window of this server's chat: a tab for each kind of line, one for whispers, and one for blocked players.
class UI_Chatting_Detail : public Component {
 public:
  static void Describe(Kind<UI_Chatting_Detail>& kind);
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override { megaphoneEntry.Remove(); }

  void EnableRefreshScroll(); // call this when the window has been opened
  void UpdateScroll(); // call this when there are new lines
  void UpdateBlockListScroll() { blockListView.Reset(); }
  void SetChannel(int id); // from 0
  void SetHint(std::string_view text);
  void SetDefaultInputMessageField();
  void ClearInput();
  void OpenConversation(const ChatUserInfoData& partner);
  void OnClickSelectMegaPhoneNone();

 private:
  enum class e_chatting_scroll_type { WHISPER_LIST, CHAT, BLOCK_SLOT };

  void InitLists();
  void SetTab(e_chatting_type tab);
  void LeaveConversation();
  void SetScrollType(e_chatting_scroll_type type);
  const ChatHistory& ShownLines() const;
  bool IsRefusedHere() const;

  void OnClickTab(int tab);
  void OnClickInputOk();
  void OnClick_ChangeChannel();
  void OnClick_InputLimitChat();
  void OnClickMegaPhone();
  void SelectMegaPhone(int mode);
  void OffMegaPhoneSelect();
  void OnMegaPhoneSelectStands();
  void HideMegaPhoneSelect();
  void OnClick_CharPosSharing();

  Ref<InputField> inputMessage, channelInput;
  Ref<UI_InvenTap> tabs;
  Ref<Label> whisperTabLabel, megaphoneLabel;
  Ref<SceneObject> whisperBackIcon, chatScroll, whisperListScroll, blockListScroll, inputLimit,
      megaphoneSelectObject;
  ChatLineList listView;
  CUIListView whisperListView, blockListView;
  int channelId = 0;
  BackEntry megaphoneEntry; // entry of the megaphone selector on the back stack
};
