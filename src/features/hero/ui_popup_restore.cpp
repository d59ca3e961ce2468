/*
 * Keeps one popup of lost equipment at a time: a new one destroys the former's object, then takes
 * its place as the instance.
 */
#include "features/hero/ui_popup_restore.h"

COMPONENT(UI_PopupRestore);

void UI_PopupRestore::OnCreate() {
  if (instance) instance->Object().Destroy();
  instance = *this;
}
