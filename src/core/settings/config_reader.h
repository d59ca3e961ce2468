#pragma once
#include <algorithm>
#include <array>
#include <string>
#include <vector>

#include <nlohmann/json.hpp>

#include "engine/base/enum_names.h"
#include "engine/base/log.h"
#include "engine/base/number.h"

// Reads values from a JSON object. A value stays as it is if its key is missing. It also stays if the entry
// isn't valid, which is logged.
class ConfigReader {
 public:
  explicit ConfigReader(nlohmann::json config) : config(std::move(config)) {}

  // Returns the object under that key, or an empty one if there is none.
  ConfigReader operator[](const char* key) const {
    const auto found = config.find(key);
    return ConfigReader(found == config.end() ? nlohmann::json::object() : *found);
  }

  template <class T>
  void operator()(const char* key, T& value) const {
    const auto found = config.find(key);
    if (found != config.end() && !Take(*found, value)) LogWarning("{} can't be {}", key, found->dump());
  }

  // Reads a number. Ignores it, and logs a warning, if it isn't between `low` and `high`.
  template <class T>
  void operator()(const char* key, T& value, T low, T high) const {
    T wanted = value;
    (*this)(key, wanted);
    if (wanted < low || wanted > high) return LogWarning("{} can't be {}", key, wanted);
    value = wanted;
  }

 private:
  template <class T>
  static bool Take(const nlohmann::json& from, std::vector<T>& list) {
    if (!from.is_array()) return false;
    list.clear();
    bool all = true;
    for (const auto& element : from) {
      T value{};
      const bool known = Take(element, value);
      if (known) list.push_back(std::move(value));
      all = all && known;
    }
    return all;
  }

  template <class T, std::size_t N>
  static bool Take(const nlohmann::json& from, std::array<T, N>& values) {
    if (!from.is_array()) { // one value for all elements
      T value{};
      const bool fits = Take(from, value);
      if (fits) values.fill(value);
      return fits;
    }
    std::vector<T> list;
    const bool fits = Take(from, list) && list.size() <= N;
    if (fits) std::ranges::move(list, values.begin());
    return fits;
  }

  template <class T>
  static bool Take(const nlohmann::json& from, T& value) {
    if constexpr (std::same_as<T, bool>) {
      if (from.is_boolean()) value = from.get<bool>();
      return from.is_boolean();
    } else if constexpr (NamedEnum<T>) {
      const auto named = from.is_string() ? ValueOf<T>(from.get_ref<const std::string&>()) : std::nullopt;
      value = named.value_or(value);
      return named.has_value();
    } else if constexpr (std::is_arithmetic_v<T>) {
      if (from.is_number()) value = Convert<T>(from.get<double>());
      return from.is_number();
    } else {
      if (from.is_string()) value = from.get<T>();
      return from.is_string();
    }
  }

  nlohmann::json config;
};
