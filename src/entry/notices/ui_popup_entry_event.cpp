/*
 * Shows a web page within an event popup. UI_PopupEntryEvent holds the title, the content area and
 * the open state, and passes the address to the UI_PopupEntryWebView that its caller supplies.
 * That one shows its own object only if the page opens.
 */
#include "entry/notices/ui_popup_entry_event.h"

#include "core/events/event_params.h"
#include "engine/host/input.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"

COMPONENT(UI_PopupEntryWebView);
COMPONENT(UI_PopupEntryEvent);

void UI_PopupEntryWebView::Describe(Kind<UI_PopupEntryWebView>& kind) {
  kind.Operation("CloseEvnet", &UI_PopupEntryWebView::CloseEvnet); // no layout calls this
}

void UI_PopupEntryWebView::EventOpenWebView(const EventParamPopupWebView& param) {
  if (page.Open(param)) Object().SetActive(true);
}

void UI_PopupEntryWebView::EventCloseWebView() {
  page.Close();
  Object().SetActive(false);
}

void UI_PopupEntryWebView::CloseEvnet() {
  page.Hide();
  Object().SetActive(false);
}

void UI_PopupEntryEvent::Describe(Kind<UI_PopupEntryEvent>& kind) {
  kind.Widget("Frame/LabelLabel", &UI_PopupEntryEvent::titleLabel);
  kind.Widget("Frame/SpriteBG", &UI_PopupEntryEvent::content);
  kind.Operation("OnClickClose", &UI_PopupEntryEvent::OnClickClose);
}

// Handles the back key here, because the list of back entries doesn't exist yet.
void UI_PopupEntryEvent::OnFrame() {
  if (KeyPressed(Key::Escape)) OnClickClose();
}

void UI_PopupEntryEvent::OpenPopupEvent(const std::string& url, const std::string& title,
                                        Ref<UI_PopupEntryWebView> entryWebView) {
  // The exchange sets the flag and returns its old value, so a second call while open changes
  // neither title nor page.
  if (std::exchange(isOpened, true)) return;
  Object().SetActive(true);
  titleLabel->SetText(title);
  webview = entryWebView;
  webview->EventOpenWebView(PageOver(*content, url));
}

void UI_PopupEntryEvent::CloseWebView() {
  // The flag is cleared before webview is tested, so the popup can open again even if the web view
  // is gone.
  if (std::exchange(isOpened, false) && webview) webview->EventCloseWebView();
}

void UI_PopupEntryEvent::OnClickClose() {
  Object().SetActive(false);
  CloseWebView();
}
