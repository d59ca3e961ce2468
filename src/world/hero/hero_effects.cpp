// Leaves out some effects of hits while the player's hero attacks fast in a field.
#include "core/effects/effect_manager.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/messages/receivers.h"
#include "world/skills/world_map_unit_data.h"

namespace {

// Without a hero in a field or his state, blows do not count as fast. Otherwise steps 0 to 2 of
// the chain do, and step 3 no longer does.
const DefineHook fastBlows(IsHeroStrikingFast, [] {
  constexpr int shownFrom = 3; // step of the chain from which no effects are left out
  const auto hero = FieldHero();
  return hero && hero->pcState && hero->pcState->currentCombo < shownFrom;
});

} // namespace

// The decision to skip goes both into the choice of the pool and, reversed, into Take. The result
// is null if there is no pool.
Ref<SceneObject> EffectManager::Fetch(EffectType type, const Vec3& position, const Quat& rotation,
                                      const WorldMap_PC_Controller& hero, bool isAutoRelease) {
  const bool skips = SkipsEffect(type, hero);
  Pool* pool = FindOrCreatePool(type, skips);
  return pool ? Take(type, *pool, position, rotation, !skips, isAutoRelease) : nullptr;
}

// Only the types listed in skipEffectNum can be left out, and only before the chain reaches the
// hero's normalAttackCount. With a count of 4, steps 0 to 3 skip the effect and step 4 shows it.
// If the table has no row for the unit, nothing is skipped.
bool EffectManager::SkipsEffect(EffectType type, const WorldMap_PC_Controller& hero) const {
  if (std::ranges::count(skipEffectNum, type) == 0) return false;
  const auto* step = TableManager::instance->tableDataJobStep.GetData(hero.unitData->unitId, 1);
  return step && hero.pcState->currentCombo < step->normalAttackCount;
}

Ref<SceneObject> UnitController::FetchEffect(EffectType effectType, const WorldMap_PC_Controller& con,
                                             bool isAutoRelease) const {
  return AttackFetchEffect(effectType, Vec3(0), noRotation, con, isAutoRelease);
}

Ref<SceneObject> UnitController::AttackFetchEffect(EffectType effectType, const Vec3& pos, const Quat& rot,
                                                   const WorldMap_PC_Controller& con,
                                                   bool isAutoRelease) const {
  // Callers have to expect an empty result, both when effects are hidden and when no manager
  // exists.
  if (!IsEffectVisible() || !EffectManager::instance) return {};
  return EffectManager::instance->Fetch(effectType, pos, rot, con, isAutoRelease);
}
