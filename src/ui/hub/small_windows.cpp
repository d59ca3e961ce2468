// Small components for templates, which need nothing but their buttons.
#include "engine/scene/kind.h"
#include "ui/hub/page.h"

// Opens the inventory or the skills from the windows of the trials.
class UI_CommonGoToInvenSkill : public Component {
 public:
  static void Describe(Kind<UI_CommonGoToInvenSkill>& kind) {
    kind.Operation("OnClickedGoToInvenFromTowerOfOrdeal", &UI_CommonGoToInvenSkill::GoToInventory);
    kind.Operation("OnClickedGoToInvenFromWayOfAsceticism", &UI_CommonGoToInvenSkill::GoToInventory);
    kind.Operation("OnClickedGoToSkillFromTowerOfOrdeal", &UI_CommonGoToInvenSkill::GoToSkills);
    kind.Operation("OnClickedGoToSkillFromWayOfAsceticism", &UI_CommonGoToInvenSkill::GoToSkills);
  }

 private:
  void GoToInventory() { Open(Page::Bag); }
  void GoToSkills() { Open(Page::Skills); }
};

COMPONENT(UI_CommonGoToInvenSkill);
