/*
 * Turns requests for tooltips, notices, popups and the loading display into events for the UI.
 * Each CommonMethod function picks its CommonEvent and goes through Post, which registers the
 * event under the common UI key and fills in the content. The two popup functions go through
 * PostPopup, which adds the handlers for confirm and cancel.
 */
#include "core/common_method.h"
#include "core/event_params.h"
#include "ui/common_event.h"

namespace {

using enum eEventMainKey;

// The content is set after the registration, so the returned reference has to stay valid until the
// caller has filled in its fields.
template <class Param = EventParam>
Param& Post(CommonEvent event, Value content = {}) {
  auto& param = EventManager::instance().CreateEventRegister<Param>(EMK_COMMON_UI, event);
  param.param = std::move(content);
  return param;
}

// Param needs the two handler fields, so it has no default type as in Post.
template <class Param>
void PostPopup(CommonEvent event, std::string_view content, OnClickConfirm onConfirm,
               OnClickCancel onCancel) {
  auto& param = Post<Param>(event, content);
  param.onConfirmMethod = std::move(onConfirm);
  param.onCancelMethod = std::move(onCancel);
}

} // namespace

void CommonMethod::CreateEventOpenTooltip(std::string_view content) {
  Post(CommonEvent::OpenTooltip, content);
}

void CommonMethod::CreateEventOpenTooltip_Manual(std::string_view content) {
  Post(CommonEvent::OpenToolTip_Manual, content);
}

void CommonMethod::CreateEventCloseTooltip_Manual() {
  Post(CommonEvent::CloseToolTip_Manual);
}

void CommonMethod::CreateEventOpenSystemNotice(std::string_view notice) {
  Post(CommonEvent::OpenSystemNotice, notice);
}

// A popup with one button also passes on a cancel handler.
void CommonMethod::CreateEventOpenPopup_OneBtn(std::string_view content, OnClickConfirm onConfirm,
                                               OnClickCancel onCancel) {
  PostPopup<EventParamPopupOneBtn>(CommonEvent::OpenPopupOneBtn, content, std::move(onConfirm),
                                   std::move(onCancel));
}

void CommonMethod::CreateEventOpenPopup_TwoBtn(std::string_view content, OnClickConfirm onConfirm,
                                               OnClickCancel onCancel) {
  PostPopup<EventParamPopupTwoBtn>(CommonEvent::OpenPopupTwoBtn, content, std::move(onConfirm),
                                   std::move(onCancel));
}

void CommonMethod::CreateEventOpenLoading() {
  Post(CommonEvent::OpenLoading);
}

void CommonMethod::CreateEventCloseLoading() {
  Post(CommonEvent::CloseLoading);
}
