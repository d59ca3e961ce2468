#pragma once
#include <array>
#include <span>

#include "features/skills/skill_popup.h"
#include "features/skills/skill_tabs.h"

class Label;
class Sprite;
class UI_SkillSettingBtn;
class UI_SkillUpgradeSlot;

// Puts the chosen skill on the action pad, and chooses among the pad's sets. A popup, or in edition KW a part
// of the skill window. Nothing changes until the server has agreed.
class UI_SkillSetting : public SkillPopup {
 public:
  using Pad = std::array<std::int32_t, 5>; // skills, 0 where it is empty

  static void Describe(Kind<UI_SkillSetting>& kind);
  // The skills that have come to the pad are cast by automatic play, too.
  static void UpdateManualSkills(const Pad& before, const Pad& after);

  void OpenPopup(const SharedSkill& skill);
  void InitSkillSetting(const SharedSkill& skill);
  void SetSelectedSkillSetButton(int index);

  void OnClick_Skill_1();
  void OnClickSkill(int slot); // from 0
  void OnClickSkillSet(int index);

 private:
  void ShowClassIcons();
  void UpdateSkillSetting();
  void SaveSkillSetting(const Pad& pad);

  Ref<UI_SkillUpgradeSlot> skill_slot;
  std::vector<Ref<UI_SkillSettingBtn>> listBtnGroup;
  std::vector<Ref<SceneObject>> skillSetButtns; // each with an "On"
  Ref<Label> lb_name, lb_desc;
  Ref<Sprite> spt_job_special, spt_job_normal_attack;
  SharedSkill select_skill_data;
};
