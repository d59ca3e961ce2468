#pragma once
#include <cstdint>
#include <span>
#include <string_view>

enum class WebCmd : std::int32_t;

// Descriptions of web records that no window reads, in place of classes. Keys are declared as in C++, such as
// "int Gold; text[] Names = []". The types are short, int, long, real, bool, date, text, "enum X", other
// records, lists, map(key,value) and pair(first,second). Keys without a value start as 0, false or null.

struct RecordShape {
  const char* name;
  const char* keys;
};

struct CommandShape {
  const char* name; // its result has the same name with RES instead of REQ
  WebCmd command; // UNKNOWN if the record sets none
  const char* localAnswer; // function that answers the command if the client plays without a server
  const char* keys;
};

std::span<const CommandShape> CommandShapes();
std::span<const RecordShape> ResultShapes();
std::span<const RecordShape> PartShapes(); // records within other records
