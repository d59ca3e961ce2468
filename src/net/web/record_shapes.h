#pragma once
#include <cstdint>
#include <span>
#include <string_view>

enum class WebCmd : std::int32_t;

// How the records of web commands travel that no window reads: rows in place of classes. Keys are declared as
// in code, "int Gold; text[] Names = []": by short, int, long, real, bool, date, text, "enum X", another
// record, lists of them, map(key,value) and pair(first,second). What has no value of its own begins as 0,
// false or null.

struct RecordShape {
  const char* name;
  const char* keys;
};

struct CommandShape {
  const char* name; // its result is called alike, with RES in place of REQ
  WebCmd command; // UNKNOWN where the record sets none
  const char* localAnswer; // the function that answers it where the client plays without a server
  const char* keys;
};

std::span<const CommandShape> CommandShapes();
std::span<const RecordShape> ResultShapes();
std::span<const RecordShape> PartShapes(); // what the others hold
