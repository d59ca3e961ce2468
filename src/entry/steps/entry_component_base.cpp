/*
 * Remembers the manager, so OnServerList may only be called after Activate.
 */
#include "entry/steps/entry_component_base.h"

#include "entry/steps/entry_manager.h"

void EntryComponentBase::Activate(EntryManager& manager) {
  entryManager = manager;
}

void EntryComponentBase::OnServerList() {
  entryManager->OnServerList();
}
