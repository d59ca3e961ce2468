#pragma once
#include "engine/scene/object.h"

struct EventParam;

// The numerals 5 to 1 of a count-down, one at a time.
class UI_Count : public Component {
 public:
  static void Describe(Kind<UI_Count>&) {}
  void OnCreate() override { Show(0); }
  void OnStart() override;

 private:
  void EventSetCount(EventParam& eventParam);
  void Show(int count);
};
