// The monster book. Souls raise a monster's page, each page gives the hero stats, and a complete area gives a
// reward.
#include "practice/items/item_use.h"
#include "practice/world/hero/looks.h"
#include "practice/world/quests/quests.h"
#include "practice/world/trade.h"
#include "protocol/items/collections.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/item_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// A row is looked up by the area number that RewardArea gets in the request. A Reward_Item_ID of 0
// means that the area has no reward.
const Table<TableDataZoneReward> rewards("Kestrix/Zone_Reward");

// This table has one row for each level of a monster's page. Rows of level 1 also tell which soul
// (item_id) and which area (basemap_id) the monster belongs to.
const Table<TableDataJournalStat> pages("Kestrix/Journal_Stat");

// Saved state of one hero. PageOf creates pages on first access, so a soul that is missing from
// the map means an untouched page, not an error.
struct MonsterBook {
  static constexpr std::string_view savedAs = "monster book";
  void Layout(StateCodec& io) {
    io(pages, rewarded);
    // Drops pages whose nIndex has no row in the table, because Row looks nIndex up without a
    // check. The qualified name is needed here, since the member `pages` hides the table of the
    // same name.
    std::erase_if(pages, [](const auto& page) {
      return !practice::pages->GetData(static_cast<std::int32_t>(page.second.nIndex));
    });
  }

  std::map<std::uint32_t, CSPACKET_MONSTERBOOKINFO> pages; // by soul
  std::set<std::uint32_t> rewarded; // areas that were rewarded
};

// nIndex is the reference_id of a table row, not a level. Level, cost and reward of a page must
// therefore be read from the row that this returns.
const TableDataJournalStat& Row(const CSPACKET_MONSTERBOOKINFO& page) {
  return pages.Row(static_cast<std::int32_t>(page.nIndex));
}

// Returns the page for that soul, or null if the book has no such monster.
CSPACKET_MONSTERBOOKINFO* PageOf(Hero& hero, std::uint32_t soul) {
  // Only the row of level 1 identifies the monster. try_emplace adds a page with that row and 0
  // souls if the hero has none yet, and leaves an existing page as it is, so a raised page keeps
  // its level. The pointer stays valid when other pages are added, because a std::map doesn't move
  // its nodes.
  for (const auto* row : pages->GetDatas()) {
    if (row->journal_lv != 1 || std::cmp_not_equal(row->item_id, soul)) continue;
    return &hero.Of<MonsterBook>()
                .pages.try_emplace(soul, static_cast<std::uint32_t>(row->reference_id), 0u)
                .first->second;
  }
  return nullptr;
}

// Taking only rows of level 1 lists each monster once, although it has more rows for higher
// levels. The call also creates the pages that the hero lacks. The dereference relies on PageOf
// finding the same row again.
std::vector<CSPACKET_MONSTERBOOKINFO> PagesOf(Hero& hero, std::uint32_t group) {
  std::vector<CSPACKET_MONSTERBOOKINFO> found;
  for (const auto* row : pages->GetDatas()) {
    if (row->journal_lv == 1 && std::cmp_equal(row->basemap_id, group))
      found.push_back(*PageOf(hero, static_cast<std::uint32_t>(row->item_id)));
  }
  return found;
}

void ListPages(WorldService& world, WorldClient& client, const Request_MonsterBookInfo& request) {
  Hero& hero = client.player->Leader();
  Receive_MonsterBookInfo answer(SM_MONSTERBOOK_INFO);
  answer.m_bGetGroupReward = hero.Of<MonsterBook>().rewarded.contains(request.m_nGroupId);
  answer.m_list = PagesOf(hero, request.m_nGroupId);
  NeedsNoLesson(hero, Lesson::MonsterBook);
  world.Send(client, answer);
}

// Souls only add to the page's counter here. The level changes later, when the player asks for it
// and RaisePage takes the cost from the counter. For an unknown soul, the refusal comes before
// anything has changed.
std::optional<Refusal> UseSouls(ItemUse& use) {
  const auto soul = static_cast<std::uint32_t>(use.item.reference_id);
  auto* page = PageOf(use.client.player->Leader(), soul);
  if (!page) return Refusal::NotUsable;
  page->nValue += static_cast<std::uint32_t>(use.count);
  auto answer = std::make_unique<Receive_MonsterBookItemUse>(SM_MONSTERBOOK_ITEM_USE);
  answer->m_nItemID = soul;
  answer->m_sInfo = *page;
  use.answer = std::move(answer);
  return std::nullopt;
}

