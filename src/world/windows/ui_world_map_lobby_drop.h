#pragma once
#include "world/windows/drop_panel.h"

// Shows what a resting hero gains, and stores it in the player's data.
class UI_WorldMap_LobbyDrop : public DropPanel {
 public:
  static inline Ref<UI_WorldMap_LobbyDrop> instance;

  static void Describe(Kind<UI_WorldMap_LobbyDrop>&) {}
  void OnCreate() override;

  void AddReward(const Receive_Hero_RestGame_Reward& reward);

  std::int64_t reward_exp = 0, rewardGold = 0; // gained during this rest
};
