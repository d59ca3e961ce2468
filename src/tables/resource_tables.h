#pragma once
#include "tables/table_data.h"

// The sprite and the template that stand for an id.
struct ITableDataResources : ITableData {
  std::string spriteName;
  std::string sprite_square;
  std::string prefabName;
  void Columns(Cells& cells) override;
};
