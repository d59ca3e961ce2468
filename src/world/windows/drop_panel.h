#pragma once
#include <deque>

#include "world/windows/drop_entries.h"

struct Receive_Hero_RestGame_Reward;

// Shows what the hero gains, in the entries that its template has. One item and one line begin in a frame;
// the others wait. Town and field each have their own.
class DropPanel : public Component {
 public:
  void OnCreate() override;
  void OnDisable() override { ReleaseAllReward(); }

  // While the panel is hidden a gain waits, and an item is dropped.
  void DropWealth(WealthType type, std::int64_t value);
  void DropItem(std::int32_t itemID, ProductType itemType, const Vec3& position, bool isMyPosition);
  static void DropGold(std::int32_t amount);
  static void DropRedRuby(std::int32_t amount);
  static void DropGreenruby(std::int32_t amount);
  void ReleaseAllReward();

  // The first that is free.
  Ref<UI_WorldMap_FieldDrop_Exp> GetExpUI() const;
  Ref<UI_WorldMap_FieldDrop_Item> GetDropItemUI() const;

 protected:
  // Touches are blocked until its alarm ends.
  static void CelebrateLevel();
  void TakeRest(const Receive_Hero_RestGame_Reward& reward);
  void ForgetWaiting();

 private:
  Routine _DropExp();
  Routine _DropItem();

  float showItemTime = 3;
  std::deque<WorldMap_DropWealth> que_getWealth;
  std::deque<WorldMap_DropItem> que_dropItem;
  std::vector<Ref<UI_WorldMap_FieldDrop_Exp>> lst_poolDropExp;
  std::vector<Ref<UI_WorldMap_FieldDrop_Item>> lst_poolDropItem;
  bool showItem = false, showExp = false; // their routine runs
};
