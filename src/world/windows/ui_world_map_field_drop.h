#pragma once
#include "world/windows/drop_panel.h"

struct Receive_CollectReward;
struct Receive_Monster_Reward_Info;
struct Receive_PK_DropItem_Get;
struct Receive_PK_Item_Reward;

// Shows what the hero wins in a field, and stores it in the player's data.
class UI_WorldMap_FieldDrop : public DropPanel {
 public:
  static inline Ref<UI_WorldMap_FieldDrop> instance;

  static void Describe(Kind<UI_WorldMap_FieldDrop>& kind);
  void OnCreate() override;

  // A monster's reward is stored in two steps, because the loot waits until the monster falls. Gold and
  // experience are new totals, which would be outdated by then, so TakeTotals is called at once. If the panel
  // is hidden, the loot is stored without being shown.
  static void TakeTotals(const Receive_Monster_Reward_Info& reward);
  void TakeLoot(const Receive_Monster_Reward_Info& reward);
  void AddReward(const Receive_CollectReward& reward);
  void AddItem(const Receive_PK_DropItem_Get& loot);
  void CloseBlackCurtain();
  static void ForceDropExp(std::int64_t total, int level); // doesn't show anything

 private:
  void ShowReward(const Receive_Monster_Reward_Info& reward);
  void ShowLoot(const Receive_Monster_Reward_Info& reward);
  void TakeWithoutEffects(const Receive_Monster_Reward_Info& reward);
  // Shows the item at the monster, or beside the hero if `monster` is null.
  void DropFrom(Ref<SceneObject> monster, std::uint32_t itemID);
};
