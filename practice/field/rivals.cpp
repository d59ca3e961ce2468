// Players with whom a player has fought to the death. He can warp to them.
#include "practice/field/damage.h"
#include "practice/world/travel/travel.h"
#include "protocol/field/player_kills.h"
#include "protocol/wire/protocol_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

// Records each fight in which one hero kills another, and answers clients who ask for these
// records. A hero's death leads to NoteFeud, which writes the fight into the saved Feuds of both
// players, so their lists grow together. The requests for the rank list and for a warp read the
// rivals through FeudsOf, which first brings names and ids up to date. The request for the history
// reads the saved entries as they are.
enum Outcome : std::uint8_t { lost, won };

struct Feuds {
  static constexpr std::string_view savedAs = "feuds";
  void Layout(StateCodec& io) { io(history, rivals, hasKeys); }

  std::vector<CSPACKET_PK_HISTROY> history; // the latest first
  std::vector<CSPACKET_CNPKRANK_BASIC> rivals; // sorted by the number of fights
  bool hasKeys = false; // false for older files, which only have the rivals' names
};

// Returns the player's feuds, with the present names of his rivals. Leaves out deleted players.
Feuds& FeudsOf(const Realm& realm, Player& player) {
  Feuds& feuds = player.Of<Feuds>();
  std::erase_if(feuds.rivals, [&](CSPACKET_CNPKRANK_BASIC& rival) {
    // The nickname only serves for records without ids. A match by nickname fills in the id below,
    // while a match by id brings the nickname up to date.
    const auto found = feuds.hasKeys ? realm.FindPlayer(player.world, rival.nUserID)
                                     : realm.FindPlayer(player.world, rival.strNickName);
    if (found) rival.nUserID = found->key, rival.strNickName = found->nickname;
    return !found;
  });
  // Must follow the loop, which still reads the old value. All rivals who are left have their ids
  // now, so later calls find them even after a change of name.
  feuds.hasKeys = true;
  return feuds;
}

void Note(const Realm& realm, Player& player, const Player& other, Outcome outcome) {
  constexpr std::size_t mostRemembered = 20;
  auto& [history, rivals, hasKeys] = FeudsOf(realm, player);
  // Keeps the nickname of the moment. Later changes of name reach the rivals, but not the history.
  history.insert(history.begin(), {outcome, other.nickname});
  // The smaller number keeps resize from filling a short history with blank entries: 21 entries
  // become 20 and lose the oldest, while 3 stay 3.
  history.resize(std::min(history.size(), mostRemembered));
  auto rival = std::ranges::find(rivals, other.key, &CSPACKET_CNPKRANK_BASIC::nUserID);
  if (rival == rivals.end()) rival = rivals.insert(rival, {.nUserID = other.key, .strNickName = {}});
  rival->strNickName = other.nickname;
  ++rival->nScore;
  // Fights won and lost count alike. Rivals with equal counts keep their order, so a new one stays
  // behind the others with one fight.
  std::ranges::stable_sort(rivals, std::greater(), &CSPACKET_CNPKRANK_BASIC::nScore);
}

void NoteFeud(Zone& zone, ZoneHero& victim, std::uint32_t killerId) {
  // A killer who isn't a hero in this zone leaves no feud.
  const auto killer = zone.Find<ZoneHero>(killerId);
  if (!killer) return;
  Note(zone.world.realm, *victim.player, *killer->player, lost);
  Note(zone.world.realm, *killer->player, *victim.player, won);
}

void SendHistory(WorldService& world, WorldClient& client, const Request_PK_History&) {
  Receive_PK_History answer(SM_HERO_PK_HISTORY);
  answer.lstHistory = client.player->Of<Feuds>().history;
  world.Send(client, answer);
}

void SendRivals(WorldService& world, WorldClient& client, const Request_PK_History&) {
  Receive_Hero_CNPK_Rank answer(SM_HERO_CNPK_RANK);
  answer.listRank = FeudsOf(world.realm, *client.player).rivals;
  // Relies on the order that Note keeps. Equal counts still get different ranks: 5, 3 and 3 fights
  // become ranks 1, 2 and 3.
  for (std::uint16_t rank = 0; auto& rival : answer.listRank) rival.nRank = ++rank;
  world.Send(client, answer);
}

// Brings the player to his rival, who must be in a field where some client is.
void GoToRival(WorldService& world, WorldClient& client, Place&, const Request_PKRevengeMove_CN& request) {
  const auto& rivals = FeudsOf(world.realm, *client.player).rivals;
  const auto rival = std::ranges::find(rivals, request.nUserID, &CSPACKET_CNPKRANK_BASIC::nUserID);
  if (rival == rivals.end()) return world.Refuse(client, request, Refusal::NotOwned);
  // Searches the places of the clients rather than the clients themselves, so the rival is found
  // by his presence in a field.
  for (const WorldClient& other : world.Playing()) {
    if (!other.place || other.place->world != client.player->world || other.place->Kind() != PlaceKind::Field)
      continue;
    const auto found = std::ranges::find(other.place->present, rival->nUserID, &Player::key);
    if (found == other.place->present.end()) continue;
    return GoByTicket(world, client, request, other.place->region, other.place->channel,
                      (*found)->location.position);
  }
  world.Refuse(client, request, Refusal::NotHere);
}

const FightFeature feuds({.heroDied = NoteFeud});
const WorldFeature revenge([](WorldService& world) {
  world.On(CM_HERO_PK_HISTORY, SendHistory);
  world.On(CM_HERO_CNPK_RANK, SendRivals);
  world.On(CM_REVENGE_MOVE_CN, GoToRival);
});

} // namespace

} // namespace practice
