#pragma once
#include <vector>

#include "features/shop/store_data.h"
#include "gear/rewards/ui_quest_reward_slot.h"
#include "ui/lists/row_pool.h"

class Label;
class Sprite;

// Returns a description with the item's name. For the token store, it says how much of a currency the player
// gets.
std::string DescriptionOf(const StoreData::StoreItem& goods);
// Returns what the player gets for buying the goods.
std::vector<RewardLine> ContentsOf(const StoreData::StoreItem& goods);
// Returns what the player gets for buying the goods. Instead of a box, lists the box's contents.
std::vector<RewardLine> UnpackedContentsOf(const StoreData::StoreItem& goods);

// Row for one item of the contents, with its name and effect.
class GoodsContentRow : public Component {
 public:
  static void Describe(Kind<GoodsContentRow>& kind);
  void Show(const RewardLine& content);

 private:
  Ref<Sprite> icon;
  Ref<Label> name, desc, count;
};

// Creates a row below `grid` for each item of `contents`.
void ShowContents(RowPool<GoodsContentRow>& rows, const std::vector<RewardLine>& contents, SceneObject& grid);
