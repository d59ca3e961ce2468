#include "gear/skills/skill_popup.h"

#include "engine/scene/object.h"

COMPONENT(SkillPopup);

void SkillPopup::Describe(Kind<SkillPopup>& kind) {
  kind.Widget("Group_Popup", &SkillPopup::group_popup);
  kind.Operation("ClosePopup", &SkillPopup::ClosePopup);
}

void SkillPopup::ShowBody() {
  group_popup->SetActive(true);
}

void SkillPopup::Open(UI_POPUP_STATE state) {
  ShowBody();
  backEntry.Open(state, {this, &SkillPopup::ClosePopup});
}

void SkillPopup::ClosePopup() {
  backEntry.Remove();
  if (group_popup) group_popup->SetActive(false);
}

bool SkillPopup::IsOpen() const {
  return group_popup && group_popup->Active();
}
