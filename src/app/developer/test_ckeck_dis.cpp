/*
 * Each frame, activates the monsters that SpawnManager lists within _dis of the first object
 * tagged Player and deactivates the others; OnDisable activates the listed ones again.
 */
#include "app/developer/test_ckeck_dis.h"

#include "combat/monsters/spawn_manager.h"
#include "engine/scene/scene.h"

COMPONENT(TestCkeckDis);

void TestCkeckDis::Describe(Kind<TestCkeckDis>& kind) {
  kind.Member("_dis", &TestCkeckDis::_dis);
}

void TestCkeckDis::OnFrame() {
  const auto players = FindObjectsWithTag("Player");
  if (players.empty() || !SpawnManager::instance) return;
  const Vec3 here = players.front()->Position();
  // The limit is inclusive: with _dis at 10, a monster exactly 10 away stays active.
  for (const Ref<SceneObject>& monster : SpawnManager::instance->GetActivateMonster())
    monster->SetActive(glm::distance(monster->Position(), here) <= _dis);
}

void TestCkeckDis::OnDisable() {
  if (!SpawnManager::instance) return;
  for (const Ref<SceneObject>& monster : SpawnManager::instance->GetActivateMonster())
    monster->SetActive(true);
}
