#pragma once
#include <cstdint>
#include <functional>

// Kinds of the arena's rewards. WEEK is the reward for the wins of a season, SEASON the reward for its ranks.
enum class PVE_REWARD_TYPE : std::int32_t { LEVEL_UP, DAY, WEEK, SEASON };

// Claims the reward from the server and shows it. `taken` runs once the reward is marked as claimed.
void ClaimCombatReward(PVE_REWARD_TYPE type, std::function<void()> taken = {});
