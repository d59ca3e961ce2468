/*
 * Converts records to JSON and back from a single list of fields. Write and Read choose a case by
 * the type at compile time and call themselves for the parts of lists, maps, optionals and
 * pointers. For a record they create a JsonFields that holds either the JSON to fill or the JSON
 * to read, and Visit passes it to the record's list of fields. Each entry of that list comes back
 * to the call operator, which writes or reads one field. Names and order therefore can't differ
 * between the two directions.
 */
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

#include <nlohmann/json.hpp>

#include "engine/base/date.h"

// The general case; the specialization below picks out the types that do come from the template.
template <template <class...> class Template, class T>
constexpr bool isMadeFrom = false;
// True for std::vector<int> with std::vector, although its full type also has an allocator: Parts
// takes all the arguments. With std::optional the same type gives false.
template <template <class...> class Template, class... Parts>
constexpr bool isMadeFrom<Template, Template<Parts...>> = true;

// Declared here because both concepts below need the name before the class is defined.
class JsonFields;

// A record lists its fields once, with their names in JSON:
//   void Fields(JsonFields& io) { io("cmd", cmd); }
template <class T>
concept JsonRecord = requires(T& record, JsonFields& io) { record.Fields(io); };

// Record whose class doesn't include JsonFields. A separate function lists its fields.
template <class T>
concept ListedForJson = requires(T& record, JsonFields& io) { ListFields(io, record); };

// Writes the fields of a record as JSON, or reads them.
class JsonFields {
 public:
  // Takes a reference that isn't const, because a record's single list of fields serves reading
  // too. The first case that fits wins, so a type that lists its own fields is always written as a
  // record.
  template <class T>
  static nlohmann::json Write(T& value) {
    if constexpr (JsonRecord<T> || ListedForJson<T>) {
      // Starts as an object, so a record without fields becomes {} and not null.
      auto json = nlohmann::json::object();
      JsonFields(&json, nullptr).Visit(value);
      return json;
    } else if constexpr (std::is_enum_v<T>) {
      // Enums are stored as their number, not their name.
      return static_cast<std::underlying_type_t<T>>(value);
    } else if constexpr (std::is_same_v<T, DateTime>) {
      return WriteDate(value);
    } else if constexpr (isMadeFrom<std::optional, T> || isMadeFrom<std::shared_ptr, T>) {
      // An empty optional or pointer becomes null. Reading such a field leaves it as it was.
      return value ? Write(*value) : nlohmann::json();
    } else if constexpr (isMadeFrom<std::vector, T>) {
      // Starts as an array, so an empty list becomes [] and not null.
      auto json = nlohmann::json::array();
      for (auto& element : value) json.push_back(Write(element));
      return json;
    } else if constexpr (requires { typename T::mapped_type; }) {
      auto json = nlohmann::json::object();
      // Looks the value up again because entry is const: entry.second would be const too, and a
      // const record doesn't fit the concept for records.
      for (const auto& entry : value) json[WriteKey(entry.first)] = Write(value.at(entry.first));
      return json;
    } else {
      return value;
    }
  }

  // Fields that are missing in the JSON keep their value. Throws if a value has the wrong type.
  template <class T>
  static void Read(const nlohmann::json& json, T& value) {
    // Has the same cases in the same order as Write. A new kind of type must be added to both, or
    // it can be written but not read.
    if constexpr (JsonRecord<T> || ListedForJson<T>) {
      JsonFields(nullptr, &json).Visit(value);
    } else if constexpr (std::is_enum_v<T>) {
      value = static_cast<T>(json.get<std::underlying_type_t<T>>());
    } else if constexpr (std::is_same_v<T, DateTime>) {
      value = ReadDate(json.get<std::string>());
    } else if constexpr (isMadeFrom<std::optional, T>) {
      // Creates a new value first, so fields that are missing in the JSON get their defaults and
      // not what the optional held before.
      Read(json, value.emplace());
    } else if constexpr (isMadeFrom<std::shared_ptr, T>) {
      // Makes a new object instead of changing the old one, which other pointers may share.
      value = std::make_shared<typename T::element_type>();
      Read(json, *value);
    } else if constexpr (isMadeFrom<std::vector, T>) {
      // The JSON replaces the list; without this, reading twice would append the elements again.
      value.clear();
      for (const auto& element : json) Read(element, value.emplace_back());
    } else if constexpr (requires { typename T::mapped_type; }) {
      value.clear();
      for (const auto& [key, element] : json.items())
        Read(element, value[ReadKey<typename T::key_type>(key)]);
    } else {
      // Throws if the JSON has a different kind of value, such as a text for a number.
      value = json.get<T>();
    }
  }

  // Handles one field in the direction that the constructor has set. When reading, null counts as
  // missing: with {"level": null} a level of 5 stays 5. Fields in the JSON that the record doesn't
  // list are ignored.
  template <class T>
  void operator()(const char* name, T& field) {
    if (written) {
      (*written)[name] = Write(field);
    } else if (const auto found = read->find(name); found != read->end() && !found->is_null()) {
      Read(*found, field);
    }
  }
  // Reads or writes a text that is null in the JSON if it is empty.
  void TextOrNull(const char* name, std::string& text);

 private:
  // Private, so that only Write and Read create it, each with one of the two pointers null. The
  // call operator relies on that to tell the direction.
  JsonFields(nlohmann::json* written, const nlohmann::json* read) : written(written), read(read) {}

  void Visit(JsonRecord auto& record) { record.Fields(*this); }
  void Visit(ListedForJson auto& record) { ListFields(*this, record); }

  static std::string WriteDate(DateTime date);
  static DateTime ReadDate(const std::string& text);
  static std::string WriteKey(const std::string& key) { return key; }
  // Keys in JSON are texts, so a map's key 7 is written as "7". Keys of smaller integer types are
  // widened to this one.
  static std::string WriteKey(std::int64_t key) { return std::to_string(key); }
  template <class Key>
  static Key ReadKey(const std::string& text) {
    // Turns "7" back into 7. A key that isn't a number makes the parser throw.
    if constexpr (std::is_integral_v<Key>) {
      return nlohmann::json::parse(text).get<Key>();
    } else {
      return text;
    }
  }

  // Neither pointer owns its JSON; both refer to a value in Write or Read that outlives this
  // object.
  nlohmann::json* written;
  const nlohmann::json* read;
};
