/*
 * Keeps the body of a popup and its entry on the back stack in step: Open shows the body and adds
 * the entry, and ClosePopup takes back both.
 */
#include "gear/skills/skill_popup.h"

#include "engine/scene/object.h"

COMPONENT(SkillPopup);

void SkillPopup::Describe(Kind<SkillPopup>& kind) {
  kind.Widget("Group_Popup", &SkillPopup::popupGroup);
  kind.Operation("ClosePopup", &SkillPopup::ClosePopup);
}

void SkillPopup::ShowBody() {
  popupGroup->SetActive(true);
}

void SkillPopup::Open(UI_POPUP_STATE state) {
  ShowBody();
  backEntry.Open(state, {this, &SkillPopup::ClosePopup});
}

void SkillPopup::ClosePopup() {
  backEntry.Remove();
  if (popupGroup) popupGroup->SetActive(false);
}

bool SkillPopup::IsOpen() const {
  return popupGroup && popupGroup->Active();
}
