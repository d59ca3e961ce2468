// Draws each zone of the minimap's table from its scene, seen straight from above. Also writes the layouts
// that place the objects of the base maps by their portal rows. Run it from the root of the work tree
// whenever a scene or one of those rows has changed.
#include <fstream>
#include <set>

#include "engine/scene/template.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/table_parser.h"
#include "tools/studio.h"
#include "world/maps/zone_picture.h"

namespace {

constexpr float cameraHeight = 200;
constexpr std::string_view madeBy = "<!-- Written by tools/draw_maps.cpp. -->\n";

std::string TablePath(std::string_view name) {
  return fmt::format("Data/Table/GameData/Kestrix/{}", name);
}

void Write(const std::filesystem::path& file, std::string_view text) {
  std::filesystem::create_directories(file.parent_path());
  if (!(std::ofstream(file) << madeBy << text)) LogError("{} can't be written", file.string());
}

// Returns the names of the scene's areas that lie on the zone's picture.
std::set<std::string> AreasOn(const TableDataWorldMiniMap& zone) {
  static const TableParser<TableDataFieldArea> areas(TablePath("World_FieldArea"));
  std::set<std::string> names;
  for (const TableDataFieldArea* area : areas.GetDatas()) {
    const bool isInside = area->minPos.x < zone.max_x && area->maxPos.x > zone.min_x &&
                          area->minPos.z < zone.max_y && area->maxPos.z > zone.min_y;
    if (area->sceneNumber == zone.scenetotalID && isInside)
      names.insert(fmt::format("Area{}", area->areaNumber));
  }
  return names;
}

// Loads the visible objects of a scene without the components that make them act. Leaves out areas that lie
// elsewhere, because their cliffs may reach into the picture.
void SetUpScenery(const std::string& scene, const std::set<std::string>& areas) {
  const auto file = FindAssetFile("Scenes/" + scene, ".scene");
  if (!file) return LogError("there is no scene {}", scene);
  TemplateReader reader(ReadTextFile(*file).value_or(""), file->string());
  while (reader.Step()) {
  }
  const TemplateAsset scenery(reader.Finish());
  for (const Ref<Component>& component : scenery.Root().GetAllBelow<Component>(true)) {
    SceneObject& object = component->Object();
    if (object.Parent() && object.Parent()->name.starts_with("Area"))
      object.Parent()->SetActive(areas.contains(object.Parent()->name));
    if (!component.As<Visual>() && !component.As<Daylight>()) component->Remove();
  }
  scenery.Root().Copy();
  if (Daylight::instance) Daylight::instance->fog = {.start = 2 * cameraHeight, .end = 3 * cameraHeight};
}

void DrawZone(FrameDrawer& drawer, const TableDataWorldMiniMap& zone, const std::string& scene) {
  SetUpScenery(scene, AreasOn(zone));
  SceneObject& eye = NewObject("Eye");
  eye.SetPosition({(zone.min_x + zone.max_x) / 2, cameraHeight, (zone.min_y + zone.max_y) / 2});
  eye.SetEuler({90, 0, 0});
  eye.Add<Camera>().halfHeight = SquareView((zone.max_y - zone.min_y) / 2);

  const std::filesystem::path picture = "assets/" + zone.filePath + ".png";
  std::filesystem::create_directories(picture.parent_path());
  SaveBitmap(drawer.Look(), picture);
  Lifecycle::EndAll();
}

// The world map uses the minimap's picture as a sprite.
void WriteAtlas(const TableDataBaseMap& map) {
  Write(fmt::format("assets/{}.atlas", std::filesystem::path(map.bg_image).parent_path().string()),
        fmt::format("<atlas picture=\"../MiniMap/{0}.png\">\n  <sprite name=\"zone\" area=\"0 0 {1} "
                    "{1}\"/>\n</atlas>\n",
                    map.scene_name, zonePictureSize));
}

// A gate is drawn where it stands, and every other object where a walk to it ends.
void WriteLayouts() {
  constexpr int townsperson = 1; // a value of object_type
  const TableParser<TableDataBaseMap> maps(TablePath("BaseMap"));
  const TableParserTwokey<TableDataBaseMapObject> objects(TablePath("BaseMapObject"));
  const TableParser<TableDataPortal> portals(TablePath("World_Portal"));
  const TableParser<TableDataFieldArea> areaTable(TablePath("World_FieldArea"));
  const auto areas = areaTable.GetDatas();
  for (const TableDataBaseMap* map : maps.GetDatas()) {
    const auto area = std::ranges::find(areas, map->reference_id, &TableDataFieldArea::basemap_id);
    if (area == areas.end()) continue;
    std::string nodes;
    for (const TableDataBaseMapObject* object : objects.GetGroupData(map->reference_id)) {
      const TableDataPortal* portal = portals.GetData(object->world_potal_id);
      if (!portal) continue;
      // A walk to a lair ends in front of it.
      const Vec2 place =
          PlaceOnZonePicture(**area, object->object_type == townsperson ? portal->endPos : portal->startPos);
      nodes += fmt::format("  <object at=\"{}\" x=\"{:.0f}\" y=\"{:.0f}\"/>\n", object->node_index, place.x,
                           place.y);
    }
    const std::filesystem::path file = "assets/" + map->node_Prefab + ".template";
    Write(file, fmt::format("<template name=\"{}\">\n{}</template>\n", file.stem().string(), nodes));
    WriteAtlas(*map);
  }
}

void DrawMaps(FrameDrawer& drawer) {
  const TableParser<TableDataWorldMiniMap> zones(TablePath("minimap"));
  const TableParser<TableDataSceneInfo> scenes(TablePath("Scene_total"));
  for (const TableDataWorldMiniMap* zone : zones.GetDatas()) {
    if (const auto* scene = scenes.GetData(zone->scenetotalID)) DrawZone(drawer, *zone, scene->sceneName);
  }
  WriteLayouts();
}

} // namespace

int main() {
  return DrawOffScreen(zonePictureSize, DrawMaps);
}
