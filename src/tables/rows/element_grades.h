#pragma once
#include <cstdint>
#include <string_view>

struct TableDataAttribute;

// The grade that an element reaches with its points. Below the first grade, both fields are empty.
struct ElementGrade {
  float rate = 0; // share of the damage, in ten-thousandths
  std::string_view label; // text key

  static ElementGrade At(std::int32_t points, const TableDataAttribute& row);
};
