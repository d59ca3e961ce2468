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

// The texts that the player sends with one tap, by their number from 0. They last on the device; those that
// he hasn't changed are in the language that applies.
std::string LoadMessageCmd(std::size_t number);
void SaveMessageCmd(std::size_t number, std::string_view text);
void InitMessageCmd_All(); // those of the start again

// Says its text on a tap. Held for half a second, it shows it instead.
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

// The panel of all of them.
class UI_ChatMessageCommend : public Component {
 public:
  static void Describe(Kind<UI_ChatMessageCommend>& kind);
  void OnEnable() override;

 private:
  Ref<Label> title; // names who will read the words
  std::vector<Ref<UI_ChatMessageCmdButton>> listBtns;
};

// The panel in which the player writes his own.
class UI_ChatEditMessageCmd : public Component {
 public:
  static void Describe(Kind<UI_ChatEditMessageCmd>& kind);
  void OnEnable() override;
  void OnDisable() override; // what he has written counts, however he leaves

 private:
  void ShowBtnMessage(int number); // says what is written there now
  void SaveMessage(int number);
  void ResetMessages();

  std::vector<Ref<InputField>> listInputs;
};
