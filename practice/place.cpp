/*
 * Answers questions about a region from its scene row, and finds players among those present in a
 * place. The scene lookups share one search by region code that may return null: `Scene` turns
 * this into an exception, which `Kind` passes on, while `IsOpen` treats it as closed.
 */
#include "practice/place.h"

#include "practice/player/tables.h"
#include "practice/shared_tables.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/kinds/scene_type.h"

namespace practice {

namespace {

const Table<TableDataSceneInfo> sceneTable("Kestrix/Scene_total");

// Returns null if the region has no scene.
const TableDataSceneInfo* SceneOf(std::int32_t region) {
  const auto scenes = sceneTable->GetDatas();
  const auto found = std::ranges::find(scenes, region, &TableDataSceneInfo::regionCode);
  // Region 0 means no region, so it gives null even if a row has that code.
  return region == 0 || found == scenes.end() ? nullptr : *found;
}

} // namespace

const TableDataSceneInfo& Place::Scene() const {
  if (const auto* scene = SceneOf(region)) return *scene;
  throw std::runtime_error(fmt::format("Region {} has no scene", region));
}

PlaceKind Place::Kind() const {
  return IsField(E_SceneType{Scene().sceneType}) ? PlaceKind::Field : PlaceKind::Town;
}

std::shared_ptr<Player> Place::Find(std::uint32_t objectId) const {
  const auto found =
      std::ranges::find(present, objectId, [](const auto& player) { return player->location.objectId; });
  return found == present.end() ? nullptr : *found;
}

bool IsOpen(std::int32_t region) {
  const auto* scene = SceneOf(region);
  // The null check must come first. A public scene type isn't enough: a scene with a subtype stays
  // closed.
  return scene && IsPublicTownOrOpenField(E_SceneType{scene->sceneType}) &&
         E_FIELDSCENE_SUBTYPE{scene->subSceneType} == E_FIELDSCENE_SUBTYPE::NONE;
}

vector2 StartOf(std::int32_t region) {
  const auto* row = regionTable->GetData(region);
  return row ? vector2{row->defaultPosX, row->defaultPosZ} : vector2{};
}

float Distance(vector2 from, vector2 to) {
  return std::hypot(to.x - from.x, to.z - from.z);
}

} // namespace practice
