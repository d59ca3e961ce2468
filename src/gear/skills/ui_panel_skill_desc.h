#pragma once
#include <string>

#include "engine/scene/kind.h"
#include "gear/skills/skill_tabs.h"

class DimButton;
class Label;
class Price;
class UI_SkillUpgradeSlot;
struct TableDataSkillLevelUp;
struct VInfo;

// Describes the chosen skill or rune at its level and the next one, and shows the price. That is points or
// crystals, or in the edition KW an item and gold. The window handles the buttons.
class UI_PanelSkillDesc : public Component {
 public:
  static void Describe(Kind<UI_PanelSkillDesc>& kind);

  void InitDesc_Active(const CSkillV& skill);
  void InitDesc_Passive(const CSkillV& skill);
  void InitDesc_Rune(const CSkillV& skill, const VInfo& rune);
  void OnClickItem(); // shows the item that the next level costs

  // Returns what the level does, or what the next level adds (skill_level_texts.cpp).
  static std::string GetActiveSkillLevelDescString(std::int32_t id, int level, bool curLevel);

 private:
  void SetSkillDescText(std::string_view title, std::string_view name, std::string_view text);
  void SetSkillDescText(std::int32_t id);
  void SetCoolTime(const TableDataSkillLevelUp* level);
  void SetSkillLevelDesc(SKILLTAB type, std::int32_t id, int level);
  void ShowNextLevel(std::string_view text); // `text` is empty at the last level
  // Shows what the skill does once it has awakened. `text` is empty if it doesn't awaken at the next level.
  void ShowAwakened(std::string_view text);
  void ShowMaterials(const TableDataSkillLevelUp* level);
  void EnableButtons(const std::string& whyNot, std::int32_t price, bool isCash);

  Ref<Label> skillNameLabel, skillDescTitleLabel, skillDescLabel, levelInfoTitleLabel, levelBeforeDescLabel,
      levelAfterDescLabel, awakenedDescLabel, skillCoolTimeLabel, lb_needAmount, needCashLabel;
  Ref<SceneObject> levelAfterDescObject, awakenedDescObject, coolTimeObject;
  Ref<UI_SkillUpgradeSlot> skillSlot;
  Ref<DimButton> btn_open_upgradeSkill, upgradeCashPassiveSkillBtn;
  Ref<Price> upgradeSkillBook, upgradeGold; // only in the edition KW
};
