#pragma once
#include "engine/scene/component.h"

template <class T>
class Kind;

// The shop's window.
// Not built yet.
class UI_StoreManager : public Component {
 public:
  static inline Ref<UI_StoreManager> instance;

  static void Describe(Kind<UI_StoreManager>&) {}
  void OnCreate() override { instance = *this; }

  bool IsShop = false; // it shows

  // Not built yet.
  bool Initialize() { return true; }
  void CloseEvent() {}
  void OpenStore(bool /*_shortcutClick*/, bool /*missionStore*/, int /*category*/) {}
  void TopInfoSetting() {}
  void ShowShopEventTimeSetting(int /*seconds*/) {}

  bool enable_buying = true; // not while a purchase is under way
};
