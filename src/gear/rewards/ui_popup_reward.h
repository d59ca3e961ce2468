/*
 * Declares a popup that takes its item from an event's payload and inherits its window handling
 * from CommonPopup.
 */
#pragma once
#include "ui/popups/common_popup.h"

class UI_DirectTweenScale;
class UI_ItemObjectSlot;

// Shows one item that the player has received.
class UI_PopupReward : public CommonPopup {
 public:
  static void Describe(Kind<UI_PopupReward>& kind);

  void CreateEventClickedClosebutton();

 private:
  void RegisterEventObject() override;
  void Open(const EventParam& payload);
  void CloseEvent();

  Ref<SceneObject> itemParent;
  Ref<UI_DirectTweenScale> growth;
  // Null until the first Open, which creates it.
  Ref<UI_ItemObjectSlot> slot;
};
