// Items that are used up for a buff.
#include "practice/field/buffs.h"
#include "practice/items/item_use.h"
#include "practice/shared_tables.h"
#include "tables/rows/item_tables.h"

namespace practice {
namespace {

std::optional<Refusal> GiveItsBuff(ItemUse& use) {
  if (!buffTable->GetData(use.item.consum_statusID)) return Refusal::NotUsable;
  GiveBuff(use.world, use.guest, use.place,
           {static_cast<std::uint16_t>(use.item.consum_statusID), static_cast<double>(use.item.consum_time),
            static_cast<float>(use.item.consum_value), use.guest.player->placing.objectId});
  return std::nullopt;
}

const UsableItem buffItems({ItemKind::REWARD_BUFF, ItemKind::STATUS_POTION}, GiveItsBuff);

} // namespace
} // namespace practice
