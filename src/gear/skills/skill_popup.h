#pragma once
#include "ui/hub/back_entry.h"

template <class T>
class Kind;

// Base class of popups in the skill window. "Group_Popup" is visible as long as the popup is on the back
// stack. Closes together with the window.
class SkillPopup : public Component {
 public:
  static void Describe(Kind<SkillPopup>& kind);
  void OnDisable() override { ClosePopup(); }

  void ClosePopup();
  bool IsOpen() const;

 protected:
  void Open(UI_POPUP_STATE state);
  void ShowBody(); // shows the body without an entry on the back stack, if it is a part of the window

 private:
  Ref<SceneObject> popupGroup;
  BackEntry backEntry;
};
