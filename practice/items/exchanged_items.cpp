// Items that are exchanged for something else when they are used.
#include "engine/base/game_time.h"
#include "practice/items/item_use.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/trade.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"

namespace practice {
namespace {

std::optional<Refusal> EarnGuildPoints(ItemUse& use) {
  Give(use.world, use.client, {ItemAmount(WealthType::GuildPoint, use.item.consum_value * use.count)});
  return std::nullopt;
}

// Gives random skill books. The client gets them with the new list.
std::optional<Refusal> LearnBook(ItemUse& use) {
  const auto& books = skillBookTable->GetIDList();
  std::vector<ItemAmount> learned;
  for (int i = 0; i < use.count; ++i) learned.emplace_back(books[Random(0, static_cast<int>(books.size()))]);
  if (!HasRoomFor(use.client.player->Leader(), learned)) return Refusal::BagFull;
  Give(use.world, use.client, learned);
  for (const auto send : {SendBooks, SendSkills}) send(use.world, use.client);
  return std::nullopt;
}

const UsableItem commendations({ItemKind::GUILD_POINT_ITEM}, EarnGuildPoints);
const UsableItem manuals({ItemKind::SKILL_BOOK_MATERIAL}, LearnBook);

} // namespace
} // namespace practice
