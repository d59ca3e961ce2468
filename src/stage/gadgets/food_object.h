#pragma once
#include "combat/gadgets/gadget_object.h"

// Heals the first hero who steps on it, and disappears.
class FoodObject : public GadgetObject {
 public:
  static void Describe(Kind<FoodObject>& kind);
  void OnFrame() override;
};
