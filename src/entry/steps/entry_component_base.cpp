#include "entry/steps/entry_component_base.h"

#include "entry/steps/entry_manager.h"

void EntryComponentBase::Activate(EntryManager& manager) {
  entry_manager = manager;
}

void EntryComponentBase::OnServerList() {
  entry_manager->OnServerList();
}
