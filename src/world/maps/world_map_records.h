#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "engine/base/ref.h"

// Records of the windows for the world map and the way points.
class Button;
class GridLayout;
class Label;
class Picture;
class PositionTween;
class ScaleTween;
class SceneObject;
class ScrollView;
class Sprite;
struct TableDataBaseMap;
struct TableDataBaseMapObject;
struct TableDataRegionMap;
struct TableDataWorld;
struct TableDataWorldList;

// The levels: all worlds, the regions of one, the base maps of a region, and one base map.
enum class WorldMapState : std::int32_t { MAIN_WORLD, WORLD, SUB_WORLD, REGION, MAX };
enum class WorldMapItemType : std::int32_t {
  MainWorld_Item,
  World_Item,
  Region_Item,
  NPC_Item,
  WayPoint_Item,
  World_Icon,
  None
};
enum class WorldMapRegionType : std::int32_t { NONE, NORMAL, CASTLE };
// How crowded a castle is with players. NONE: nothing is shown.
enum class Complexity : std::int32_t { NONE = -1, GOOD, NORMAL, CONFUSION, FULL };
// The tabs of a base map. Objects of the type BASE are drawn on every tab, but never listed.
enum class NPC_Info_Type : std::int32_t { BASE, NPC, MONSTER, OTHER };

// Table rows of the maps that are shown.
struct WorldMapTableData {
  const TableDataBaseMap* baseMap = nullptr;
  const TableDataRegionMap* regionMap = nullptr;
  const TableDataWorld* worldMap = nullptr;
  const TableDataWorldList* worldMapList = nullptr;
};

// Ids of the maps on which the hero is.
struct CurrWorldMap {
  std::int32_t baseMapId = 0, regionMapId = 0, worldMapId = 0;
};

// A world or a region.
struct worldMapData {
  std::int32_t id = 0, node_no = 0, limit_level = 0;
  std::string name{}, bg{}, icon{};
  std::int32_t min_lv = 0, max_lv = 0;
  WorldMapRegionType regionType = WorldMapRegionType::NONE;
  std::int32_t regionCode = 0;
  Complexity complexity = Complexity::NONE;
  std::int32_t minimap_control = 0;
  std::int32_t show_min_level = 0; // level that the player needs to see the entry
};

// The base maps of a region, and the objects on a base map, are stored as table rows: the window adds no data
// to them.
using regionMapData = const TableDataBaseMap*;
using baseMapNpcData = const TableDataBaseMapObject*;

// An object to which a quest leads, and the maps that contain it. Unknown ids are 0.
struct WorldmapQuestData {
  std::int32_t Npc_Id = 0, BaseMap_Id = 0, RegionMap_Id = 0, WorldMap_Id = 0;
};

struct WorldMapPopupObj {
  Ref<SceneObject> PopupBody, ZoneInfo, ZoneMap, BlackBG;
  Ref<Label> TicketCount;
  Ref<Picture> WorldMapBG;
  Ref<ScrollView> MainWorldScrollObj;
  Ref<Picture> MainWorld;
  Ref<Sprite> MiniMap;
  std::array<Ref<Label>, 4> RegionNameButtons; // by WorldMapState; the first level has none
  std::array<Ref<Button>, 3> NpcTypeButtons;
  std::array<Ref<SceneObject>, 3> NpcTypeButtonsEff;
  Ref<ScrollView> ScrollObj;
  Ref<GridLayout> scrollGrid;
  Ref<SceneObject> nodeParent, npcNode; // the layouts of an upper level and of a base map
  Ref<SceneObject> Popup;
  Ref<Label> WarpCost;
};

// The row and the icon of an object.
struct NpcListItemData {
  Ref<SceneObject> obj; // row in the list; null if the object is only drawn
  Ref<ScaleTween> NodeTw; // nothing reads this
};

struct WayPointPopupObj {
  Ref<SceneObject> PopupBody;
  Ref<ScrollView> ScrollObj;
  Ref<GridLayout> scrollGrid;
  Ref<PositionTween> twCom;
};

struct WayPointListItemData {
  Ref<SceneObject> MainObj, MoveButton, Eff;
};
