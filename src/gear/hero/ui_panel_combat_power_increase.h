#pragma once
#include <vector>

#include "core/events/event_params.h"
#include "ui/popups/common_popup.h"

class Label;
class Tween;

// A banner that shows the hero's power and counts up to the new value. It closes automatically. Events open
// and close it.
class UI_PanelCombatPowerIncrease : public CommonPopup {
 public:
  static void Describe(Kind<UI_PanelCombatPowerIncrease>& kind);

 private:
  struct Look {
    static void Describe(RecordMembers<Look>& members);

    Ref<SceneObject> frame;
    Ref<Label> power, increase;
    std::vector<Ref<Tween>> tweens;
  };

  void RegisterEventObject() override;
  void EventOpen(const EventParamCombatPowerIncrease& param);
  void EventClose();
  Routine Count(Ref<Label> label, int increase);

  std::vector<Look> looks; // the usual design, and the one for a level-up
  // Parent of the usual design, and its position above the character window.
  Ref<SceneObject> place, invenPosObject;
  RoutineHandle counting;
};
