/*
 * Splits a line into cells and converts them when a field asks for them. `Cut` or `Set` starts
 * each line and forgets the faults of the last one. The number overloads of `Read` share
 * `ReadNumber`, and `Complain` logs what can't be converted. Cells are views, so the line's text
 * must stay alive while they are read.
 */
#include "tables/rows/cells.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <utility>

#include "engine/base/log.h"
#include "engine/base/text_parts.h"

namespace {

// The whole text must be one number: digits for whole numbers, or a decimal number with point and exponent.
template <class Number>
bool Parse(std::string_view text, Number& number) {
  // `from_chars` takes no leading plus, so it is dropped here. "+" and "+-5" keep theirs and fail.
  if (text.starts_with('+') && text.size() > 1 && text[1] != '-') text.remove_prefix(1);
  const char* end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number);
  // A rest behind the number is an error, so "12a" fails, as does "1.5" for a whole number.
  if (error != std::errc{} || stop != end) return false;
  // `from_chars` also accepts "inf" and "nan".
  if constexpr (std::is_floating_point_v<Number>) return std::isfinite(number);
  return true;
}

} // namespace

void Cells::Cut(std::string_view line, int number) {
  lineNumber = number;
  faultyColumns.clear();
  cells.clear();
  std::size_t start = 0;
  for (std::size_t i = 0; i < line.size(); ++i) {
    if (line[i] != ',') continue;
    cells.push_back(line.substr(start, i - start));
    start = i + 1;
  }
  // The last cell has no comma behind it. "a,b," thus gives three cells, and an empty line gives
  // one.
  cells.push_back(line.substr(start));
}

void Cells::Set(std::vector<std::string_view> line, int number) {
  lineNumber = number;
  faultyColumns.clear();
  cells = std::move(line);
}

std::string_view Cells::Text(int column) const {
  return column >= 0 && column < Count() ? cells[static_cast<std::size_t>(column)] : std::string_view{};
}

template <class Number>
void Cells::ReadNumber(int column, Number& field) const {
  field = 0;
  const auto text = Text(column);
  if (text.empty() || Parse(text, field)) return;
  // A failed try may leave a value behind, such as 12 from "12a", so the field is cleared before
  // the next try and before the log. Cells with nothing but blanks count as empty.
  field = 0;
  const auto trimmed = Trim(text);
  if (trimmed.empty() || Parse(trimmed, field)) return;
  field = 0;
  Complain(column, "number");
}

void Cells::Complain(int column, std::string_view expected) const {
  if (std::ranges::find(faultyColumns, column) != faultyColumns.end()) return;
  faultyColumns.push_back(column);
  LogWarning("{}, line {}, column {}: \"{}\" is no {}", file, lineNumber, column, Text(column), expected);
}

void Cells::Read(int column, std::int32_t& field) const {
  ReadNumber(column, field);
}

void Cells::Read(int column, std::int64_t& field) const {
  ReadNumber(column, field);
}

void Cells::Read(int column, float& field) const {
  ReadNumber(column, field);
}

void Cells::Read(int column, double& field) const {
  ReadNumber(column, field);
}

void Cells::Read(int column, DateTime& field) const {
  const auto text = Text(column);
  const auto date = ParseDate(text, "yyyy-MM-dd HH:mm:ss");
  field = date.value_or(DateTime{});
  if (!date && !text.empty()) Complain(column, "date");
}
