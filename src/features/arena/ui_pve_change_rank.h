#pragma once
#include "engine/scene/component.h"

// Shows the rise or fall to another tier.
// Not built yet.
class UI_PVE_ChangeRank : public Component {
 public:
  void InitChangeRank(int /*beforeTier*/, int /*curTier*/) {}
};
