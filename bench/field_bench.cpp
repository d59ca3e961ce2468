/*
 * Times the world map's field under two loads: objects that keep coming and going, and a dense
 * fight. FieldChurn hands prepared packets straight to the field manager and compares object
 * counts before and after. CrowdedField leaves the fight to Melee and adds a party on request.
 * Both forget the assets at the end, after the objects are gone.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "melee.h"
#include "object_count.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "protocol/field/field_objects.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "world/field/world_map_player_manager.h"
#include "world/gadgets/world_map_gaget_manager.h"
#include "world/windows/ui_world_map.h"

namespace {

using enum WorldMap_SM_Protocol;

// Players and gadgets get separate ranges of ids, 10000 to 10049 and 20000 to 20049, because one
// list of ids removes both.
constexpr std::uint32_t count = 50, firstPlayer = 10000, firstGadget = 20000;
constexpr std::uint16_t herb = 1001;
constexpr double frame = 1.0 / 60;

// 50 players and 50 gadgets come into sight and leave it again. Once the pools are filled, no object is made.
void FieldChurn(benchmark::State& state) {
  WorldMap_FieldManager& field = EnterMeadow();
  const auto coming = std::make_shared<Receive_SectorNewInfo>(FIELD_SM_SECTOR_NEWINFO);
  const auto going = std::make_shared<Receive_SectorRemoveInfo>(FIELD_SM_SECTOR_REMINFO);
  for (std::uint32_t i = 0; i < count; ++i) {
    // A grid of ten columns, 2 apart: number 23 stands at x = 90 + 3 * 2 = 96 and z = 94 + 2 * 2 =
    // 98.
    const vector2 place{90 + static_cast<float>(i % 10) * 2, 94 + static_cast<float>(i / 10) * 2};
    CSPACKET_HEROINFO hero;
    hero.object_id = firstPlayer + i;
    hero.nickName = fmt::format("Runner{}", i);
    hero.character = 10101001 + i % 4 * 1000;
    // The packet's hero entry below holds just id, place, direction and health. The name and
    // character are handed over here under the same id, before the hero comes into sight.
    field.playerMgr->AddUserData(hero);
    coming->lst_hero.push_back({.objectID = hero.object_id, .pos = place, .dir = {}, .hp = 1, .maxHp = 1});
    coming->lst_gimmick.push_back({.objectID = firstGadget + i,
                                   .pos = {place.x, place.z + 12},
                                   .dir = {},
                                   .zenID = 1,
                                   .gimmickID = herb,
                                   .count = 1});
    going->lst_infos.insert(going->lst_infos.end(), {firstPlayer + i, firstGadget + i});
  }
  // Both packets are followed by a frame, so the objects are there for one frame and gone in the
  // next. The packets are reused, so building them isn't timed.
  const auto visit = [&] {
    field.PacketProcess(coming);
    RunFrame(frame);
    field.PacketProcess(going);
    RunFrame(frame);
  };
  // Counts beneath the managers and the name tags, where objects kept for reuse still show up.
  // Both counts are taken after a visit has ended, so they compare the same situation.
  const auto objects = [&field] {
    return CountObjects(
        {field.playerMgr->Object(), field.gadgetMgr->Object(), UI_WorldMap::instance->GetTranNickName()});
  };
  visit();
  const std::size_t warm = objects();
  for (auto _ : state) visit();
  if (objects() != warm) state.SkipWithError("Objects were made after the pools were warm");
  Lifecycle::EndAll();
  ForgetAssets();
}
BENCHMARK(FieldChurn)->Unit(benchmark::kMillisecond);

// The first three of the crowd are in the player's party.
void FormParty() {
  // The account's name matches the first member below, so the player is in the party too and it
  // has four members.
  UserInfo::instance().Account().NickName = "Host";
  Receive_PartyInfo party(FIELD_SM_PARTYINFO);
  party.partyInfo = {1, 1};
  party.lst_info.push_back({.partyMemberKey = 1, .nickName = "Host", .charLevel = 10, .regionCode = 2001});
  for (std::uint32_t i = 0; i < 3; ++i)
    party.lst_info.push_back({.partyMemberKey = 2 + i,
                              .nickName = fmt::format("Hunter{}", i),
                              .charType = 10101001,
                              .charLevel = 10,
                              .regionCode = 2001,
                              .objectID = firstPlayer + i});
  ThisHero().Of<Party>().Take(party);
}

// A frame with 200 players, 300 monsters and 100 hits a second, with the HUD but without drawing. It must
// take less than 4 ms, and at most 2.5 times as long as with half as many. A full party may add 5 %.
void CrowdedField(benchmark::State& state) {
  Melee melee(EnterMeadow(), static_cast<std::uint32_t>(state.range(0)));
  // Fills pools and lets the crowd appear before the checks below and the timed frames.
  for (int warming = 0; warming < 120; ++warming) melee.PlayFrame();
  if (!melee.IsComplete()) state.SkipWithError("Some of the crowd are missing");
  if (!Melee::IsHudLive()) state.SkipWithError("The panels are not shown");
  // The party is formed after the warm-up, so the first frames that show it are timed as well.
  if (state.range(1) != 0) FormParty();
  for (auto _ : state) melee.PlayFrame();
  Lifecycle::EndAll();
  ForgetAssets();
}
// The first row is the reference. The second differs from it by the party alone, and the third by
// twice the players, so each limit above can be read from one pair.
BENCHMARK(CrowdedField)
    ->ArgNames({"players", "party"})
    ->Args({100, 0})
    ->Args({100, 1})
    ->Args({200, 0})
    ->Iterations(600)
    ->Unit(benchmark::kMillisecond);

} // namespace
