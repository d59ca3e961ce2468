// Friends, friend requests, and suggestions of players whom one may not know yet.
#include "practice/world/friends.h"

#include "practice/world/comings.h"
#include "practice/world/companions.h"
#include "practice/world/news.h"
#include "practice/world/referrers.h"
#include "protocol/account/account.h"
#include "protocol/hero/hero.h"
#include "protocol/social/friends.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// This is both the length of a list of suggestions and the distance by which a refresh moves on.
constexpr std::size_t mostSuggestions = 5;

using Players = std::vector<std::shared_ptr<Player>>;

// One player's side of his friendships. A friendship stands in the lists of both players, but a
// request only in the list of the player who was asked.
struct Friends {
  void Layout(StateCodec& io) {
    io(friends, asking);
    // An entry can be null if its player couldn't be restored. The other functions use the entries
    // without a check, so such ones are dropped here.
    std::erase(friends, nullptr);
    std::erase(asking, nullptr);
  }

  Players friends;
  Players asking; // players whose requests wait for an answer
  // The place in the list of strangers where the next suggestions start. It isn't saved, so it
  // starts at 0 again with the server.
  std::size_t suggested = 0;
};

struct AllFriends {
  static constexpr std::string_view savedAs = "friends";
  void Layout(StateCodec& io);

  // The key is the pointer, so a player is found only through the same object, not through another
  // with the same name. The entries also keep their players alive.
  std::map<std::shared_ptr<Player>, Friends> byPlayer;
};

void AllFriends::Layout(StateCodec& io) {
  io(byPlayer);
  byPlayer.erase(nullptr);
  // What follows is for loading only. Saving must not take requests away from a world that is
  // still running.
  if (!io.Reads()) return;
  // Bots forget requests when the server ends, so that the player can ask again.
  for (auto& [player, own] : byPlayer) {
    // If these requests stayed, Ask would refuse the player with `AskedAlready`, although no bot
    // is still thinking about an answer.
    if (!player->hasClient) own.asking.clear();
  }
}

// Returns the bots in the player's world.
auto PeopleOf(WorldService& world, const Player& player) {
  // The view is evaluated while one walks through it and refers to `player`, so it must not
  // outlive him.
  return world.realm.people |
         std::views::filter([&player](const auto& person) { return person->world == player.world; });
}

// Creates an empty entry for a player who has none, so this always succeeds. New entries don't
// move the others in a `std::map`, so a reference stays valid while other players are looked up.
Friends& FriendsOf(WorldService& world, const std::shared_ptr<Player>& player) {
  return world.Of<AllFriends>().byPlayer[player];
}

