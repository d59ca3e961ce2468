#pragma once
#include <string>
#include <string_view>

#include "gear/skills/skill_popup.h"

class DimButton;
class Label;
class Sprite;
class UI_SkillUpgradeSlot;
class UI_SkillUpgradeStatusView;
struct CSkillV;
struct VInfo;

// Compares the chosen skill or rune with its next level, and levels it up.
class UI_PanelUpgradeSkill : public SkillPopup {
 public:
  static void Describe(Kind<UI_PanelUpgradeSkill>& kind);

  void OpenPopup();
  void Show(); // redraws the popup for the present choice
  void OnClick_UpgradeSkill();

 private:
  void ShowSkill(const CSkillV& skill);
  void ShowRune(const CSkillV& skill, const VInfo& rune);
  void ShowTexts(std::string_view name, std::string_view description);
  void ShowCost(std::int32_t price, bool isCrystals, const std::string& whyNot);

  Ref<UI_SkillUpgradeSlot> skillSlot;
  Ref<UI_SkillUpgradeStatusView> statusView;
  Ref<Label> nameLabel, descLabel, needAmountLabel;
  Ref<Sprite> costIcon;
  Ref<DimButton> openUpgradeSkillButton;
};
