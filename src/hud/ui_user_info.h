#pragma once
#include "engine/scene/object.h"
#include "player/account/hero_class.h"

// The player's frame in stages.
// Not built yet.
class UI_UserInfo : public Component {
 public:
  static inline Ref<UI_UserInfo> instance;

  void SetCurrentUnitInfoData() {}
  void SetCurrentUnitInfoData(Ref<SceneObject> /*hero*/) {}
  void ChangeProfile(E_CHARACTER) {}
  void ChangeProfile_DemonForm(E_CHARACTER) {}
  void SetHp(int /*hp*/, int /*most*/, bool /*attacked*/) {}
  void SetSp(int /*sp*/, int /*spMax*/) {}
  void SetMp(int /*mp*/, int /*mpMax*/) {}
  void RegisterBuffIcon(int /*_id*/, float /*_lifeTime*/, float /*value*/) {}
  void UnRegisterBuffIcon(int /*_id*/) {}
  void Swap(E_CHARACTER, E_CHARACTER) {}
  void VisibleSwap(bool) {}
  void EnableSwapButton(bool) {}
};
