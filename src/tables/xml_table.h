#pragma once
#include <functional>
#include <string_view>

#include "tables/rows/cells.h"
#include "tables/rows/table_parser.h"

// Reads each element Sheet1/Row of an XML asset. Its elements with these names are the cells.
void ReadXmlRows(std::string_view path, std::span<const char* const> elements,
                 const std::function<void(Cells& cells)>& read);

// Used by the only class of rows with such a file: makes a row from each of those elements.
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
