/*
 * Shows a question with two buttons and reports the choice through the callbacks that came with
 * it. An open event reaches one of the two popup classes, which passes Ask a closure; this calls
 * Fill to store the question, lay out the widgets and show them. The stored data then decides what
 * the buttons, the close button and the back key do. For kinds in the `inputs` table, button two
 * sends the typed text first, and the popup stays open until a matching answer arrives.
 */
#include "features/popups/question_popups.h"

#include "core/events/popup_types.h"
#include "core/settings/edition.h"
#include "engine/base/text_parts.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/key_listener.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/chat/other_player.h"
#include "features/chat/typed_text.h"
#include "protocol/account/account.h"
#include "protocol/account/adverts_and_coupons.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_TitlePopup_TwoButton);
COMPONENT(UI_TitlePopup_TwoButtonWithItem);

using enum eTitlePopupTwoBtn_Type;
using enum WorldMap_CM_Protocol;

namespace {

// The senders share one signature, so that the table below can hold them as plain function
// pointers.
void SendCoupon(const std::string& text, AskCallbacks callbacks) {
  Request_Coupon_Use request(CM_COUPON_USE);
  request.Coupon = text;
  AskOnce(request, std::move(callbacks));
}

void SendReferrer(const std::string& text, AskCallbacks callbacks) {
  Request_Supporter_Set request(CM_SUPPORTER_SET);
  request.input = text;
  AskOnce(request, std::move(callbacks));
}

void SendEmail(const std::string& text, AskCallbacks callbacks) {
  Request_Account_Email_Register request(CM_ACCOUNT_EMAIL_REGISTER);
  request.strEmail = text;
  AskOnce(request, std::move(callbacks));
}

// The input field of one kind of popup.
struct Input {
  eTitlePopupTwoBtn_Type kind;
  std::string_view hint;
  int limit;
  void (*send)(const std::string& text, AskCallbacks callbacks);
  // Rules that a row doesn't name stay false. With `{}` the text is sent in the case it was typed,
  // the content label is hidden and the row counts in all editions.
  struct {
    bool upperCase = false, showsContent = false, onlyKw = false;
  } rules;
};

// A kind without a row has no input field. A new kind with input needs a row here and a sender,
// and no change in QuestionPopup.
constexpr Input inputs[] = {
    {INPUTPARTY, "IDS_Party_Input_Join", 10, PutOnBoard, {}},
    {INPUTCOUPON, "IDS_Option_Coupon_Number", 32, SendCoupon, {.upperCase = true}},
    {INPUTREFERRER,
     "IDS_Setting_guardian_Empty",
     32,
     SendReferrer,
     {.upperCase = true, .showsContent = true, .onlyKw = true}},
    {INPUTEMAIL, "IDS_Setting_Email_Empty", 64, SendEmail, {.showsContent = true, .onlyKw = true}},
    {INPUTREPORT, "IDS_Register_Inchina_Desc02", 32, SendReport, {.showsContent = true}},
};

// Null means that the popup acts as a plain question. INPUTREFERRER, for example, has a row, but
// outside the KW edition its onlyKw rule gives null, so button two answers directly instead of
// sending.
const Input* InputOf(eTitlePopupTwoBtn_Type kind) {
  const auto* input = std::ranges::find(inputs, kind, &Input::kind);
  if (input == std::end(inputs)) return nullptr;
  return input->rules.onlyKw && !IsKwEdition() ? nullptr : input;
}

// Changes ASCII letters and leaves other bytes alone. The difference between the cases is 97 - 65
// = 32, so 'b' (98) becomes 'B' (66).
std::string UpperCase(std::string text) {
  for (char& letter : text) {
    if (letter >= 'a' && letter <= 'z') letter -= 'a' - 'A';
  }
  return text;
}

} // namespace

void QuestionPopup::Describe(Kind<QuestionPopup>& kind) {
  kind.Widget("Frame/SpriteFrame/LabelTitle", &QuestionPopup::titleLabel);
  kind.Widget("Frame/SpriteFrame/LabelContent", &QuestionPopup::contentLabel);
  kind.Widget("Frame/SpriteFrame/ButtonOne/Label", &QuestionPopup::oneButtonLabel);
  kind.Widget("Frame/SpriteFrame/ButtonTwo/Label", &QuestionPopup::twoButtonLabel);
  kind.Widget("Frame/SpriteFrame/ButtonClose", &QuestionPopup::closeButton);
  kind.Widget("Frame/SpriteFrame/Input", &QuestionPopup::inputMessage);
  kind.Member("plainButton", &QuestionPopup::plainButton);
  kind.Member("strongButton", &QuestionPopup::strongButton);
  kind.Operation("OnClickPopupOneButton", &QuestionPopup::OnClickPopupOneButton);
  kind.Operation("OnClickPopupTwoButton", &QuestionPopup::OnClickPopupTwoButton);
  kind.Operation("OnClickInputOk", &QuestionPopup::OnClickInputOk);
  kind.Operation("OnClickClose", &QuestionPopup::OnClickClose);
}