// Raises the page. At its highest level, exchanges the souls for a reward instead.
void RaisePage(WorldService& world, WorldClient& client, const Request_MonsterBookLevelup& request) {
  auto* page = PageOf(client.player->Leader(), request.m_nItemID);
  if (!page) return world.Refuse(client, request, Refusal::NotOwned);
  // This reference stays on the row of the old level even after nIndex moves on, so the cost and
  // the old reward below are those of the level that the hero leaves.
  const TableDataJournalStat& row = Row(*page);
  if (std::cmp_less(page->nValue, row.journal_levelup_cost))
    return world.Refuse(client, request, Refusal::NotAffordable);
  Receive_MonsterBookLevelup answer(SM_MONSTERBOOK_LEVELUP);
  // journal_next_lv holds the reference_id of the next level's row, as its use for nIndex shows. A
  // 0 marks the highest level, where the page stays as it is and can be exchanged again and again.
  if (row.journal_next_lv == 0) {
    const auto gains = Trade(world, client, request,
                             {.goods = {ItemAmount(row.request_reward_index,
                                                   static_cast<std::uint64_t>(row.request_reward_count))}});
    // A failed trade ends the request before any souls are taken.
    if (!gains) return;
    answer.m_listEquips = gains->pieces;
    answer.m_listCosts = gains->stacks;
  } else {
    page->nIndex = static_cast<std::uint32_t>(row.journal_next_lv);
    const TableDataJournalStat& next = Row(*page);
    // The reward_count of a row is the total for its level, so only the difference is added. If
    // the old row has 5 and the next has 8, the stat grows by 3.
    client.player->Leader().bookStats[next.reward_index] +=
        static_cast<float>(next.reward_count - row.reward_count);
  }
  // The check above guarantees that this can't drop below zero. Souls beyond the cost stay on the
  // page: 25 souls at a cost of 10 leave 15.
  page->nValue -= static_cast<std::uint32_t>(row.journal_levelup_cost);
  answer.m_sBookInfo = *page;
  world.Send(client, answer);
  ShowEquipment(world, client);
}

void RewardArea(WorldService& world, WorldClient& client,
                const Request_MonsterbookAcceptGroupReward& request) {
  Hero& hero = client.player->Leader();
  auto& taken = hero.Of<MonsterBook>().rewarded;
  const auto monsters = PagesOf(hero, request.m_nGroupID);
  const auto* reward = rewards->GetData(static_cast<std::int32_t>(request.m_nGroupID));
  // An area is complete when each of its pages was raised at least once; the highest level isn't
  // needed. For an empty list, all_of returns true, which is why the condition below tests
  // monsters.empty() as well.
  const bool isDone =
      std::ranges::all_of(monsters, [](const auto& page) { return Row(page).journal_lv > 1; });
  if (!reward || reward->Reward_Item_ID == 0 || monsters.empty() || !isDone ||
      taken.contains(request.m_nGroupID))
    return world.Refuse(client, request, Refusal::NoRewardDue);
  auto gains = Trade(
      world, client, request,
      {.goods = {ItemAmount(reward->Reward_Item_ID, static_cast<std::uint64_t>(reward->Reward_Item_Count))}});
  if (!gains) return;
  // The area is marked only after the trade has succeeded, so a player whose trade failed can ask
  // again.
  taken.insert(request.m_nGroupID);
  Receive_MonsterbookAcceptGroupReward answer(SM_MONSTERBOOK_ACCEPT_GROUP_REWARD);
  answer.m_nGroupID = request.m_nGroupID;
  answer.m_listWealths = std::move(gains->wealth);
  answer.m_listEquips = std::move(gains->pieces);
  answer.m_listCosts = std::move(gains->stacks);
  answer.m_listBooks = std::move(gains->books);
  world.Send(client, answer);
}

const UsableItem souls({ItemKind::JOURNAL}, UseSouls);
const WorldFeature monsterBook([](WorldService& world) {
  world.On(CM_MONSTERBOOK_INFO, ListPages);
  world.On(CM_MONSTERBOOK_LEVELUP, RaisePage);
  world.On(CM_MONSTERBOOK_ACCEPT_GROUP_REWARD, RewardArea);
});

} // namespace
} // namespace practice
