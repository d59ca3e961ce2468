/*
 * Empties both lists of reports each frame, and sends gadgetInfo to arrivals so that they know the
 * gadget's kind.
 */
#include "stage/gadgets/open_box_object.h"

COMPONENT(OpenBoxObject);

void OpenBoxObject::Describe(Kind<OpenBoxObject>& kind) {
  kind.Extends<GadgetObject>();
}

void OpenBoxObject::OnFrame() {
  for (const auto& arrived : TakeAll(lsTriggerEnter)) arrived->Send("InGadget", gadgetInfo);
  for (const auto& left : TakeAll(lsTriggerExit)) left->Send("OutGadget");
}
