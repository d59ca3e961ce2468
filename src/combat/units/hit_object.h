#pragma once
#include "combat/gadgets/gadget_object.h"

// A gadget that breaks after several hits.
class HitObject : public GadgetObject {
 public:
  static void Describe(Kind<HitObject>& kind);
  void OnCreate() override { gadgetInfo = {Object(), E_GadgetType::HITOBJECT}; }

  int m_MaxHitCount = 0;
};
