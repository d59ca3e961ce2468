#pragma once
#include <cstdint>
#include <string_view>

#include "engine/scene/component.h"

enum class E_PoolType : std::int32_t {
  TYPE_SKILL,
  TYPE_MONSTER,
  TYPE_OBJECT,
  TYPE_STATEEFFECT,
  TYPE_GADGET,
  TYPE_CHARACTER,
  TYPE_VEHICLE
};

// Pools of objects that appear often.
class ResourceManager : public Component {
 public:
  static inline Ref<ResourceManager> instance;

  void AllDeletePool() {}
  // The template of that kind and id, loaded from the path when it is asked for first.
  Ref<SceneObject> ResourceLoad(E_PoolType /*type*/, std::int32_t /*id*/, std::string_view /*path*/) {
    return {};
  }
};
