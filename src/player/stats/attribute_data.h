#pragma once
#include <cstdint>
#include <string>

#include "engine/base/ordered_map.h"

struct TableDataAttribute;
struct TableDataStatusID;

// Strength of a unit in an element, or in attack or defence against a race.
struct AttributeData {
  // Returns a hero's attribute with the grade for these points.
  static AttributeData Graded(const TableDataAttribute& attribute, const TableDataStatusID& stat,
                              float points);
  // Returns the rate for these points in ten-thousandths, or 0 below the first grade.
  static float RateAt(std::int32_t points, const TableDataAttribute& attribute);
  static std::string GradeAt(std::int32_t points, const TableDataAttribute& attribute);

  std::int32_t ID = 0;
  std::string StatusName;
  float Point = 0;
  std::int32_t Type = 0; // 0 element, 1 race attack, 2 race defence
  float Rate = 0;
  std::int32_t AdvantageID = 0;
  std::int32_t WeaknessID = 0; // id of the attribute against which this one is weak; nothing reads this
  std::string Grade;
};

using AttributeMap = OrderedMap<std::int32_t, AttributeData>;
// Stats about the state attribute 100xx, by stat id: 110xx and 111xx for chances, 120xx and 121xx for times,
// 130xx and 131xx for damage. Each pair is for causing and for resisting it. In ten-thousandths.
using ConditionMap = OrderedMap<std::int32_t, float>;

// Damage that one attribute adds to a hit.
struct AttibuteDamage {
  std::int32_t ID = 0;
  float Damage = 0;
};

// A state attribute that affects a unit.
struct AttrbuteInfo {
  std::int32_t m_SkillID = 0; // skill that has caused it
  float m_LifeTime = 0; // seconds left
  float m_Value = 0;
  std::int32_t m_accumulate_count = 0; // how often that skill has renewed it
};
