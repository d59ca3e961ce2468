#pragma once
#include "engine/scene/component.h"
#include "stage/map/hero_skills.h"

template <class T>
class Kind;

// Tells what the skills of a hero of the party do.
class UI_StageCharSkillDesc : public Component {
 public:
  static void Describe(Kind<UI_StageCharSkillDesc>& kind);

  // A row for each skill that there is, then one for the class's special action.
  void InitSkillDesc(std::int32_t _char_id, const ChosenSkills& select_skill);

 private:
  void ShowRow(std::size_t row, const TableDataSkillInfo* skill);
  void OnClick_Close();
};
