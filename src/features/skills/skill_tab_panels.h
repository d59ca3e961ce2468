#pragma once
#include "engine/scene/kind.h"
#include "features/skills/skill_tabs.h"

class DimButton;
class Label;
class UI_EquipSkillBookSlot;
class UI_SkillBookInfo;
class UI_SkillUpgradeSlot;

// What the skill window shows of the chosen tab. Slots that there is nothing for are hidden.

// A skill with its runes and its book, and the way to the action pad.
class UI_PanelActiveSkill : public Component {
 public:
  static void Describe(Kind<UI_PanelActiveSkill>& kind);
  // Marks that rune, or with 0 the skill itself.
  void InitSkill(const SharedSkill& skill, std::int32_t rune);

 private:
  void SetSkillBook(CSkillV& skill) const;

  Ref<UI_SkillUpgradeSlot> skillSlot;
  std::vector<Ref<UI_SkillUpgradeSlot>> listRuneSlot;
  Ref<Label> lb_name;
  Ref<UI_EquipSkillBookSlot> equip_skillbook_slot;
  Ref<UI_SkillBookInfo> skillbook_info;
  Ref<DimButton> btn_change_skill;
};

// A group of passive skills.
class UI_PanelPassiveSkill : public Component {
 public:
  static void Describe(Kind<UI_PanelPassiveSkill>& kind);
  void InitPassive(std::int32_t group, const SharedSkills& skills, const SharedSkill& selected);

 private:
  Ref<Label> lb_name;
  std::vector<Ref<UI_SkillUpgradeSlot>> listPassiveSlot;
};

// The skills of the demon form.
class UI_PanelMetamorphosisSkill : public UI_PanelPassiveSkill {
 public:
  static void Describe(Kind<UI_PanelMetamorphosisSkill>& kind) { kind.Extends<UI_PanelPassiveSkill>(); }
  void InitMetamorphosis(const SharedSkills& skills, const SharedSkill& selected);
};
