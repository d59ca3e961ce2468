#pragma once
#include "engine/scene/kind.h"

class Label;
struct EventParam;

// Shows the time that is left of a stage in the label on its object: "2:05".
class UI_Timer : public Component {
 public:
  static void Describe(Kind<UI_Timer>&) {}
  void OnCreate() override;
  void OnStart() override;

  void EventSetTimer(EventParam& event_param_);

 private:
  Ref<Label> label_time;
};
