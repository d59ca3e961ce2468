#pragma once
#include "engine/scene/kind.h"
#include "player/items/shared_item.h"
#include "tables/rows/kinds/item_kinds.h"

class Button;
class Label;
class UI_InvenScroll;
class UI_ItemObjectSlot;
enum class ItemSlotSize : std::int32_t;

// Lists all gems or all soul stones beside the popup that combines them. Opens over the tab of an item that
// needs them, and doesn't change the selected item.
class UI_PanelUpgradeCostItem : public Component {
 public:
  static void Describe(Kind<UI_PanelUpgradeCostItem>& kind);
  void OnCreate() override;

  void OpenPopup(ItemCategory category, const SharedItem& item);
  void ClosePopup();
  void UpdateUpgradeCostItem(const SharedItem& item); // null: nothing is chosen
  void Refresh(); // call when the bag has changed
  void OnClick_ChangeSlotSize();

  bool isActivePanel = false;

 private:
  void ChangeSlotSize(ItemSlotSize size);
  void SetSlotData(const SharedItem& item, UI_ItemObjectSlot& slot) const;

  Ref<SceneObject> upgradeCostItemGroup, noItemsLabel;
  Ref<Label> title;
  Ref<Button> changeSlotSizeButton;
  Ref<UI_InvenScroll> listView;
  ItemCategory pageType = ItemCategory::GEM;
  ItemSlotSize curSlotSize{1};
  SharedItem chosen;
};
