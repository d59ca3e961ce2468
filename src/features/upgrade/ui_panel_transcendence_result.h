#pragma once
#include "engine/scene/kind.h"
#include "player/items/item_kinds.h"

enum class Transcendence_Type : std::int32_t;

// Reveals what has become of a transcended piece.
// Not built yet.
class UI_PanelTranscendenceResult : public Component {
 public:
  static void Describe(Kind<UI_PanelTranscendenceResult>&) {}

  void OpenPopup(int /*result*/, const SharedItem& /*item*/, Transcendence_Type /*type*/,
                 const SharedItem& /*after*/) {}
  void ClosePopup() {}
};
