#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "tables/rows/table_data.h"

// A scene that the hero can enter.
struct TableDataSceneInfo : ITableData {
  std::string sceneName;
  std::int32_t groupID = 0;
  std::int32_t sceneType = 0; // an E_SceneType
  std::string localizeName;
  std::int32_t regionCode = 0;
  std::string BgmName;
  std::int32_t serverNodeIndex = 0;
  std::int32_t pk_area = 0;
  std::int32_t fieldType_icon = 0;
  std::int32_t scene_info_id = 0;
  std::int32_t subSceneType = 0;
  std::int32_t vehicleFunction = 0;
  std::int32_t restFunction = 0; // whether the hero may ride and rest here
  void Columns(Cells& cells) override;
};

// A map of the area window.
struct TableDataBaseMap : ITableData {
  std::int32_t region_group_id = 0;
  std::string name;
  std::int32_t node_no = 0;
  std::int32_t limit_level = 0;
  std::string scene_name;
  std::string bg_image;
  std::string icon;
  std::string node_Prefab;
  std::int32_t map_type = 0;
  std::int32_t min_lv = 0;
  std::int32_t max_lv = 0;
  std::int32_t hideCharName = 0;
  void Columns(Cells& cells) override;
};

// A point of a base map that can be visited; the second key is the point's own number.
struct TableDataBaseMapObject : ITableDataTwokey {
  std::int32_t object_type = 0;
  std::string name;
  std::int32_t world_potal_id = 0;
  std::int32_t material_type = 0;
  std::int32_t material_type_count = 0; // tickets for travelling there at once
  std::string icon;
  float icon_scale_x = 0;
  float icon_scale_y = 0;
  std::string area_imgae;
  float area_image_offset_x = 0;
  float area_image_offset_y = 0;
  float area_image_rotation_z = 0;
  float area_image_scale_x = 0;
  float area_image_scale_y = 0;
  std::string name_tag_id;
  float name_tag_offset_x = 0;
  float name_tag_offset_y = 0;
  std::int32_t node_index = 0;
  std::int32_t monster_id = 0;
  void Columns(Cells& cells) override;
};

// A region of the world map.
struct TableDataRegionMap : ITableData {
  std::int32_t world_group_id = 0;
  std::string name;
  std::int32_t node_no = 0;
  std::int32_t limit_level = 0;
  std::string bg_image;
  std::string icon;
  std::array<std::int32_t, 10> basmap_id{};
  std::string node_prefab;
  std::int32_t min_lv = 0;
  std::int32_t max_lv = 0;
  std::int32_t regionType = 0;
  std::int32_t regionCode = 0;
  float pivot = 0;
  std::int32_t collectoin_view = 0;
  std::int32_t minimap_control = 0;
  std::int32_t show_min_level = 0;
  void Columns(Cells& cells) override;
};

// A world of the world map.
struct TableDataWorld : ITableData {
  std::string name;
  std::string bgImage;
  std::array<std::int32_t, 10> region_id{};
  std::string node_prefab;
  std::int32_t worldList_Group_ID = 0;
  void Columns(Cells& cells) override;
};

// A group of worlds.
struct TableDataWorldList : ITableData {
  std::string name;
  std::string bgImage;
  std::array<std::int32_t, 10> world_id{};
  std::string node_prefab;
  void Columns(Cells& cells) override;
};

// The rules of a region; the id is its code.
struct TableDataWorldRegion : ITableData {
  float defaultPosX = 0;
  float defaultPosZ = 0;
  std::int32_t usePotion = 0;
  std::int32_t rebirth_allow = 0;
  std::int32_t max_daily_entercnt = 0;
  void Columns(Cells& cells) override;
};

// Where a monster of the field appears.
struct TableDataWorldMapRP : ITableData {
  std::int32_t monsterID = 0;
  std::int32_t respawnX = 0;
  std::int32_t respawnZ = 0;
  std::int32_t respawnTime = 0;
  std::int32_t respawnGroupID = 0;
  std::int32_t respawnGroupValue = 0;
  std::int32_t worldMap_FieldID = 0;
  std::int32_t worldMap_ZoneID = 0;
  std::int32_t regionCode = 0;
  std::int32_t worldMap_SceneNumber = 0;
  std::int32_t worldMap_ZoneNumber = 0;
  std::int32_t alliance = 0;
  void Columns(Cells& cells) override;
};

