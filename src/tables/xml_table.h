#pragma once
#include <functional>
#include <string_view>

#include "tables/rows/cells.h"
#include "tables/rows/table_parser.h"

// Calls `read` for each element Sheet1/Row of an XML asset. The cells are the row's child elements with the
// names in `elements`.
void ReadXmlRows(std::string_view path, std::span<const char* const> elements,
                 const std::function<void(Cells& cells)>& read);

// Reads a whole table from an XML asset. Only TableDataItemInfo has such a file.
template <class T>
TableParser<T> XmlTable(std::string_view path) {
  TableParser<T> table;
  ReadXmlRows(path, T::elements, [&table](Cells& cells) {
    T row;
    row.Columns(cells);
    table.AddData(std::move(row));
  });
  return table;
}
