#pragma once
#include "core/helpers/lasting_instance.h"

template <class T>
class Kind;

// Values that its template sets, for the whole run.
class Setting : public Component {
 public:
  static Setting& instance() { return LastingInstance<Setting>("Setting"); }
  static void Describe(Kind<Setting>& kind);
  void OnCreate() override;

  bool muteMusic = false;
  float swapCoolTime = 0;
};
