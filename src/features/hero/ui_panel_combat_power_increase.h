#pragma once
#include <vector>

#include "core/events/event_params.h"
#include "ui/popups/common_popup.h"

class Label;
class Tween;

// A banner with the hero's power, which counts up how much it has risen and goes by itself. Events open and
// close it.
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

  std::vector<Look> looks; // the usual one, and that of a level-up
  Ref<SceneObject> place, Obj_InvenPos; // where the usual frame stands, and over the character window
  RoutineHandle counting;
};
