#pragma once
// Popups with a title and two buttons. Some kinds also have an input field, whose text the second button
// sends.
#include "core/events/event_params.h"
#include "net/ask_once.h"
#include "ui/popups/asking_popup.h"

class InputField;
class Label;
class Sprite;

class QuestionPopup : public AskingPopup {
 public:
  static void Describe(Kind<QuestionPopup>& kind);

  void OnClickPopupOneButton();
  void OnClickPopupTwoButton();
  void OnClickInputOk() { OnClickPopupTwoButton(); }
  void OnClickClose();

 protected:
  // `yesIsOne`: button one means yes. Otherwise it is button two.
  void Fill(const EventParamTitlePopupTwoBtn& asked, bool yesIsOne);
  // Returns true if this kind of popup has an input field in this edition.
  bool HasInput() const;

  Ref<Label> contentLabel;
  Ref<InputField> inputMessage;

 private:
  void LayOut();
  // Sends the typed text. The popup closes when the server has accepted it.
  void SendInput();
  void CloseEventOneButton() { End(data.onClickOneButton, isYesOne); }
  void CloseEventTwoButton() { End(data.onClickTwoButton, !isYesOne); }
  void CloseByBackKey();

  Ref<SceneObject> closeButton;
  Ref<Label> titleLabel, oneButtonLabel, twoButtonLabel;
  std::string plainButton, strongButton; // sprites; the strong one highlights the button that means yes
  EventParamTitlePopupTwoBtn data;
  int question = 0; // number of the question that is open
  bool isYesOne = false;
};

// Puts the player's party on the board, with that title. Sends nothing if it contains a prohibited word.
void PutOnBoard(const std::string& title, AskCallbacks callbacks);

class UI_TitlePopup_TwoButton : public QuestionPopup {
 public:
  static void Describe(Kind<UI_TitlePopup_TwoButton>& kind);

 private:
  void RegisterEventObject() override;
  void EventOpenPopup(const EventParamTitlePopupTwoBtn& param);

  // Positions of the text and the input field, if only one of them is shown or both.
  Vec3 contentAlone{0}, contentAbove{0}, inputAlone{0}, inputBelow{0};
  float heightAlone = 0, heightAbove = 0; // heights of the text, without and with an input field
};

// A popup with a title and two buttons that also shows an item.
class UI_TitlePopup_TwoButtonWithItem : public QuestionPopup {
 public:
  static void Describe(Kind<UI_TitlePopup_TwoButtonWithItem>& kind);

 private:
  void RegisterEventObject() override;
  void EventOpenPopup(const EventParamTitlePopupTwoBtnWithItem& param);

  Ref<Label> labelItemName, labelItemDesc;
  Ref<Sprite> spriteItemImage;
};
