#pragma once
#include <cstddef>
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include <nlohmann/json_fwd.hpp>

struct ITableData;
struct ITableDataTwokey;

using RowMaker = std::unique_ptr<ITableData> (*)();

// The part of TableParser that doesn't depend on the class of the rows, so that it is compiled only once.
// Other code may keep pointers to rows, so a row lives until the program ends, even when its table is loaded
// again.
class TableRows {
 public:
  TableRows();
  TableRows(TableRows&&) noexcept;
  TableRows& operator=(TableRows&&) noexcept;
  ~TableRows();

  // Adds a row for each filled line below the header of a comma-separated asset. Logs a missing asset.
  void Read(std::string_view path, RowMaker make);
  // A row for each array of cells.
  void Read(const nlohmann::json& list, RowMaker make);
  // When an id or code is repeated, its first row counts.
  void Add(std::unique_ptr<const ITableData> row);

  const ITableData* Find(std::int32_t id) const;
  const ITableData* Find(std::string_view code) const;
  const std::vector<const ITableData*>& All() const { return rows; }
  const std::vector<std::int32_t>& Ids() const { return ids; }

 private:
  void Add(const ITableData& row);

  struct Index;
  std::vector<const ITableData*> rows;
  std::vector<std::int32_t> ids; // in the order in which they came
  std::unique_ptr<Index> index;
};

// Same as TableRows, for rows with a second key. The rows of an id form a group.
class TwokeyRows {
 public:
  using Group = std::vector<const ITableDataTwokey*>;

  TwokeyRows();
  TwokeyRows(TwokeyRows&&) noexcept;
  TwokeyRows& operator=(TwokeyRows&&) noexcept;
  ~TwokeyRows();

  void Read(std::string_view path, RowMaker make);

  const ITableDataTwokey* Find(std::int32_t id, std::int32_t key) const;
  const ITableDataTwokey* Find(std::string_view code, std::int32_t key) const;
  // The first row with that second key in any group.
  const ITableDataTwokey* FindKey(std::int32_t key) const;
  // Empty for an id without rows.
  const Group& GroupOf(std::int32_t id) const;
  // Group by group, in the order in which their ids came.
  Group All() const;

 private:
  struct Index;
  std::vector<Group> groups;
  std::unique_ptr<Index> index;
};
