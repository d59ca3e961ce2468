/*
 * Lets a player name the one who invited him, and lists the players who have named him in turn.
 * The link is stored only with the invited player, as the referrer's number, so both directions
 * are searched for in the realm: `ReferrerOf` resolves the number, and `BroughtBy` asks it about
 * the players of the referrer's world. Requests go through the same functions as other callers
 * use.
 */
#include "practice/world/friends/referrers.h"

#include "protocol/account/account.h"
#include "protocol/social/friends.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr int rowsOnPage = 8;

struct Referrer {
  static constexpr std::string_view savedAs = "referrer";
  void Layout(StateCodec& io) { io(number, namedAt); }

  std::string number; // doesn't change with the referrer's name; older files contain the name
  std::uint64_t namedAt = 0; // seconds since 1970
};

// Compares the numbers as text, so "007" doesn't match 7. Account 7 of world 2 has the number
// 20000000000007. Players without heroes are passed over, thus callers may use the leader of the
// result.
std::shared_ptr<Player> PlayerWith(const Realm& realm, const std::string& number) {
  for (const auto& [id, account] : realm.accounts) {
    for (const auto& [world, player] : account->players) {
      if (!player->heroes.empty() && fmt::to_string(NumberOf(world, *account)) == number) return player;
    }
  }
  return nullptr;
}

void SetReferrer(WorldService& world, WorldClient& client, const Request_Supporter_Set& request) {
  if (!NameReferrer(world, *client.player, request.input))
    return world.Refuse(client, request, Refusal::NoSuchPlayer);
  Receive_Supporter_Set answer(SM_SUPPORTER_SET);
  // `NameReferrer` has accepted the input, so it equals the decimal text of a number and `stoull`
  // can't throw. For the same reason `ReferrerOf` finds a player in the next line.
  answer.nWardUserId = std::stoull(request.input);
  answer.strUserNickName = ReferrerOf(world, *client.player)->nickname;
  world.Send(client, answer);
}

void SendReferrer(WorldService& world, WorldClient& client, const Request_Supporter_Info& request) {
  Receive_Supporter_Info answer(SM_SUPPORTER_INFO);
  if (const auto referrer = ReferrerOf(world, *client.player)) answer.strWardNick = referrer->nickname;
  answer.nStartRow = request.nStartRow;
  const auto supporters = BroughtBy(world, *client.player);
  // Rows count from 1, and 0 means the same as 1. Row 9 skips 8 players and sends the 9th to the
  // 16th.
  for (const auto& player : supporters | std::views::drop(std::max<int>(request.nStartRow, 1) - 1) |
                                std::views::take(rowsOnPage)) {
    answer.listinfo.push_back({.nCharacter = player->leader,
                               .nCharLevel = static_cast<std::uint16_t>(player->Leader().Level()),
                               .strNick = player->nickname});
  }
  world.Send(client, answer);
}

const WorldFeature referrers([](WorldService& world) {
  world.On(CM_SUPPORTER_SET, SetReferrer);
  world.On(CM_SUPPORTER_INFO, SendReferrer);
});

} // namespace

bool NameReferrer(WorldService& world, Player& player, const std::string& number) {
  const auto referrer = PlayerWith(world.realm, number);
  if (!referrer || referrer.get() == &player || referrer->world != player.world) return false;
  if (ReferrerOf(world, *referrer).get() == &player) return false;
  player.Of<Referrer>() = {number, world.SecondsSince1970()};
  return true;
}

std::shared_ptr<Player> ReferrerOf(const WorldService& world, Player& player) {
  const std::string& number = player.Of<Referrer>().number;
  const auto referrer = PlayerWith(world.realm, number);
  // Files that contain a name instead of a number find no player above, so the text is looked up
  // as a nickname.
  return referrer ? referrer : world.realm.FindPlayer(player.world, number);
}

std::uint64_t ReferredAt(const Player& player) {
  return player.Of<Referrer>().namedAt;
}

std::vector<std::shared_ptr<Player>> BroughtBy(const WorldService& world, const Player& referrer) {
  auto players = world.realm.PlayersOf(referrer.world);
  std::erase_if(players, [&](const auto& player) {
    return !player->hasClient || ReferrerOf(world, *player).get() != &referrer;
  });
  return players;
}

} // namespace practice
