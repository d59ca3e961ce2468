#pragma once
#include <string>

#include "engine/scene/component.h"

// Not built yet.
class UI_PopupEntryWebView : public Component {};

// The title scene's frame around a web page.
// Not built yet.
class UI_PopupEntryEvent : public Component {
 public:
  void OpenPopupEvent(const std::string& /*url*/, const std::string& /*title*/,
                      Ref<UI_PopupEntryWebView> /*entryWebView*/) {}
};
