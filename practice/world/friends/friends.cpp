// Friends, friend requests, and suggestions of players whom one may not know yet.
#include "practice/world/friends/friends.h"

#include "practice/chat_service.h"
#include "practice/world/bots/companions.h"
#include "practice/world/bots/online_status.h"
#include "practice/world/debug_commands.h"
#include "practice/world/friends/blocks.h"
#include "practice/world/friends/referrers.h"
#include "practice/world/last_sent.h"
#include "protocol/account/account.h"
#include "protocol/hero/hero.h"
#include "protocol/social/friends.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// A refresh moves on by as many players as one answer shows, so no one is skipped between two
// answers.
constexpr std::size_t mostSuggestions = 5;
constexpr std::size_t mostFriends = 100; // the client's window shows this number, too

// The second value follows from the first and is 18011. An entry put between them would change the
// number that is sent for a full list of the other player.
enum FriendRefusal { listIsFull = 18010, otherListIsFull };

using Players = std::vector<std::shared_ptr<Player>>;

// Friendships are kept on both sides, so each change must reach both players' entries. A waiting
// request is kept only with the player who is to answer it.
struct Friends {
  void Layout(StateCodec& io) {
    io(friends, asking);
    // Entries without a player are dropped before anything uses them, since the code below follows
    // these pointers without a check.
    std::erase(friends, nullptr);
    std::erase(asking, nullptr);
  }

  Players friends;
  Players asking; // players whose requests wait for an answer
  // Where the next suggestions start among the strangers. It isn't part of the saved state.
  std::size_t suggested = 0;
};

struct AllFriends {
  static constexpr std::string_view savedAs = "friends";
  void Layout(StateCodec& io);

  // Players are compared by pointer, here and in the lists. Two objects with the same nickname
  // would count as two players.
  std::map<std::shared_ptr<Player>, Friends> byPlayer;
};

void AllFriends::Layout(StateCodec& io) {
  io(byPlayer);
  byPlayer.erase(nullptr);
  // Only loading goes on from here. When the state is saved, the requests in the running world
  // must stay as they are.
  if (!io.Reads()) return;
  // Bots forget requests when the server ends, so that the player can ask again.
  for (auto& [player, own] : byPlayer) {
    // A request left here would have no question behind it, and it would stop the player from
    // sending another.
    if (!player->hasClient) own.asking.clear();
  }
}

// Returns the bots in the player's world.
auto BotsOf(WorldService& world, const Player& player) {
  // The result is a lazy view that keeps a reference to `player`, so use it at once and don't
  // store it.
  return world.realm.bots |
         std::views::filter([&player](const auto& person) { return person->world == player.world; });
}

// A player without an entry gets an empty one, so callers need no check. References to entries
// stay valid when others are added, but not after Forget has erased the entry.
Friends& FriendsOf(WorldService& world, const std::shared_ptr<Player>& player) {
  return world.Of<AllFriends>().byPlayer[player];
}

// Returns the players who wait for an answer to their friend requests, without those who were blocked
// meanwhile.
Players& AskersOf(WorldService& world, const std::shared_ptr<Player>& player) {
  Players& asking = FriendsOf(world, player).asking;
  // This changes the stored list, so a request from a blocked player is gone for good and doesn't
  // come back when the block ends. Only blocks by the asked player count here, not those by the
  // asker.
  std::erase_if(asking, [&](const auto& asker) { return world.chat.HasBlocked(*player, *asker); });
  return asking;
}

bool Has(const Players& players, const std::shared_ptr<Player>& player) {
  return std::ranges::count(players, player) > 0;
}

// Returns the reason for a refusal if one of the two players has no room for another friend, or `nullopt`.
std::optional<FriendRefusal> WhyNoMore(WorldService& world, const std::shared_ptr<Player>& player,
                                       const std::shared_ptr<Player>& other) {
  // The player's own list is checked first, so he hears of it if both are full. With 99 friends
  // there is room for one more, with 100 there is none.
  if (FriendsOf(world, player).friends.size() >= mostFriends) return listIsFull;
  if (FriendsOf(world, other).friends.size() >= mostFriends) return otherListIsFull;
  return std::nullopt;
}

