#pragma once
#include <cstdint>
#include <string>
#include <vector>

struct Receive_Basic_Info_Combat;

// What the client knows of the arena.
// Not built yet.
struct PVE_Data {
  static void Init(const Receive_Basic_Info_Combat&) {}

  static inline std::int32_t pve_startTierId = 0; // when the battle began
  static inline std::int32_t curRankPoint = 0, pve_battleType = 0;
  static inline bool isGetDailyReward = false, isGetSeasonReward = false;
  static inline std::string pve_enemy_nick_name;
  static inline std::int32_t controll_char_type = 0; // the class that the player steers
  static inline std::vector<std::int32_t> player_start_position; // classes, in the order of their places
};
