#pragma once
#include "engine/scene/kind.h"
#include "gear/skills/skill_tabs.h"

class DimButton;
class Label;
class UI_EquipSkillBookSlot;
class UI_SkillBookInfo;
class UI_SkillUpgradeSlot;

// Panels of the skill window, one for each tab. They hide slots that have nothing to show.

// Shows a skill with its runes and its book, and a button that puts it on the action pad.
class UI_PanelActiveSkill : public Component {
 public:
  static void Describe(Kind<UI_PanelActiveSkill>& kind);
  // Marks that rune, or the skill itself if `rune` is 0.
  void InitSkill(const SharedSkill& skill, std::int32_t rune);

 private:
  void SetSkillBook(CSkillV& skill) const;

  Ref<UI_SkillUpgradeSlot> skillSlot;
  std::vector<Ref<UI_SkillUpgradeSlot>> listRuneSlot;
  Ref<Label> nameLabel;
  Ref<UI_EquipSkillBookSlot> equipSkillBookSlot;
  Ref<UI_SkillBookInfo> skillBookInfo;
  Ref<DimButton> changeSkillButton;
};

// Shows a group of passive skills.
class UI_PanelPassiveSkill : public Component {
 public:
  static void Describe(Kind<UI_PanelPassiveSkill>& kind);
  void InitPassive(std::int32_t group, const SharedSkills& skills, const SharedSkill& selected);

 private:
  Ref<Label> nameLabel;
  std::vector<Ref<UI_SkillUpgradeSlot>> listPassiveSlot;
};

// Shows the skills of the demon form.
class UI_PanelMetamorphosisSkill : public UI_PanelPassiveSkill {
 public:
  static void Describe(Kind<UI_PanelMetamorphosisSkill>& kind) { kind.Extends<UI_PanelPassiveSkill>(); }
  void InitMetamorphosis(const SharedSkills& skills, const SharedSkill& selected);
};
