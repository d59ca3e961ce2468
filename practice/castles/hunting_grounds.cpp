// A castle's field as a hunting ground: its crowd, and what its hunters earn each day.
#include "practice/castles/castles.h"
#include "practice/field/blows.h"
#include "practice/world/mail.h"
#include "practice/world/news.h"
#include "protocol/guild/castles.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::uint16_t mostPlayers = 100;
constexpr std::uint32_t pointsPerMonster = 10;

// Of one day, by castle.
struct Hunt {
  static constexpr std::string_view savedAs = "castle hunt";
  void Layout(StateCodec& io) { io(day, scores, rewarded); }

  std::chrono::local_days day;
  std::map<std::uint32_t, std::uint32_t> scores{};
  std::set<std::uint32_t> rewarded{};
};

Hunt& HuntOf(const WorldService& world, Player& player) {
  const auto today = world.Today();
  Hunt& hunt = player.Of<Hunt>();
  if (hunt.day != today) hunt = {.day = today};
  return hunt;
}

void TellCrowds(WorldService& world, WorldGuest& guest, const RequestCastleUserCountInfo&) {
  ReceiveCastleUserCountInfo crowds(SM_CASTLE_USERCOUNT_INFO);
  for (const std::int32_t region : castleTable->GetIDList()) {
    const auto isThere = [&](const WorldGuest& other) {
      return other.place && other.place->region == region && other.place->world == guest.player->world;
    };
    const auto players = static_cast<std::uint16_t>(std::ranges::count_if(world.Playing(), isThere));
    crowds.listCastleUserCountInfos.push_back({static_cast<std::uint32_t>(region), players, mostPlayers});
  }
  world.Send(guest, crowds);
}

void TellOfCastle(WorldService& world, WorldGuest& guest, const Request_CastleInfo& request) {
  const std::uint32_t castle = request.regionCode;
  if (!castleTable->GetData(castle)) return world.Refuse(guest, request, Refusal::NotHere);
  Receive_CastleInfo info(SM_CASTLE_INFO);
  info.regionCode = castle;
  if (const auto holder = HolderOf(world, guest.player->world, castle)) {
    info.guildMark = holder->mark;
    info.guildName = holder->name;
    info.guildMasterNick = holder->Leader().player->nickname;
  }
  auto hunters = world.realm.PlayersOf(guest.player->world);
  const auto score = [&](const auto& player) { return HuntOf(world, *player).scores[castle]; };
  std::ranges::stable_sort(hunters, std::greater(), score);
  for (std::size_t i = 0; i < std::min(hunters.size(), info.lst_ranker.size()); ++i) {
    if (score(hunters[i]) == 0) break;
    info.lst_ranker[i] = {static_cast<std::uint8_t>(i + 1), hunters[i]->nickname, score(hunters[i])};
  }
  const Hunt& hunt = HuntOf(world, *guest.player);
  info.score = info.dailyScore = score(guest.player);
  if (info.score > 0)
    info.rank = static_cast<std::uint32_t>(std::ranges::find(hunters, guest.player) - hunters.begin()) + 1;
  info.dailyReward = hunt.rewarded.contains(castle);
  world.Send(guest, info);
}

void PayReward(WorldService& world, WorldGuest& guest, const Request_CastleReward& request) {
  const auto* castle = castleTable->GetData(request.regionCode);
  Hunt& hunt = HuntOf(world, *guest.player);
  if (!castle || std::cmp_less(hunt.scores[request.regionCode], castle->needScore) ||
      !hunt.rewarded.insert(request.regionCode).second)
    return world.Refuse(guest, request, Refusal::NoRewardDue);
  PostGoods(world, *guest.player, static_cast<std::uint8_t>(castle->scoreRewardmailPath),
            {Goods(castle->scoreRewardID, static_cast<std::uint64_t>(castle->scoreRewardCount))});
  Receive_CastleReward answer(SM_CASTLE_REWARD);
  answer.dailyReward = 1;
  world.Send(guest, answer);
}

void CountPrey(Zone& zone, ZoneMonster&, ZoneHero* killer) {
  if (killer && castleTable->GetData(zone.place.region))
    HuntOf(zone.world, *killer->player).scores[static_cast<std::uint32_t>(zone.place.region)] +=
        pointsPerMonster;
}

void Praise(WorldService& world, WorldGuest& guest) {
  for (const auto* castle : castleTable->GetDatas())
    HuntOf(world, *guest.player).scores[static_cast<std::uint32_t>(castle->reference_id)] += 100;
}

const FightFeature prey({.monsterDied = CountPrey});
const News score("castle-score", Praise);
const WorldFeature huntingGrounds([](WorldService& world) {
  world.On(CM_CASTLE_USERCOUNT_INFO, TellCrowds);
  world.On(CM_CASTLE_INFO, TellOfCastle);
  world.On(CM_CASTLE_REWARD, PayReward);
});

} // namespace

} // namespace practice
