#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "tables/rows/table_data.h"

// Numbers and texts that adjust a single window or rule.
struct TableDataSystemClientCommand : ITableData {
  std::string commandName;
  std::array<std::int32_t, 5> listParams{};
  std::array<std::string, 3> listStringParams;
  void Columns(Cells& cells) override;
};

// A number that client and server share.
struct TableDataSystemVariable : ITableData {
  std::int32_t value = 0;
  void Columns(Cells& cells) override;
};

// The sprite and the template for an id.
struct ITableDataResources : ITableData {
  std::string spriteName;
  std::string sprite_square;
  std::string prefabName;
  void Columns(Cells& cells) override;
};
