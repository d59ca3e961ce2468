#pragma once
#include <functional>
#include <initializer_list>
#include <iterator>
#include <tuple>
#include <unordered_map>
#include <utility>
#include <vector>

// A map that keeps its keys in the order in which they were added. An empty map needs no memory on the heap.
// Iterators are read-only: `at` and `[]` give a value that can be changed. A new or erased entry invalidates
// all iterators and references.
template <class Key, class Value>
class OrderedMap {
 public:
  using key_type = Key;
  using mapped_type = Value;
  using value_type = std::pair<Key, Value>;
  using const_iterator = typename std::vector<value_type>::const_iterator;
  using iterator = const_iterator;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<value_type> values) : OrderedMap(values.begin(), values.end()) {}
  template <std::input_iterator Iterator>
  OrderedMap(Iterator first, Iterator last) {
    for (; first != last; ++first) try_emplace(first->first, first->second);
  }

  const_iterator begin() const { return entries.begin(); }
  const_iterator end() const { return entries.end(); }
  const value_type& front() const { return entries.front(); }
  const value_type& back() const { return entries.back(); }
  bool empty() const { return entries.empty(); }
  std::size_t size() const { return entries.size(); }

  const_iterator find(const Key& key) const {
    const auto found = indices.find(key);
    return found == indices.end() ? end() : IteratorAt(found->second);
  }
  bool contains(const Key& key) const { return indices.contains(key); }
  const Value& at(const Key& key) const { return entries[indices.at(key)].second; }
  Value& at(const Key& key) { return entries[indices.at(key)].second; }
  Value& operator[](const Key& key) { return entries[Add(key).first].second; }

  // Creates the value from the arguments if the key is new. Returns the key's entry, and true if it is new.
  template <class... Arguments>
  std::pair<const_iterator, bool> try_emplace(const Key& key, Arguments&&... arguments) {
    const auto [index, isNew] = Add(key, std::forward<Arguments>(arguments)...);
    return {IteratorAt(index), isNew};
  }
  // Adds an entry for std::inserter. Ignores the position: a new entry becomes the last one.
  const_iterator insert(const_iterator, value_type entry) {
    return try_emplace(entry.first, std::move(entry.second)).first;
  }

  // Moves all later entries, so it takes longer in a large map.
  const_iterator erase(const_iterator entry) {
    const auto index = static_cast<std::size_t>(entry - begin());
    indices.erase(entry->first);
    for (std::size_t later = index + 1; later < size(); ++later) --indices.at(entries[later].first);
    return entries.erase(entry);
  }
  std::size_t erase(const Key& key) {
    const auto entry = find(key);
    if (entry == end()) return 0;
    erase(entry);
    return 1;
  }
  void clear() {
    indices.clear();
    entries.clear();
  }

 private:
  const_iterator IteratorAt(std::size_t index) const { return begin() + static_cast<std::ptrdiff_t>(index); }

  template <class... Arguments>
  std::pair<std::size_t, bool> Add(const Key& key, Arguments&&... arguments) {
    const auto [found, isNew] = indices.try_emplace(key, size());
    if (isNew)
      entries.emplace_back(std::piecewise_construct, std::forward_as_tuple(key),
                           std::forward_as_tuple(std::forward<Arguments>(arguments)...));
    return {found->second, isNew};
  }

  std::vector<value_type> entries;
  std::unordered_map<Key, std::size_t> indices; // positions of the entries
};
