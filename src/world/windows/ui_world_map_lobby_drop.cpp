#include "world/windows/ui_world_map_lobby_drop.h"

#include "core/helpers/saturated.h"
#include "player/account/hero_exp.h"
#include "player/account/user_info.h"
#include "protocol/hero/hero.h"
#include "tables/table_manager.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_pc_lobby_controller.h"

namespace {

// Returns the level for the hero's experience. His total must be above a threshold, not equal to it.
int LevelReached(const CharacterStatus& status) {
  const std::vector<std::int64_t>& thresholds = TableManager::instance->lst_levelExp;
  int level = std::max(status.Level, 0);
  // The last threshold is the end of the highest level.
  while (level + 1 < std::ssize(thresholds) && thresholds[level] < status.TotalExp) ++level;
  return level;
}

} // namespace

COMPONENT(UI_WorldMap_LobbyDrop);

void UI_WorldMap_LobbyDrop::OnCreate() {
  DropPanel::OnCreate();
  instance = *this;
}

void UI_WorldMap_LobbyDrop::AddReward(const Receive_Hero_RestGame_Reward& reward) {
  if (!TownHero()) return;
  TakeRest(reward);
  reward_exp = SaturatedSum(reward_exp, static_cast<std::int64_t>(reward.nExp));
  rewardGold = SaturatedSum(rewardGold, static_cast<std::int64_t>(reward.nGold));

  const CharacterStatus& status = UserInfo::instance().GetCurrentCharacterStatus();
  const int level = LevelReached(status);
  if (level <= status.Level) return;
  StoreExperience(level, status.TotalExp);
  CelebrateLevel();
}
