/*
 * Runs the window in which the player writes a note and may add crystals to it. The OpenSendMail
 * event clears the fields and arranges the buttons; ClickedSendButton checks the texts and sends
 * the request, and a successful answer closes the window. The popup works on `chosenWealth`, and
 * only a confirmation copies it to `sendGreenRubyCount`, which is what the request carries. Both
 * back entries have to be removed when their part closes.
 */
#include "features/mail/ui_send_mail.h"

#include "core/events/callbacks.h"
#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "engine/base/format.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "features/chat/typed_text.h"
#include "features/mail/ui_mail.h"
#include "net/ask_once.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "player/records/mail_records.h"
#include "protocol/social/mail.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/kinds/variable_ids.h"
#include "tables/system_values.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"

COMPONENT(UI_SendMail);

namespace {

constexpr std::int64_t wealthStep = 100;
constexpr float besideGift = 190; // position of the send button beside the button for crystals

// True if a system variable names the ticket and the player holds at least one such item whose
// state isn't NonNftItem. Ordinary copies of the item don't count, and without the variable nobody
// may give crystals.
bool MayGiveCrystals() {
  const auto ticket = FindSystemVariable(VariableId::crystalGiftItem);
  return ticket &&
         std::ranges::any_of(GameItem::instance->GetFindItemsFromTableID(*ticket), [](const auto& held) {
           return held->GetNftItemState() != CommonClass::ItemInfo::NftItemState::NonNftItem;
         });
}

std::int64_t Held() {
  return UserInfo::instance().GetCrystal();
}

} // namespace

void UI_SendMail::Describe(Kind<UI_SendMail>& kind) {
  using Self = UI_SendMail;
  kind.Widget("Frame/NickNameInput", &Self::nickNameInput);
  kind.Widget("Frame/ContentInput", &Self::contentInput);
  kind.Widget("Frame/SendButton", &Self::sendButton);
  kind.Widget("Frame/SendGreenRubyButton", &Self::sendGreenRubyButton);
  kind.Widget("Frame/SendGreenRubyButton/LabelSendGreenRuby", &Self::sendGreenRubyLabel);
  kind.Widget("Frame/PopupSendWealth", &Self::popupSendWealth);
  kind.Widget("Frame/PopupSendWealth/WealthGroup/MyWealth/LabelValue", &Self::myWealth);
  kind.Widget("Frame/PopupSendWealth/WealthGroup/SendWealth/InputLabel", &Self::wealthInput);
  kind.Widget("Frame/PopupSendWealth/RightBtnGroup/Btn_Confirm", &Self::confirmButton);
  kind.Operation("CreateEventClickedClosebutton", &Self::CreateEventClickedClosebutton);
  kind.Operation("SubmitContent", &Self::SubmitContent);
  kind.Operation("ClickedSendButton", &Self::ClickedSendButton);
  kind.Operation("OpenPopupSendWealth", &Self::OpenPopupSendWealth);
  kind.Operation("OnInputSendWealth", &Self::OnInputSendWealth);
  kind.Operation("OnClickPlus", &Self::OnClickPlus);
  kind.Operation("OnClickMinus", &Self::OnClickMinus);
  kind.Operation("OnClickMax", &Self::OnClickMax);
  kind.Operation("OnClickConfirm", &Self::OnClickConfirm);
  kind.Operation("OnClickClose", &Self::OnClickClose);
}

void UI_SendMail::OnCreate() {
  OnCommonEvent(*this, CommonEvent::OpenSendMail, [this](const EventParam& param) {
    using Post = std::shared_ptr<RES_PostEntity>;
    // The event may bring the mail that is being answered. Any other kind of parameter, or a null
    // mail, starts a note with an empty name.
    const Post answered = param.param.FitFor<Post>() == Value::Fit::Exact ? param.param.As<Post>() : nullptr;
    EventOpenSendMail(answered ? answered->senderNick : "");
  });
  OnCommonEvent(*this, CommonEvent::CloseSendMail, [this](EventParam&) { EventCloseSendMail(); });
}

