// The item journal. Players hand over items for each entry. They are rewarded for each entry, and again for a
// complete group.
#include <set>

#include "practice/shared_tables.h"
#include "practice/world/hero/looks.h"
#include "practice/world/mail.h"
#include "practice/world/trade.h"
#include "protocol/items/collections.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/collection_tables.h"
#include "tables/rows/status_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

using Entry = TableDataJournalItemList;

// A group's id is also the first key of its entries. Single entries are found by their second key
// alone, which is the id that clients send and that `counts` uses.
const Table<TableDataJournalItem> groups("Kestrix/Journal_Item");
const TwoKeyTable<Entry> entries("Kestrix/Journal_Item_List");
// Mail reason for rewards that have none of their own.
constexpr std::uint8_t giftReason = 11;

// Progress of one hero. It belongs to the hero and not to the player, so `JournalOf` returns
// another journal when another hero leads.
struct Journal {
  static constexpr std::string_view savedAs = "journal";
  void Layout(StateCodec& io) { io(counts, rewarded); }

  // Number of items that the entry still needs; 0 means that it is complete. An entry that is not
  // in `counts` has received nothing. With an `itemCount` of 10 and 4 handed over, 6 are missing.
  int Missing(const Entry& entry) const {
    const auto found = counts.find(entry.two_key);
    return entry.itemCount - (found == counts.end() ? 0 : found->second);
  }

  std::map<std::int32_t, int> counts; // number of items handed over, by entry
  std::set<std::int32_t> rewarded; // groups
};

Journal& JournalOf(const WorldClient& client) {
  return client.player->Leader().Of<Journal>();
}

// Lists only entries that have received something, together with the groups whose reward was
// taken.
void SendJournal(WorldService& world, WorldClient& client, const RequestItemBookInfo&) {
  const Journal& journal = JournalOf(client);
  ReceiveItemBookInfo info(SM_ITEMBOOK_INFO);
  for (const auto& [id, count] : journal.counts)
    info.listBooks.push_back({static_cast<std::uint32_t>(id), static_cast<std::uint32_t>(count)});
  info.listGroupRewards.assign(journal.rewarded.begin(), journal.rewarded.end());
  world.Send(client, info);
}

// Gives a permanent stat or items. Equipment is sent by mail, because the answer can't list it.
std::vector<CSPACKET_WEALTHINFO> Reward(WorldService& world, WorldClient& client, std::int32_t id, int count,
                                        std::int32_t mailReason) {
  // An id of 0 means that there is no reward.
  if (id == 0) return {};
  // The id alone decides the kind of reward. Ids in the stat table raise a stat, so this test must
  // come before the id is treated as an item.
  if (statTable->GetData(id)) {
    client.player->Leader().bookStats[id] += static_cast<float>(count);
    ShowEquipment(world, client);
    return {};
  }
  const ItemAmount goods(id, static_cast<std::uint64_t>(count));
  // A mail reason other than 0 sends even currencies and stacked items by mail. Only what is given
  // directly is returned, for the caller's answer.
  if (mailReason == 0 && (Purse::IsCurrency(id) || Bag::IsStacked(id)))
    return Give(world, client, {goods}).wealth;
  MailItems(world, *client.player, mailReason == 0 ? giftReason : static_cast<std::uint8_t>(mailReason),
            {goods});
  return {};
}

// Records items that the trade has already taken, and gives the entry's reward when the last one
// arrives. `OpenEntry` must have accepted the number before: it lets through neither 0 nor more
// than is missing, so the count reaches the goal exactly, and only once. With 8 of 10 handed over,
// 2 more complete the entry.
CSPACKET_ITEMBOOKINFO Count(WorldService& world, WorldClient& client, const Entry& entry, int more) {
  Journal& journal = JournalOf(client);
  const int count = journal.counts[entry.two_key] += more;
  if (journal.Missing(entry) == 0) Reward(world, client, entry.rewardId, entry.rewardCount, entry.mailPath);
  return {static_cast<std::uint32_t>(entry.two_key), static_cast<std::uint32_t>(count)};
}

// Returns the entry if it still takes that many items, or null.
const Entry* OpenEntry(const WorldClient& client, std::uint32_t id, std::size_t count) {
  // With 2 items missing, a request for 2 gets the entry and a request for 3 gets null. The
  // comparison works across signed and unsigned types, so a negative number of missing items would
  // not pass as a huge one.
  const Entry* entry = entries->GetDataTwoKey(static_cast<std::int32_t>(id));
  return entry && count > 0 && std::cmp_greater_equal(JournalOf(client).Missing(*entry), count) ? entry
                                                                                                : nullptr;
}

