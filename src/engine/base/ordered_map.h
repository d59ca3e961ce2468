#pragma once
#include <functional>
#include <utility>
#include <vector>

#include <tsl/ordered_map.h>

// A map that is walked in the order in which its keys came. An empty one holds no memory.
template <class Key, class Value>
using OrderedMap =
    tsl::ordered_map<Key, Value, std::hash<Key>, std::equal_to<Key>, std::allocator<std::pair<Key, Value>>,
                     std::vector<std::pair<Key, Value>>>;
