/*
 * Places a web page over a widget and controls the host's web view. PageOver turns the widget's
 * corners into margins, which Open applies after it has created the view, if necessary. Hide keeps
 * the view for another Open, while Close destroys it.
 */
#include "entry/notices/web_page.h"

#include "core/events/event_params.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/game_option.h"
#include "engine/drawing/camera.h"
#include "engine/widgets/widget.h"

EventParamPopupWebView PageOver(const Widget& area, std::string url) {
  const auto camera = InterfaceCamera::Of(area.Object());
  const auto corners = area.Corners();
  const Vec3 topLeft = camera->ToScreen(corners[1]), bottomRight = camera->ToScreen(corners[3]);
  const auto options = GameOption::instance;
  const bool isScaled =
      options && options->resolution_Convert != Vec2(0); // zero until a resolution has been chosen
  const Vec2 drawn = isScaled ? options->resolution_Convert : Vec2(ScreenSize());
  // If the game draws 1280x720 on an original 2560x1440, the scale is 2, and a left edge at 100
  // becomes a margin of 200.
  const Vec2 scale = isScaled ? options->origin_resolution / drawn : Vec2(1);

  EventParamPopupWebView page;
  page.left = static_cast<int>(scale.x * topLeft.x);
  // Screen heights count from the bottom but this margin from the top: with a drawn height of 720,
  // an edge at 620 gives 100 before scaling.
  page.top = static_cast<int>(scale.y * (drawn.y - topLeft.y));
  page.right = static_cast<int>(scale.x * (drawn.x - bottomRight.x));
  page.bottom = static_cast<int>(scale.y * bottomRight.y);
  page.url = std::move(url);
  return page;
}

bool WebPage::Open(const EventParamPopupWebView& page) {
  if (!webView) {
    const auto log = [](const std::string& message) { LogMgr::Log(LogEnum::Default, "msg : {0}", message); };
    // The callback keeps this pointer, so the WebPage must not move while its view exists.
    const auto show = [this](const std::string&) { webView->Show(true); };
    webView = ThisHost().makeWebView({.failed = log, .refused = log, .loaded = show});
  }
  if (!webView) return false;
  webView->Load(page.url);
  webView->Show(false);
  webView->SetMargins(page.left, page.top, page.right, page.bottom);
  return true;
}

void WebPage::Hide() {
  if (webView) webView->Show(false);
}

void WebPage::Close() {
  LogMgr::Log(LogEnum::Default, "EventCloseWebView");
  webView.reset();
}
