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

// Divides the option's range into five equal bands. A value on an edge belongs to the upper band.
Grade GradeInRange(const TableDataRandomOption& row, float value) {
  if (row.basevalue_max == row.basevalue_min) return Grade::COMMON;
  static constexpr std::array edges{0.2f, 0.4f, 0.6f, 0.8f};
  const float share = (value - static_cast<float>(row.basevalue_min)) /
                      static_cast<float>(row.basevalue_max - row.basevalue_min);
  return GradeAt(std::ranges::upper_bound(edges, share) - edges.begin());
}

} // namespace

Grade UI_PanelChangeOption::GetGrade(std::int32_t optionId, float value) {
  const auto* row = TableManager::instance->tableDataRandomOption.GetData(optionId);
  if (!row) return Grade::COMMON;
  return IsKwEdition() ? GradeOfKw(*row, value) : GradeInRange(*row, value);
}

std::string_view UI_PanelChangeOption::GradeColor(Grade grade) {
  static constexpr std::array<std::string_view, 6> colors{"[FFFFFF]", "[FFFFFF]", "[1DDB16]",
                                                          "[2478FF]", "[FFE400]", "[FF4848]"};
  return colors[static_cast<std::size_t>(grade)];
}

std::string UI_PanelChangeOption::GetGradeText(std::int32_t optionId, float value) {
  const Grade grade = GetGrade(optionId, value);
  return fmt::format("{}<{}> ", GradeColor(grade),
                     Text(fmt::format("IDS_RandomOption_Color_0{}", static_cast<int>(grade))));
}
