#pragma once
#include <cstddef>
#include <cstdint>
#include <memory>
#include <string_view>
#include <utility>
#include <vector>

#include "tables/rows/table_rows.h"

template <class T>
std::unique_ptr<ITableData> MakeRow() {
  return std::make_unique<T>();
}

template <class T, class Row>
std::vector<const T*> RowsAs(const std::vector<const Row*>& rows) {
  std::vector<const T*> found;
  found.reserve(rows.size());
  for (const Row* row : rows) found.push_back(static_cast<const T*>(row));
  return found;
}

// The rows of one file, found by id, by code and by their place in it.
template <class T>
class TableParser {
 public:
  TableParser() = default;
  // The path of the asset, without its file extension.
  explicit TableParser(std::string_view path) { rows.Read(path, &MakeRow<T>); }
  // Makes one row from each array of cells.
  static TableParser FromJson(const nlohmann::json& list) {
    TableParser table;
    table.rows.Read(list, &MakeRow<T>);
    return table;
  }

  void AddData(T row) { rows.Add(std::make_unique<T>(std::move(row))); }

  const T* GetData(std::int32_t id) const { return static_cast<const T*>(rows.Find(id)); }
  const T* GetData(std::string_view code) const { return static_cast<const T*>(rows.Find(code)); }
  const T* GetDataByIndex(std::int32_t place) const {
    const bool known = place >= 0 && static_cast<std::size_t>(place) < rows.All().size();
    return known ? static_cast<const T*>(rows.All()[static_cast<std::size_t>(place)]) : nullptr;
  }

  // The number of different ids, not of lines.
  std::int32_t GetCount() const { return static_cast<std::int32_t>(rows.Ids().size()); }
  const std::vector<std::int32_t>& GetIDList() const { return rows.Ids(); }

  // One row for each id, in the order in which they came.
  std::vector<const T*> GetEnumerator() const {
    std::vector<const T*> found;
    for (const auto id : rows.Ids()) found.push_back(GetData(id));
    return found;
  }
  // Every row in the order of the file, repeated ids included.
  std::vector<const T*> GetDatas() const { return RowsAs<T>(rows.All()); }
  std::vector<const T*> GetDatas(std::int32_t id) const {
    auto found = GetDatas();
    std::erase_if(found, [id](const T* row) { return row->reference_id != id; });
    return found;
  }

 private:
  TableRows rows;
};

// The rows of one file, found by id and second key. The rows of an id form a group.
template <class T>
class TableParserTwokey {
 public:
  TableParserTwokey() = default;
  explicit TableParserTwokey(std::string_view path) { rows.Read(path, &MakeRow<T>); }

  const T* GetData(std::int32_t id, std::int32_t key) const {
    return static_cast<const T*>(rows.Find(id, key));
  }
  const T* GetData(std::string_view code, std::int32_t key) const {
    return static_cast<const T*>(rows.Find(code, key));
  }
  // Returns the first row with that second key in any group.
  const T* GetDataTwoKey(std::int32_t key) const { return static_cast<const T*>(rows.FindKey(key)); }

  // Returns the rows of one id in the order of the file; empty for an unknown id.
  std::vector<const T*> GetGroupData(std::int32_t id) const { return RowsAs<T>(rows.GroupOf(id)); }
  // Returns the rows group by group, in the order in which their ids first appeared.
  std::vector<const T*> GetAllList() const { return RowsAs<T>(rows.All()); }

  std::int32_t GetCount(std::int32_t id) const { return static_cast<std::int32_t>(rows.GroupOf(id).size()); }

 private:
  TwokeyRows rows;
};
