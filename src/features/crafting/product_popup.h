#pragma once
#include "engine/scene/kind.h"
#include "protocol/items/item_records.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class Label;
class Sprite;
class UI_ItemObjectSlot;
class UI_ItemSetOption;
class UI_ItemStatusInfo;
class UI_Quest_RewardSlot;
struct TableDataMaterialItem;

// Shows what a recipe makes: the stats of equipment, or the description of another item. For a quest scroll,
// also shows the quest's rewards.
class ProductPopup : public Component {
 public:
  static void Describe(Kind<ProductPopup>& kind);

  void OpenItemPopup(ProductType type, std::int32_t id);
  void CloseItemPopupButton() { backEntry.Close(); }

 private:
  void QuestInfoSetting(const TableDataMaterialItem& scroll);
  void CloseItemPopupEvent() { Object().SetActive(false); }

  Ref<Sprite> band;
  Ref<Label> nameLabel, description;
  Ref<SceneObject> itemPlace, rewardRow;
  Ref<UI_ItemObjectSlot> slot;
  Ref<UI_ItemStatusInfo> status;
  Ref<UI_ItemSetOption> setOption;
  RowPool<UI_Quest_RewardSlot> rewards;
  BackEntry backEntry;
};
