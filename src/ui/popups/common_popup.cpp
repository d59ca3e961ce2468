/*
 * Gives event-driven popups their shared life cycle: they register and hide when created, come to
 * the front when shown, and leave the back stack when closed. Show() relies on the TapGuard that
 * OnCreate() adds. Closing comes before a callback, which may open the same popup again.
 */
#include "ui/popups/common_popup.h"

#include "core/events/common_event_bus.h"
#include "engine/widgets/tap_guard.h"
#include "tables/local_text.h"
#include "ui/popups/questions.h"

void CommonPopup::OnCreate() {
  RegisterEventObject();
  Object().GetOrAdd<TapGuard>();
  Object().SetActive(false);
}

void CommonPopup::Listen(CommonEvent event, EventManager::EventFunc handler) {
  OnCommonEvent(*this, event, std::move(handler));
}

void CommonPopup::Show() {
  // With five siblings the popup gets index 4, the last one. Without a parent there is no order to
  // change.
  if (const Ref<SceneObject> host = Object().Parent()) Object().SetSiblingIndex(host->ChildCount() - 1);
  Object().SetActive(true);
  Object().Get<TapGuard>()->Begin(); // another question may have been open
}

void CommonPopup::Close() {
  Unstack();
  CloseAfter(0);
  Object().SetActive(false);
}

void CommonPopup::ShowUnderCover() {
  if (Object().Active()) CommonMethod::CreateEventControllInputLimitation(false, 0.1f);
  Show();
}

void CommonPopup::CloseAndRun(VoidVoidDelegate callback) {
  Close();
  if (callback) callback();
}

void CommonPopup::Post(CommonEvent event) {
  PostCommonEvent(event);
}

std::string CommonPopup::TextOf(const EventParam& payload) {
  // Only an exact fit counts, so a number gives an empty string and isn't converted.
  return payload.param.FitFor<std::string>() == Value::Fit::Exact ? payload.param.As<std::string>() : "";
}

std::string CommonPopup::TextOr(const std::string& text, std::string_view key) {
  return text.empty() ? Text(key) : text;
}
