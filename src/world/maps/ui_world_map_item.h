#pragma once
#include "engine/scene/object.h"
#include "world/maps/world_map_records.h"

template <class T>
class Kind;

// An entry of the world map or of the list of way points that can be tapped. Its id is the name of its object
// (for rows of a list), or of the parent.
class UI_WorldMapItem : public Component {
 public:
  // Makes an entry of that type from the template `look`.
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
