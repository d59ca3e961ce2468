/*
 * Numbers the states of a guild war from NONE, 0, to ENDED, 8; MAX, 9, is their count and not a
 * state.
 */
#pragma once
#include <cstdint>

enum class GuildWarState : std::int32_t {
  NONE,
  RECRUITMENT,
  PARTICIPATION,
  WAITING,
  MATCHING,
  MAINTENANCE,
  BATTLE_START,
  BATTLE,
  ENDED,
  MAX
};
