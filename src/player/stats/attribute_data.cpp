#include "player/stats/attribute_data.h"

#include "engine/base/number.h"
#include "player/stats/stat_value.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/chance.h"
#include "tables/rows/status_tables.h"

namespace {

struct GradeRow {
  float rate = 0;
  std::string_view label;
};

GradeRow Reached(std::int32_t points, const TableDataAttribute& row) {
  if (points >= row.grade4_min) return {row.grade4_dmgrate, row.grade4_ui};
  if (points >= row.grade3_min) return {row.grade3_dmgrate, row.grade3_ui};
  if (points >= row.grade2_min) return {row.grade2_dmgrate, row.grade2_ui};
  if (points >= row.grade1_min) return {row.grade1_dmgrate, row.grade1_ui};
  return {};
}

} // namespace

AttributeData AttributeData::Graded(const TableDataAttribute& attribute, const TableDataStatusID& stat,
                                    float points) {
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
  return Reached(points, attribute).rate;
}

std::string AttributeData::GradeAt(std::int32_t points, const TableDataAttribute& attribute) {
  const auto label = Reached(points, attribute).label;
  return label == "0" ? "-" : Text(label);
}
