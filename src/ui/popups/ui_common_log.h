#pragma once
#include <optional>
#include <string>
#include <vector>

#include "ui/popups/common_popup.h"

class Label;
class Widget;

// Shows the log lines of the start-up on the screen, for developers.
class UI_CommonLog : public CommonPopup {
 public:
  static void Describe(Kind<UI_CommonLog>& kind);

  void EventOpen(const EventParam& param);
  void EventClose() { Close(); }
  // Fades the frame out or in; the lines stay.
  void OnClickClose();

  std::vector<std::optional<std::string>> lst_log; // `nullopt` for lines that weren't texts
  std::vector<Ref<SceneObject>> lst_scroll_item;

 private:
  void RegisterEventObject() override;
  void AddLabel();

  Ref<SceneObject> scrollView, logLabel;
  Ref<Widget> frame;
  Ref<Label> currentLabel;
  bool close = false;
};
