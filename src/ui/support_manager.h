#pragma once
#include "engine/component.h"

// The hub of all windows.
class SupportManager : public Component {
 public:
  static inline Ref<SupportManager> instance;

  void GoToLogin() {}
  void ReloadManagers() {}
};
