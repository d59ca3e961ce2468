#pragma once
#include "core/helpers/lasting_instance.h"

template <class T>
class Kind;

// Values from its template, which stay as long as the game runs.
class Setting : public Component {
 public:
  static Setting& instance() { return LastingInstance<Setting>("Setting"); }
  static void Describe(Kind<Setting>& kind);
  void OnCreate() override;

  bool muteMusic = false;
  float swapCoolTime = 0;
};