bool Has(const Players& players, const std::shared_ptr<Player>& player) {
  return std::ranges::count(players, player) > 0;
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

// Does nothing if the hearer isn't connected or has no place in the world. The news isn't kept for
// him, but the lists are already changed, and he sees them when he asks for them.
template <class Message>
void Tell(WorldService& world, const Player& hearer, Message message) {
  if (WorldGuest* guest = world.GuestOf(hearer); guest && guest->place) world.Send(*guest, message);
}

// The edition KW's window shows its lists only after this message. It lists the player's referrer, marked,
// and the players who named him as theirs. The client drops entries from before this week, so the referrer
// counts as new.
void ListReferrals(WorldService& world, WorldGuest& guest) {
  Receive_Referral_Info referrals(SM_REFERRAL_INFO);
  // The two record types share these values but not their layout, so they are copied one by one.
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
  if (const auto referrer = ReferrerOf(world, *guest.player)) list(*referrer, SecondsSince1970(), true);
  for (const auto& brought : BroughtBy(world, *guest.player)) list(*brought, ReferredAt(*brought), false);
  world.Send(guest, referrals);
}

void ListFriends(WorldService& world, WorldGuest& guest, const Request_FriendInfo&) {
  const Friends& own = FriendsOf(world, guest.player);
  Receive_FriendInfo list(SM_FRIEND_INFO);
  list.m_list = RecordsOf(world, own.friends);
  list.m_listRequest = RecordsOf(world, own.asking);
  world.Send(guest, list);
  ListReferrals(world, guest);
}

// Makes two players friends and tells only the asker. The caller answers `player`, because that
// answer depends on what he had sent.
void Befriend(WorldService& world, const std::shared_ptr<Player>& player,
              const std::shared_ptr<Player>& asker) {
  // Requests in both directions are removed before the check below, so none is left over between
  // players who are friends.
  std::erase(FriendsOf(world, player).asking, asker);
  std::erase(FriendsOf(world, asker).asking, player);
  // Both players had sent a request, so they are friends already.
  if (Has(FriendsOf(world, player).friends, asker)) return;
  // Both lists must change together. Other functions look at one side only and rely on the other
  // to agree.
  FriendsOf(world, player).friends.push_back(asker);
  FriendsOf(world, asker).friends.push_back(player);
  Receive_FriendAcceptNotify news(SM_FRIEND_ACCEPT_NOTIFY);
  // The message goes to the asker, so it describes the other player.
  news.m_newfriend = FriendRecord(world, *player);
  Tell(world, *asker, news);
}

void Ask(WorldService& world, WorldGuest& guest, const Request_FriendRequest& request) {
  const auto other = world.realm.FindPlayer(guest.player->world, request.nickName);
  if (!other) return world.Refuse(guest, request, Refusal::NoSuchPlayer);
  if (other == guest.player) return world.Refuse(guest, request, Refusal::Oneself);
  // A request that waits and a friendship that exists are refused alike, and nothing is changed.
  if (Has(FriendsOf(world, other).asking, guest.player) || Has(FriendsOf(world, other).friends, guest.player))
    return world.Refuse(guest, request, Refusal::AskedAlready);
  // The client gets the confirmation of its request first, and only then the news of a friendship
  // that may follow from it.
  world.Send(guest, Receive_FriendRequest(SM_FRIEND_REQUEST));
  // If the other player's request is already waiting here, both want the friendship, and nobody
  // has to be asked again.
  if (!Has(FriendsOf(world, guest.player).asking, other)) return AskToBeFriends(world, guest.player, other);
  Befriend(world, guest.player, other); // the other player has also sent a request
  Receive_FriendAcceptNotify news(SM_FRIEND_ACCEPT_NOTIFY);
  news.m_newfriend = FriendRecord(world, *other);
  world.Send(guest, news);
}

// Removes the player from the waiting requests and returns him. Refuses the client's request and returns null
// if there is none from him.
std::shared_ptr<Player> TakeAsker(WorldService& world, WorldGuest& guest, const auto& request) {
  Players& asking = FriendsOf(world, guest.player).asking;
  const auto asker = std::ranges::find(asking, request.nickName, &Player::nickname);
  if (asker == asking.end()) return world.Refuse(guest, request, Refusal::NoSuchPlayer), nullptr;
  // The pointer is copied before the erasure, which makes the iterator invalid.
  const auto found = *asker;
  asking.erase(asker);
  return found;
}

void Accept(WorldService& world, WorldGuest& guest, const Request_FriendAccept& request) {
  const auto asker = TakeAsker(world, guest, request);
  if (!asker) return;
  // This tells the asker. The answer below is for the player who accepted.
  Befriend(world, guest.player, asker);
  Receive_FriendAccept answer(SM_FRIEND_ACCEPT);
  answer.m_newfriend = FriendRecord(world, *asker);
  world.Send(guest, answer);
}

// The asker isn't told. As his request is gone from the list, he can send another one.
void Reject(WorldService& world, WorldGuest& guest, const Request_FriendReject& request) {
  const auto asker = TakeAsker(world, guest, request);
  if (!asker) return;
  Receive_FriendReject answer(SM_FRIEND_REJECT);
  answer.m_delFriendRequest = FriendRecord(world, *asker);
  world.Send(guest, answer);
}

void EndFriendship(WorldService& world, WorldGuest& guest, const Request_FriendDelete& request) {
  Players& friends = FriendsOf(world, guest.player).friends;
  const auto found = std::ranges::find(friends, request.nickName, &Player::nickname);
  if (found == friends.end()) return world.Refuse(guest, request, Refusal::NoSuchPlayer);
  // Keeps the other player at hand, since his entry is erased next but he is still needed for the
  // second list and both messages.
  const auto other = *found;
  friends.erase(found);
  std::erase(FriendsOf(world, other).friends, guest.player);
  Receive_FriendDelete answer(SM_FRIEND_DELETE);
  answer.m_delFriend = FriendRecord(world, *other);
  world.Send(guest, answer);
  Receive_FriendDeleteNotify news(SM_FRIEND_DELETE_NOTIFY);
  news.m_delFriend = FriendRecord(world, *guest.player);
  Tell(world, *other, news);
}

void Find(WorldService& world, WorldGuest& guest, const Request_FriendFind& request) {
  Receive_FriendFind answer(SM_FRIEND_FIND);
  // An unknown name isn't refused. The client gets an empty list instead.
  if (const auto other = world.realm.FindPlayer(guest.player->world, request.nickName))
    answer.m_list = {FriendRecord(world, *other)};
  world.Send(guest, answer);
}

// Sends other suggestions at each refresh, until all players were shown.
void Suggest(WorldService& world, WorldGuest& guest, const Request_RecommendFriendInfo& request) {
  Friends& own = FriendsOf(world, guest.player);
  auto strangers = world.realm.PlayersOf(guest.player->world);
  // Leaves out the player himself, his friends, and those who already have a request from him.
  // Players who have asked him can still be suggested.
  std::erase_if(strangers, [&](const auto& player) {
    return player == guest.player || Has(own.friends, player) ||
           Has(FriendsOf(world, player).asking, guest.player);
  });
  if (request.m_nRefresh != 0) own.suggested += mostSuggestions;
  // With 12 strangers, refreshes start at 0, 5 and 10, where two are left, and then at 0 again.
  // This also covers a list that has become shorter since the last time, or is empty.
  if (own.suggested >= strangers.size()) own.suggested = 0;
  Receive_RecommendFriendInfo answer(SM_FRIEND_RECOMMEND_INFO);
  for (const auto& player : strangers | std::views::drop(own.suggested) | std::views::take(mostSuggestions))
    answer.m_list.push_back(FriendRecord(world, *player));
  world.Send(guest, answer);
}

// Has the first bot that isn't a friend yet send a friend request.
void SeekFriendship(WorldService& world, WorldGuest& guest) {
  for (const auto& person : PeopleOf(world, *guest.player)) {
    // At most one bot asks at each call, because the function ends with the first one found.
    if (!Has(FriendsOf(world, guest.player).friends, person))
      return AskToBeFriends(world, person, guest.player);
  }
}

// Says only whether requests are waiting, not whose they are. It is sent on entry and again when a
// new request arrives.
void TellOfRequests(WorldService& world, WorldGuest& guest) {
  Receive_FriendRequestInfo waiting(SM_FRIEND_REQUEST_INFO);
  waiting.bExist = !FriendsOf(world, guest.player).asking.empty();
  world.Send(guest, waiting);
}

const WorldFeature friends([](WorldService& world) {
  world.On(CM_FRIEND_INFO, ListFriends);
  world.On(CM_FRIEND_REQUEST, Ask);
  world.On(CM_FRIEND_ACCEPT, Accept);
  world.On(CM_FRIEND_REJECT, Reject);
  world.On(CM_FRIEND_DELETE, EndFriendship);
  world.On(CM_FRIEND_FIND, Find);
  world.On(CM_FRIEND_RECOMMEND_INFO, Suggest);
  world.OnEntry(TellOfRequests);
});
const News friendRequest("friend-request", SeekFriendship);

} // namespace

