#pragma once
#include <array>
#include <span>

#include "gear/skills/skill_popup.h"
#include "gear/skills/skill_tabs.h"

class Label;
class Sprite;
class UI_SkillSettingBtn;
class UI_SkillUpgradeSlot;

// Puts the chosen skill on the action pad, and switches between the pad's sets. This is a popup, or in the
// edition KW a part of the skill window. Nothing changes until the server has agreed.
class UI_SkillSetting : public SkillPopup {
 public:
  using Pad = std::array<std::int32_t, 5>; // ids of skills; 0: empty slot

  static void Describe(Kind<UI_SkillSetting>& kind);
  // Lets automatic play use the skills that are new on the pad.
  static void UpdateManualSkills(const Pad& before, const Pad& after);

  void OpenPopup(const SharedSkill& skill);
  void InitSkillSetting(const SharedSkill& skill);
  void SetSelectedSkillSetButton(int index);

  void OnClick_Skill_1();
  void OnClickSkill(int slot); // `slot` counts from 0
  void OnClickSkillSet(int index);

 private:
  void ShowClassIcons();
  void UpdateSkillSetting();
  void SaveSkillSetting(const Pad& pad);

  Ref<UI_SkillUpgradeSlot> skillSlot;
  std::vector<Ref<UI_SkillSettingBtn>> listBtnGroup;
  std::vector<Ref<SceneObject>> skillSetButtns; // buttons of the sets; the child "On" marks the present set
  Ref<Label> nameLabel, descLabel;
  Ref<Sprite> jobSpecialSprite, jobNormalAttackSprite;
  SharedSkill selectSkillData;
};
