#pragma once
#include "gear/skills/skill_popup.h"
#include "gear/skills/skill_tabs.h"

class DimButton;
class Label;
class Price;
class UI_ResetPointSlot;

enum class SKILL_RESETSLOT_TYPE : std::int32_t { Part, All };

// Resets the points of one skill and its runes, or of all skills.
class UI_PopupResetPoint : public SkillPopup {
 public:
  static void Describe(Kind<UI_PopupResetPoint>& kind);

  void OpenPopup(const SharedSkill& skill);
  void OnClick_SelectSlot(SKILL_RESETSLOT_TYPE type); // the choice is kept until the popup opens again
  void OnClick_Confirm();

 private:
  std::int32_t NeedCost() const;

  Ref<UI_ResetPointSlot> resetPartSlot, resetAllSlot;
  Ref<Price> cost;
  SharedSkill selectSkill;
  SKILL_RESETSLOT_TYPE selectSlotType = SKILL_RESETSLOT_TYPE::Part;
};

// One of the two choices, with the points that the player gets back.
class UI_ResetPointSlot : public Component {
 public:
  static void Describe(Kind<UI_ResetPointSlot>& kind);

  void InitSlot(std::int32_t points);
  void SetSelectMark(bool isSelected);

  std::int32_t point = 0;

 private:
  Ref<SceneObject> selectMark;
  Ref<Label> usePointLabel;
};
