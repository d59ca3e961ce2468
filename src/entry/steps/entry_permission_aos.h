#pragma once
#include "entry/steps/entry_component_base.h"

// The step that asks the player for permissions.
class EntryPermissionAOS : public EntryComponentBase {
 public:
  void PermissionInfoView() {}
};
