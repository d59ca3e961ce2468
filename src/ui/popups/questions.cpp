/*
 * Posts questions to the player as events. A caller fills a question struct and passes it by
 * value; the function moves its labels and callbacks into the payload for that kind of popup. One
 * template does the part the popups share, such as the name, the cause and the meaning of the back
 * key. The tooltip is the exception and fills its payload alone. The closing functions send a name
 * along with their event.
 */
#include "ui/popups/questions.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "core/helpers/log_mgr.h"

using enum CommonEvent;
using enum eTitlePopupTwoBtn_Type;

namespace {

// Posts the question with what all kinds have in common.
template <class Param, class Question>
Param& PostQuestion(CommonEvent event, Question& question) {
  // The text is passed without moving it, because the price question still needs it afterwards.
  // onYes and onNo stay in the question, too: they are tested below, and the calling function
  // moves them on.
  auto& param = CommonPayload<Param>(event, question.text);
  param.name = std::move(question.name);
  param.otherwise = std::move(question.otherwise);
  param.cause = PresentCause();
  if constexpr (requires { question.backKey; }) param.backKey = question.backKey;
  if constexpr (requires { question.outcome; }) param.outcome = std::move(question.outcome);
  // An outcome counts as a way to say no. With neither, a back key set to SaysNo would have
  // nothing to run, so the next line turns it into Closes.
  const bool hasNo = question.onNo || param.outcome;
  if (param.backKey == BackKey::SaysNo && !hasNo) param.backKey = BackKey::Closes;
  param.isNote = !question.onYes && !hasNo && !question.otherwise;
  return param;
}

} // namespace

void CommonMethod::CreateEventOpenPopup_OneBtn(PlainQuestion question) {
  auto& param = PostQuestion<EventParamPopupOneBtn>(OpenPopupOneBtn, question);
  param.onConfirmMethod = std::move(question.onYes);
  param.onCancelMethod = std::move(question.onNo);
}

void CommonMethod::CreateEventOpenPopup_TwoBtn(PlainQuestion question) {
  auto& param = PostQuestion<EventParamPopupTwoBtn>(OpenPopupTwoBtn, question);
  param.onConfirmMethod = std::move(question.onYes);
  param.onCancelMethod = std::move(question.onNo);
}

void CommonMethod::CreateEventOpenTooltip_TwoBtn(TooltipQuestion question) {
  // Goes without PostQuestion, so no cause or back key is set here.
  auto& param = CommonPayload<EventParamTooltipTwoBtn>(OpenTooltipTwoBtn, std::move(question.text));
  param.name = std::move(question.name);
  param.acceptLabel = std::move(question.yes);
  param.cancelLabel = std::move(question.no);
  param.onConfirmMethod = std::move(question.onYes);
  param.onCancelMethod = std::move(question.onNo);
}

void CommonMethod::CreateEventCloseTooltip_TwoBtn(std::string_view name) {
  PostCommonEvent(CloseTooltipTwoBtn, name);
}

void CommonMethod::CreateEventOpenTitlePopup_OneBtn(TitledMessage message) {
  auto& param = PostQuestion<EventParamTitlePopupOneBtn>(OpenTitlePopupOneBtn, message);
  param.title = std::move(message.title);
  param.label_button = std::move(message.yes);
  param.onConfirmMethod = std::move(message.onYes);
  param.onCancelMethod = std::move(message.onNo);
  param.visibleCancelButton = message.hasCloseButton;
  param.elapsedTimeToClose = message.seconds;
}

void CommonMethod::CreateEventCloseTitlePopup_OneBtn(std::string_view name) {
  PostCommonEvent(CloseTitlePopupOneBtn, name);
}

void CommonMethod::CreateEventOpenTitlePopup_TwoBtn(TitledQuestion question) {
  if (question.onYes) LogMgr::Log(LogEnum::Default, "USE_GUEST CN : CreateEventOpenTitlePopup_TwoBtn");
  if (question.type == ENCHANT_TWO) question.backKey = BackKey::SaysYes; // the close button says yes, too
  // Must follow the line above: ENCHANT_TWO has become SaysYes by now, so it keeps its type. This
  // reads the caller's choice, not the payload's: a SaysNo that PostQuestion turns into Closes
  // still leaves question.type in place.
  const bool bothAct = question.backKey == BackKey::Closes;
  auto& param = PostQuestion<EventParamTitlePopupTwoBtn>(OpenTitlePopupTwoBtn, question);
  param.title = std::move(question.title);
  // Button one is the no and button two the yes; the popup with an item has them the other way
  // round.
  param.label_one_button = std::move(question.no);
  param.label_two_button = std::move(question.yes);
  param.onClickOneButton = std::move(question.onNo);
  param.onClickTwoButton = std::move(question.onYes);
  param._PopupType = bothAct ? MAKE_ITEM : question.type;
  param.elapsedTimeToClose = question.seconds;
}

void CommonMethod::CreateEventCloseTitlePopup_TwoBtn(std::string_view name) {
  PostCommonEvent(CloseTitlePopupTwoBtn, name);
}

void CommonMethod::CreateEventOpenTitlePopup_TwoBtnWithItem(ItemQuestion question) {
  auto& param = PostQuestion<EventParamTitlePopupTwoBtnWithItem>(OpenTitlePopupTwoBtnWithItem, question);
  param.title = std::move(question.title);
  param.labelOneButton = std::move(question.yes);
  param.labelTwoButton = std::move(question.no);
  param.onClickOneButton = std::move(question.onYes);
  param.onClickTwoButton = std::move(question.onNo);
  param.itemName = std::move(question.itemName);
  param.itemDesc = std::move(question.itemDesc);
  param.itemImage = std::move(question.itemImage);
  param.popupType = question.type;
}

void CommonMethod::CreateEventOpenPopupTwoButtonCost(PriceQuestion question) {
  auto& param = PostQuestion<EventParamPopupTwoBtnCost>(OpenPopup_TwoButton_Cost, question);
  param.title = std::move(question.title);
  // This payload has a content field of its own. The text can be moved now, as PostQuestion has
  // already passed it on.
  param.content = std::move(question.text);
  param.cost_desc = std::move(question.yes);
  param.onConfirmMethod = std::move(question.onYes);
  param.onCancelMethod = std::move(question.onNo);
  param.cost = question.cost;
  param.cost_id = question.costId;
  param.cost_type = question.costType;
  param.isShow_haveCost = question.showsOwn;
  param.elapsedTimeToClose = question.seconds;
}

void CommonMethod::CreateEventClosePopupTwoButtonCost(std::string_view name) {
  PostCommonEvent(ClosePopup_TwoButton_Cost, name);
}

void CommonMethod::CreateEventControllInputLimitation(bool isOpen, float alpha) {
  // The flag picks only the event; alpha is sent when closing as well as when opening.
  PostCommonEvent(isOpen ? OpenControllInputLimitation : CloseControllInputLimitation, alpha);
}
