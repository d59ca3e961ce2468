/*
 * Turns table files and JSON lists into rows, and finds these by id, code or second key. A file
 * passes from RowsOf, which parses it only if it is new or its contents changed, through ReadLines
 * and Filled to Keep, which owns the finished rows. The tables hold plain pointers, so two tables
 * of one file share rows, and dropping a table frees none.
 */
#include "tables/rows/table_rows.h"

#include <deque>
#include <fstream>
#include <functional>
#include <string>
#include <unordered_map>
#include <utility>

#include <nlohmann/json.hpp>

#include "core/helpers/log_mgr.h"
#include "engine/scene/assets.h"
#include "tables/rows/table_data.h"

namespace {

template <class Key>
struct PairHash {
  std::size_t operator()(const std::pair<Key, std::int32_t>& keys) const {
    return std::hash<Key>{}(keys.first) * 31 + static_cast<std::uint32_t>(keys.second);
  }
};

template <class Map>
typename Map::mapped_type RowAt(const Map& map, const typename Map::key_type& key) {
  const auto found = map.find(key);
  return found == map.end() ? nullptr : found->second;
}

const ITableData& Keep(std::unique_ptr<const ITableData> row) {
  // The deque holds pointers, so a row's address stays the same while the deque grows. Nothing is
  // removed, which keeps views of a row's code valid as map keys.
  static std::deque<std::unique_ptr<const ITableData>> kept;
  return *kept.emplace_back(std::move(row));
}

std::optional<std::filesystem::path> FindTable(std::string_view path) {
  auto file = FindAssetFile(path);
  if (!file) LogMgr::LogError(LogEnum::Default, "{} is not exist", path);
  return file;
}

std::size_t Fingerprint(const std::filesystem::path& file) {
  std::ifstream stream(file, std::ios::binary);
  std::array<char, 1 << 15> block;
  std::size_t print = 0;
  // If the last block is short, read() fails but gcount() is still positive, so its bytes count
  // too. The next read() gives 0 and ends the loop.
  while (stream.read(block.data(), block.size()).gcount() > 0) {
    const std::string_view bytes(block.data(), static_cast<std::size_t>(stream.gcount()));
    print = print * 31 + std::hash<std::string_view>{}(bytes);
  }
  return print;
}

const ITableData& Filled(RowMaker make, Cells& cells) {
  auto row = make();
  row->Columns(cells);
  return Keep(std::move(row));
}

using Rows = std::vector<const ITableData*>;

// Reads line by line, as allocating memory for the whole text would take longer than parsing it.
Rows ReadLines(std::string_view path, const std::filesystem::path& file, RowMaker make) {
  Rows rows;
  Cells cells(path);
  std::ifstream stream(file, std::ios::binary);
  std::string line;
  for (int number = 1; std::getline(stream, line); ++number) {
    // Lines may end in CRLF. If the file ended before a line feed, a final '\r' is kept as part of
    // the text.
    if (!stream.eof() && line.ends_with('\r')) line.pop_back();
    if (number == 1 || line.empty()) continue;
    cells.Cut(line, number);
    rows.push_back(&Filled(make, cells));
  }
  return rows;
}

// Some tables are loaded again and again, for instance the monsters of a stage each time that it starts. An
// unchanged file isn't parsed again, and gives the same rows.
const Rows& RowsOf(std::string_view path, RowMaker make) {
  struct File {
    std::size_t text = 0;
    Rows rows;
  };
  // The row maker is part of the key, as one file may be read into rows of different classes. A
  // map never moves its entries, so the returned reference outlasts the loading of other files.
  static std::map<std::pair<std::string, RowMaker>, File> files;
  static const Rows none;

  const auto asset = FindTable(path);
  if (!asset) return none;
  const std::size_t text = Fingerprint(*asset);
  const auto [found, isNew] = files.try_emplace({std::string(path), make});
  File& file = found->second;
  // A new entry starts with the fingerprint 0, which a file could have as well, so isNew is
  // checked too. Rows of the earlier contents stay alive in Keep; only the list is replaced.
  if (isNew || file.text != text) file = {text, ReadLines(path, *asset, make)};
  return file.rows;
}

} // namespace

// The keys are views of the codes in the rows.
struct TableRows::Index {
  std::unordered_map<std::int32_t, const ITableData*> byId;
  // Few tables are searched by code, so this index is only filled by the first search.
  std::unordered_map<std::string_view, const ITableData*> byCode;
  std::size_t rowsByCode = 0;
};

