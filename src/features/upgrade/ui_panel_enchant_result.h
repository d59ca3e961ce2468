#pragma once
#include "engine/scene/kind.h"
#include "player/items/item_kinds.h"

enum class ITEM_ENCHANT_RESULT : std::int32_t;

// Reveals what has become of an enchanted piece.
// Not built yet.
class UI_PanelEnchantResult : public Component {
 public:
  static void Describe(Kind<UI_PanelEnchantResult>&) {}

  void OpenPopup(ITEM_ENCHANT_RESULT /*result*/, bool /*isGuard*/, const SharedItem& /*before*/,
                 const SharedItem& /*after*/) {}
  void ClosePopup() {}
};
