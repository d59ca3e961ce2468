#pragma once
#include <string_view>

#include "core/events/callbacks.h"
#include "engine/scene/object.h"

class Label;

// The message of the start-up, for the time before the game's texts and popups are there.
class UI_PanelConfirm : public Component {
 public:
  static void Describe(Kind<UI_PanelConfirm>& kind);

  // It never hides itself: the callback decides.
  void Set(std::string_view title, std::string_view contents, VoidVoidDelegate onConfirm);
  void OnClickConfirm();

 private:
  Ref<Label> titleLabel, contentLabel, confirmLabel;
  VoidVoidDelegate confirm;
};