void AskToBeFriends(WorldService& world, const std::shared_ptr<Player>& asker,
                    const std::shared_ptr<Player>& other) {
  // Ask has already refused these cases, but SeekFriendship hasn't checked for a waiting request,
  // so a repeated one is ignored here.
  if (Has(FriendsOf(world, other).asking, asker) || Has(FriendsOf(world, other).friends, asker)) return;
  // The request is stored before the bot is asked, so that a second one is recognised while the
  // answer is open.
  FriendsOf(world, other).asking.push_back(asker);
  if (!other->hasClient) {
    // The answer may come after this function has returned, so the callback holds both players by
    // their shared pointers. The request ends either way: Befriend removes it, too.
    return AskPerson(world, [&world, other, asker](bool agrees) {
      agrees ? Befriend(world, other, asker) : void(std::erase(FriendsOf(world, other).asking, asker));
    });
  }
  // A player with a client answers for himself through Accept or Reject. Until then the request
  // stays in his list.
  Receive_FriendRequestNotify question(SM_FRIEND_REQUEST_NOTIFY);
  question.m_newfriend = FriendRecord(world, *asker);
  Tell(world, *other, question);
  if (WorldGuest* guest = world.GuestOf(*other); guest && guest->place) TellOfRequests(world, *guest);
}

bool AreFriends(WorldService& world, const std::shared_ptr<Player>& player,
                const std::shared_ptr<Player>& other) {
  return Has(FriendsOf(world, player).friends, other);
}

} // namespace practice
