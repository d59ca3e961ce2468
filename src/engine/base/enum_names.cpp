#include "engine/base/enum_names.h"

#include <stdexcept>
#include "engine/base/text_parts.h"

EnumTable::EnumTable(std::string_view list) {
  std::int64_t next = 0;
  while (!list.empty()) {
    const auto comma = list.find(',');
    const auto entry = Trim(list.substr(0, comma));
    list = comma == std::string_view::npos ? std::string_view{} : list.substr(comma + 1);
    if (entry.empty()) continue;
    const auto equals = entry.find('=');
    if (equals != std::string_view::npos) {
      const std::string value(Trim(entry.substr(equals + 1)));
      std::size_t read = 0;
      next = std::stoll(value, &read, 0);
      if (read != value.size())
        throw std::invalid_argument("an enumeration's value must be a number: " + value);
    }
    entries.emplace_back(Trim(entry.substr(0, equals)), next++);
  }
  for (std::size_t i = 0; i < entries.size(); ++i) {
    byValue.emplace(entries[i].second, i);
    byName.emplace(entries[i].first, i);
  }
}

std::string EnumTable::NameOf(std::int64_t value) const {
  const auto found = byValue.find(value);
  return found == byValue.end() ? std::to_string(value) : entries[found->second].first;
}

std::optional<std::int64_t> EnumTable::ValueOf(std::string_view name) const {
  const auto found = byName.find(name);
  if (found == byName.end()) return std::nullopt;
  return entries[found->second].second;
}
