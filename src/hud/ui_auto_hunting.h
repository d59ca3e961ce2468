#pragma once
#include "core/helpers/scene_type.h"
#include "engine/scene/component.h"

class NavController;

// Tells that the hero hunts or walks by himself, and how far he has still to go.
// Not built yet.
class UI_AutoHunting : public Component {
 public:
  enum class eUIAutoHunting : std::int32_t { NONE, AUTOHUNTING, REMAINDISTANCE };

  static inline Ref<UI_AutoHunting> instance;

  void Display(bool /*visible*/, eUIAutoHunting /*face*/, Ref<NavController> /*walk*/ = {},
               int /*questId*/ = 0, E_FIELDSCENE_SUBTYPE /*destination*/ = {},
               bool /*goOverHunting*/ = false) {}
};
