#pragma once
#include <string_view>

#include "core/events/callbacks.h"
#include "engine/scene/object.h"

class Label;

// The message window of the start-up, for the time before the game's texts and popups exist.
class UI_PanelConfirm : public Component {
 public:
  static void Describe(Kind<UI_PanelConfirm>& kind);

  // The window doesn't close automatically: `onConfirm` has to do that.
  void Set(std::string_view title, std::string_view contents, VoidVoidDelegate onConfirm);
  void OnClickConfirm();

 private:
  Ref<Label> titleLabel, contentLabel, confirmLabel;
  VoidVoidDelegate confirm;
};
