#include "stage/run/stage_manager.h"

#include "combat/monsters/monster_controller.h"
#include "stage/run/spawn_manager.h"

COMPONENT(StageManager);

void StageManager::SummonMonster(std::int32_t _index, int _count, MonsterController& controller) {
  const SceneObject& summoner = controller.Object();
  controller.OldPosion = summoner.Position();
  for (int i = 0; i < _count; ++i) {
    const Quat turn = FromEuler(up * (360.0f * static_cast<float>(i) / static_cast<float>(_count)));
    SpawnManager::instance->Spawn(_index, summoner.Position() + turn * summoner.Right() * 1.5f,
                                  summoner.Rotation());
  }
}