// The data has to be stored first, because LayOut and HasInput read the kind from it.
void QuestionPopup::Fill(const EventParamTitlePopupTwoBtn& asked, bool yesIsOne) {
  data = asked;
  isYesOne = yesIsOne;
  // Gives answers that are still under way for an earlier question a number that no longer
  // matches; see SendInput.
  ++question;
  titleLabel->SetText(data.title);
  contentLabel->SetText(TextOf(data));
  oneButtonLabel->SetText(data.label_one_button);
  twoButtonLabel->SetText(data.label_two_button);
  LayOut();
  Show();
  CloseAfter(data.elapsedTimeToClose);
  StackQuestion(UI_POPUP_STATE::COMMONE_POPUP_TWO_BUTTON, {this, &QuestionPopup::CloseByBackKey});
}

bool QuestionPopup::HasInput() const {
  return InputOf(data._PopupType) != nullptr;
}

void QuestionPopup::LayOut() {
  const auto kind = data._PopupType;
  const Input* input = InputOf(kind);
  inputMessage->Object().SetActive(false); // releases the keyboard
  inputMessage->SetHint(input ? Text(input->hint) : "");
  inputMessage->limit = input ? input->limit : 0;
  inputMessage->SetText("");
  inputMessage->Object().SetActive(input != nullptr);
  // A plain question shows its text. With an input field the row decides: INPUTCOUPON hides the
  // text, INPUTREPORT shows it.
  contentLabel->Object().SetActive(!input || input->rules.showsContent);
  closeButton->SetActive(kind == MAKE_ITEM || kind == ENCHANT_ONE || kind == ENCHANT_TWO);
  // The label sits directly under its button, so its parent is the object to paint. The tap key
  // goes with the strong sprite, so at most one of the two buttons has it enabled.
  const auto paint = [this](Ref<Label> label, bool isStrong) {
    const SceneObject& button = *label->Object().Parent();
    button.Get<Sprite>()->SetName(isStrong ? strongButton : plainButton);
    button.Get<TapKey>()->SetEnabled(isStrong);
  };
  // ENCHANT_TWO highlights button one even if button two means yes. This changes the look and the
  // tap key, not the answer that End receives. MAKE_ITEM highlights neither button.
  const bool isOneStrong = isYesOne || kind == ENCHANT_TWO;
  paint(oneButtonLabel, kind != MAKE_ITEM && isOneStrong);
  paint(twoButtonLabel, kind != MAKE_ITEM && !isOneStrong);
}

void QuestionPopup::OnClickPopupOneButton() {
  CloseEventOneButton();
}

void QuestionPopup::OnClickPopupTwoButton() {
  HasInput() ? SendInput() : CloseEventTwoButton();
}

void QuestionPopup::CloseByBackKey() {
  // Ends the question with an empty callback, so neither button's action runs.
  if (data.backKey == BackKey::Closes) return End({});
  // Picks the yes button for SaysYes and the other one for the remaining value. If button two
  // means yes, SaysYes compares false with true and so takes button two. The text of an input
  // field isn't sent, because this path goes round SendInput.
  isYesOne == (data.backKey == BackKey::SaysYes) ? CloseEventOneButton() : CloseEventTwoButton();
}

// For the enchant kinds, closing counts as pressing the button of the same number. Other kinds
// close without choosing a button.
void QuestionPopup::OnClickClose() {
  if (data._PopupType == ENCHANT_ONE) return OnClickPopupOneButton();
  if (data._PopupType == ENCHANT_TWO) return OnClickPopupTwoButton();
  CloseOwn(byCloseEvent);
}

void PutOnBoard(const std::string& title, AskCallbacks callbacks) {
  // Neither callback is handed on for a refused title, so a popup that waits for the answer stays
  // open with its text.
  if (!MayBeRead(title)) return;
  Request_Party_Board_Insert request(CM_PARTY_BOARD_INSERT);
  request.titleName = title;
  AskOnce(request, std::move(callbacks));
}

