#pragma once
#include <deque>

#include "world/windows/drop_entries.h"

struct Receive_Hero_RestGame_Reward;

// Shows what the hero gains, in the entries of its template. One item and one gain appear in each frame; the
// others wait. Towns and fields each have a panel of their own.
class DropPanel : public Component {
 public:
  void OnCreate() override;
  void OnDisable() override { ReleaseAllReward(); }

  // While the panel is hidden, gains wait, and items aren't shown at all.
  void DropWealth(WealthType type, std::int64_t value);
  void DropItem(std::int32_t itemID, ProductType itemType, const Vec3& position, bool isMyPosition);
  static void DropGold(std::int32_t amount);
  static void DropRedRuby(std::int32_t amount);
  static void DropGreenruby(std::int32_t amount);
  void ReleaseAllReward();

  // These return the first free entry, or null.
  Ref<UI_WorldMap_FieldDrop_Exp> GetExpUI() const;
  Ref<UI_WorldMap_FieldDrop_Item> GetDropItemUI() const;

 protected:
  // Shows a level-up. Touches are blocked until its alarm ends.
  static void CelebrateLevel();
  void TakeRest(const Receive_Hero_RestGame_Reward& reward);
  void ForgetWaiting();

 private:
  Routine DropExp();
  Routine DropItemRoutine();

  float showItemTime = 3;
  std::deque<WorldMap_DropWealth> gainedWealthQueue;
  std::deque<WorldMap_DropItem> dropItemQueue;
  std::vector<Ref<UI_WorldMap_FieldDrop_Exp>> expEntryPool;
  std::vector<Ref<UI_WorldMap_FieldDrop_Item>> itemEntryPool;
  bool showItem = false, showExp = false; // true while the routine that shows them is running
};
