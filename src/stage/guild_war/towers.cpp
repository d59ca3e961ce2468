/*
 * Registers the tower list and ActiveTower by name with the engine, so that a scene can show its
 * towers together.
 */
#include "stage/guild_war/towers.h"

#include "ui/widgets/ui_utility.h"

COMPONENT(TowerManager);

void TowerManager::Describe(Kind<TowerManager>& kind) {
  kind.Member("lst_tower", &TowerManager::lst_tower);
  kind.Operation("ActiveTower", &TowerManager::ActiveTower);
}

void TowerManager::ActiveTower() {
  for (const auto& tower : lst_tower) SetShown(tower, true);
}
