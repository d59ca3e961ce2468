#include "ui/popups/questions.h"

#include "core/events/common_event.h"
#include "core/events/common_event_bus.h"
#include "core/events/event_params.h"
#include "core/helpers/log_mgr.h"

using enum CommonEvent;

void CommonMethod::CreateEventOpenPopup_OneBtn(PlainQuestion question) {
  auto& param = CommonPayload<EventParamPopupOneBtn>(OpenPopupOneBtn, std::move(question.text));
  param.onConfirmMethod = std::move(question.onYes);
  param.onCancelMethod = std::move(question.onNo);
}

void CommonMethod::CreateEventOpenPopup_TwoBtn(PlainQuestion question) {
  auto& param = CommonPayload<EventParamPopupTwoBtn>(OpenPopupTwoBtn, std::move(question.text));
  param.onConfirmMethod = std::move(question.onYes);
  param.onCancelMethod = std::move(question.onNo);
}

void CommonMethod::CreateEventOpenTooltip_TwoBtn(TooltipQuestion question) {
  auto& param = CommonPayload<EventParamTooltipTwoBtn>(OpenTooltipTwoBtn, std::move(question.text));
  param.acceptLabel = std::move(question.yes);
  param.cancelLabel = std::move(question.no);
  param.onConfirmMethod = std::move(question.onYes);
  param.onCancelMethod = std::move(question.onNo);
}

void CommonMethod::CreateEventCloseTooltip_TwoBtn() {
  PostCommonEvent(CloseTooltipTwoBtn);
}

void CommonMethod::CreateEventOpenTitlePopup_OneBtn(TitledMessage message) {
  auto& param = CommonPayload<EventParamTitlePopupOneBtn>(OpenTitlePopupOneBtn, std::move(message.text));
  param.title = std::move(message.title);
  param.label_button = std::move(message.yes);
  param.onConfirmMethod = std::move(message.onYes);
  param.onCancelMethod = std::move(message.onNo);
  param.visibleCancelButton = message.hasCloseButton;
  param.elapsedTimeToClose = message.seconds;
}

void CommonMethod::CreateEventCloseTitlePopup_OneBtn() {
  PostCommonEvent(CloseTitlePopupOneBtn);
}

void CommonMethod::CreateEventOpenTitlePopup_TwoBtn(TitledQuestion question) {
  if (question.onYes) LogMgr::Log(LogEnum::Default, "USE_GUEST CN : CreateEventOpenTitlePopup_TwoBtn");
  auto& param = CommonPayload<EventParamTitlePopupTwoBtn>(OpenTitlePopupTwoBtn, std::move(question.text));
  param.title = std::move(question.title);
  param.label_one_button = std::move(question.no);
  param.label_two_button = std::move(question.yes);
  param.onClickOneButton = std::move(question.onNo);
  param.onClickTwoButton = std::move(question.onYes);
  param._PopupType = question.type;
}

void CommonMethod::CreateEventCloseTitlePopup_TwoBtn() {
  PostCommonEvent(CloseTitlePopupTwoBtn);
}

void CommonMethod::CreateEventOpenTitlePopup_TwoBtnWithItem(ItemQuestion question) {
  auto& param = CommonPayload<EventParamTitlePopupTwoBtnWithItem>(OpenTitlePopupTwoBtnWithItem,
                                                                  std::move(question.text));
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
  auto& param = CommonPayload<EventParamPopupTwoBtnCost>(OpenPopup_TwoButton_Cost);
  param.title = std::move(question.title);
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

void CommonMethod::CreateEventClosePopupTwoButtonCost() {
  PostCommonEvent(ClosePopup_TwoButton_Cost);
}

void CommonMethod::CreateEventControllInputLimitation(bool isOpen, float alpha) {
  PostCommonEvent(isOpen ? OpenControllInputLimitation : CloseControllInputLimitation, alpha);
}
