#pragma once
#include <cstdint>

#include "engine/scene/object.h"

// Puts the chosen hero on the town's square, until the town has an owner that does.
// Not built yet.
class BareTown : public Component {
 public:
  static inline std::int32_t heroClass = 0;

  static void Describe(Kind<BareTown>&) {}
  void OnStart() override;
};
