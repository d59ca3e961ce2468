#pragma once
#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string_view>
#include <vector>

// Where the rows of a table stand. The first row of an id or a code holds it. The codes are views of the
// rows' own, which outlive every table.
class TableIndex {
 public:
  TableIndex();
  TableIndex(TableIndex&&) noexcept;
  TableIndex& operator=(TableIndex&&) noexcept;
  ~TableIndex();

  void Add(std::int32_t id, std::string_view code, std::size_t place);
  std::optional<std::size_t> Find(std::int32_t id) const;
  std::optional<std::size_t> Find(std::string_view code) const;
  // In the order in which they came.
  const std::vector<std::int32_t>& Ids() const { return ids; }

 private:
  struct Maps;
  std::unique_ptr<Maps> maps;
  std::vector<std::int32_t> ids;
};

// The same for rows with a second key, which stand in one group for each id.
class TwokeyIndex {
 public:
  struct Place {
    std::size_t group, row;
  };

  TwokeyIndex();
  TwokeyIndex(TwokeyIndex&&) noexcept;
  TwokeyIndex& operator=(TwokeyIndex&&) noexcept;
  ~TwokeyIndex();

  // The place that the row gets; none when its two keys are taken.
  std::optional<Place> Add(std::int32_t id, std::string_view code, std::int32_t key);
  std::optional<Place> Find(std::int32_t id, std::int32_t key) const;
  std::optional<Place> Find(std::string_view code, std::int32_t key) const;
  std::optional<std::size_t> Group(std::int32_t id) const;

 private:
  struct Maps;
  std::unique_ptr<Maps> maps;
};
