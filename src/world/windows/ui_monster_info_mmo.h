#pragma once
#include "engine/scene/object.h"

// The frame of the hero's target.
// Not built yet.
class UI_MonsterInfo_MMO : public Component {
 public:
  static inline Ref<UI_MonsterInfo_MMO> instance;

  void Enable_SceneChange() {}
  void Deactivate(int /*monsterClass*/) {}
  bool CheckObjectID(std::uint32_t /*objectID*/) const { return false; }
  void Activate(int /*monsterClass*/, const std::string& /*name*/, std::uint32_t /*attacker*/,
                std::uint32_t /*objectID*/, int /*subClass*/) {}
  void SetHp(int /*hp*/, int /*nextHp*/, int /*maxHp*/, int /*monsterClass*/, std::uint32_t /*objectID*/,
             bool /*isAttack*/, bool /*isUser*/) {}
};
