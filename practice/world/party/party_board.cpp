// The board of parties that others may join. Each entry has a title.
#include "practice/world/bots/companions.h"
#include "practice/world/friends/blocks.h"
#include "practice/world/party/party.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Lets hosts advertise their parties and other players join them by the entry's id. One board per
// WorldService holds the entries, and each of the four handlers begins with BoardOf, which first
// drops stale ones. That order matters: the code after it locks an entry's maker without testing
// for null. An entry stores only its title and maker, so the members are looked up afresh whenever
// a record is sent. Listing answers the asker alone, while putting up, taking down and joining are
// told to the whole party.
struct Entry {
  std::string title;
  std::weak_ptr<Player> maker; // the entry is for his party
};

// Ids come from incrementing lastId, so the first entry gets 1 and an id isn't given out again
// after its entry is gone.
struct PartyBoard {
  std::map<std::uint64_t, Entry> entries; // by id
  std::uint64_t lastId = 0;
};

// The maker must still exist, since the locked pointer is used unchecked. A maker without a party
// is shown as the only member. Places in memberInfo beyond the members keep their empty values.
CSPACKET_PARTY_BOARDINFO RecordOf(std::uint64_t id, const Entry& entry) {
  CSPACKET_PARTY_BOARDINFO info{.boardID = id, .titleName = entry.title, .memberInfo = {}};
  const auto maker = entry.maker.lock();
  const auto party = PartyOf(*maker);
  const auto members = party ? party->members : std::vector{maker};
  for (std::size_t i = 0; i < members.size(); ++i) {
    info.memberInfo[i] = {members[i]->nickname, members[i]->leader,
                          static_cast<std::uint32_t>(members[i]->Leader().Level())};
  }
  return info;
}

// Returns the board. Removes entries whose makers no longer lead a party or are offline.
PartyBoard& BoardOf(WorldService& world) {
  PartyBoard& board = world.Of<PartyBoard>();
  // A maker without a party counts as leading, so he may wait on the board alone. The client is
  // looked up only for players who have one; otherwise each bot's entry would be dropped as
  // offline.
  std::erase_if(board.entries, [&world](const auto& entry) {
    const auto maker = entry.second.maker.lock();
    return !maker || !Leads(*maker) || (maker->hasClient && !world.ClientOf(*maker));
  });
  return board;
}

// Searches by the party's first member, so that any member finds the entry the host made. Returns
// the end of the entries if there is none.
auto FindOwn(PartyBoard& board, Player& player) {
  const auto party = PartyOf(player);
  const Player* host = party ? party->members.front().get() : &player;
  return std::ranges::find_if(board.entries,
                              [host](const auto& entry) { return entry.second.maker.lock().get() == host; });
}

void SendToGroup(WorldService& world, Player& member, ReceivePacket& message) {
  const auto party = PartyOf(member);
  for (WorldClient& client : world.Playing()) {
    // The test for a null party is needed: without it, a member who has none would match every
    // other player without a party. Clients outside a place are skipped.
    const bool belongs = client.player.get() == &member || (party && PartyOf(*client.player) == party);
    if (belongs && client.place) world.Send(client, message);
  }
}

// Adds an entry of a bot, so that every player finds one: that of the free bot whose level is nearest to his.
void AddBots(WorldService& world, PartyBoard& board, Player& player) {
  std::shared_ptr<Player> nearest;
  // For a player of level 20 and free bots of levels 17, 22 and 18, the distances are 3, 2 and 2.
  // The bot of level 22 is chosen, because a later one must be strictly nearer.
  const auto distance = [&player](Player& person) {
    return std::abs(person.Leader().Level() - player.Leader().Level());
  };
  for (const auto& person : world.realm.bots) {
    if (person->world != player.world || person->isAway || PartyOf(*person) ||
        IsShutOut(world, *person, player))
      continue;
    if (!nearest || distance(*person) < distance(*nearest)) nearest = person;
  }
  // A bot that already has an entry gets no second one, so repeated listing doesn't fill the board
  // with copies.
  if (nearest && FindOwn(board, *nearest) == board.entries.end())
    board.entries[++board.lastId] = {world.realm.InItsTongue("Hunting"), nearest};
}

