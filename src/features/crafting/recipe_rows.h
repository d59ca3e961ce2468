#pragma once
#include "engine/scene/kind.h"
#include "player/items/item_info.h"

class Label;
class Sprite;
class UI_ItemObjectSlot;
struct TableDataNormal_MakeItem;

NAMED_ENUM(NORMAL_MAKEITEM_LIST_TYPE, std::int32_t, TOP, SUB, ITEM)

// An item's icon at that object's place, only to be looked at. The same one again after the first time.
void ShowItemIcon(Ref<UI_ItemObjectSlot>& slot, SceneObject& place, ProductType type, std::int32_t id);

// An entry of any of the three lists: its layout leaves out what its list doesn't show.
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

  // For so many of the product. False when the player lacks some of it.
  bool Show(const TableDataNormal_MakeItem& recipe, std::size_t slot, int count);

  void OnMaterialItemValue(); // which pieces or books are used up
  void MaterialItemClick();

 private:
  std::int32_t id = 0, upgrade = 0;
  Ref<Label> nameLabel, grade, count;
  Ref<SceneObject> itemPlace, choose;
  Ref<UI_ItemObjectSlot> slot;
};
