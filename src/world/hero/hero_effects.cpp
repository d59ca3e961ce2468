// The effects of blows that a hero in the field leaves out while he strikes fast.
#include "core/effects/effect_manager.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/skills/world_map_unit_data.h"

Ref<SceneObject> EffectManager::Fetch(EffectType type, const Vec3& position, const Quat& rotation,
                                      const WorldMap_PC_Controller& hero, bool isAutoRelease) {
  const bool skips = CheckSkipNum(type, hero);
  Pool* pool = FindOrCreatePool(type, skips);
  return pool ? Take(type, *pool, position, rotation, !skips, isAutoRelease) : nullptr;
}

bool EffectManager::CheckSkipNum(EffectType type) const {
  constexpr int shownFrom = 3; // blows
  const auto hero = FieldHero();
  return hero && hero->pcState && hero->pcState->currentCombo < shownFrom &&
         std::ranges::count(skipEffectNum, type) > 0;
}

bool EffectManager::CheckSkipNum(EffectType type, const WorldMap_PC_Controller& hero) const {
  if (std::ranges::count(skipEffectNum, type) == 0) return false;
  const auto* step = TableManager::instance->tableDataJobStep.GetData(hero.unitData->unitId, 1);
  return step && hero.pcState->currentCombo < step->normalAttackCount;
}
