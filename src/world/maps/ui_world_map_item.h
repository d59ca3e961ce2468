#pragma once
#include "engine/scene/object.h"
#include "world/maps/world_map_records.h"

template <class T>
class Kind;

// What can be tapped on the world map and in the list of way points. A row is named by its id; anything else
// stands below a node that is.
class UI_WorldMapItem : public Component {
 public:
  // A copy of the template, of that kind.
  static UI_WorldMapItem& MakeUnder(SceneObject& look, Ref<SceneObject> parent, WorldMapItemType type);

  static void Describe(Kind<UI_WorldMapItem>& kind);
  void OnCreate() override;

  void ButtonClick();
  void InfoButtonClick();
  void MoveButtonClick();

  WorldMapItemType TYPE = WorldMapItemType::None;
  WorldMapRegionType worldmapRegionType = WorldMapRegionType::NONE;
  std::int32_t worldmapRegionCode = -1;

 private:
  int Id() const;
};
