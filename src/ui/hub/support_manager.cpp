/*
 * Makes the hub a single lasting component, and puts copies of window templates below its object.
 */
#include "ui/hub/support_manager.h"

#include "core/helpers/lasting_instance.h"
#include "engine/scene/assets.h"
#include "ui/hub/open_windows.h"

COMPONENT(SupportManager);

void SupportManager::OnCreate() {
  // A second hub removes itself, so that instance and its stacks stay with the first.
  if (!BecomeLastingInstance(*this, instance)) Remove();
}

Ref<SceneObject> CreateWindow(std::string_view path) {
  const auto hub = SupportManager::instance;
  const Ref<SceneObject> window = hub ? LoadTemplate(path) : nullptr;
  return window ? window->CopyUnder(hub->Object()) : nullptr;
}
