#pragma once
#include "ui/popups/tooltips.h"

class UI_ItemObjectSlot;

// Tooltip that shows an item beside its text.
class UI_Tooltip_Item : public FadingTooltip {
 public:
  static void Describe(Kind<UI_Tooltip_Item>& kind);

 private:
  void RegisterEventObject() override;
  void EventOpen(const EventParam& param);

  Ref<SceneObject> itemParent;
  Ref<UI_ItemObjectSlot> itemSlot;
};