CSPACKET_FRIENDINFO FriendRecord(WorldService& world, Player& player) {
  return {.nickName = player.nickname,
          .nCharacter = player.leader,
          .nCharacterLevel = static_cast<std::uint32_t>(player.Leader().Level()),
          .nIsLogon = IsOnline(world, player),
          .nLastLogoffTime = LastSeen(player)};
}

std::vector<CSPACKET_FRIENDINFO> RecordsOf(WorldService& world, const Players& players) {
  std::vector<CSPACKET_FRIENDINFO> list;
  for (const auto& player : players) list.push_back(FriendRecord(world, *player));
  return list;
}

// Players who are offline or have no place in the world miss the message. That loses nothing
// lasting, because the lists hold the change already.
template <class Message>
void SendIfPlaying(WorldService& world, const Player& hearer, Message message) {
  if (WorldClient* client = world.ClientOf(hearer); client && client->place) world.Send(*client, message);
}

// The edition KW's window shows its lists only after this message. It lists the player's referrer, marked,
// and the players who named him as theirs. The client drops entries from before this week, so the referrer
// counts as new.
void ListReferrals(WorldService& world, WorldClient& client) {
  Receive_Referral_Info referrals(SM_REFERRAL_INFO);
  const auto list = [&](Player& player, std::uint64_t since, bool isReferrer) {
    const CSPACKET_FRIENDINFO record = FriendRecord(world, player);
    referrals.listInfo.push_back({.strNick = record.nickName,
                                  .nCharacter = record.nCharacter,
                                  .nCharacterLevel = record.nCharacterLevel,
                                  .nIsLogon = record.nIsLogon,
                                  .nLastLogoffTime = record.nLastLogoffTime,
                                  .nRegDate = since,
                                  .bIsMyReferral = isReferrer});
  };
  // The referrer gets the present time as his date, while the others keep the time at which they
  // were referred.
  if (const auto referrer = ReferrerOf(world, *client.player)) list(*referrer, SecondsSince1970(), true);
  for (const auto& brought : BroughtBy(world, *client.player)) list(*brought, ReferredAt(*brought), false);
  world.Send(client, referrals);
}

// ListFriends and Update both build their message here, so that a comparison with the last one
// finds only real changes.
Receive_FriendInfo ListsOf(WorldService& world, const std::shared_ptr<Player>& player) {
  Receive_FriendInfo lists(SM_FRIEND_INFO);
  lists.m_list = RecordsOf(world, FriendsOf(world, player).friends);
  lists.m_listRequest = RecordsOf(world, AskersOf(world, player));
  return lists;
}

// Stores what the client receives, without the times. Returns true if it has changed.
bool Note(WorldClient& client, Receive_FriendInfo lists) {
  for (auto* list : {&lists.m_list, &lists.m_listRequest}) {
    // `lists` is a copy, so the client still gets the times. They are left out of the comparison
    // because a new time alone isn't worth another message.
    for (CSPACKET_FRIENDINFO& player : *list) player.nLastLogoffTime = 0;
  }
  return client.Of<LastSent<Receive_FriendInfo>>().Store(std::move(lists));
}

void ListFriends(WorldService& world, WorldClient& client, const Request_FriendInfo&) {
  auto lists = ListsOf(world, client.player);
  // The client has asked, so it gets the lists whether they have changed or not. They are noted
  // all the same, because Update compares with them and stays silent until something is noted.
  Note(client, lists);
  world.Send(client, lists);
  ListReferrals(world, client);
}

