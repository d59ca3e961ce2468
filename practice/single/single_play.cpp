// Entering and leaving single play, its entries, and revivals.
#include "practice/single/single_play.h"

#include <set>

#include "practice/field/rewards.h"
#include "practice/shared_tables.h"
#include "practice/single/arena.h"
#include "practice/world/hero/hero_load.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/stage_tables.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

const Table<TableDataSingleDungeon> contentTable("Kestrix/DungeonManagement");

// A player's visit to single play. It survives a lost connection, and ends when the hero is in a place again.
struct Visit {
  SingleDungeonType content = SingleDungeonType::NONE;
  bool isInStage = false; // also while the result is shown
  std::uint64_t token = 0; // 0 when the play has ended
  std::uint32_t stage = 0;
  int level = 0; // at the start of the play
  int revivals = 0; // each one costs more than the one before
  std::uint64_t ended = 0; // token of the last play that has ended
  std::shared_ptr<ReceivePacket> result{}; // result of that play, in case the client hasn't received it
};

// Introductions to game modes that the player has seen.
struct TalksHeard {
  static constexpr std::string_view savedAs = "talks heard";
  void Layout(StateCodec& io) { io(ids); }

  std::set<std::uint16_t> ids;
};

struct AllEntries {
  static constexpr std::string_view savedAs = "single play entries";
  void Layout(StateCodec& io) { io(byContent, day, playing, isPlayingFree); }

  std::map<SingleDungeonType, Entries> byContent;
  std::chrono::local_days day{};
  SingleDungeonType playing = SingleDungeonType::NONE; // game mode in play, or NONE
  bool isPlayingFree = false;
};

const TableDataSingleDungeon* RulesOf(SingleDungeonType content) {
  for (const auto* row : contentTable->GetDatas()) {
    if (SingleDungeonType{row->type} == content && row->free_maxentercount > 0) return row;
  }
  return nullptr;
}

Entries NewEntries(SingleDungeonType content) {
  return {.freePlays = static_cast<std::uint8_t>(RulesOf(content)->free_maxentercount)};
}

// Returns true if both game modes are in the same lobby. The story's map also contains the memories of the
// leader's class.
bool ShareLobby(SingleDungeonType one, SingleDungeonType other) {
  constexpr std::array onMap{SingleDungeonType::STORY, SingleDungeonType::SEALSTONE};
  return one == other || (std::ranges::count(onMap, one) > 0 && std::ranges::count(onMap, other) > 0);
}

bool IsOpen(Player& player, SingleDungeonType content) {
  return ShareLobby(player.Of<Visit>().content, content) &&
         player.Leader().Level() >= RulesOf(content)->openValue;
}

bool TakeEntry(WorldService& world, WorldClient& client, SingleDungeonType content) {
  Player& player = *client.player;
  const TableDataSingleDungeon& rules = *RulesOf(content);
  Entries& entries = EntriesOf(player, content);
  const bool isFree = entries.freePlays >= rules.free_entercount;
  if (isFree) {
    entries.freePlays -= rules.free_entercount;
  } else if (!Trade(world, client, {.price = {ItemAmount(entries.ticket, rules.ticket_entercount)}})) {
    return false;
  }
  AllEntries& all = player.Of<AllEntries>();
  all.playing = content;
  all.isPlayingFree = isFree;
  return true;
}

// Ends a play that can't be finished any more, and gives its entry back.
void Abandon(WorldService& world, Player& player) {
  AllEntries& all = player.Of<AllEntries>();
  const auto content = std::exchange(all.playing, SingleDungeonType::NONE);
  const auto* rules = RulesOf(content);
  player.Of<Visit>().token = 0;
  if (!rules) return;
  Entries& entries = EntriesOf(player, content);
  if (all.isPlayingFree) {
    // The free plays may have been renewed since this play began, so limit the sum.
    const int plays = entries.freePlays + rules->free_entercount;
    entries.freePlays = static_cast<std::uint8_t>(std::min<int>(plays, rules->free_maxentercount));
  } else {
    GiveSilently(world, player, {ItemAmount(entries.ticket, rules->ticket_entercount)});
  }
}

// Ends a play during which the player has closed his program. A duel in the arena then is lost, as if he had
// given up.
void EndOnReturn(WorldService& world, Player& player) {
  SingleDungeonType& playing = player.Of<AllEntries>().playing;
  if (playing != SingleDungeonType::HEROCOMBAT) return Abandon(world, player);
  playing = SingleDungeonType::NONE;
  LoseDuel(player);
}

