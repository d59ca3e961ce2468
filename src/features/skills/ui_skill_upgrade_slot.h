#pragma once
#include "engine/scene/kind.h"
#include "features/skills/skill_tabs.h"

class Label;
class Sprite;
enum class SkillLock;
struct VInfo;

// The icon of a skill or a rune with its level, or what keeps it from the hero. Where its layout gives it a
// click, a touch chooses it.
class UI_SkillUpgradeSlot : public Component {
 public:
  static void Describe(Kind<UI_SkillUpgradeSlot>& kind);

  void InitSlot(const CSkillV& skill);
  void InitSlot(const CSkillV& skill, const VInfo& rune);
  void SetIcon(std::int32_t skillId); // that alone
  void SelectObject(bool isSelected);

  void OnClick_SkillSlot(); // the two that a layout can give it
  void OnClick_RuneSlot();

  std::int32_t Id = 0; // of the skill or the rune

 private:
  void ShowLevel(int level, bool isMaximum);
  void SetLock(const CSkillV& skill, SkillLock lock, int unlockLevel);

  Ref<Sprite> icon_skill;
  Ref<Label> lb_level, lb_lock_lv, lb_lock_job;
  Ref<SceneObject> selectMark, maxLvMark, obj_point_view, obj_Lock, obj_lock_item, obj_lock_lv;
  bool isOpenPopupGoToInventory = false; // only an item is missing
};
