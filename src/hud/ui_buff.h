#pragma once
#include <string_view>

#include "engine/scene/component.h"

template <class T>
class Kind;

// The icons of a hero's buffs.
// Not built yet.
class UI_Buff : public Component {
 public:
  static void Describe(Kind<UI_Buff>&) {}

  void RegisterBuffIcon(int /*_id*/, float /*_lifeTime*/, float /*value*/,
                        std::string_view /*_buffMessage*/) {}
  void UnRegisterBuffIcon(int /*_id*/) {}
  float GetBuffRemainTime(int /*_id*/) const { return 0; }
};
