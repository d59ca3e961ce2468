#pragma once
#include <cstdint>
#include <string>

#include "engine/base/ordered_map.h"

struct TableDataAttribute;
struct TableDataStatusID;

// How strong a unit is in an element, or for or against a race.
struct AttributeData {
  // The stat that gives an attribute its points has the attribute's id and this much more.
  static constexpr std::int32_t statOffset = 1000;

  // A hero's attribute, at the grade that its points reach.
  static AttributeData Graded(const TableDataAttribute& attribute, const TableDataStatusID& stat,
                              float points);
  // In ten-thousandths; 0 below the first grade.
  static float RateAt(std::int32_t points, const TableDataAttribute& attribute);
  static std::string GradeAt(std::int32_t points, const TableDataAttribute& attribute);

  std::int32_t ID = 0;
  std::string StatusName;
  float Point = 0;
  std::int32_t Type = 0; // 0 element, 1 race attack, 2 race defence
  float Rate = 0;
  std::int32_t AdvantageID = 0;
  std::int32_t WeaknessID = 0; // what it is strong and weak against
  std::string Grade;
};

using AttributeMap = OrderedMap<std::int32_t, AttributeData>;
// By stat id: 110xx and 111xx chances, 120xx and 121xx times, 130xx and 131xx damage, of causing and of
// resisting the state attribute 100xx. In ten-thousandths.
using ConditionMap = OrderedMap<std::int32_t, float>;

// What one attribute adds to a hit.
struct AttibuteDamage {
  std::int32_t ID = 0;
  float Damage = 0;
};

// A state attribute that is on a unit.
struct AttrbuteInfo {
  std::int32_t m_SkillID = 0; // that has put it there
  float m_LifeTime = 0; // seconds left
  float m_Value = 0;
  std::int32_t m_accumulate_count = 0; // how often that skill has renewed it
};
