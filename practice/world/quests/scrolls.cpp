// Quests that begin with a scroll. A party scroll gives its quest to all members.
#include "practice/items/item_use.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/party/party.h"
#include "practice/world/quests/quest_log.h"
#include "practice/world/trade.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Party scrolls for which the player was paid when another member handed them in. His own client may be
// requesting the same at that moment.
struct PaidAlong {
  std::set<std::uint32_t> scrolls;
};

Wages PayOf(const TableDataQuestScroll& row) {
  Wages pay{{ItemAmount(WealthType::Gold, row.rewardGold)}, std::uint64_t(row.rewardExp)};
  AddItems(pay, row);
  return pay;
}

bool IsForParty(const TableDataQuestScroll& row) {
  return QuestRepeatType{row.repeatType} == QuestRepeatType::SCROLL_PARTY;
}

// Calls `act` for the clients of all other members of the player's party.
void ForCompanions(WorldService& world, Player& player, const std::function<void(WorldClient&)>& act) {
  const auto party = PartyOf(player);
  if (!party) return;
  for (const auto& member : party->members) {
    WorldClient* client = member.get() != &player ? world.ClientOf(*member) : nullptr;
    if (client && client->place) act(*client);
  }
}

// Pays the members who got this scroll from the same reader. Members who have read such a scroll themselves
// keep it.
void PayCompanions(WorldService& world, Player& player, const TableDataQuestScroll& row,
                   std::uint64_t partyIndex) {
  if (partyIndex == 0) return;
  ForCompanions(world, player, [&](WorldClient& client) {
    auto& scrolls = QuestsOf(client.player->Leader()).scrolls;
    const auto* scroll = Find(scrolls, static_cast<std::uint32_t>(row.questID));
    if (!scroll || scroll->partyIndex != partyIndex) return;
    const Wages pay = PayOf(row);
    std::erase_if(scrolls, [scroll](const auto& other) { return &other == scroll; });
    Give(world, client, pay.goods);
    GiveExp(world, client, pay.exp);
    client.Of<PaidAlong>().scrolls.insert(static_cast<std::uint32_t>(row.questID));
    Receive_Quest_Complete_Notify notice(SM_QUEST_COMPLETE_NOTIFY);
    notice.IsScrollType = 1;
    notice.CompleteQuestID = static_cast<std::uint32_t>(row.questID);
    world.Send(client, notice);
  });
}

void GiveUp(WorldService& world, WorldClient& client, const Request_Quest_GiveUp& request) {
  auto& scrolls = QuestsOf(client.player->Leader()).scrolls;
  if (std::erase_if(scrolls, [&](const auto& scroll) { return scroll.questID == request.questID; }) == 0)
    return world.Refuse(client, request, Refusal::NotNow);
  Receive_Quest_GiveUp answer(SM_QUEST_GIVEUP);
  answer.questID = request.questID;
  world.Send(client, answer);
}

// Starts the scroll's quest. A party scroll gives it to all members, and their kills count for each of them.
std::optional<Refusal> ReadScroll(ItemUse& use) {
  Player& reader = *use.client.player;
  auto& scrolls = QuestsOf(reader.Leader()).scrolls;
  const auto* row = scrollTable->GetData(use.item.questID);
  const auto id = static_cast<std::uint32_t>(use.item.questID);
  if (!row || Find(scrolls, id)) return Refusal::NotUsable;
  const auto party = IsForParty(*row) ? PartyOf(reader) : nullptr;
  const CSPACKET_QUESTSCROLLINFO scroll{.partyIndex = party ? party->id : 0,
                                        .scrollType = static_cast<std::uint32_t>(row->repeatType),
                                        .questID = id};
  scrolls.push_back(scroll);
  use.count = 1;
  use.scrolls = scrolls;
  if (party) {
    ForCompanions(use.world, reader, [&](WorldClient& companion) {
      Quests& theirs = QuestsOf(companion.player->Leader());
      if (Find(theirs.scrolls, id)) return;
      theirs.scrolls.push_back(scroll);
      theirs.hasChanged = true;
    });
  }
  CountDeed(use.world, reader, QuestTitleType::ScrollQuestUse, use.item.reference_id);
  // Automatic quests may have read all scrolls before the hero gets this quest.
  CountFor(use.world, reader, eQuestIdTutorial::USE_SCROLL_QUEST);
  return std::nullopt;
}

const UsableItem scrolls({ItemKind::Q_SCROLL, ItemKind::Q_SCROLL_PARTY}, ReadScroll);
const WorldFeature scrollQuests([](WorldService& world) { world.On(CM_QUEST_GIVEUP, GiveUp); });

} // namespace

bool CompleteScroll(WorldService& world, WorldClient& client, const Request_Quest_Complete& request) {
  auto& scrolls = QuestsOf(client.player->Leader()).scrolls;
  const bool isPaidAlong = client.Of<PaidAlong>().scrolls.erase(request.questID) > 0;
  if (const auto* scroll = Find(scrolls, request.questID)) {
    const TableDataQuestScroll& row = scrollTable.Row(request.questID);
    if (std::cmp_less(scroll->value, row.count_condition)) {
      world.Refuse(client, request, Refusal::NotNow);
      return true;
    }
    const std::uint64_t partyIndex = scroll->partyIndex;
    HandIn(world, client, request.questID, questOfScroll, PayOf(row));
    std::erase_if(scrolls, [&request](const auto& other) { return other.questID == request.questID; });
    PayCompanions(world, *client.player, row, partyIndex);
    return true;
  }
  if (!isPaidAlong) return false;
  auto answer = Completed(client.player->Leader(), request.questID, questOfScroll);
  world.Send(client, answer);
  return true;
}

bool CountInScrolls(Hero& hero, const AsksFor& asksFor, int times, bool isShared) {
  bool hasCounted = false;
  for (auto& scroll : QuestsOf(hero).scrolls) {
    const auto* row = scrollTable->GetData(scroll.questID);
    if (!isShared || (row && !IsForParty(*row))) hasCounted |= CountOn(row, scroll.value, asksFor, times);
  }
  return hasCounted;
}

void CountForCompanions(WorldService& world, Player& player, const AsksFor& asksFor, int times) {
  ForCompanions(world, player, [&](WorldClient& companion) {
    Quests& quests = QuestsOf(companion.player->Leader());
    for (auto& scroll : quests.scrolls) {
      const auto& row = scrollTable.Row(static_cast<std::int32_t>(scroll.questID));
      quests.hasChanged |= IsForParty(row) && CountOn(&row, scroll.value, asksFor, times);
    }
  });
}

} // namespace practice
