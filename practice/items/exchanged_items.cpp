// Items that are exchanged for something else when they are used.
#include "engine/base/game_time.h"
#include "practice/items/item_use.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/skill_tables.h"

namespace practice {
namespace {

std::optional<Refusal> EarnGuildPoints(ItemUse& use) {
  use.goods = {ItemAmount(WealthType::GuildPoint, use.item.consum_value * use.count)};
  return std::nullopt;
}

// Gives random skill books.
std::optional<Refusal> LearnBook(ItemUse& use) {
  const auto& books = skillBookTable->GetIDList();
  for (int i = 0; i < use.count; ++i)
    use.goods.emplace_back(books[Random(0, static_cast<int>(books.size()))]);
  return std::nullopt;
}

const UsableItem commendations({ItemKind::GUILD_POINT_ITEM}, EarnGuildPoints);
const UsableItem manuals({ItemKind::SKILL_BOOK_MATERIAL}, LearnBook);

} // namespace
} // namespace practice