// Sends the lists again when they have changed, for instance because a friend has gone offline.
void Update(WorldService& world, WorldClient& client, double seconds) {
  auto& last = client.Of<LastSent<Receive_FriendInfo>>();
  // A client that has never asked for its lists gets no updates. The time is checked last, so it
  // isn't looked at for clients who can't receive anything yet.
  if (last.IsEmpty() || !client.place || !last.IsDue(seconds)) return;
  auto lists = ListsOf(world, client.player);
  // A friend who goes offline changes his nIsLogon, so the lists are sent. If nothing but a time
  // differs, they aren't.
  if (Note(client, lists)) world.Send(client, lists);
}

// Joins two players and notifies the asker only, as the caller knows what to answer the other. It
// doesn't check the limit of friends, so callers must ask WhyNoMore first.
void Befriend(WorldService& world, const std::shared_ptr<Player>& player,
              const std::shared_ptr<Player>& asker) {
  // Both directions are cleared even if the players turn out to be friends already, so that no
  // request outlives its purpose.
  std::erase(FriendsOf(world, player).asking, asker);
  std::erase(FriendsOf(world, asker).asking, player);
  // Both players had sent a request, so they are friends already.
  if (Has(FriendsOf(world, player).friends, asker)) return;
  // AreFriends reads only one of the two lists, so neither may be changed without the other.
  FriendsOf(world, player).friends.push_back(asker);
  FriendsOf(world, asker).friends.push_back(player);
  Receive_FriendAcceptNotify update(SM_FRIEND_ACCEPT_NOTIFY);
  update.m_newfriend = FriendRecord(world, *player);
  SendIfPlaying(world, *asker, update);
}

void Ask(WorldService& world, WorldClient& client, const Request_FriendRequest& request) {
  const auto other = world.realm.FindPlayer(client.player->world, request.nickName);
  if (!other) return world.Refuse(client, request, Refusal::NoSuchPlayer);
  if (other == client.player) return world.Refuse(client, request, Refusal::Oneself);
  if (Has(FriendsOf(world, other).friends, client.player))
    return world.Refuse(client, request, Refusal::FriendAlready);
  // AskersOf first drops requests from players whom the other has blocked. A blocked player
  // therefore gets `CannotBeReached` from the next check, even if he had asked before the block.
  if (Has(AskersOf(world, other), client.player)) return world.Refuse(client, request, Refusal::AskedAlready);
  if (world.chat.HasBlocked(*other, *client.player))
    return world.Refuse(client, request, Refusal::CannotBeReached);
  // Room is needed on both sides, and it is checked before the request is confirmed or stored.
  if (const auto refusal = WhyNoMore(world, client.player, other))
    return world.Refuse(client, request, *refusal);
  world.Send(client, Receive_FriendRequest(SM_FRIEND_REQUEST));
  // Without a request from the other side, the other player has to be asked. With one, both have
  // agreed, and the friendship starts at once.
  if (!Has(FriendsOf(world, client.player).asking, other)) return AskToBeFriends(world, client.player, other);
  Befriend(world, client.player, other); // the other player has also sent a request
  Receive_FriendAcceptNotify update(SM_FRIEND_ACCEPT_NOTIFY);
  update.m_newfriend = FriendRecord(world, *other);
  world.Send(client, update);
}

// Removes the player from the waiting requests and returns him. Refuses the client's request and returns null
// if there is none from him.
std::shared_ptr<Player> TakeAsker(WorldService& world, WorldClient& client, const auto& request) {
  Players& asking = FriendsOf(world, client.player).asking;
  const auto asker = world.realm.FindPlayer(client.player->world, request.nickName);
  // An unknown name gives a null pointer, which isn't in the list, so it erases nothing. One
  // refusal thus covers both an unknown player and one who hasn't asked.
  if (std::erase(asking, asker) == 0) return world.Refuse(client, request, Refusal::NoSuchPlayer), nullptr;
  return asker;
}

