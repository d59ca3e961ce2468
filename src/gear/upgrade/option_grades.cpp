// Rates the value of a random option in five grades.
#include "core/settings/edition.h"
#include "engine/base/number.h"
#include "gear/upgrade/ui_panel_change_option.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/table_manager.h"

using Grade = UI_PanelChangeOption::eSlotGrade;

namespace {

Grade GradeAt(std::ptrdiff_t place) {
  return static_cast<Grade>(place + 1);
}

// In the edition KW, the table lists one value for each grade.
Grade GradeOfKw(const TableDataRandomOption& row, float value) {
  const auto last =
      std::ranges::find(row.list_grade.rbegin(), row.list_grade.rend(), Truncate<std::int32_t>(value));
  return last == row.list_grade.rend() ? Grade::COMMON : GradeAt(row.list_grade.rend() - last - 1);
}

// Places between two grades. Each grade has an equal part of the option's range.
constexpr std::array edges{0.2f, 0.4f, 0.6f, 0.8f};

// Returns the value's place in the option's range, from 0 to 1.
float PlaceInRange(const TableDataRandomOption& row, float value) {
  const auto least = static_cast<float>(row.basevalue_min), most = static_cast<float>(row.basevalue_max);
  return most == least ? 0 : (value - least) / (most - least);
}

} // namespace

Grade UI_PanelChangeOption::GetGrade(std::int32_t optionId, float value) {
  const auto* row = TableManager::instance->tableDataRandomOption.GetData(optionId);
  if (!row) return Grade::COMMON;
  if (IsKwEdition()) return GradeOfKw(*row, value);
  return GradeAt(std::ranges::upper_bound(edges, PlaceInRange(*row, value)) - edges.begin());
}

std::string_view UI_PanelChangeOption::GradeColor(Grade grade) {
  static constexpr std::array<std::string_view, 6> colors{"[FFFFFF]", "[FFFFFF]", "[1DDB16]",
                                                          "[2478FF]", "[FFE400]", "[FF4848]"};
  return colors[static_cast<std::size_t>(grade)];
}

std::string UI_PanelChangeOption::GetGradeText(std::int32_t optionId, float value) {
  Grade grade = GetGrade(optionId, value);
  // A value on an edge has the name of the lower grade, but counts as the upper one.
  const auto* row = TableManager::instance->tableDataRandomOption.GetData(optionId);
  if (row && !IsKwEdition() && std::ranges::binary_search(edges, PlaceInRange(*row, value)))
    grade = GradeAt(static_cast<int>(grade) - 2);
  return fmt::format("{}<{}> ", GradeColor(grade),
                     Text(fmt::format("IDS_RandomOption_Color_0{}", static_cast<int>(grade))));
}
