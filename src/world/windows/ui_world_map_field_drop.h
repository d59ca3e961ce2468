#pragma once
#include "engine/scene/object.h"
#include "player/account/wealth_type.h"

struct Receive_Monster_Reward_Info;

// Tells what monsters have dropped.
// Not built yet.
class UI_WorldMap_FieldDrop : public Component {
 public:
  static inline Ref<UI_WorldMap_FieldDrop> instance;

  void ReleaseAllReward() {}
  void DropWealth(WealthType /*type*/, std::int64_t /*gain*/) {}
  void AddReward(const Receive_Monster_Reward_Info&) {}
};
