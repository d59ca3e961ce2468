/*
 * Assigns the columns of two map tables to their fields.
 */
#include "tables/map_tables.h"

void TableDataBaseMapObject::Columns(Cells& cells) {
  cells(0, two_key);
  Keys(cells, 1);
  cells(2, object_type, name, world_potal_id, material_type, material_type_count);
  cells(7, icon, icon_scale_x, icon_scale_y);
  cells(10, area_imgae, area_image_offset_x, area_image_offset_y, area_image_rotation_z, area_image_scale_x,
        area_image_scale_y);
  cells(16, name_tag_id, name_tag_offset_x, name_tag_offset_y, node_index, monster_id);
}

void TableDataMapPathWayMultiple::Columns(Cells& cells) {
  Keys(cells);
  // Cells that are empty, 0 or negative leave no gap: 5, 0, 7 becomes 5, 7.
  cells.Filled(1, MAX_PATH, pathWay);
}
