#pragma once
#include "engine/scene/kind.h"
#include "tables/rows/kinds/tutorial_kinds.h"

NAMED_ENUM(TutorialCommandType, std::int32_t, None, CloseUI, OpenInventory, OpenSkillManagement,
           ClickSelectSkill, ClickChangeSkill, EquipSlotSkill, ClickStatus, ClickAddStatus,
           ClickReinforeStatus, ClickConsumeTab, ClickInventoryCurrentTabListFirstItem, ClickUseItem,
           ClickSlotTalisman, OpenStore, ClickPotionTab, ClickPotionListFirstItem, ClickBuyItem,
           ClickSelectWeaponEquip, ClickEquipWeaponSlot, OpenReinforcePopup, ClickLevelUpListFirstItem,
           ClickReinforce, OpenCombinePopup, ClickCombine, ClickCloseCombineResultPopup, ClickEnchantSkill,
           ClickAddSkillPoint)

// Lets the player touch anywhere instead of the step's button, and does what that button would do.
class TutorialCommand : public Component {
 public:
  static void Describe(Kind<TutorialCommand>& kind);
  void AddParts() override;
  void OnCreate() override;

  void OnClick();
  void ExecuteCommand() const;
  // Returns true if the step only explains its target, which mustn't be touched now.
  bool OnlyExplains() const {
    return commandType == TutorialCommandType::ClickEnchantSkill ||
           commandType == TutorialCommandType::ClickAddSkillPoint;
  }

  TutorialCommandType commandType = TutorialCommandType::None;
  QuestTutorial tutorialType = QuestTutorial::None;

 private:
  void UnlockClick() { isClick = false; }

  bool isClick = false;
};
