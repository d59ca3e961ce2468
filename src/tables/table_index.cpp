/*
 * Maps row keys to positions, by number and by text, through insertion-ordered hash maps in which
 * the first entry for a key stays. TableIndex is given each position by its caller, while
 * TwokeyIndex works it out: a group for each id and a row number within that group. Both keep
 * their maps behind a pointer, so the hash map library stays out of the header.
 */
#include "tables/table_index.h"

#include <tsl/ordered_map.h>

#include <functional>
#include <string>
#include <utility>

namespace {

template <class Key>
struct PairHash {
  std::size_t operator()(const std::pair<Key, std::int32_t>& keys) const {
    // The cast stops a negative second key from being sign-extended. A first hash of 10 with
    // second key 2 gives 312.
    return std::hash<Key>{}(keys.first) * 31 + static_cast<std::uint32_t>(keys.second);
  }
};

// Far quicker to fill than a map of nodes.
template <class Key, class Value, class Hash = std::hash<Key>>
using Map = tsl::ordered_map<Key, Value, Hash, std::equal_to<Key>, std::allocator<std::pair<Key, Value>>,
                             std::vector<std::pair<Key, Value>>>;

template <class Map>
std::optional<typename Map::mapped_type> ValueAt(const Map& map, const typename Map::key_type& key) {
  const auto found = map.find(key);
  return found == map.end() ? std::nullopt : std::optional(found->second);
}

} // namespace

struct TableIndex::Maps {
  Map<std::int32_t, std::size_t> byId;
  Map<std::string_view, std::size_t> byCode;
};

// Defined here, where Maps is complete, as unique_ptr must be able to delete it. An index that was
// moved from has no maps and must be assigned to before it is used again.
TableIndex::TableIndex() : maps(std::make_unique<Maps>()) {}
TableIndex::TableIndex(TableIndex&&) noexcept = default;
TableIndex& TableIndex::operator=(TableIndex&&) noexcept = default;
TableIndex::~TableIndex() = default;

void TableIndex::Add(std::int32_t id, std::string_view code, std::size_t place) {
  // A taken id keeps its first place and is not listed twice, yet the row's code may still be new
  // and is recorded on its own.
  if (maps->byId.try_emplace(id, place).second) ids.push_back(id);
  maps->byCode.try_emplace(code, place);
}

std::optional<std::size_t> TableIndex::Find(std::int32_t id) const {
  return ValueAt(maps->byId, id);
}

std::optional<std::size_t> TableIndex::Find(std::string_view code) const {
  return ValueAt(maps->byCode, code);
}

struct TwokeyIndex::Maps {
  Map<std::pair<std::int32_t, std::int32_t>, Place, PairHash<std::int32_t>> byId;
  Map<std::pair<std::string_view, std::int32_t>, Place, PairHash<std::string_view>> byCode;
  Map<std::int32_t, std::size_t> groups;
  std::vector<std::size_t> sizes;
};

TwokeyIndex::TwokeyIndex() : maps(std::make_unique<Maps>()) {}
TwokeyIndex::TwokeyIndex(TwokeyIndex&&) noexcept = default;
TwokeyIndex& TwokeyIndex::operator=(TwokeyIndex&&) noexcept = default;
TwokeyIndex::~TwokeyIndex() = default;

std::optional<TwokeyIndex::Place> TwokeyIndex::Add(std::int32_t id, std::string_view code, std::int32_t key) {
  auto& [byId, byCode, groups, sizes] = *maps;
  // The size is read before the insertion, so ids 7 and 9 get groups 0 and 1, and a known id keeps
  // its group.
  const auto group = groups.try_emplace(id, groups.size()).first->second;
  if (group == sizes.size()) sizes.push_back(0);
  const Place place{group, sizes[group]};
  // Refused before byCode and sizes change, so a taken pair uses up no row number: (7, 1), (7, 2),
  // then (7, 1) again give rows 0 and 1, then none.
  if (!byId.try_emplace({id, key}, place).second) return std::nullopt;
  byCode.try_emplace({code, key}, place);
  ++sizes[group];
  return place;
}

std::optional<TwokeyIndex::Place> TwokeyIndex::Find(std::int32_t id, std::int32_t key) const {
  return ValueAt(maps->byId, {id, key});
}

std::optional<TwokeyIndex::Place> TwokeyIndex::Find(std::string_view code, std::int32_t key) const {
  // An empty code names no row, even if rows without a code were added.
  return code.empty() ? std::nullopt : ValueAt(maps->byCode, {code, key});
}

std::optional<std::size_t> TwokeyIndex::Group(std::int32_t id) const {
  return ValueAt(maps->groups, id);
}
