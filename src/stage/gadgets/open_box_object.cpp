#include "stage/gadgets/open_box_object.h"

COMPONENT(OpenBoxObject);

void OpenBoxObject::Describe(Kind<OpenBoxObject>& kind) {
  kind.Extends<GadgetObject>();
}

void OpenBoxObject::OnFrame() {
  if (const auto arrived = TakeFirst(lsTriggerEnter)) arrived->Send("InGadget", gadgetInfo);
  if (const auto left = TakeFirst(lsTriggerExit)) left->Send("OutGadget");
}
