#pragma once
#include <cstdint>
#include <functional>

// The kinds of the arena's rewards. WEEK is the one for the wins of a season, SEASON the one for its ranks.
enum class PVE_REWARD_TYPE : std::int32_t { LEVEL_UP, DAY, WEEK, SEASON };

// Asks the server for it, and shows what comes. The function runs once the reward is noted as taken.
void ClaimCombatReward(PVE_REWARD_TYPE type, std::function<void()> taken = {});
