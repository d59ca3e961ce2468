#pragma once
#include "engine/scene/kind.h"
#include "player/items/item_kinds.h"

enum class Transcendence_Type : std::int32_t { SELECT, OPTION, GEMSOCKET, ENCHANT };

// Takes an equal piece for one more option, socket or enchant level.
// Not built yet.
class UI_PanelTranscendence : public Component {
 public:
  static void Describe(Kind<UI_PanelTranscendence>&) {}

  void OpenPopup(const SharedItem& /*item*/) {}
  void CloseEvent() {}

  void ChangeMaterialItem(const SharedItems& /*materials*/) {}

  Transcendence_Type transcendenceType = Transcendence_Type::SELECT;
};
