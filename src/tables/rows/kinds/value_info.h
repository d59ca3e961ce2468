#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/date.h"

// Small records of an id with a value or two. The field names are also those that the server's records use.

struct VInfo {
  std::int32_t ID = 0;
  std::int32_t Value = 0;
  std::int32_t Value2 = 0;
};

struct VInfoInt {
  std::int32_t ID = 0;
  std::int32_t Value = 0;
  std::int32_t Extra = 0;
};

struct VInfoStr {
  std::int32_t ID = 0;
  std::int32_t Value = 0;
  std::string Extra;
};

struct VInfoDate {
  std::int32_t ID = 0;
  std::int32_t Value = 0;
  DateTime Date;
};

struct VInfoArr {
  std::int64_t ID = 0;
  std::vector<std::int32_t> Value;
};

struct VInfoI32List {
  std::int32_t ID = 0;
  std::vector<std::int32_t> ValueList;
};

struct VInfoI64List {
  std::int32_t ID = 0;
  std::vector<std::int64_t> ValueList;
};

struct VInfoStrList {
  std::int32_t ID = 0;
  std::vector<std::string> ValueList;
};

// The same kinds of records with a string as id. The names of their other fields are in lower case, as in the
// server's records.

struct ValueInfo {
  std::string ID;
  std::int32_t value = 0;

  static ValueInfo From(const VInfo& info) { return {std::to_string(info.ID), info.Value}; }
};

struct ValueInfoEX {
  std::string ID;
  std::int32_t value = 0;
  std::string extra;
};

struct ValueInfoIEX {
  std::string ID;
  std::int32_t value = 0;
  std::int32_t extra = 0;
};

// The progress of a quest or an achievement.

struct IValueInfo {
  std::int32_t ID = 0;
  std::int32_t Value = 0;
};

struct IValueInfoEx {
  std::int32_t ID = 0;
  std::int32_t Value = 0;
  std::int32_t Extra = 0;
};

struct IValueInfoDate {
  std::int32_t ID = 0;
  std::int32_t Value = 0;
  DateTime Date;
};
