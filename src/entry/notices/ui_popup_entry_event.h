#pragma once
#include <string>

#include "engine/scene/object.h"
#include "entry/notices/web_page.h"

class Label;

// The title scene's web page: the common popups aren't there yet when the terms are read.
class UI_PopupEntryWebView : public Component {
 public:
  static void Describe(Kind<UI_PopupEntryWebView>& kind);

  void EventOpenWebView(const EventParamPopupWebView& param);
  void EventCloseWebView();
  // Keeps the web view for the next page.
  void CloseEvnet();

 private:
  WebPage page;
};

// The frame around it.
class UI_PopupEntryEvent : public Component {
 public:
  static void Describe(Kind<UI_PopupEntryEvent>& kind);
  void OnFrame() override;

  void OpenPopupEvent(const std::string& url, const std::string& title,
                      Ref<UI_PopupEntryWebView> entryWebView);
  void CloseWebView();

 private:
  void OnClickClose();

  Ref<Label> titleLabel;
  Ref<Widget> content;
  Ref<UI_PopupEntryWebView> webview;
  bool isOpened = false;
};
