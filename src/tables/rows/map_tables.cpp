/*
 * Fills the rows of the map tables from the cells of their tables. Each Columns method has Keys
 * take the row's key and then names runs of fields: the number is the column of the run's first
 * field, and the others follow in the order written. Columns between two runs are skipped. The
 * order of the arguments is thus the table's layout, and swapping two fields of the same type
 * would silently swap their values.
 */
#include "tables/rows/map_tables.h"

void TableDataSceneInfo::Columns(Cells& cells) {
  Keys(cells);
  cells(1, sceneName, groupID, sceneType, localizeName, regionCode);
  // The first run ends with regionCode in column 5, so column 6 is skipped.
  cells(7, BgmName, serverNodeIndex, pk_area, fieldType_icon, scene_info_id, subSceneType, vehicleFunction,
        restFunction);
}

void TableDataBaseMap::Columns(Cells& cells) {
  Keys(cells);
  cells(1, region_group_id, name, node_no, limit_level, scene_name, bg_image, icon, node_Prefab, map_type,
        min_lv, max_lv, hideCharName);
}

void TableDataBaseMapObject::Columns(Cells& cells) {
  // The point's own number stands before the map's key here, so Keys is told to start at column 1
  // and the other fields begin at 2.
  cells(0, two_key);
  Keys(cells, 1);
  cells(2, object_type, name, world_potal_id, material_type, material_type_count, icon, icon_scale_x,
        icon_scale_y, area_imgae, area_image_offset_x, area_image_offset_y, area_image_rotation_z,
        area_image_scale_x, area_image_scale_y, name_tag_id, name_tag_offset_x, name_tag_offset_y, node_index,
        monster_id);
}

void TableDataRegionMap::Columns(Cells& cells) {
  Keys(cells);
  cells(1, world_group_id, name, node_no, limit_level, bg_image, icon, basmap_id, node_prefab, min_lv, max_lv,
        regionType, regionCode, pivot, collectoin_view, minimap_control, show_min_level);
}

void TableDataWorld::Columns(Cells& cells) {
  Keys(cells);
  cells(1, name, bgImage, region_id, node_prefab, worldList_Group_ID);
}

void TableDataWorldList::Columns(Cells& cells) {
  Keys(cells);
  cells(1, name, bgImage, world_id, node_prefab);
}

void TableDataWorldRegion::Columns(Cells& cells) {
  Keys(cells);
  cells(5, defaultPosX, defaultPosZ);
  cells(17, usePotion, rebirth_allow);
  cells(38, max_daily_entercnt);
}

void TableDataWorldMapRP::Columns(Cells& cells) {
  Keys(cells);
  // This run covers columns 1 to 7. The later runs name their own first columns, so a field added
  // at the end here would read column 8 and leave the others in place.
  cells(1, monsterID, respawnX, respawnZ, respawnTime, respawnGroupID, respawnGroupValue, worldMap_FieldID);
  cells(13, worldMap_ZoneID);
  cells(15, regionCode);
  cells(18, worldMap_SceneNumber, worldMap_ZoneNumber);
  cells(27, alliance);
}

void TableDataPortal::Columns(Cells& cells) {
  Keys(cells);
  cells(1, regionTrans);
  cells(3, mapID, departure_region);
  // The table has only x and z for both ends of the portal, in columns 6 and 7 and in 10 and 11.
  // The y of startPos and endPos keeps its initial value; only the name tag's offset has all three
  // coordinates.
  cells(6, startPos.x, startPos.z);
  cells(8, arrival_region);
  cells(10, endPos.x, endPos.z);
  cells(12, fieldType, nameTag);
  cells(14, offset.x, offset.y, offset.z);
  cells(17, sceneNum, portalArea, targetPortalIndex, dungeonID, dungeon_GroupID);
  cells(24, pathfind_Category);
}

void TableDataWayPoint::Columns(Cells& cells) {
  Keys(cells);
  cells(1, name, scene_name, world_potal_id, wealth_type, wealth_type_count);
}

void TableDataRegionWP::Columns(Cells& cells) {
  Keys(cells);
  cells(1, departure_region_code, departure_x, departure_z, arrival_region_code, arrival_x, arrival_z, desc,
        fieldtype, nametag, Offset_x, Offset_y, Offset_z);
}

void TableDataWP::Columns(Cells& cells) {
  Keys(cells);
  cells(1, Map_ID, Start_WP_Area, Start_WP_X, Start_WP_Y, End_WP_Area, End_WP_X, End_WP_Y, fieldtype, nametag,
        Offset_x, Offset_y, Offset_z);
}

void TableDataMapPathWay::Columns(Cells& cells) {
  Keys(cells);
  cells(1, sceneName, pre_point_index, next_point_index);
}

void TableDataMapPathWayMultiple::Columns(Cells& cells) {
  Keys(cells);
  // The route may take up to 24 columns, from 1 to 24, so a longer one needs a larger MAX_PATH.
  cells.Filled(1, MAX_PATH, pathWay);
}

void TableDataWorldMiniMap::Columns(Cells& cells) {
  Keys(cells);
  cells(1, scenetotalID, zoneID, filePath, min_x, min_y, max_x, max_y, offset_x, offset_y, offseticon_x,
        offseticon_y);
}

void TableDataBaseLoadingInfo::Columns(Cells& cells) {
  Keys(cells);
  cells(1, img_url, localize_id, sub_localize_Id);
}

void TableDataGlobalServerList::Columns(Cells& cells) {
  Keys(cells);
  cells(1, categoryIndex, categoryName, categoryUtc, categoryIcon);
}

void TableDataWorldMap::Columns(Cells& cells) {
  Keys(cells);
  cells(1, themeTitle, stageName, sceneName);
  cells(10, dungeonID);
}

void TableDataWorldMiniMap_Icon::Columns(Cells& cells) {
  Keys(cells);
  cells(1, worldmapID, zoneID, iconType, filePath, filePath_alt, position_x, position_y);
}

void TableDataPathLink::Columns(Cells& cells) {
  Keys(cells);
  // As the last field, pathpoint can change its length without moving the column of another field.
  cells(1, start_npc_id, end_npc_id, pathpoint);
}

void TableDataPathPoint::Columns(Cells& cells) {
  Keys(cells);
  cells(1, sceneName, pos_x, pos_y, pos_z, sceneName_target, category, description);
}
