#pragma once
#include "combat/gadgets/gadget_object.h"

// A treasure box. Notifies a hero when he comes within reach and when he leaves.
class OpenBoxObject : public GadgetObject {
 public:
  static void Describe(Kind<OpenBoxObject>& kind);
  void OnCreate() override { gadgetInfo = {Object(), E_GadgetType::TREASUREBOX}; }
  void OnFrame() override;
};
