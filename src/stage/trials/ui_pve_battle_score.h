#pragma once
#include "engine/scene/component.h"

struct CharacterStatus;

// The score board of the arena.
// Not built yet.
class UI_PVE_BattleScore : public Component {
 public:
  static inline Ref<UI_PVE_BattleScore> instance;

  void InitPlayerTeam(const std::string& /*name*/, const std::vector<CharacterStatus>& /*heroes*/) {}
  void InitEnemyTeam(const std::string& /*name*/, const std::vector<CharacterStatus>& /*heroes*/) {}
  void SetHP_PVE(std::int32_t /*unitId*/, bool /*isEnemy*/, int /*hp*/, int /*maxHp*/) {}
};
