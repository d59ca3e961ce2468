/*
 * Reads the code from its own column instead of calling `Keys`.
 */
#include "tables/resource_tables.h"

void ITableDataResources::Columns(Cells& cells) {
  cells(0, reference_id);
  cells(1, reference_code, spriteName, sprite_square, prefabName);
}