void ListParties(WorldService& world, WorldClient& client, const Request_Party_Board_List&) {
  PartyBoard& board = BoardOf(world);
  AddBots(world, board, *client.player);
  Receive_Party_Board_List list(SM_PARTY_BOARD_LIST);
  for (const auto& [id, entry] : board.entries) {
    const auto maker = entry.maker.lock();
    if (maker->world == client.player->world && !IsShutOut(world, *maker, *client.player))
      list.lstboardinfo.push_back(RecordOf(id, entry));
  }
  world.Send(client, list);
}

void PutUp(WorldService& world, WorldClient& client, const Request_Party_Board_Insert& request) {
  PartyBoard& board = BoardOf(world);
  if (!Leads(*client.player)) return world.Refuse(client, request, Refusal::NotTheHost);
  // Putting up again replaces the party's entry under a new id. Whoever still asks for the old id
  // is refused with NoSuchParty.
  if (const auto own = FindOwn(board, *client.player); own != board.entries.end()) board.entries.erase(own);
  const Entry& entry = board.entries[++board.lastId] = {request.titleName, client.player};
  Receive_Party_Board_Insert answer(SM_PARTY_BOARD_INSERT);
  answer.boardinfo = RecordOf(board.lastId, entry);
  SendToGroup(world, *client.player, answer);
}

// Removes the player's entry. Only his party is notified, because every client takes that message to be about
// its own entry.
void TakeDown(WorldService& world, WorldClient& client, const Request_Party_Board_Delete& request) {
  PartyBoard& board = BoardOf(world);
  const auto own = FindOwn(board, *client.player);
  if (own == board.entries.end()) return world.Refuse(client, request, Refusal::NoSuchParty);
  Receive_Party_Board_Delete answer(SM_PARTY_BOARD_DELETE);
  // The id is copied before erasing, which invalidates the iterator.
  answer.boardID = own->first;
  board.entries.erase(own);
  SendToGroup(world, *client.player, answer);
}

void Join(WorldService& world, WorldClient& client, const Request_Party_Board_Subscribe& request) {
  PartyBoard& board = BoardOf(world);
  const auto entry = board.entries.find(request.boardID);
  if (entry == board.entries.end()) return world.Refuse(client, request, Refusal::NoSuchParty);
  const auto host = entry->second.maker.lock();
  if (PartyOf(*client.player)) return world.Refuse(client, request, Refusal::HasParty);
  // Gives the same refusal as a missing entry does, so the answer doesn't reveal that a block is
  // the reason.
  if (IsShutOut(world, *host, *client.player)) return world.Refuse(client, request, Refusal::NoSuchParty);
  // JoinParty also fails for a newcomer who has a party, but that was ruled out above, so failure
  // here means a full party.
  if (!JoinParty(world, host, client.player)) return world.Refuse(client, request, Refusal::PartyFull);
  Receive_Party_Board_Subscribe answer(SM_PARTY_BOARD_SUBSCRIBE);
  // Built after joining, so the record includes the newcomer, who also receives it as a member of
  // the host's party.
  answer.boardinfo = RecordOf(entry->first, entry->second);
  SendToGroup(world, *host, answer);
}

const WorldFeature boards([](WorldService& world) {
  world.On(CM_PARTY_BOARD_LIST, ListParties);
  world.On(CM_PARTY_BOARD_INSERT, PutUp);
  world.On(CM_PARTY_BOARD_DELETE, TakeDown);
  world.On(CM_PARTY_BOARD_SUBSCRIBE, Join);
});

} // namespace
} // namespace practice
