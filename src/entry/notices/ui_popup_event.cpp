/*
 * Shows notices inside the game. The titled frame draws a picture or a text itself, and for any
 * other type asks through CommonMethod for a web page over its content area. The web popup reacts
 * to its own open and close events and leaves the page to its WebPage, so neither popup holds a
 * reference to the other. The frame's isOpened flag pairs each opening with one closing.
 */
#include "entry/notices/ui_popup_event.h"

#include "core/events/event_params.h"
#include "core/helpers/log_mgr.h"
#include "core/resources/asset_bundle_manager.h"
#include "engine/base/type_name.h"
#include "engine/drawing/texture.h"
#include "engine/scene/kind.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/scroll_view.h"
#include "entry/steps/entry_manager.h"
#include "tables/local_text.h"
#include "ui/popups/event_pages.h"

COMPONENT(UI_PopupWebView);
COMPONENT(UI_PopupEvent);

namespace {

constexpr std::int32_t pictureType = 0, textType = 2; // for a text, the URL is the text's key

} // namespace

void UI_PopupWebView::Describe(Kind<UI_PopupWebView>& kind) {
  kind.Operation("CloseEvnet", &UI_PopupWebView::CloseEvnet); // no layout calls this
}

void UI_PopupWebView::RegisterEventObject() {
  LogMgr::Log(LogEnum::Default, "UI_PopupWebView RegisterEventObject");
  Listen(CommonEvent::OpenPopupWebView, &UI_PopupWebView::EventOpenWebView);
  Listen(CommonEvent::ClosePopupWebView, &UI_PopupWebView::EventCloseWebView);
}

void UI_PopupWebView::EventOpenWebView(const EventParam& param) {
  LogMgr::Log(LogEnum::Default, "EventOpenWebView");
  const auto* wanted = dynamic_cast<const EventParamPopupWebView*>(&param);
  // The handler receives the base type, so a parameter of another type gives null here and ends in
  // the same warning as an empty URL.
  if (!wanted || wanted->url.empty())
    return LogMgr::LogWarning(LogEnum::Default, "EventOpenWebView is return, _param : {0}",
                              TypeName(typeid(param)));
  // Without a web view there is nothing to frame, so the popup stays hidden.
  if (page.Open(*wanted)) Show();
}

void UI_PopupWebView::EventCloseWebView() {
  page.Close();
  Close();
}

void UI_PopupWebView::CloseEvnet() {
  page.Hide();
  Close();
}

void UI_PopupEvent::Describe(Kind<UI_PopupEvent>& kind) {
  kind.Widget("Frame/LabelLabel", &UI_PopupEvent::titleLabel);
  kind.Widget("Frame/SpriteBG", &UI_PopupEvent::content);
  kind.Widget("Frame/SpriteBG/Hint", &UI_PopupEvent::pageHint);
  kind.Widget("Frame/TextureInfo", &UI_PopupEvent::picture);
  kind.Widget("Frame/Scroll View", &UI_PopupEvent::textView);
  kind.Widget("Frame/Scroll View/Text", &UI_PopupEvent::text);
  kind.Operation("OnClickClose", &UI_PopupEvent::CloseEvent);
}

void UI_PopupEvent::RegisterEventObject() {
  Listen(CommonEvent::OpenPopupEvent, &UI_PopupEvent::OpenPopupEvent);
  Listen(CommonEvent::ClosePopupEvent, &UI_PopupEvent::ClosePopupEvent);
}

void UI_PopupEvent::OpenPopupEvent(const EventParamPopupEvent& param) {
  // A second notice that arrives while one is shown is dropped here, before it can change the
  // widgets or stack the popup twice.
  if (std::exchange(isOpened, true)) return;
  instance = *this;
  Show();
  titleLabel->SetText(param.title.empty() ? "Ashfen" : param.title);
  const bool isPicture = param.type == pictureType, isText = param.type == textType;
  picture->Object().SetActive(isPicture);
  textView->Object().SetActive(isText);
  // Every type except 0 and 2 counts as a web page, so type 1 shows the hint and opens the URL.
  pageHint->SetActive(!isPicture && !isText);
  if (isPicture) {
    picture->texture = AssetBundleManager::Load<Texture>(param.url);
  } else if (isText) {
    text->SetText(Text(param.url));
    textView->Reset();
  } else {
    const auto page = PageOver(*content, param.url);
    CommonMethod::CreateEventOpenWebView(page.left, page.top, page.right, page.bottom, page.url);
  }
  Stack(UI_POPUP_STATE::NOTICE, {this, &UI_PopupEvent::CloseEvent});
}

void UI_PopupEvent::ClosePopupEvent() {
  // The flag is cleared before anything closes, so a repeated close event does nothing.
  if (!std::exchange(isOpened, false)) return;
  Close();
  CommonMethod::CreateEventCloseWebView();
}

void UI_PopupEvent::CloseEvent() {
  if (!isOpened) return;
  ClosePopupEvent();
  // By now isOpened is false. If it were still set, OpenPopupEvent would drop the next notice.
  CommonMethod::CreateEventImplementNextBeginingNotice();
  if (EntryManager::instance) EntryManager::instance->OnServerList();
}
