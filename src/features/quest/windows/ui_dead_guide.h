#pragma once
#include "ui/hub/back_entry.h"

template <class T>
class Kind;
enum class GoPageType : std::int32_t;

// Suggests ways to grow stronger to a hero who has been revived. Suggestions that need a higher level are
// locked.
class UI_DeadGuide : public Component {
 public:
  static void Describe(Kind<UI_DeadGuide>& kind);

  void Initialize();
  void Exit() { backEntry.Close(); }

 private:
  template <GoPageType page>
  void Go();
  void ButtonLockSetting(std::string_view name, int unlockLevel);
  void CloseEvent();

  BackEntry backEntry;
};
