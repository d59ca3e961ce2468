#include "net/network_manager.h"

#include "engine/object.h"

COMPONENT(NetworkManager);

namespace {

Ref<NetworkManager> instance;

} // namespace

NetworkManager& NetworkManager::Instance() {
  if (!instance) {
    SceneObject& object = NewObject("NetworkManager");
    object.SurviveSceneChanges();
    instance = object.Add<NetworkManager>();
  }
  return *instance;
}
