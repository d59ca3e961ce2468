#pragma once
#include "entry/notices/web_page.h"
#include "ui/popups/common_popup.h"

class Label;
class Picture;
class ScrollView;
struct EventParamPopupEvent;

// Shows a web page over the game. The event that opens the page contains its margins.
class UI_PopupWebView : public CommonPopup {
 public:
  static void Describe(Kind<UI_PopupWebView>& kind);

 private:
  void RegisterEventObject() override;
  void EventOpenWebView(const EventParam& param);
  void EventCloseWebView();
  // Hides the page, but keeps the web view for the next one.
  void CloseEvnet();

  WebPage page;
};

// A titled frame around a notice: a picture, a web page or a text.
class UI_PopupEvent : public CommonPopup {
 public:
  static inline Ref<UI_PopupEvent> instance; // null until it has been opened
  static bool IsOpen() { return instance && instance->isOpened; }

  static void Describe(Kind<UI_PopupEvent>& kind);

 private:
  void RegisterEventObject() override;
  void OpenPopupEvent(const EventParamPopupEvent& param);
  void ClosePopupEvent();
  // Called when the player closes the notice.
  void CloseEvent();

  Ref<Label> titleLabel;
  Ref<Widget> content;
  Ref<Picture> picture;
  Ref<SceneObject> pageHint;
  Ref<ScrollView> textView;
  Ref<Label> text;
  bool isOpened = false;
};
