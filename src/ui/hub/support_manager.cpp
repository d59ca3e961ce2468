#include "ui/hub/support_manager.h"

#include "core/helpers/lasting_instance.h"

COMPONENT(SupportManager);

void SupportManager::OnCreate() {
  if (!BecomeLastingInstance(*this, instance)) Remove();
}
