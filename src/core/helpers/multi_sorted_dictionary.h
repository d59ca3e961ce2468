#pragma once
#include <functional>
#include <map>
#include <vector>

// Several values for a key, in the order in which they were added; the keys are sorted.
template <class Key, class Value, class Order = std::less<Key>>
using MultiSortedDictionary = std::map<Key, std::vector<Value>, Order>;
