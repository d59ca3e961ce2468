#pragma once
#include <map>
#include <source_location>
#include <string_view>

namespace practice {

// By which features are ordered. The work tree's folder is left out: objects from a shared compiler's cache
// name the one in which they were made.
inline std::string_view FileOf(const std::source_location& where) {
  const std::string_view path = where.file_name();
  return path.substr(path.rfind("practice/"));
}

// What features add from their own files, in the order of these files' names, however those were linked.
template <class Entry>
using InFileOrder = std::multimap<std::string_view, Entry>;

} // namespace practice
