#pragma once
#include "world/windows/drop_panel.h"

struct Receive_CollectReward;
struct Receive_Monster_Reward_Info;
struct Receive_PK_DropItem_Get;
struct Receive_PK_Item_Reward;

// Shows and books what the hero wins in a field.
class UI_WorldMap_FieldDrop : public DropPanel {
 public:
  static inline Ref<UI_WorldMap_FieldDrop> instance;

  static void Describe(Kind<UI_WorldMap_FieldDrop>& kind);
  void OnCreate() override;

  // A monster's reward comes in two steps, as it waits until the monster falls: its gold is a total, which
  // others outdate. A hidden panel books it all the same.
  static void TakeGold(const Receive_Monster_Reward_Info& reward);
  void TakeLoot(const Receive_Monster_Reward_Info& reward);
  void AddReward(const Receive_CollectReward& reward);
  void AddItem(const Receive_PK_DropItem_Get& loot);
  void CloseBlackCurtain();
  static void ForceDropExp(std::int64_t total, int level); // without a word

 private:
  void ShowReward(const Receive_Monster_Reward_Info& reward);
  void ShowLoot(const Receive_Monster_Reward_Info& reward);
  void DontDirection(const Receive_Monster_Reward_Info& reward);
  // Where the monster is, or beside the hero.
  void DropFrom(Ref<SceneObject> monster, std::uint32_t itemID);
};