// A way from one region or scene to another.
struct TableDataPortal : ITableData {
  std::int32_t regionTrans = 0;
  std::int32_t mapID = 0;
  std::int32_t departure_region = 0;
  Vec3 startPos{};
  std::int32_t arrival_region = 0;
  Vec3 endPos{};
  std::int32_t fieldType = 0;
  std::string nameTag;
  Vec3 offset{}; // position of the name tag, relative to the portal
  std::int32_t sceneNum = 0;
  std::int32_t portalArea = 0;
  std::int32_t targetPortalIndex = 0; // the portal that it leads to
  std::int32_t dungeonID = 0;
  std::int32_t dungeon_GroupID = 0;
  std::int32_t pathfind_Category = 0;
  void Columns(Cells& cells) override;
};

// A destination in the way-point window.
struct TableDataWayPoint : ITableData {
  std::string name;
  std::string scene_name;
  std::int32_t world_potal_id = 0;
  std::int32_t wealth_type = 0;
  std::int32_t wealth_type_count = 0;
  void Columns(Cells& cells) override;
};

// A crossing between regions, for path finding.
struct TableDataRegionWP : ITableData {
  std::int32_t departure_region_code = 0;
  float departure_x = 0;
  float departure_z = 0;
  std::int32_t arrival_region_code = 0;
  float arrival_x = 0;
  float arrival_z = 0;
  std::string desc;
  std::int32_t fieldtype = 0;
  std::string nametag;
  float Offset_x = 0;
  float Offset_y = 0;
  float Offset_z = 0;
  void Columns(Cells& cells) override;
};

// A way point within one map.
struct TableDataWP : ITableData {
  std::int32_t WP_ID = 0; // stays 0
  std::int32_t Map_ID = 0;
  float Start_WP_Area = 0;
  float Start_WP_X = 0;
  float Start_WP_Y = 0;
  float End_WP_Area = 0;
  float End_WP_X = 0;
  float End_WP_Y = 0;
  std::int32_t fieldtype = 0;
  std::string nametag;
  float Offset_x = 0;
  float Offset_y = 0;
  float Offset_z = 0;
  void Columns(Cells& cells) override;
};

// A link between two way points of one map.
struct TableDataMapPathWay : ITableData {
  std::string sceneName;
  std::int32_t pre_point_index = 0;
  std::int32_t next_point_index = 0;
  void Columns(Cells& cells) override;
};

// A route over several maps: the way points in the order in which they are passed.
struct TableDataMapPathWayMultiple : ITableData {
  static constexpr int MAX_PATH = 24;
  std::vector<std::int32_t> pathWay;
  void Columns(Cells& cells) override;
};

// A picture of a scene from above, and which part of the scene it shows.
struct TableDataWorldMiniMap : ITableData {
  std::int32_t scenetotalID = 0;
  std::int32_t zoneID = 0;
  std::string filePath;
  float min_x = 0;
  float min_y = 0;
  float max_x = 0;
  float max_y = 0;
  float offset_x = 0;
  float offset_y = 0;
  float offseticon_x = 0;
  float offseticon_y = 0;
  void Columns(Cells& cells) override;
};

// A picture of the loading screen.
struct TableDataBaseLoadingInfo : ITableData {
  std::string img_url;
  std::string localize_id;
  std::string sub_localize_Id;
  void Columns(Cells& cells) override;
};

// A category of worlds to choose from.
struct TableDataGlobalServerList : ITableData {
  std::int32_t categoryIndex = 0; // number of the category's button, 1 to 6
  std::string categoryName;
  std::string categoryUtc;
  std::string categoryIcon;
  void Columns(Cells& cells) override;
};

// The place of a theme's stage.
struct TableDataWorldMap : ITableData {
  std::string themeTitle;
  std::string stageName;
  std::string sceneName;
  std::int32_t dungeonID = 0;
  void Columns(Cells& cells) override;
};

// A mark with a fixed place in a zone.
struct TableDataWorldMiniMap_Icon : ITableData {
  std::int32_t worldmapID = 0;
  std::int32_t zoneID = 0;
  std::string iconType;
  std::string filePath;
  std::string filePath_alt;
  float position_x = 0;
  float position_y = 0;
  void Columns(Cells& cells) override;
};

// The way from one NPC to another, point by point; 0 is an unused point.
struct TableDataPathLink : ITableData {
  static constexpr int MAX_PATH = 9;
  std::int32_t start_npc_id = 0;
  std::int32_t end_npc_id = 0;
  std::array<std::int32_t, MAX_PATH> pathpoint{};
  void Columns(Cells& cells) override;
};

// A place that isn't a portal.
struct TableDataPathPoint : ITableData {
  std::string sceneName;
  float pos_x = 0;
  float pos_y = 0;
  float pos_z = 0;
  std::string sceneName_target;
  std::string category;
  std::string description;
  void Columns(Cells& cells) override;
};
