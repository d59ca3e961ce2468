#pragma once
#include <vector>

#include "features/rewards/ui_quest_reward_slot.h"
#include "features/shop/store_data.h"
#include "ui/lists/row_pool.h"

class Label;
class Sprite;

// With the item's name, or how much of a currency the token store gives.
std::string DescriptionOf(const StoreData::StoreItem& goods);
// What goods bring.
std::vector<RewardLine> ContentsOf(const StoreData::StoreItem& goods);
// The same, but of a box what is in it.
std::vector<RewardLine> UnpackedContentsOf(const StoreData::StoreItem& goods);

// One of those, with its name and what it does.
class GoodsContentRow : public Component {
 public:
  static void Describe(Kind<GoodsContentRow>& kind);
  void Show(const RewardLine& content);

 private:
  Ref<Sprite> icon;
  Ref<Label> name, desc, count;
};

// A row for each below a grid.
void ShowContents(RowPool<GoodsContentRow>& rows, const std::vector<RewardLine>& contents, SceneObject& grid);
