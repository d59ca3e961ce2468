#pragma once
#include "engine/scene/kind.h"
#include "player/items/item_kinds.h"

enum class ItemSlotSize : std::int32_t;

// By what the bag is searched: the part, the grade, or what is only there to be sold or fed to other pieces.
enum class SellPage_SlotType : std::int32_t { ITEM_PARTS, ITEM_GRADE, ITEM_SALE, ITEM_EXP };

// Sells or takes apart many pieces at once.
// Not built yet.
class UI_PanelSellItem : public Component {
 public:
  static void Describe(Kind<UI_PanelSellItem>&) {}

  // The character window's tabs of sale and disassembly. Its own close button is their BackButtonClick.
  void OpenPopup(ItemCategory /*tab*/, ItemSlotSize /*size*/) {}
  void ClosePopup() {}
  void InitSellItem(ItemCategory /*tab*/, ItemSlotSize /*size*/) {} // after a sale

  void ChangeSelectSellItem(const SharedItems& /*picked*/) {}
  void SetSellTypeCondition(SellPage_SlotType /*filter*/, std::int32_t /*value*/) {}
  void RemoveSellTypeCondition(SellPage_SlotType /*filter*/, std::int32_t /*value*/) {}

  bool isActivePanel = false; // it shows
};
