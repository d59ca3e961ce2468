#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "tables/table_data.h"

// A point of a base map that can be visited; the second key is the point's own number.
struct TableDataBaseMapObject : ITableDataTwokey {
  std::int32_t object_type = 0;
  std::string name;
  std::int32_t world_potal_id = 0;
  std::int32_t material_type = 0;
  std::int32_t material_type_count = 0;
  std::string icon;
  float icon_scale_x = 0;
  float icon_scale_y = 0;
  std::string area_imgae;
  float area_image_offset_x = 0;
  float area_image_offset_y = 0;
  float area_image_rotation_z = 0;
  float area_image_scale_x = 0;
  float area_image_scale_y = 0;
  std::int32_t name_tag_id = 0;
  float name_tag_offset_x = 0;
  float name_tag_offset_y = 0;
  std::int32_t node_index = 0;
  std::int32_t monster_id = 0;
  void Columns(Cells& cells) override;
};

// A route over several maps: the way points in the order in which they are passed.
struct TableDataMapPathWayMultiple : ITableData {
  static constexpr int MAX_PATH = 24;
  std::vector<std::int32_t> pathWay;
  void Columns(Cells& cells) override;
};
