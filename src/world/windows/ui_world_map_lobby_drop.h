#pragma once
#include "engine/scene/component.h"

struct Receive_Hero_RestGame_Reward;

// Shows what a resting hero gathers.
// Not built yet.
class UI_WorldMap_LobbyDrop : public Component {
 public:
  static inline Ref<UI_WorldMap_LobbyDrop> instance;

  void AddReward(const Receive_Hero_RestGame_Reward&) {}
  std::int64_t reward_exp = 0; // during this rest
};
