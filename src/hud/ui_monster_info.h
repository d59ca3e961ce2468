#pragma once
#include "engine/scene/object.h"

// The gauge of a boss or a seal stone. Not built yet.
class UI_MonsterInfo : public Component {
 public:
  static inline Ref<UI_MonsterInfo> instance;

  void Open(std::int32_t /*type*/, std::string_view /*title*/) {}
  void SetHp(int /*currentHp*/, int /*nextHp*/, int /*hpMax*/, std::int32_t /*_type*/,
             std::uint32_t /*monsterId*/, bool /*isattack*/) {}
};