// Defined here because unique_ptr needs the complete Index to delete it. A moved-from table has no
// index, so assign to it before using it again.
TableRows::TableRows() : index(std::make_unique<Index>()) {}
TableRows::TableRows(TableRows&&) noexcept = default;
TableRows& TableRows::operator=(TableRows&&) noexcept = default;
TableRows::~TableRows() = default;

void TableRows::Read(std::string_view path, RowMaker make) {
  const Rows& read = RowsOf(path, make);
  const std::size_t count = rows.size() + read.size();
  rows.reserve(count);
  ids.reserve(count);
  index->byId.reserve(count);
  for (const ITableData* row : read) Add(*row);
}

void TableRows::Read(const nlohmann::json& list, RowMaker make) {
  Cells cells("a list of rows");
  int number = 0;
  for (const auto& row : list) {
    ++number;
    if (!row.is_array()) continue;
    std::vector<std::string> texts;
    // Numbers and booleans become their JSON text, so 5 gives "5"; null gives an empty cell.
    for (const auto& cell : row)
      texts.push_back(cell.is_string() ? cell.get<std::string>() : cell.is_null() ? "" : cell.dump());
    cells.Set({texts.begin(), texts.end()}, number);
    Add(Filled(make, cells));
  }
}

void TableRows::Add(std::unique_ptr<const ITableData> row) {
  Add(Keep(std::move(row)));
}

// A repeated id still enters rows, but not ids or byId: the ids 5, 7, 5 give three rows and the
// list 5, 7.
void TableRows::Add(const ITableData& row) {
  rows.push_back(&row);
  if (index->byId.try_emplace(row.reference_id, &row).second) ids.push_back(row.reference_id);
}

const ITableData* TableRows::Find(std::int32_t id) const {
  return RowAt(index->byId, id);
}

const ITableData* TableRows::Find(std::string_view code) const {
  // Continues where the last search stopped, so rows added since then are indexed now. This writes
  // to the index although the method is const, so two threads mustn't search one table by code at
  // once.
  for (std::size_t& done = index->rowsByCode; done < rows.size(); ++done)
    index->byCode.try_emplace(rows[done]->reference_code, rows[done]);
  return RowAt(index->byCode, code);
}

struct TwokeyRows::Index {
  template <class Key>
  using ByPair = std::unordered_map<std::pair<Key, std::int32_t>, const ITableDataTwokey*, PairHash<Key>>;

  ByPair<std::int32_t> byId;
  ByPair<std::string_view> byCode;
  std::unordered_map<std::int32_t, std::size_t> groups;
};

TwokeyRows::TwokeyRows() : index(std::make_unique<Index>()) {}
TwokeyRows::TwokeyRows(TwokeyRows&&) noexcept = default;
TwokeyRows& TwokeyRows::operator=(TwokeyRows&&) noexcept = default;
TwokeyRows::~TwokeyRows() = default;

void TwokeyRows::Read(std::string_view path, RowMaker make) {
  for (const ITableData* read : RowsOf(path, make)) {
    const auto* row = static_cast<const ITableDataTwokey*>(read);
    // A new id gets the next free place, and the line below creates its group: ids 7, 9, 7 go to
    // groups 0, 1, 0.
    const auto group = index->groups.try_emplace(row->reference_id, groups.size()).first->second;
    if (group == groups.size()) groups.emplace_back();
    // A repeated pair of id and second key is dropped altogether, unlike a repeated id in
    // TableRows::Add.
    if (!index->byId.try_emplace({row->reference_id, row->two_key}, row).second) continue;
    index->byCode.try_emplace({row->reference_code, row->two_key}, row);
    groups[group].push_back(row);
  }
}

const ITableDataTwokey* TwokeyRows::Find(std::int32_t id, std::int32_t key) const {
  return RowAt(index->byId, {id, key});
}

const ITableDataTwokey* TwokeyRows::Find(std::string_view code, std::int32_t key) const {
  // Rows without a code are indexed too, so an empty code could otherwise find one of them.
  return code.empty() ? nullptr : RowAt(index->byCode, {code, key});
}

// Follows the groups, not the file: with the rows (1, 5), (2, 3), (1, 3), the key 3 finds (1, 3),
// as id 1 came first.
const ITableDataTwokey* TwokeyRows::FindKey(std::int32_t key) const {
  for (const Group& group : groups)
    for (const auto* row : group)
      if (row->two_key == key) return row;
  return nullptr;
}

const TwokeyRows::Group& TwokeyRows::GroupOf(std::int32_t id) const {
  static const Group none;
  const auto found = index->groups.find(id);
  return found == index->groups.end() ? none : groups[found->second];
}

TwokeyRows::Group TwokeyRows::All() const {
  Group all;
  for (const Group& group : groups) all.insert(all.end(), group.begin(), group.end());
  return all;
}
