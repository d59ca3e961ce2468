// Components that templates may name, and that need nothing but their buttons.
#include "features/bag/ui_char_management.h"
#include "features/skills/ui_skill_management.h"
#include "ui/hub/support_manager.h"

struct UI_Pause : Component {
  static void Describe(Kind<UI_Pause>&) {}
};
struct UI_MapSelect : Component {
  static void Describe(Kind<UI_MapSelect>&) {}
};
struct UI_WebView : Component {
  static void Describe(Kind<UI_WebView>&) {}
};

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

COMPONENT(UI_Pause);
COMPONENT(UI_MapSelect);
COMPONENT(UI_WebView);
COMPONENT(UI_CommonGoToInvenSkill);
