#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "tables/rows/cells.h"

// The base class of all rows.
struct ITableData {
  virtual ~ITableData() = default;

  // Reads the row from its line. This function is the only place that names the table's columns.
  virtual void Columns(Cells& cells) = 0;

  std::int32_t reference_id = 0;
  std::string reference_code;

 protected:
  // Reads the row's id and its code from the same column, as most rows do.
  void Keys(Cells& cells, int column = 0) {
    cells(column, reference_id);
    cells(column, reference_code);
  }
};

// A row that is found by its id and a second key, such as a level, a step or a slot.
struct ITableDataTwokey : ITableData {
  std::int32_t two_key = 0;
};
