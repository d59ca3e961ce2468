#pragma once
#include "combat/gadgets/gadget_object.h"

// Heals the first who steps on it, and is gone.
class FoodObject : public GadgetObject {
 public:
  static void Describe(Kind<FoodObject>& kind);
  void OnFrame() override;
};
