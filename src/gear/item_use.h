#pragma once
#include <initializer_list>

struct TableDataMaterialItem;
enum class ItemKind : std::int32_t;

// The effect of the button "Use" in the popup of an item. Define one in the source file of the feature to
// which the items belong:
//   const ItemUse scrolls({ItemKind::Q_SCROLL}, [](const TableDataMaterialItem& item) { ... });
class ItemUse {
 public:
  using Use = void (*)(const TableDataMaterialItem& item);
  ItemUse(std::initializer_list<ItemKind> kinds, Use use);

  // Returns null if no feature has registered items of that kind.
  static Use Of(ItemKind kind);
};