void UI_SendMail::EventOpenSendMail(const std::string& nickname) {
  ++letter;
  Object().SetActive(true);
  nickNameInput->SetText(nickname);
  contentInput->SetText("");
  const bool mayGive = MayGiveCrystals();
  sendGreenRubyButton->SetActive(mayGive);
  // Only x changes, while y and z stay as they are: 190 if the crystal button is visible too, 0 if
  // the send button stands alone.
  const auto place = sendButton->LocalPosition();
  sendButton->SetLocalPosition({mayGive ? besideGift : 0, place.y, place.z});
  SetSendWealth(0);
  ClosePopupSendWealth();
  // Passes a function and not a result, so that the check can follow both the typed number and the
  // crystals held. With 250 crystals, a choice of 300 is refused.
  confirmButton->AllowWhile([this] { return chosenWealth <= Held(); }, "IDS_Status_Msg_NotEnoughCash");
  backEntry.Open(UI_POPUP_STATE::SEND_MAIL, {this, &UI_SendMail::EventCloseSendMail});
}

// This is also the handler of the back entry, hence Remove here, while the close button calls
// Close. The popup goes first, because it has a back entry of its own that would otherwise remain.
void UI_SendMail::EventCloseSendMail() {
  ++letter;
  ClosePopupSendWealth();
  backEntry.Remove();
  Object().SetActive(false);
}

void UI_SendMail::SubmitContent() {
  MayBeRead(contentInput->Text());
}

// The first check that fails shows its message and ends the call, so nothing is sent and the
// window keeps its texts.
void UI_SendMail::ClickedSendButton() {
  const std::string &nickname = nickNameInput->Text(), &content = contentInput->Text();
  if (!MayBeRead(content, "IDS_Slang_Mail")) return;
  if (nickname == UserInfo::instance().Account().NickName)
    return ShowTooltipText("IDS_Mail_System_Message_10");
  if (nickname.empty()) return ShowTooltipText("IDS_Friend_Message_08");
  if (content.empty()) return ShowTooltipText("IDS_System_SendFail");
  Request_Post_Send_Msg request(WorldMap_CM_Protocol::CM_POST_SEND_MSG);
  // Crystals may have been spent since the amount was confirmed, so it is capped at what is held
  // now: 500 confirmed with 300 left sends 300.
  request.send_msg = {nickname, content, static_cast<std::uint64_t>(std::min(sendGreenRubyCount, Held()))};
  AskOnce(request, {*this,
                    [this, sent = letter] {
                      if (sent != letter) return;
                      EventCloseSendMail();
                      if (UI_Mail::instance) UI_Mail::instance->CloseReadMail();
                    },
                    Nothing});
}

// Changes the amount and its label together; setting the field alone would leave the button
// showing the old number.
void UI_SendMail::SetSendWealth(std::int64_t amount) {
  sendGreenRubyCount = amount;
  sendGreenRubyLabel->SetText(ToText(amount, "#,##0"));
}

// Drops an amount confirmed earlier. Whoever opens the popup again and leaves it without
// confirming sends no crystals.
void UI_SendMail::OpenPopupSendWealth() {
  SetSendWealth(0);
  popupSendWealth->SetActive(true);
  ShowHeld(*myWealth, WealthType::Crystal);
  wealthInput->Suggest("0");
  wealthBackEntry.Open(UI_POPUP_STATE::NONE, {this, &UI_SendMail::OnClickClose});
}

// The one place where `chosenWealth` is set: the buttons below only write text into the field.
// Text that doesn't start with a number counts as 0. More than the player holds turns red.
void UI_SendMail::OnInputSendWealth() {
  chosenWealth = std::atoll(wealthInput->Text().c_str());
  wealthInput->textColor = wealthInput->label->color = chosenWealth > Held() ? Color(1, 0, 0, 1) : Color();
}

// There is no upper limit here; a number that is too high is left to the red colour and the
// confirm button.
void UI_SendMail::OnClickPlus() {
  wealthInput->Suggest(std::to_string(chosenWealth + wealthStep));
}

void UI_SendMail::OnClickMinus() {
  // Stops at 0: from 40, a step of 100 leads to 0 and not to -60.
  wealthInput->Suggest(std::to_string(std::max<std::int64_t>(chosenWealth - wealthStep, 0)));
}

void UI_SendMail::OnClickMax() {
  wealthInput->Suggest(std::to_string(Held()));
}

void UI_SendMail::OnClickConfirm() {
  SetSendWealth(chosenWealth);
  ClosePopupSendWealth();
}

void UI_SendMail::OnClickClose() {
  SetSendWealth(0);
  ClosePopupSendWealth();
}

// Also runs while the popup isn't open, as the window calls it on opening and on closing, so
// removing an entry that isn't there has to be harmless.
void UI_SendMail::ClosePopupSendWealth() {
  wealthBackEntry.Remove();
  popupSendWealth->SetActive(false);
}