// Ends all plays that were unfinished when the server ended.
void EndAllOnReturn(WorldService& world) {
  for (const auto& [id, account] : world.realm.accounts) {
    for (const auto& [worldId, player] : account->players) EndOnReturn(world, *player);
  }
}

void Welcome(WorldService& world, WorldClient& client, std::uint8_t dungeonType) {
  Visit& visit = client.player->Of<Visit>();
  const SingleDungeonType content{dungeonType};
  if (visit.content != content) visit = {.content = content};
  for (const auto currency : {WealthType::Gold, WealthType::Crystal, WealthType::Cash})
    SendWealth(world, client, currency);
  SendBattlePower(world, client); // in single play, the mount doesn't count
  Receive_Tutorial_List talks(SM_TUTORIAL_LIST); // introductions that the player has seen
  const auto& heard = client.player->Of<TalksHeard>().ids;
  talks.listTutorial.assign(heard.begin(), heard.end());
  if (!world.greetsNewcomers || client.player->Leader().IsGrown())
    talks.listTutorial = {200, 201, 202, 203, 204};
  world.Send(client, talks);
  // This message opens the lobby, so a player who returns to a running stage mustn't get it.
  if (!visit.isInStage) world.Send(client, Receive_Map_Dungeon_Enter(SM_MAP_DUNGEON_ENTER));
}

void ForgetVisit(WorldService& world, WorldClient& client, double) {
  if (!client.place) return;
  EndOnReturn(world, *client.player);
  client.player->Of<Visit>() = {};
}

void BringFreePlays(WorldService& world, WorldClient& client, double) {
  AllEntries& all = client.player->Of<AllEntries>();
  if (std::exchange(all.day, world.Today()) == world.Today()) return;
  for (auto& [content, entries] : all.byContent) entries = NewEntries(content);
}

// Brings the hero back to where he was. If he leaves a stage or its result, brings him to the town instead,
// because the result offers the way there.
void Leave(WorldService& world, WorldClient& client, const RequestPacket& request) {
  const Player& player = *client.player;
  if (client.place || !player.whereabouts) return world.Refuse(client, request, Refusal::NotHere);
  const std::int32_t home = player.whereabouts->region;
  const bool stays = home == townRegion || !client.player->Of<Visit>().isInStage;
  Receive_RegionWarp warp(LOBBY_SM_REGION_WARP);
  warp.regionCode = stays ? home : townRegion;
  warp.pos = stays ? player.location.position : StartOf(townRegion);
  warp.sockaddr_inet = world.Warp(client, warp.regionCode, warp.pos);
  Abandon(world, *client.player);
  world.Send(client, warp);
}

void LeaveByRequest(WorldService& world, WorldClient& client, const Request_Dungeon_Leave& request) {
  Leave(world, client, request);
}

void SaveTalk(WorldService& world, WorldClient& client, const Request_Tutorial_Save& request) {
  client.player->Of<TalksHeard>().ids.insert(request.nTutorialNum);
  Receive_Tutorial_Save answer(SM_TUTORIAL_SAVE);
  answer.nTutorialNum = request.nTutorialNum;
  world.Send(client, answer);
}

// Brings the player back after he has won his first battle. If he leaves it early, his client requests the
// way back itself.
void EndFirstBattle(WorldService& world, WorldClient& client, const Request_Game_Finish_Tutorial& request) {
  if (request.nTutorial == Request_Game_Finish_Tutorial::won) Leave(world, client, request);
}

// Renews the free plays of the game mode whose lobby the player has entered last. The request doesn't contain
// it.
void Recharge(WorldService& world, WorldClient& client, const Request_Game_Freeuse_Init& request) {
  const SingleDungeonType content = client.player->Of<Visit>().content;
  const auto* rules = RulesOf(content);
  if (!rules) return world.Refuse(client, request, Refusal::NotHere);
  Entries& entries = EntriesOf(*client.player, content);
  if (entries.recharges >= rules->charge_day_max)
    return world.Refuse(client, request, Refusal::NotAgainToday);
  if (!Trade(world, client, {.price = {ItemAmount(rules->cash_id, rules->cash_entercount)}}) &&
      !Trade(world, client, {.price = {ItemAmount(rules->cash_id2, rules->cash_entercount2)}}))
    return world.Refuse(client, request, Refusal::NotAffordable);
  entries.freePlays = rules->free_maxentercount;
  ++entries.recharges;
  const Purse& purse = client.player->Leader().purse;
  Receive_Game_Freeuse_Init answer(SM_GAME_FREEUSE_INIT);
  answer.sInfo = {entries.freePlays, entries.recharges, purse.Amount(WealthType::Crystal),
                  purse.Amount(WealthType::Cash)};
  world.Send(client, answer);
}

