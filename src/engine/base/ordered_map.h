#pragma once
#include <functional>
#include <utility>
#include <vector>

#include <tsl/ordered_map.h>

// A map that keeps its keys in the order in which they were added. An empty map needs no memory on the heap.
template <class Key, class Value>
using OrderedMap =
    tsl::ordered_map<Key, Value, std::hash<Key>, std::equal_to<Key>, std::allocator<std::pair<Key, Value>>,
                     std::vector<std::pair<Key, Value>>>;
