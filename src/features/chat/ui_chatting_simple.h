#pragma once
#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;
class UI_ChatEditMessageCmd;
class UI_ChatMessageCommend;

// The strip at the bottom of towns and fields. It shows the last three lines, and opens the quick messages.
class UI_Chatting_Simple : public Component {
 public:
  static void Describe(Kind<UI_Chatting_Simple>& kind);
  void OnCreate() override;
  void OnDisable() override;

  void UpdateSimpleMessage();

 private:
  void LayOutForKw();
  void OnClickChattingOnOff();
  void OnClick_InputLimit();
  void OnClick_CloseMessageCommend();
  void OnClick_OpenEditMessageCommend();
  void OnClick_CloseEditMessageCommend();
  void ShowPanels(bool quick, bool edit);

  Ref<Label> textFieldLabel, onOffLabel;
  Ref<SceneObject> groupSimpleChatButton, quickButton, inputLimit;
  Ref<UI_ChatMessageCommend> messageCommand;
  Ref<UI_ChatEditMessageCmd> editCommand;
};
