/*
 * Converts skills and random options between the web server's text ids and the client's numeric
 * ids, in both directions.
 */
#include "player/records/text_keyed_records.h"

#include "engine/scene/field.h"
#include "player/account/skill_record.h"
#include "player/items/base_items.h"

CSkillV::CSkillV(const CSkill& skill) : CSkillV(0, skill.Lv) {
  ReadNumber(skill.ID, ID);
  // emplace_back returns the new rune, so its id is written straight into the list.
  for (const ValueInfo& rune : skill.Rune) ReadNumber(rune.ID, Rune.emplace_back(VInfo{0, rune.value}).ID);
}

// The id is written as a plain decimal number, so a text such as "007" would come back as "7".
CSkill CSkillV::ToCSkill() const {
  CSkill skill(std::to_string(ID), Lv);
  for (const VInfo& rune : Rune) skill.Rune.push_back(ValueInfo::From(rune));
  return skill;
}

RStatV::RStatV(const RStatInfo& stat) : Value(stat.value), Extra(stat.extra) {
  ReadNumber(stat.ID, ID);
}

RStatInfo RStatV::ToRStatInfo() const {
  return {std::to_string(ID), Value, Extra};
}
