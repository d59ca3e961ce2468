/*
 * Draws the sockets of an item as a strip of cells. SetGemBorad first clears the whole strip, then
 * lays the gems side by side from the left, and at last marks the uncovered cells as empty or
 * blocked. InitGemData feeds it from an item and also writes the text that counts sockets.
 */
#include "gear/items/ui_gem_board.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/items/base_items.h"
#include "player/items/item_rows.h"
#include "tables/rows/item_tables.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_GemBoardSlot);
COMPONENT(UI_GemBoard);

void UI_GemBoardSlot::Describe(Kind<UI_GemBoardSlot>& kind) {
  using Self = UI_GemBoardSlot;
  kind.Member("Img_slot", &Self::Img_slot);
  kind.Member("fillSide_Left", &Self::fillSide_Left);
  kind.Member("fillSide_Right", &Self::fillSide_Right);
  kind.Member("emptySide_Left", &Self::emptySide_Left);
  kind.Member("emptySide_Right", &Self::emptySide_Right);
}

void UI_GemBoardSlot::InitGemBoardSlot(int size, int index, bool front, bool back) {
  gemSize = size;
  gemSizeIndex = index;
  isFront = front;
  isBack = back;
  SetImage();
}

void UI_GemBoardSlot::SetImage() {
  // In a gem of size 3, cell 1 draws the left edge, cell 3 the right one, and cell 2 neither. A
  // gem of size 1 is first and last at once and gets both edges.
  const bool first = gemSize > 0 && gemSizeIndex == 1, last = gemSize > 0 && gemSizeIndex == gemSize;
  SetShown(Img_slot, gemSize > 0);
  SetShown(fillSide_Left, first);
  SetShown(emptySide_Left, first && !isFront);
  SetShown(fillSide_Right, last);
  SetShown(emptySide_Right, last && !isBack);
}

void UI_GemBoard::Describe(Kind<UI_GemBoard>& kind) {
  using Self = UI_GemBoard;
  kind.Member("arrGemSlots", &Self::arrGemSlots);
  kind.Member("arrEmptySlots", &Self::arrEmptySlots);
  kind.Member("arrBlockSlots", &Self::arrBlockSlots);
  kind.Member("arrMainGem", &Self::arrMainGem);
  kind.Member("useSocketInfo", &Self::useSocketInfo);
}

void UI_GemBoard::InitGemData(const BaseEquipItem& item) {
  maxSlot = item.QualityGrade;
  useSlot = item.UseItemGemSlot();
  SetGemBorad(maxSlot, item.Jewels);
  useSocketInfo->SetText(maxSlot < 1 ? "사용 가능한 소켓 없음"
                                     : fmt::format("{}소켓중 {}소켓 사용", maxSlot, useSlot));
}

void UI_GemBoard::SetGemBorad(int maxOpenSlot, std::span<const VInfoInt> putInfo) {
  for (const Ref<SceneObject>& picture : arrMainGem) picture->SetActive(false);
  for (const Ref<UI_GemBoardSlot>& cell : arrGemSlots) cell->InitGemBoardSlot(0, 0, false, false);
  std::size_t covered = 0;
  for (const VInfoInt& gem : putInfo) {
    const auto size = static_cast<std::size_t>(std::max(gem.Value, 0));
    // A gem that would run past the last cell is skipped whole. `covered` stays as it is, so a
    // smaller gem after it can still fit.
    if (size == 0 || covered + size > arrGemSlots.size()) continue;
    for (std::size_t cell = 0; cell < size; ++cell)
      arrGemSlots[covered + cell]->InitGemBoardSlot(gem.Value, static_cast<int>(cell) + 1, true, true);
    // Pictures lie at half-cell steps: even indexes are centers of cells, odd ones the borders
    // between two. With 2 cells covered, a gem of size 3 fills cells 2 to 4, and 2 * 2 + 3 - 1 = 6
    // is the center of cell 3.
    if (const std::size_t middle = 2 * covered + size - 1; middle < arrMainGem.size()) {
      arrMainGem[middle]->SetActive(true);
      const auto* row = UpgradeItemRow(gem.ID);
      const auto icon = FindWidget<Sprite>(*arrMainGem[middle], "icon_Gem");
      if (row && icon) icon->SetName(row->sprite_name);
    }
    covered += size;
  }
  for (std::size_t cell = 0; cell < arrBlockSlots.size(); ++cell) {
    // With 4 open sockets and 3 cells covered, cell 3 shows as empty and cell 4 as blocked.
    // arrEmptySlots is read with the same index, so it must be at least as long as arrBlockSlots.
    const bool open = static_cast<int>(cell) < maxOpenSlot;
    SetShown(arrEmptySlots[cell], cell >= covered && open);
    SetShown(arrBlockSlots[cell], cell >= covered && !open);
  }
}
