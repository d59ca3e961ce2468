#pragma once
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

class InputField;
class Label;
template <class T>
class Kind;
class UI_SpeechBubble;

// Quick messages: texts that the player sends with one tap, numbered from 0. They are stored on the device.
// Texts that the player hasn't changed are shown in the present language.
std::string LoadMessageCmd(std::size_t number);
void SaveMessageCmd(std::size_t number, std::string_view text);
void InitMessageCmd_All(); // restores the texts that the game came with

// Button that sends its text. If it is held for half a second, it shows the text instead.
class UI_ChatMessageCmdButton : public Component {
 public:
  static void Describe(Kind<UI_ChatMessageCmdButton>& kind);
  void OnFrame() override;
  void OnDisable() override { OnRelease(); }

  void InitCommendBtn(std::string text);

 private:
  void OnPress();
  void OnRelease();
  void SendPriviewChatMessage();

  Ref<UI_SpeechBubble> speechBubble;
  Ref<Label> label;
  std::string message;
  bool isPress = false, isShowPreviewMessage = false;
  double pressedAt = 0;
};

// Panel with the buttons of all quick messages.
class UI_ChatMessageCommend : public Component {
 public:
  static void Describe(Kind<UI_ChatMessageCommend>& kind);
  void OnEnable() override;

 private:
  Ref<Label> title; // says who will read the messages
  std::vector<Ref<UI_ChatMessageCmdButton>> listBtns;
};

// Panel in which the player edits his quick messages.
class UI_ChatEditMessageCmd : public Component {
 public:
  static void Describe(Kind<UI_ChatEditMessageCmd>& kind);
  void OnEnable() override;
  void OnDisable() override; // saves the texts, however the panel is closed

 private:
  void ShowBtnMessage(int number); // sends the text as it is written now
  void SaveMessage(int number);
  void ResetMessages();

  std::vector<Ref<InputField>> listInputs;
};
