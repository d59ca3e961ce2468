#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

struct CharacterStatus;
struct RES_GuildWarBattleStartDataContainer;

// A tower of a guild's defence, with its defenders.
struct GWTowerInfo {
  std::int32_t ID = 0;
  std::int32_t TowerID = 0;
  std::int32_t Level = 0;
  std::int32_t Exp = 0;
  std::int32_t Location = 0;
  std::vector<std::int32_t> Mercenary;
  std::vector<std::int32_t> MercenaryLv; // levels of the defenders; may be empty
};

// The line-up that defends against an attack in a guild war.
struct RES_GUILDWAR_ENEMY_ATTACK_START {
  RES_GUILDWAR_ENEMY_ATTACK_START() = default;
  explicit RES_GUILDWAR_ENEMY_ATTACK_START(const RES_GuildWarBattleStartDataContainer& start);

  std::vector<GWTowerInfo> Towers;
  std::map<std::int32_t, std::int32_t> Mercernarys; // level of each mercenary
  std::map<std::int32_t, std::int32_t> Guardians; // mercenary at each location
  std::shared_ptr<CharacterStatus> Character; // the defender's hero, if he has one
  std::string debug_log; // the first error in a defence that isn't valid
  bool init_success = false;
};
