#pragma once
#include "engine/scene/object.h"

class UI_WorldMapMonsterNickName;
template <class T>
class Kind;

// Shows the name and health of the defending hero above him, like those of towers and generals. They
// disappear when he dies.
class DefenderTag : public Component {
 public:
  static void Describe(Kind<DefenderTag>&) {}
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

 private:
  Ref<UI_WorldMapMonsterNickName> tag;
};
