#pragma once
#include "engine/scene/component.h"
#include "stage/map/hero_skills.h"
#include "ui/hub/back_entry.h"

template <class T>
class Kind;

// Describes the skills of a hero of the party.
class UI_StageCharSkillDesc : public Component {
 public:
  static void Describe(Kind<UI_StageCharSkillDesc>& kind);
  void OnDisable() override { backEntry.Remove(); }

  // Shows a row for each chosen skill, and then one for the special action of the hero's class.
  void InitSkillDesc(std::int32_t charId, const ChosenSkills& selectSkill);

 private:
  void ShowRow(std::size_t row, const TableDataSkillInfo* skill);
  void OnClick_Close() { backEntry.Close(); }

  BackEntry backEntry;
};
