#pragma once
#include <concepts>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>

#include "tables/rows/table_parser.h"

namespace practice {

// Returns the names of all tables that the server reads.
inline std::set<std::string_view>& TableNames() {
  static std::set<std::string_view> names;
  return names;
}

inline std::string TablePath(std::string_view name) {
  return "Data/Table/GameData/" + std::string(name);
}

// One of the client's own tables, which is read at its first use. Each feature declares the tables that it
// needs outside of functions, so that the server can check at its start whether they are there:
//   const Table<TableDataWealth> currencies("Common/Wealth");
template <class Parser>
class LazyTable {
 public:
  explicit LazyTable(std::string_view name) : name(name) { TableNames().insert(name); }

  const Parser& operator*() const {
    if (!rows) rows.emplace(TablePath(name));
    return *rows;
  }
  const Parser* operator->() const { return &**this; }
  // Returns the row with that key, or throws if the table has none. Use `GetData` where it may be missing.
  const auto& Row(std::convertible_to<std::int32_t> auto... key) const {
    const auto* row = (*this)->GetData(key...);
    if (!row)
      throw std::out_of_range(fmt::format("{} has no row{}", name, ((' ' + std::to_string(key)) + ...)));
    return *row;
  }

 private:
  std::string_view name;
  mutable std::optional<Parser> rows;
};

template <class Row>
using Table = LazyTable<TableParser<Row>>;
template <class Row>
using TwoKeyTable = LazyTable<TableParserTwokey<Row>>;

} // namespace practice
