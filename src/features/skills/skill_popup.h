#pragma once
#include "ui/hub/back_entry.h"

template <class T>
class Kind;

// A popup in the skill window: its body "Group_Popup" is shown while its one entry is on the back stack. It
// closes with the window.
class SkillPopup : public Component {
 public:
  static void Describe(Kind<SkillPopup>& kind);
  void OnDisable() override { ClosePopup(); }

  void ClosePopup();
  bool IsOpen() const;

 protected:
  void Open(UI_POPUP_STATE state);
  void ShowBody(); // alone, where it is a part of the window

 private:
  Ref<SceneObject> group_popup;
  BackEntry backEntry;
};
