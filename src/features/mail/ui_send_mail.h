#pragma once
#include <string>

#include "engine/scene/event_listener.h"
#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"

class DimButton;
class InputField;
class Label;

// Writes a note to another player. Owners of a certain token can add crystals to it. An event opens the
// window.
class UI_SendMail : public Component, public EventListener {
 public:
  static void Describe(Kind<UI_SendMail>& kind);
  void OnCreate() override;

  void CreateEventClickedClosebutton() { backEntry.Close(); }
  void SubmitContent();
  void ClickedSendButton();

  // The popup for adding crystals.
  void OpenPopupSendWealth();
  void OnInputSendWealth();
  void OnClickPlus();
  void OnClickMinus();
  void OnClickMax();
  void OnClickConfirm();
  void OnClickClose();

 private:
  void EventOpenSendMail(const std::string& nickname);
  void EventCloseSendMail();
  void SetSendWealth(std::int64_t amount);
  void ClosePopupSendWealth();

  Ref<InputField> nickNameInput, contentInput, wealthInput;
  Ref<SceneObject> sendButton, sendGreenRubyButton, popupSendWealth;
  Ref<Label> sendGreenRubyLabel, myWealth;
  Ref<DimButton> confirmButton;

  std::int64_t sendGreenRubyCount = 0; // crystals that the note will contain
  std::int64_t chosenWealth = 0; // number in the popup, before the player confirms it
  int letter = 0; // changes when the window opens or closes, so that a late answer doesn't close a newer note
  BackEntry backEntry, wealthBackEntry;
};
