/*
 * Declares the smithy's item slots in two sizes, and two scroll lists whose rows draw through the
 * small slot. Rows share ownership of their item, so it still exists when a click reports it to
 * the manager.
 */
#pragma once
#include <array>

#include "features/smithy/production_item.h"
#include "ui/lists/ui_scroll_view.h"

class Label;
class Sprite;

// Base class of the smithy's slots for items.
class SmithyItemView : public Component {
 public:
  static void Describe(Kind<SmithyItemView>& kind);

 protected:
  // Takes a reference, so the subclasses test for null first and decide what it means.
  void Show(const ItemSlotParam& item, ItemSlotParam::IconSize size);
  void Clear();

 private:
  Ref<Label> name, gradeName;
  Ref<Sprite> icon, background, grade;
  // Parent of the corner sprites, which are looked up below it at each change.
  Ref<SceneObject> decorations;
};

// Small slot with a mark for locked items. The rows of both lists expect it on their own object.
class UI_SmithyItemSmall : public SmithyItemView {
 public:
  static void Describe(Kind<UI_SmithyItemSmall>& kind);
  void SetInfo(const std::shared_ptr<ItemSlotParam>& info); // null clears the slot

 private:
  Ref<SceneObject> locked;
};

class UI_SmithyItemLarge : public SmithyItemView {
 public:
  static void Describe(Kind<UI_SmithyItemLarge>& kind) { kind.Extends<SmithyItemView>(); }
  // Null leaves the slot as it is, unlike in the small slot.
  void SetInfo(const std::shared_ptr<ItemSlotParam>& info);
};

// Row with a product.
class UI_SmithyItemListScrollItem : public UI_ScrollItem<std::shared_ptr<ProductionItem>> {
 public:
  static void Describe(Kind<UI_SmithyItemListScrollItem>& kind);
  void SetScrollItem(const std::shared_ptr<ProductionItem>& info) override;
  void OnClick();

 private:
  Ref<SceneObject> lock;
  // Entry from the last SetScrollItem, which OnClick reports.
  std::shared_ptr<ProductionItem> item;
};

// List of products. Scrolls to its start when it gets other products.
class UI_SmithyItemListScrollView
    : public UI_ScrollView<UI_SmithyItemListScrollItem, std::shared_ptr<ProductionItem>> {
 public:
  static void Describe(Kind<UI_SmithyItemListScrollView>& kind) { kind.Extends<UI_ScrollView>(); }
  void Show(std::vector<std::shared_ptr<ProductionItem>> products);
};

// Row with an item that can be improved.
class UI_SmithyMainMaterialScrollItem : public UI_ScrollItem<std::shared_ptr<ItemSlotParam>> {
 public:
  static void Describe(Kind<UI_SmithyMainMaterialScrollItem>& kind);
  void SetScrollItem(const std::shared_ptr<ItemSlotParam>& info) override;
  void OnClick();

 private:
  std::shared_ptr<ItemSlotParam> mainMaterial;
};

// List of the items that can be improved. It keeps its position as long as it gets the same
// pieces.
class UI_SmithyMainMaterialScrollView
    : public UI_ScrollView<UI_SmithyMainMaterialScrollItem, std::shared_ptr<ItemSlotParam>> {
 public:
  static void Describe(Kind<UI_SmithyMainMaterialScrollView>& kind) { kind.Extends<UI_ScrollView>(); }
  void Show(const std::vector<std::shared_ptr<ItemSlotParam>>& pieces);
};
