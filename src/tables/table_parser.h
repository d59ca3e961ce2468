#pragma once
#include <cstddef>
#include <cstdint>
#include <deque>
#include <functional>
#include <string_view>
#include <utility>
#include <vector>

#include <nlohmann/json_fwd.hpp>

#include "tables/table_index.h"

class Cells;
namespace pugi {
class xml_node;
}

// Calls once for each filled line below the header of a comma-separated asset. A missing one is logged.
void ReadTable(std::string_view path, const std::function<void(Cells&)>& readRow);
// The same for an array of rows, each an array of cells, and for the rows of an XML sheet.
void ReadJsonTable(const nlohmann::json& rows, const std::function<void(Cells&)>& readRow);
void ReadXmlTable(std::string_view path, const std::function<void(const pugi::xml_node&)>& readRow);

// Readers keep rows for as long as they like, so a row lives until the program ends, also when its table is
// loaded anew.
template <class T>
std::deque<T>& AllRows() {
  static std::deque<T> rows;
  return rows;
}

// The rows of one file, found by id, by code and by their place in it.
template <class T>
class TableParser {
 public:
  TableParser() = default;

  // The path is that of the asset, without ending.
  explicit TableParser(std::string_view path) { ReadTable(path, ColumnsReader()); }
  static TableParser FromJson(const nlohmann::json& rows) {
    TableParser table;
    ReadJsonTable(rows, table.ColumnsReader());
    return table;
  }
  // For the row class that reads XML elements.
  static TableParser FromXml(std::string_view path) {
    TableParser table;
    ReadXmlTable(path, [&table](const pugi::xml_node& element) {
      T& row = AllRows<T>().emplace_back();
      row.Elements(element);
      table.Add(row);
    });
    return table;
  }

  void AddData(T row) { Add(AllRows<T>().emplace_back(std::move(row))); }

  const T* GetData(std::int32_t id) const { return At(index.Find(id)); }
  const T* GetData(std::string_view code) const { return At(index.Find(code)); }
  const T* GetDataByIndex(std::int32_t place) const {
    return place >= 0 && static_cast<std::size_t>(place) < rows.size() ? rows[static_cast<std::size_t>(place)]
                                                                       : nullptr;
  }

  // The number of different ids, not of lines.
  std::int32_t GetCount() const { return static_cast<std::int32_t>(index.Ids().size()); }
  const std::vector<std::int32_t>& GetIDList() const { return index.Ids(); }

  // One row for each id, in the order in which they came.
  std::vector<const T*> GetEnumerator() const {
    std::vector<const T*> found;
    for (const auto id : index.Ids()) found.push_back(GetData(id));
    return found;
  }

  // Every row in the order of the file, repeated ids included.
  const std::vector<const T*>& GetDatas() const { return rows; }
  std::vector<const T*> GetDatas(std::int32_t id) const {
    std::vector<const T*> found;
    for (const T* row : rows)
      if (row->reference_id == id) found.push_back(row);
    return found;
  }

 private:
  auto ColumnsReader() {
    return [this](Cells& cells) {
      T& row = AllRows<T>().emplace_back();
      row.Columns(cells);
      Add(row);
    };
  }
  void Add(const T& row) {
    index.Add(row.reference_id, row.reference_code, rows.size());
    rows.push_back(&row);
  }
  const T* At(std::optional<std::size_t> place) const { return place ? rows[*place] : nullptr; }

  std::vector<const T*> rows;
  TableIndex index;
};

// The rows of one file, found by id and second key. The rows of an id form a group.
template <class T>
class TableParserTwokey {
 public:
  TableParserTwokey() = default;

  explicit TableParserTwokey(std::string_view path) {
    ReadTable(path, [this](Cells& cells) {
      T& row = AllRows<T>().emplace_back();
      row.Columns(cells);
      Add(row);
    });
  }

  const T* GetData(std::int32_t id, std::int32_t key) const { return At(index.Find(id, key)); }
  const T* GetData(std::string_view code, std::int32_t key) const { return At(index.Find(code, key)); }

  // The first row with that second key in any group.
  const T* GetDataTwoKey(std::int32_t key) const {
    for (const auto& group : groups)
      for (const T* row : group)
        if (row->two_key == key) return row;
    return nullptr;
  }

  // The rows of one id in the order of the file; empty when it has none.
  const std::vector<const T*>& GetGroupData(std::int32_t id) const {
    static const std::vector<const T*> none;
    const auto group = index.Group(id);
    return group ? groups[*group] : none;
  }
  const std::vector<const T*>& GetDictionary(std::int32_t id) const { return GetGroupData(id); }
  std::int32_t GetCount(std::int32_t id) const { return static_cast<std::int32_t>(GetGroupData(id).size()); }
  // Despite its name: whether the id has rows.
  bool CheckEmptyTableData(std::int32_t id) const { return index.Group(id).has_value(); }

  // Group by group, in the order in which their ids came.
  std::vector<const T*> GetAllList() const {
    std::vector<const T*> all;
    for (const auto& group : groups) all.insert(all.end(), group.begin(), group.end());
    return all;
  }

 private:
  void Add(const T& row) {
    const auto place = index.Add(row.reference_id, row.reference_code, row.two_key);
    if (!place) return;
    if (place->group == groups.size()) groups.emplace_back();
    groups[place->group].push_back(&row);
  }
  const T* At(std::optional<TwokeyIndex::Place> place) const {
    return place ? groups[place->group][place->row] : nullptr;
  }

  std::vector<std::vector<const T*>> groups;
  TwokeyIndex index;
};