void QuestionPopup::SendInput() {
  // Needs a kind with an input field, since the pointer isn't tested here; OnClickPopupTwoButton
  // checks HasInput first.
  const Input& input = *InputOf(data._PopupType);
  std::string text(Trim(inputMessage->Text()));
  // Text made of blanks is empty after trimming. The player sees the hint again and the popup
  // stays open.
  if (text.empty()) return ShowTooltipText(input.hint);
  if (input.rules.upperCase) text = UpperCase(std::move(text));
  // The player may have closed the popup before the answer, and opened it for another question.
  const auto close = [this, sent = question] {
    // If question 3 was sent and the popup now shows question 4, the numbers differ and the late
    // answer leaves it alone. The test for Active covers a popup that was closed and not reopened,
    // because the number changes only in Fill.
    if (sent == question && Object().Active()) CloseEventTwoButton();
  };
  // The last callback does nothing, so the popup and the typed text remain for another try.
  input.send(text, {*this, close, Nothing});
}

void UI_TitlePopup_TwoButton::Describe(Kind<UI_TitlePopup_TwoButton>& kind) {
  kind.Extends<QuestionPopup>();
  kind.Widget("Frame/SpriteFrame/TimeLeft", &UI_TitlePopup_TwoButton::timeLeft);
  kind.Member("contentAlone", &UI_TitlePopup_TwoButton::contentAlone);
  kind.Member("contentAbove", &UI_TitlePopup_TwoButton::contentAbove);
  kind.Member("heightAlone", &UI_TitlePopup_TwoButton::heightAlone);
  kind.Member("heightAbove", &UI_TitlePopup_TwoButton::heightAbove);
  kind.Member("inputAlone", &UI_TitlePopup_TwoButton::inputAlone);
  kind.Member("inputBelow", &UI_TitlePopup_TwoButton::inputBelow);
}

void UI_TitlePopup_TwoButton::RegisterEventObject() {
  Listen(CommonEvent::OpenTitlePopupTwoBtn, &UI_TitlePopup_TwoButton::EventOpenPopup);
  Listen(CommonEvent::CloseTitlePopupTwoBtn, &UI_TitlePopup_TwoButton::EventClosePopup);
}

void UI_TitlePopup_TwoButton::EventOpenPopup(const EventParamTitlePopupTwoBtn& param) {
  // The closure holds its own copy of the parameters, so it doesn't depend on the caller's object.
  Ask(param, [this, param] {
    // Has to come before the positions: HasInput reads the stored kind, and LayOut decides whether
    // the content label is active. Read earlier, both would describe the previous question.
    Fill(param, false);
    contentLabel->Object().SetLocalPosition(HasInput() ? contentAbove : contentAlone);
    contentLabel->SetHeight(HasInput() ? heightAbove : heightAlone);
    inputMessage->Object().SetLocalPosition(contentLabel->Object().Active() ? inputBelow : inputAlone);
  });
}

void UI_TitlePopup_TwoButtonWithItem::Describe(Kind<UI_TitlePopup_TwoButtonWithItem>& kind) {
  kind.Extends<QuestionPopup>();
  kind.Widget("SpriteFrameItem/LabelStoreItemName", &UI_TitlePopup_TwoButtonWithItem::labelItemName);
  kind.Widget("SpriteFrameItem/LabelDesc", &UI_TitlePopup_TwoButtonWithItem::labelItemDesc);
  kind.Widget("SpriteFrameItem/SpriteIcon", &UI_TitlePopup_TwoButtonWithItem::spriteItemImage);
}

void UI_TitlePopup_TwoButtonWithItem::RegisterEventObject() {
  Listen(CommonEvent::OpenTitlePopupTwoBtnWithItem, &UI_TitlePopup_TwoButtonWithItem::EventOpenPopup);
  Listen(CommonEvent::CloseTitlePopupTwoBtnWithItem, &UI_TitlePopup_TwoButtonWithItem::EventClosePopup);
}

void UI_TitlePopup_TwoButtonWithItem::EventOpenPopup(const EventParamTitlePopupTwoBtnWithItem& param) {
  // Translates the item event into the common question, so that Fill serves both popups. Fields
  // that aren't copied, such as the closing time, keep their defaults.
  EventParamTitlePopupTwoBtn question;
  question.param = param.param;
  question.title = param.title;
  question.label_one_button = param.labelOneButton;
  question.label_two_button = param.labelTwoButton;
  question.onClickOneButton = param.onClickOneButton;
  question.onClickTwoButton = param.onClickTwoButton;
  question.backKey = param.backKey;
  question._PopupType =
      static_cast<eTitlePopupTwoBtn_Type>(param.popupType); // param.popupType only uses the first four kinds
  Ask(param, [this, question, name = param.itemName, desc = param.itemDesc, image = param.itemImage] {
    labelItemName->SetText(name);
    labelItemDesc->SetText(desc);
    CommonMethod::SetSprite(spriteItemImage, image);
    // Comes last because Fill shows the popup, and the item should be in place by then. Here
    // button one means yes.
    Fill(question, true);
  });
}
