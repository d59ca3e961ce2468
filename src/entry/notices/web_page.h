#pragma once
#include <memory>

#include "engine/host/host.h"

class Widget;
struct EventParamPopupWebView;

// Returns the margins, in pixels of the device, with which a web page covers exactly this widget.
EventParamPopupWebView PageOver(const Widget& area, std::string url);

// The host's web view. It exists as long as a page is open.
class WebPage {
 public:
  // The page appears when it has loaded. Returns false if the host has no web view.
  bool Open(const EventParamPopupWebView& page);
  void Hide();
  void Close();

 private:
  std::unique_ptr<WebView> webView;
};
