#pragma once
#include "engine/scene/object.h"

class UI_WorldMapMonsterNickName;
template <class T>
class Kind;

// Name and life over the defending hero, as towers and generals have them. They go when he falls.
class DefenderTag : public Component {
 public:
  static void Describe(Kind<DefenderTag>&) {}
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

 private:
  Ref<UI_WorldMapMonsterNickName> tag;
};
