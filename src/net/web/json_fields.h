#pragma once
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include <nlohmann/json.hpp>

class JsonFields;

// A record lists its fields once, under the names that they have in JSON:
//   void Fields(JsonFields& io) { io("cmd", cmd); }
template <class T>
concept JsonRecord = requires(T& record, JsonFields& io) {
  record.Fields(io);
};

// Writes the fields of a record as JSON, or reads them.
class JsonFields {
 public:
  template <class T>
  static nlohmann::json Write(T& value) {
    if constexpr (JsonRecord<T>) {
      auto json = nlohmann::json::object();
      JsonFields io(&json, nullptr);
      value.Fields(io);
      return json;
    } else if constexpr (std::is_enum_v<T>) {
      return static_cast<std::underlying_type_t<T>>(value);
    } else if constexpr (isOptional<T>) {
      return value ? Write(*value) : nlohmann::json();
    } else if constexpr (isList<T>) {
      auto json = nlohmann::json::array();
      for (auto& element : value) json.push_back(Write(element));
      return json;
    } else {
      return value;
    }
  }

  // What the JSON doesn't name keeps its value. Throws when something is of another kind than its field.
  template <class T>
  static void Read(const nlohmann::json& json, T& value) {
    if constexpr (JsonRecord<T>) {
      JsonFields io(nullptr, &json);
      value.Fields(io);
    } else if constexpr (std::is_enum_v<T>) {
      value = static_cast<T>(json.get<std::underlying_type_t<T>>());
    } else if constexpr (isOptional<T>) {
      Read(json, value.emplace());
    } else if constexpr (isList<T>) {
      value.clear();
      for (const auto& element : json) Read(element, value.emplace_back());
    } else {
      value = json.get<T>();
    }
  }

  template <class T>
  void operator()(const char* name, T& field) {
    if (written) {
      (*written)[name] = Write(field);
    } else if (const auto found = read->find(name); found != read->end() && !found->is_null()) {
      Read(*found, field);
    }
  }

 private:
  template <class T>
  static constexpr bool isList = false;
  template <class T>
  static constexpr bool isList<std::vector<T>> = true;
  template <class T>
  static constexpr bool isOptional = false;
  template <class T>
  static constexpr bool isOptional<std::optional<T>> = true;

  JsonFields(nlohmann::json* written, const nlohmann::json* read) : written(written), read(read) {}

  nlohmann::json* written;
  const nlohmann::json* read;
};
