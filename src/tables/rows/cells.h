#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/date.h"

// One line of a comma-separated file, split at its commas. The type of a field decides how its cell is read.
// A missing or empty cell gives "" or 0. So does a cell that isn't a valid number or date, which is logged.
class Cells {
 public:
  // Stores views of the file's path and of its lines, so these texts must outlive this object.
  explicit Cells(std::string_view file) : file(file) {}
  void Cut(std::string_view line, int lineNumber);
  void Set(std::vector<std::string_view> line, int lineNumber);

  int Count() const { return static_cast<int>(cells.size()); }

  // Reads consecutive columns; an array takes as many as it has elements.
  template <class... Fields>
  void operator()(int column, Fields&... fields) {
    (ReadOn(column, fields), ...);
  }

  // Reads interleaved columns: the first elements of all arrays, then the second ones, and so on.
  template <class First, std::size_t N, class... Others>
  void InTurn(int column, std::array<First, N>& first, Others&... others) {
    for (std::size_t i = 0; i < N; ++i)
      (*this)(column + static_cast<int>(i * (1 + sizeof...(others))), first[i], others[i]...);
  }

  // Appends the cells from one column to another, except empty texts and numbers that aren't above 0.
  template <class T>
  void Filled(int first, int last, std::vector<T>& list) {
    for (int column = first; column <= last; ++column) {
      auto value = Get<T>(column);
      if (value > T{}) list.push_back(std::move(value));
    }
  }

  // Appends every cell up to the line's end.
  template <class T>
  void Rest(int first, std::vector<T>& list) {
    for (int column = first; column < Count(); ++column) list.push_back(Get<T>(column));
  }

  // Reads a single cell, for a field that is calculated from it: bUse = cells.Get<int>(7) == 1.
  template <class T>
  T Get(int column) const {
    T value{};
    Read(column, value);
    return value;
  }

 private:
  template <class T>
  void ReadOn(int& column, T& field) {
    Read(column++, field);
  }
  template <class T, std::size_t N>
  void ReadOn(int& column, std::array<T, N>& fields) {
    for (T& field : fields) ReadOn(column, field);
  }

  void Read(int column, std::string& field) const { field = Text(column); }
  void Read(int column, std::int32_t& field) const;
  void Read(int column, std::int64_t& field) const;
  void Read(int column, float& field) const;
  void Read(int column, double& field) const;
  void Read(int column, DateTime& field) const;
  template <class E>
    requires std::is_enum_v<E>
  void Read(int column, E& field) const {
    field = static_cast<E>(Get<std::int32_t>(column));
  }

  std::string_view Text(int column) const;
  template <class Number>
  void ReadNumber(int column, Number& field) const;
  void Complain(int column, std::string_view expected) const;

  std::string_view file;
  int lineNumber = 0;
  std::vector<std::string_view> cells;
  mutable std::vector<int> faultyColumns; // a cell may fill several fields, but is logged once
};
