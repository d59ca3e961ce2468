#pragma once
#include "combat/gadgets/gadget_object.h"

// A treasure box: tells a hero when it is within reach, and when no longer.
class OpenBoxObject : public GadgetObject {
 public:
  static void Describe(Kind<OpenBoxObject>& kind);
  void OnCreate() override { gadgetInfo = {Object(), E_GadgetType::TREASUREBOX}; }
  void OnFrame() override;
};
