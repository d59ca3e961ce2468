#pragma once
#include <memory>

#include "engine/host/host.h"

class Widget;
struct EventParamPopupWebView;

// The margins, in pixels of the device, that leave a web page just this widget's area.
EventParamPopupWebView PageOver(const Widget& area, std::string url);

// The host's web view, for as long as a page is open.
class WebPage {
 public:
  // The page shows once it has loaded. False when the host has no web view to give.
  bool Open(const EventParamPopupWebView& page);
  void Hide();
  void Close();

 private:
  std::unique_ptr<WebView> _web_view_object;
};
