#pragma once
#include "engine/scene/kind.h"
#include "gear/skills/skill_tabs.h"

class Label;
class Sprite;
enum class SkillLock;
struct VInfo;

// Icon of a skill or rune with its level, or with the reason why it is locked. If the layout has a click
// handler, a touch chooses the skill or rune.
class UI_SkillUpgradeSlot : public Component {
 public:
  static void Describe(Kind<UI_SkillUpgradeSlot>& kind);

  void InitSlot(const CSkillV& skill);
  void InitSlot(const CSkillV& skill, const VInfo& rune);
  void SetIcon(std::int32_t skillId); // shows only the icon
  void SelectObject(bool isSelected);

  void OnClick_SkillSlot(); // the layout names one of these as its click handler
  void OnClick_RuneSlot();

  std::int32_t Id = 0; // id of the skill or rune

 private:
  void ShowLevel(int level, bool isMaximum);
  void SetLock(const CSkillV& skill, SkillLock lock, int unlockLevel);

  Ref<Sprite> skillIcon;
  Ref<Label> levelLabel, lockLevelLabel, lockJobLabel;
  Ref<SceneObject> selectMark, maxLvMark, pointViewObject, lockObject, lockItemObject, lockLevelObject;
  bool isOpenPopupGoToInventory = false; // true if the hero lacks an item for the skill
};
