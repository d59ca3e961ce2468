#pragma once
#include "engine/scene/kind.h"
#include "gear/skills/skill_tabs.h"

class Label;
class Sprite;
enum class SkillLock;

// Row in the list of the skill window: a skill for the action pad, or a group of passive skills. A touch
// chooses it.
class UI_SkillSlot : public Component {
 public:
  static void Describe(Kind<UI_SkillSlot>& kind);

  // `padSlot` is -1 if the skill isn't on the pad.
  void InitSlot_Active(const SharedSkill& skill, int padSlot);
  void InitSlot_Passive(std::int32_t group, const SharedSkills& skills);
  void SelectObject(bool isSelected);
  void OnClick();

 private:
  void Show(const SharedSkill& skill, std::string_view icon, std::string_view name);
  void ShowPoints(std::int32_t points, bool isCrystals);
  void SetLock(SkillLock lock);
  void SetEquipMark(int padSlot);

  Ref<SceneObject> usePoint, equipMark, selectMark, dimmed, lockLevelObject, lockItemObject, lockJobObject;
  Ref<Sprite> skillIcon, usePointIcon;
  Ref<Label> skillNameLabel, usePointLabel, equipNumber, lockLevelLabel, lockJobLabel;
  SharedSkill skillInfo;
};
