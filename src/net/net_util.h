#pragma once
#include <string>
#include <string_view>

#include "net/web/json_fields.h"

class NetUtil {
 public:
  template <class T>
  static std::string ToJson(T& record) {
    return JsonFields::Write(record).dump();
  }
  // Throws when the text is no JSON, or no such record.
  template <class T>
  static T ToObject(std::string_view json) {
    T record;
    JsonFields::Read(nlohmann::json::parse(json), record);
    return record;
  }
};
