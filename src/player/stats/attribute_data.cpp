/*
 * Looks up how strong a number of points makes an attribute. Graded builds the complete entry, and
 * gets its rate and grade from RateAt and GradeAt, which both read the same ElementGrade row.
 */
#include "player/stats/attribute_data.h"

#include "engine/base/number.h"
#include "player/stats/stat_value.h"
#include "tables/local_text.h"
#include "tables/rows/element_grades.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/status_tables.h"

AttributeData AttributeData::Graded(const TableDataAttribute& attribute, const TableDataStatusID& stat,
                                    float points) {
  // Grades depend on whole points: 99.9 points are graded as 99, while Point keeps the fraction.
  const auto whole = Truncate<std::int32_t>(points);
  return {.ID = attribute.reference_id,
          .StatusName = Text(stat.name_kor),
          .Point = points,
          .Type = attribute.type,
          .Rate = RateAt(whole, attribute) * perTenThousand,
          .AdvantageID = attribute.advantage,
          .WeaknessID = attribute.weakness,
          .Grade = GradeAt(whole, attribute)};
}

float AttributeData::RateAt(std::int32_t points, const TableDataAttribute& attribute) {
  return ElementGrade::At(points, attribute).rate;
}

std::string AttributeData::GradeAt(std::int32_t points, const TableDataAttribute& attribute) {
  // The label "0" becomes a dash and isn't looked up as a text.
  const auto label = ElementGrade::At(points, attribute).label;
  return label == "0" ? "-" : Text(label);
}