void Accept(WorldService& world, WorldClient& client, const Request_FriendAccept& request) {
  // The request stays, so that the player can accept it later.
  const auto waiting = world.realm.FindPlayer(client.player->world, request.nickName);
  // This must come before TakeAsker, which removes the request. For an unknown name there is no
  // reason to give here, and TakeAsker refuses it.
  const auto refusal = waiting ? WhyNoMore(world, client.player, waiting) : std::nullopt;
  if (refusal) return world.Refuse(client, request, *refusal);
  const auto asker = TakeAsker(world, client, request);
  if (!asker) return;
  Befriend(world, client.player, asker);
  Receive_FriendAccept answer(SM_FRIEND_ACCEPT);
  answer.m_newfriend = FriendRecord(world, *asker);
  world.Send(client, answer);
}

// Only the player who rejects gets a message. The asker isn't told and may ask again.
void Reject(WorldService& world, WorldClient& client, const Request_FriendReject& request) {
  const auto asker = TakeAsker(world, client, request);
  if (!asker) return;
  Receive_FriendReject answer(SM_FRIEND_REJECT);
  answer.m_delFriendRequest = FriendRecord(world, *asker);
  world.Send(client, answer);
}

void EndFriendship(WorldService& world, WorldClient& client, const Request_FriendDelete& request) {
  const auto other = world.realm.FindPlayer(client.player->world, request.nickName);
  // A null pointer for an unknown name erases nothing either, so `other` is a real player in the
  // lines below.
  if (std::erase(FriendsOf(world, client.player).friends, other) == 0)
    return world.Refuse(client, request, Refusal::NoSuchPlayer);
  // The other side must go as well, or the other player would still count this one as a friend.
  std::erase(FriendsOf(world, other).friends, client.player);
  Receive_FriendDelete answer(SM_FRIEND_DELETE);
  answer.m_delFriend = FriendRecord(world, *other);
  world.Send(client, answer);
  Receive_FriendDeleteNotify update(SM_FRIEND_DELETE_NOTIFY);
  update.m_delFriend = FriendRecord(world, *client.player);
  SendIfPlaying(world, *other, update);
}

// Removes a deleted player from everyone's lists. The record is made once, before the changes, and
// serves for all his friends.
void Forget(WorldService& world, const std::shared_ptr<Player>& deleted) {
  Receive_FriendDeleteNotify update(SM_FRIEND_DELETE_NOTIFY);
  update.m_delFriend = FriendRecord(world, *deleted);
  auto& all = world.Of<AllFriends>().byPlayer;
  // His own entry goes first, so the loop doesn't visit it. Don't call FriendsOf for him after
  // this, because that would create the entry again.
  all.erase(deleted);
  for (auto& [player, own] : all) {
    std::erase(own.asking, deleted);
    // Only friends are told. Players who merely had a request from him lose it without a message.
    if (std::erase(own.friends, deleted) > 0) SendIfPlaying(world, *player, update);
  }
}

void Find(WorldService& world, WorldClient& client, const Request_FriendFind& request) {
  Receive_FriendFind answer(SM_FRIEND_FIND);
  // If nobody has the name, the answer is an empty list and not a refusal.
  if (const auto other = world.realm.FindPlayer(client.player->world, request.nickName))
    answer.m_list = {FriendRecord(world, *other)};
  world.Send(client, answer);
}

// Sends other suggestions at each refresh, until all players were shown.
void Suggest(WorldService& world, WorldClient& client, const Request_RecommendFriendInfo& request) {
  Friends& own = FriendsOf(world, client.player);
  auto strangers = world.realm.PlayersOf(client.player->world);
  // Besides the player, his friends and those he has asked, this leaves out everyone who has
  // blocked him or whom he has blocked.
  std::erase_if(strangers, [&](const auto& player) {
    return player == client.player || Has(own.friends, player) ||
           Has(FriendsOf(world, player).asking, client.player) || AreApart(world, *client.player, *player);
  });
  if (request.m_nRefresh != 0) own.suggested += mostSuggestions;
  // Starts over when the end is passed. With 7 strangers, the first answer shows five, a refresh
  // shows the other two, and the next one starts at 0. An empty list also gives 0.
  if (own.suggested >= strangers.size()) own.suggested = 0;
  Receive_RecommendFriendInfo answer(SM_FRIEND_RECOMMEND_INFO);
  for (const auto& player : strangers | std::views::drop(own.suggested) | std::views::take(mostSuggestions))
    answer.m_list.push_back(FriendRecord(world, *player));
  world.Send(client, answer);
}

