#pragma once
#include "engine/scene/object.h"

// The window of the hero's titles.
// Not built yet.
class UI_NickNameTitle : public Component {
 public:
  static inline Ref<UI_NickNameTitle> instance;

  void TopInfoSetting() {}
  void LoadTableData() {}
  void OpenNickNameTitle() {}
  void UpdateNickNameTitleData() {}
  void SetEquip(int /*title*/) {}
  void SetUnEquip(int /*title*/) {}
};
