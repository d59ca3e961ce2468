#pragma once
#include "engine/scene/kind.h"
#include "player/items/item_info.h"

class Label;
class Sprite;
class UI_ItemObjectSlot;
struct TableDataNormal_MakeItem;

NAMED_ENUM(NORMAL_MAKEITEM_LIST_TYPE, std::int32_t, TOP, SUB, ITEM)

// Shows an item's icon below `place`. Creates the slot at the first call. The slot ignores touches.
void ShowItemIcon(Ref<UI_ItemObjectSlot>& slot, SceneObject& place, ProductType type, std::int32_t id);

// Row in the list of main tabs, of sub tabs or of recipes. The layout of each list contains only the widgets
// that it needs.
class UI_NormalMakeItemListItem : public Component {
 public:
  static void Describe(Kind<UI_NormalMakeItemListItem>& kind);

  void SetlistItem(NORMAL_MAKEITEM_LIST_TYPE type, std::size_t num);
  void ShowTab(std::string_view name, std::string_view icon = {});
  void ShowRecipe(const TableDataNormal_MakeItem& recipe);
  void ShowMarks(bool isSelected, bool hasDot);

  void ButtonClick();
  void ItemInfoButton();

 private:
  NORMAL_MAKEITEM_LIST_TYPE type{};
  std::size_t num = 0;
  Ref<Label> nameLabel;
  Ref<Sprite> icon, tag;
  Ref<SceneObject> itemPlace, select, dot;
  Ref<UI_ItemObjectSlot> slot;
};

// One of the four materials of a recipe.
class RecipeMaterial : public Component {
 public:
  static void Describe(Kind<RecipeMaterial>& kind);

  // Shows how much of the material `count` products need. Returns false if the player has too little.
  bool Show(const TableDataNormal_MakeItem& recipe, std::size_t slot, int count);

  void OnMaterialItemValue(); // opens the popup in which the player picks the equipment or books to use
  void MaterialItemClick();

 private:
  std::int32_t id = 0, upgrade = 0;
  Ref<Label> nameLabel, grade, count;
  Ref<SceneObject> itemPlace, choose;
  Ref<UI_ItemObjectSlot> slot;
};
