/*
 * Shows the equipment that a hero wears and opens the details of a chosen piece. Of turns the
 * server's answer into items, and Show keeps them and fills the slots. OpenDetailItem searches the
 * kept items, so before Show each part counts as empty. A piece's EquipType serves both as the
 * index of its slot and as the part to search for.
 */
#include "gear/hero/worn_pieces.h"

#include "gear/bag/ui_equip_item_slot.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "protocol/hero/hero.h"
#include "tables/rows/item_tables.h"
#include "ui/popups/alerts.h"
#include "ui/popups/item_popups.h"

COMPONENT(WornPieces);

namespace {

constexpr Vec3 detailPlace{-320, 24, 0};

// Returns the parts whose worn items belong to the same set as `piece`.
std::vector<ItemKind> SetPartsOf(const BaseEquipItem& piece, const WornPieces::Worn& worn) {
  const auto* row = EquipmentRow(piece.ItemID);
  std::vector<ItemKind> parts;
  for (const auto& other : worn) {
    const auto* otherRow = EquipmentRow(other->ItemID);
    // The piece itself is among the worn ones, so its own part is in the result too.
    if (row && otherRow && otherRow->setGroup == row->setGroup)
      parts.push_back(ItemKind{otherRow->item_type});
  }
  return parts;
}

} // namespace

void WornPieces::Describe(Kind<WornPieces>& kind) {
  kind.Member("listEquips", &WornPieces::listEquips);
  kind.Operation("OpenDetailItem", &WornPieces::OpenDetailItem);
}

WornPieces::Worn WornPieces::Of(const Receive_HeroOtherHeroInfo& hero) {
  Worn worn;
  // A hero who hides his equipment looks the same as one who wears nothing.
  if (hero.disableCharInfoShow) return worn;
  for (const auto& piece : hero.listEquips) worn.push_back(MakeItem(piece)->equip_item);
  return worn;
}

void WornPieces::Show(Worn worn) {
  equipData = std::move(worn);
  // Empty all slots first, because `equipData` has no entries for bare parts and an earlier piece
  // would stay visible there.
  for (const auto& slot : listEquips) slot->SetSlot(nullptr);
  for (const auto& piece : equipData) {
    const auto part = static_cast<std::size_t>(piece->EquipType);
    // A piece whose part has no slot is kept in `equipData` but not displayed.
    if (part < listEquips.size()) listEquips[part]->SetSlot(MakeItem(piece));
  }
}

void WornPieces::OpenDetailItem(int part) {
  const auto piece =
      std::ranges::find_if(equipData, [part](const auto& worn) { return worn->EquipType == part; });
  if (piece == equipData.end()) return ShowTooltipText("IDS_Inventory_EmptySlot");
  CommonMethod::CreateEventOpenPopupDetailItem(*piece, detailPlace, SetPartsOf(**piece, equipData));
}
