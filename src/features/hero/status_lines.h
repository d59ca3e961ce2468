#pragma once
#include <functional>
#include <string>
#include <vector>

class StatusData;

enum class StatusInfoViewTab : std::int32_t { DETAIL, SUB, ATTR };

// A line of the stat sheet.
struct StatusLine {
  StatusInfoViewTab tab{};
  std::string title;
  std::function<std::string(const StatusData& stats)> value;
  std::string icon{}; // of an attribute
};

// In the player's language, and in the order in which the sheet shows them.
std::vector<StatusLine> StatusLines();
