// Quests that scrolls begin. Nobody has any other yet.
#include "protocol/content/quests.h"

#include "practice/world/item_use.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Keeps the quests that the player's leading hero has begun by reading scrolls. ReadScroll adds to
// the list and ListQuests sends it; both go through Leader(), so the quests belong to that hero
// and not to the player.
struct ScrollQuests {
  std::vector<CSPACKET_QUESTSCROLLINFO> all;
};

void ListQuests(WorldService& world, WorldGuest& guest, const Request_Quest_Info&) {
  Receive_Quest_Info list(SM_QUEST_INFO);
  list.lst_scrollInfo = guest.player->Leader().Of<ScrollQuests>().all;
  world.Send(guest, list);
}

std::optional<Refusal> ReadScroll(ItemUse& use) {
  auto& quests = use.guest.player->Leader().Of<ScrollQuests>().all;
  const auto id = static_cast<std::uint32_t>(use.item.questID);
  // A second scroll of the same quest is refused, so each id is in the list once.
  if (std::ranges::count(quests, id, &CSPACKET_QUESTSCROLLINFO::questID) > 0) return Refusal::NotUsable;
  quests.push_back({.questID = id});
  // Hands back the whole list, not just the new quest.
  use.scrolls = quests;
  return std::nullopt;
}

const UsableItem scrolls({ItemKind::Q_SCROLL, ItemKind::Q_SCROLL_PARTY}, ReadScroll);
const WorldFeature quests([](WorldService& world) { world.On(CM_QUEST_INFO, ListQuests); });

} // namespace

} // namespace practice
