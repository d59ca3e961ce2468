#pragma once
// The popups with a title and two buttons. Their kind may add a line to type, which button two sends.
#include "core/events/event_params.h"
#include "ui/popups/common_popup.h"

class InputField;
class Label;
class Sprite;

// The back key presses button two when button one has a callback, and else button one, which then does
// nothing.
class QuestionPopup : public CommonPopup {
 public:
  static void Describe(Kind<QuestionPopup>& kind);

  void OnClickPopupOneButton();
  void OnClickPopupTwoButton();
  void OnClickInputOk() { OnClickPopupTwoButton(); }
  void OnClickClose();
  // Returns false if the back key has answered the last question.
  bool WasTapped() const { return buttonClicked; }

 protected:
  void Ask(const EventParamTitlePopupTwoBtn& question);
  // Whether the kind shows its line to type, in this edition.
  bool HasInput() const;

  Ref<Label> label_content;
  Ref<InputField> inputMessage;

 private:
  void LayOut();
  // False when there is nothing to send yet.
  bool SendInput();
  void CloseEventOneButton() { CloseAndRun(data.onClickOneButton); }
  void CloseEventTwoButton();

  Ref<SceneObject> closeButton;
  Ref<Label> label_title, label_one_button, label_two_button;
  std::string plainButton, strongButton; // sprites: button two has the strong one where it means yes
  EventParamTitlePopupTwoBtn data;
  bool reverseButton = false, buttonClicked = false;
};

class UI_TitlePopup_TwoButton : public QuestionPopup {
 public:
  static void Describe(Kind<UI_TitlePopup_TwoButton>& kind);

 private:
  void RegisterEventObject() override;
  void EventOpenPopup(const EventParamTitlePopupTwoBtn& param);

  // Where text and input stand when only one of them shows, and when both do.
  Vec3 contentAlone{0}, contentAbove{0}, inputAlone{0}, inputBelow{0};
};

// The same with the card of an item.
class UI_TitlePopup_TwoButtonWithItem : public QuestionPopup {
 public:
  static void Describe(Kind<UI_TitlePopup_TwoButtonWithItem>& kind);

 private:
  void RegisterEventObject() override;
  void EventOpenPopup(const EventParamTitlePopupTwoBtnWithItem& param);

  Ref<Label> labelItemName, labelItemDesc;
  Ref<Sprite> spriteItemImage;
};
