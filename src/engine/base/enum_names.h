#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

// Declares an enumeration whose names are available at run time:
//   NAMED_ENUM(E_Fruit, std::int32_t, Apple, Pear = 4, Plum)
// Inside a class, use NAMED_MEMBER_ENUM.
#define NAMED_ENUM(Name, Type, ...)                            \
  enum class Name : Type { __VA_ARGS__ };                      \
  [[maybe_unused]] constexpr std::string_view EnumList(Name) { \
    return #__VA_ARGS__;                                       \
  }

#define NAMED_MEMBER_ENUM(Name, Type, ...)                            \
  enum class Name : Type { __VA_ARGS__ };                             \
  [[maybe_unused]] friend constexpr std::string_view EnumList(Name) { \
    return #__VA_ARGS__;                                              \
  }

// Names and values of one enumeration, read from the text of its declaration.
class EnumTable {
 public:
  explicit EnumTable(std::string_view list);

  // If several names have the same value, returns the first one. Returns the digits if the value has no name.
  std::string NameOf(std::int64_t value) const;
  std::optional<std::int64_t> ValueOf(std::string_view name) const;
  const std::vector<std::pair<std::string, std::int64_t>>& Entries() const { return entries; }

 private:
  std::vector<std::pair<std::string, std::int64_t>> entries;
  std::unordered_map<std::int64_t, std::size_t> byValue;
  std::unordered_map<std::string_view, std::size_t> byName;
};

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) { EnumList(value); };

template <NamedEnum E>
const EnumTable& EnumTableOf() {
  static const EnumTable table(EnumList(E{}));
  return table;
}

template <NamedEnum E>
std::string NameOf(E value) {
  return EnumTableOf<E>().NameOf(static_cast<std::int64_t>(value));
}

template <NamedEnum E>
std::optional<E> ValueOf(std::string_view name) {
  auto value = EnumTableOf<E>().ValueOf(name);
  return value ? std::optional(static_cast<E>(*value)) : std::nullopt;
}