// Level and enchantment must match exactly. A better piece does not suit.
bool Suits(const CSPACKET_EQUIPITEMINFO& piece, const Entry& entry) {
  return std::cmp_equal(piece.itemID, entry.itemId) && piece.level == entry.itemLevel &&
         piece.enchant_level == entry.itemEnchant;
}

// Returns true if these are pieces or skill books that the entry asks for.
bool AreFitting(const Bag& bag, const Entry& entry, const std::vector<std::uint64_t>& ids) {
  // An id that is neither a book nor a piece in the bag fails. Books are compared by their item
  // only, as level and enchantment apply to pieces.
  return std::ranges::all_of(ids, [&](std::uint64_t id) {
    if (bag.books.contains(id)) return std::cmp_equal(bag.books.at(id).nID, entry.itemId);
    return bag.pieces.contains(id) && Suits(bag.pieces.at(id), entry);
  });
}

// Hands over several pieces or books for one entry. Each id counts as one item, and one that
// doesn't fit refuses the whole request.
void RegisterMany(WorldService& world, WorldClient& client, const RequestItemBookRegisterMulti& request) {
  const Entry* entry = OpenEntry(client, request.itemBookID, request.listItemDBIdx.size());
  if (!entry || !AreFitting(client.player->Leader().bag, *entry, request.listItemDBIdx))
    return world.Refuse(client, request, Refusal::NotUsable);
  if (!Trade(world, client, request, {.spares = request.listItemDBIdx})) return;
  ReceiveItemBookRegisterMutli answer(SM_ITEMBOOK_REGISTER_MULTI);
  answer.bookInfo = Count(world, client, *entry, static_cast<int>(request.listItemDBIdx.size()));
  answer.listItemDBIdx = request.listItemDBIdx;
  world.Send(client, answer);
}

// Handles two forms of the request. An `itemDBIdx` other than 0 names one piece or book, which
// counts as 1; with 0, the player hands over `itemValue` items from the stack of `itemID`.
void Register(WorldService& world, WorldClient& client, const RequestItemBookRegister& request) {
  const Bag& bag = client.player->Leader().bag;
  const std::uint64_t unique = request.itemDBIdx;
  const Entry* entry = OpenEntry(client, request.itemBookID, unique != 0 ? 1 : request.itemValue);
  if (!entry ||
      (unique != 0 ? !AreFitting(bag, *entry, {unique}) : std::cmp_not_equal(request.itemID, entry->itemId)))
    return world.Refuse(client, request, Refusal::NotUsable);
  ReceiveItemBookRegister answer(SM_ITEMBOOK_REGISTER);
  Bargain bargain;
  // The answer's id is filled in before the trade, because the bag can tell a book from a piece
  // only while it still has it.
  if (unique != 0) {
    bargain.spares = {unique};
    (bag.books.contains(unique) ? answer.skillBookItemDBIdx : answer.equipItemDBIdx) = unique;
  } else {
    bargain.price = {ItemAmount(request.itemID, request.itemValue)};
  }
  if (!Trade(world, client, request, bargain)) return;
  // Counts only after the trade, so a refused request leaves the journal unchanged.
  answer.bookInfo = Count(world, client, *entry, unique != 0 ? 1 : request.itemValue);
  world.Send(client, answer);
}

void RewardGroup(WorldService& world, WorldClient& client, const RequestItemBookAcceptGroupReward& request) {
  Journal& journal = JournalOf(client);
  const auto id = static_cast<std::int32_t>(request.itemBookID);
  const auto* group = groups->GetData(id);
  // Looks at each entry of the group; one that still misses items is enough to refuse the reward.
  const bool isFull = group && std::ranges::all_of(entries->GetGroupData(id), [&](const Entry* entry) {
                        return journal.Missing(*entry) == 0;
                      });
  // The insertion both tests and marks the group: it fails if the reward was taken before. It runs
  // only for a full group, so an early request does not use up the reward.
  if (!isFull || !journal.rewarded.insert(id).second)
    return world.Refuse(client, request, Refusal::NoRewardDue);
  ReceiveItemBookAcceptGroupReward answer(SM_ITEMBOOK_ACCEPT_GROUP_REWARD);
  answer.gGroupID = request.itemBookID;
  // With mail reason 0, currencies and stacked items are given at once and listed here. The list
  // stays empty if the reward is a stat or is sent by mail.
  answer.listWealths = Reward(world, client, group->groupRewardId, group->groupRewardCount, 0);
  world.Send(client, answer);
}

const WorldFeature journal([](WorldService& world) {
  world.On(CM_ITEMBOOK_INFO, SendJournal);
  world.On(CM_ITEMBOOK_REGISTER, Register);
  world.On(CM_ITEMBOOK_REGISTER_MULTI, RegisterMany);
  world.On(CM_ITEMBOOK_ACCEPT_GROUP_REWARD, RewardGroup);
});

} // namespace
} // namespace practice
