// Components that templates may name, and that need nothing but their buttons.
#include "features/bag/ui_char_management.h"
#include "features/skills/ui_skill_management.h"
#include "ui/hub/support_manager.h"

// Leads from the screens of the trials to the inventory and the skills.
class UI_CommonGoToInvenSkill : public Component {
 public:
  static void Describe(Kind<UI_CommonGoToInvenSkill>& kind) {
    kind.Operation("OnClickedGoToInvenFromTowerOfOrdeal", &UI_CommonGoToInvenSkill::GoToInventory);
    kind.Operation("OnClickedGoToInvenFromWayOfAsceticism", &UI_CommonGoToInvenSkill::GoToInventory);
    kind.Operation("OnClickedGoToSkillFromTowerOfOrdeal", &UI_CommonGoToInvenSkill::GoToSkills);
    kind.Operation("OnClickedGoToSkillFromWayOfAsceticism", &UI_CommonGoToInvenSkill::GoToSkills);
  }

 private:
  void GoToInventory() {
    SupportManager::instance->OpenCharManagement(ItemCategory::NONE, ItemSortType::NONE);
  }
  void GoToSkills() { UI_SkillManagement::instance->OpenSkillManagement(SKILLTAB::Active); }
};

COMPONENT(UI_CommonGoToInvenSkill);
