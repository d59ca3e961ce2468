#pragma once
#include <functional>
#include <string>
#include <vector>

class StatusData;

enum class StatusInfoViewTab : std::int32_t { DETAIL, SUB, ATTR };

// A row of the list of stats.
struct StatusLine {
  StatusInfoViewTab tab{};
  std::string title;
  std::function<std::string(const StatusData& stats)> value;
  std::string icon{}; // empty unless the row shows an attribute
};

// Returns all rows in the player's language, in the order of the list.
std::vector<StatusLine> StatusLines();
