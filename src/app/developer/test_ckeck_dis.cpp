#include "app/developer/test_ckeck_dis.h"

#include "engine/scene/scene.h"
#include "stage/run/spawn_manager.h"

COMPONENT(TestCkeckDis);

void TestCkeckDis::Describe(Kind<TestCkeckDis>& kind) {
  kind.Member("_dis", &TestCkeckDis::_dis);
}

void TestCkeckDis::OnFrame() {
  if (!_Player) {
    const auto players = FindObjectsWithTag("Player");
    _Player = players.empty() ? nullptr : players.front();
    return;
  }
  if (!SpawnManager::instance) return;
  for (const Ref<SceneObject>& monster : SpawnManager::instance->GetActivateMonster()) {
    monster->SetActive(glm::distance(monster->Position(), _Player->Position()) <= _dis);
  }
}
