#pragma once
#include <cstdlib>
#include <map>
#include <source_location>
#include <string>

namespace practice {

// Sort key of a feature: the path of its source file from practice/ on. The part before it differs between
// work trees that share a compiler cache.
// If the environment has FEATURE_ORDER=SEED, a hash of seed and path comes first. CI shuffles the features
// that way, to find those that depend on their order.
using FileKey = std::pair<std::size_t, std::string_view>;

inline FileKey FileOf(const std::source_location& where) {
  std::string_view path = where.file_name();
  if (const auto start = path.rfind("practice/"); start != path.npos) path.remove_prefix(start);
  const char* seed = std::getenv("FEATURE_ORDER");
  return {seed ? std::hash<std::string>()(std::string(seed).append(path)) : 0, path};
}

// Features that register from their own files. The order in which these were linked doesn't matter.
template <class Entry>
using InFileOrder = std::multimap<FileKey, Entry>;

} // namespace practice