void Revive(WorldService& world, WorldClient& client, const Request_Dungeon_Resurrection& request) {
  Visit& visit = client.player->Of<Visit>();
  if (visit.token == 0) return world.Refuse(client, request, Refusal::NotHere);
  const std::uint64_t price = RevivalPrice(visit.revivals).value;
  if (!Trade(world, client, request, {.price = {ItemAmount(WealthType::Crystal, price)}})) return;
  ++visit.revivals;
  Receive_Dungeon_Resurrection answer(SM_DUNGEON_RESURRECTION);
  answer.sInfo = {price, client.player->Leader().purse.Amount(WealthType::Crystal)};
  world.Send(client, answer);
}

const WorldFeature singlePlay([](WorldService& world) {
  world.welcomeAlone = Welcome;
  world.OnUpdate(ForgetVisit);
  world.OnUpdate(BringFreePlays);
  world.OnReturn(EndAllOnReturn);
  world.On(CM_DUNGEON_LEAVE, LeaveByRequest);
  world.On(CM_TUTORIAL_SAVE, SaveTalk);
  world.On(CM_GAME_FINISH_TUTORIAL, EndFirstBattle);
  world.On(CM_GAME_FREEUSE_INIT, Recharge);
  world.On(CM_DUNGEON_RESURRECTION, Revive);
});

} // namespace

Entries& EntriesOf(Player& player, SingleDungeonType content) {
  Entries& entries =
      player.Of<AllEntries>().byContent.try_emplace(content, NewEntries(content)).first->second;
  entries.ticket = RulesOf(content)->ticket_id;
  entries.tickets = player.Leader().bag.Count(entries.ticket);
  return entries;
}

bool EnterLobby(WorldService& world, WorldClient& client, const RequestPacket& request,
                SingleDungeonType content) {
  if (!IsOpen(*client.player, content)) {
    world.Refuse(client, request, Refusal::NotHere);
    return false;
  }
  Abandon(world, *client.player);
  client.player->Of<Visit>() = {.content = content};
  return true;
}

std::optional<CSPACKET_SINGLE_DUNGEON_START_RESULT> BeginPlay(WorldService& world, WorldClient& client,
                                                              const RequestPacket& request,
                                                              SingleDungeonType content,
                                                              std::uint32_t stage) {
  Player& player = *client.player;
  Abandon(world, player); // the client doesn't know about an unfinished play, or it would have ended it
  const bool isOpen = IsOpen(player, content);
  if (!isOpen || !TakeEntry(world, client, content)) {
    world.Refuse(client, request, isOpen ? Refusal::NoEntryLeft : Refusal::NotHere);
    return std::nullopt;
  }
  CSPACKET_SINGLE_DUNGEON_START_RESULT start{.nStartTocken = NewToken(), .nStageID = stage};
  player.Of<Visit>() = {.content = content,
                        .isInStage = true,
                        .token = start.nStartTocken,
                        .stage = stage,
                        .level = player.Leader().Level()};
  FillEntries(player, content, start);
  return start;
}

bool EndPlay(WorldService& world, WorldClient& client, const RequestPacket& request,
             SingleDungeonType content, std::uint64_t token, std::uint32_t stage) {
  Visit& visit = client.player->Of<Visit>();
  const bool isMeant = token != 0 && content == visit.content && stage == visit.stage;
  if (isMeant && token == visit.ended && visit.result) {
    world.Send(client, *visit.result);
    return false;
  }
  if (!isMeant || token != visit.token) {
    world.Refuse(client, request, Refusal::UnknownPlay);
    return false;
  }
  visit.ended = std::exchange(visit.token, 0);
  client.player->Of<AllEntries>().playing = SingleDungeonType::NONE;
  return true;
}

StageGains EarnInStage(Player& player, int gold, int exp) {
  Hero& hero = player.Leader();
  const auto raised = [&hero](int amount, StatusOptionType stat) {
    return static_cast<std::uint64_t>(static_cast<float>(amount) * OwnShare(hero, stat));
  };
  const std::uint64_t gained = raised(exp, StatusOptionType::GETITEM_EXP_RATE);
  return {hero.Earn(raised(gold, StatusOptionType::GETITEM_GOLD_RATE), gained), gained};
}

void SendLevelGainsOfPlay(WorldService& world, WorldClient& client) {
  const int before = client.player->Of<Visit>().level;
  if (client.player->Leader().Level() > before) SendLevelGains(world, client);
}

void KeepResult(WorldClient& client, std::shared_ptr<ReceivePacket> result) {
  client.player->Of<Visit>().result = std::move(result);
}

} // namespace practice