// Has the first bot that isn't a friend yet send a friend request.
void SeekFriendship(WorldService& world, WorldClient& client) {
  for (const auto& person : BotsOf(world, *client.player)) {
    // The search ends with the first bot found, so one call leads to one request at most.
    if (!Has(FriendsOf(world, client.player).friends, person))
      return AskToBeFriends(world, person, client.player);
  }
}

void SendFriendRequests(WorldService& world, WorldClient& client) {
  Receive_FriendRequestInfo waiting(SM_FRIEND_REQUEST_INFO);
  // Requests from blocked players are dropped by AskersOf first, so they don't make the client
  // show that something is waiting.
  waiting.bExist = !AskersOf(world, client.player).empty();
  world.Send(client, waiting);
}

const WorldFeature friends([](WorldService& world) {
  world.On(CM_FRIEND_INFO, ListFriends);
  world.On(CM_FRIEND_REQUEST, Ask);
  world.On(CM_FRIEND_ACCEPT, Accept);
  world.On(CM_FRIEND_REJECT, Reject);
  world.On(CM_FRIEND_DELETE, EndFriendship);
  world.On(CM_FRIEND_FIND, Find);
  world.On(CM_FRIEND_RECOMMEND_INFO, Suggest);
  world.OnEntry(SendFriendRequests);
  world.OnUpdate(Update);
  world.OnDeletion(Forget);
});
const DebugCommand friendRequest("friend-request", SeekFriendship);

} // namespace

void AskToBeFriends(WorldService& world, const std::shared_ptr<Player>& asker,
                    const std::shared_ptr<Player>& other) {
  // Not every caller has checked this: SeekFriendship may choose a bot whose request is still
  // waiting. Then nothing happens.
  if (Has(FriendsOf(world, other).asking, asker) || Has(FriendsOf(world, other).friends, asker)) return;
  // Stored before the question, since the bot's answer counts only if the request is still found
  // in this list.
  FriendsOf(world, other).asking.push_back(asker);
  if (!other->hasClient) {
    return AskPerson(world, [&world, other, asker](bool agrees) {
      // The request can disappear while the bot thinks, for instance when Forget removes a deleted
      // asker. The number of erased entries shows whether it was still there, and erasing ends it
      // whatever the answer is.
      const bool stillAsks = std::erase(FriendsOf(world, other).asking, asker) > 0;
      // Either list may have become full since the question, so the room is checked again. If
      // there is none, the request just ends.
      if (agrees && stillAsks && !WhyNoMore(world, other, asker)) Befriend(world, other, asker);
    });
  }
  Receive_FriendRequestNotify question(SM_FRIEND_REQUEST_NOTIFY);
  question.m_newfriend = FriendRecord(world, *asker);
  SendIfPlaying(world, *other, question);
  // The notice above names the asker. This also refreshes the sign that requests are waiting,
  // which was last sent on entry or with an earlier request.
  if (WorldClient* client = world.ClientOf(*other); client && client->place)
    SendFriendRequests(world, *client);
}

bool AreFriends(WorldService& world, const std::shared_ptr<Player>& player,
                const std::shared_ptr<Player>& other) {
  // One side is enough, because Befriend, EndFriendship and Forget keep both lists in agreement.
  return Has(FriendsOf(world, player).friends, other);
}

} // namespace practice
