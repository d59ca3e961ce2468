#pragma once
#include <string>

#include "engine/scene/object.h"
#include "entry/notices/web_page.h"

class Label;

// The web page of the title scene. It shows the terms, because the common popups don't exist yet.
class UI_PopupEntryWebView : public Component {
 public:
  static void Describe(Kind<UI_PopupEntryWebView>& kind);

  void EventOpenWebView(const EventParamPopupWebView& param);
  void EventCloseWebView();
  // Hides the page, but keeps the web view for the next one.
  void CloseEvnet();

 private:
  WebPage page;
};

// The frame around the title scene's web page.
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
