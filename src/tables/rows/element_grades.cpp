/*
 * Finds an element's grade by comparing its points with the row's minimums from the highest down,
 * which relies on minimums that rise with the grade.
 */
#include "tables/rows/element_grades.h"

#include "tables/rows/status_tables.h"

ElementGrade ElementGrade::At(std::int32_t points, const TableDataAttribute& row) {
  if (points >= row.grade4_min) return {row.grade4_dmgrate, row.grade4_ui};
  if (points >= row.grade3_min) return {row.grade3_dmgrate, row.grade3_ui};
  if (points >= row.grade2_min) return {row.grade2_dmgrate, row.grade2_ui};
  if (points >= row.grade1_min) return {row.grade1_dmgrate, row.grade1_ui};
  return {};
}
