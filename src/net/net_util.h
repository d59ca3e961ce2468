#pragma once
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/base/json.h"
#include "net/web/json_fields.h"

class NetUtil {
 public:
  template <class T>
  static std::string ToJson(T& record) {
    return JsonFields::Write(record).dump();
  }
  // Throws if the text isn't JSON or doesn't fit the record.
  template <class T>
  static T ToObject(std::string_view json, T record = T()) {
    const nlohmann::json parsed = ParseJson(json);
    if (parsed.is_discarded()) throw std::invalid_argument("the text is no JSON");
    JsonFields::Read(parsed, record);
    return record;
  }
  // Reads the record from JSON. Returns `nullopt` if the text isn't JSON or doesn't fit the record.
  template <class T>
  static std::optional<T> TryToObject(std::string_view json, T record = T()) {
    try {
      return ToObject<T>(json, std::move(record));
    } catch (const std::exception&) {
      return std::nullopt;
    }
  }
};
