#pragma once
#include <cstdint>

#include "engine/scene/component.h"

enum class WorldMap_UI_DIE_STATE : std::int32_t { DEFAULT, REVIVAL, EXIT };

// What a dead hero can do in a field.
// Not built yet.
class UI_WorldDie : public Component {
 public:
  static inline Ref<UI_WorldDie> instance;

  void Activate(std::uint32_t /*hero*/, WorldMap_UI_DIE_STATE /*state*/, bool /*isGoodsEnough*/) {}
  void Deactivate() {}
};
