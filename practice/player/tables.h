#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "tables/rows/table_parser.h"

namespace practice {

// One of the client's own tables, which is read at its first use. Each feature declares the tables that it
// needs:
//   const Table<TableDataWealth> currencies("Common/Wealth");
template <class Parser>
class LazyTable {
 public:
  explicit constexpr LazyTable(std::string_view name) : name(name) {}

  const Parser& operator*() const {
    if (!rows) rows.emplace("Data/Table/GameData/" + std::string(name));
    return *rows;
  }
  const Parser* operator->() const { return &**this; }

 private:
  std::string_view name;
  mutable std::optional<Parser> rows;
};

template <class Row>
using Table = LazyTable<TableParser<Row>>;
template <class Row>
using TwoKeyTable = LazyTable<TableParserTwokey<Row>>;

} // namespace practice
