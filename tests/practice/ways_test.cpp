// Ways into the server's regions: all of them give the same answer, and nobody pays for a refusal.
#include "kit/stand.h"
#include "kit/wire_game.h"
#include "practice/castles/castles.h"
#include "practice/field/damage.h"
#include "practice/field/monsters.h"
#include "practice/player/hero.h"
#include "practice/player/starting_kits.h"
#include "practice/raids/gates.h"
#include "practice/shared_tables.h"
#include "practice/single/single_play.h"
#include "practice/world/debug_commands.h"
#include "practice/world/party/party.h"
#include "practice/world/quests/quest_log.h"
#include "practice/world/trade.h"
#include "practice/world/travel/travel.h"
#include "protocol/content/quests.h"
#include "protocol/field/field_dungeons.h"
#include "protocol/field/travel.h"
#include "protocol/guild/guild_raid.h"
#include "protocol/hero/hero.h"
#include "protocol/social/party.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/rows/kinds/hero_class.h"

using practice::Refusal;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr std::int32_t shore = 2002, hill = 2003, hall = 3001, shadow = 3002, crater = 3003, ember = 4001,
                       guildRaid = 6001;

// Bori wants to go to the veteran, who is in his party and leads a guild.
class Ways : public WireGame {
 protected:
  // The order counts: Bori must enter the town before he can be looked up, and be known before he
  // gets tickets and a party. He starts at level 50 with 99 tickets and outside the guild, so a
  // test that needs a beginner or a member changes that itself.
  Ways() {
    server.world.givesQuests = true; // the veteran has done all of his
    traveller.EnterTown("Bori");
    bori = server.realm.FindPlayer(1, "Bori");
    veteran = Client().player;
    bori->Leader().totalExp = practice::ExpOfLevel(50);
    practice::Give(server.world, ClientOf(bori), {practice::ItemAmount(teleportTicket, 99)});
    practice::JoinParty(server.world, veteran, bori);
    guild = practice::FoundGuild(server.world, "Owls", veteran);
  }

  // The player must be online: the server has no client for one whose connection is gone, and this
  // dereferences what it finds.
  practice::WorldClient& ClientOf(const std::shared_ptr<practice::Player>& player) {
    return *server.world.ClientOf(*player);
  }
  void Stand(const std::shared_ptr<practice::Player>& player, std::int32_t region, vector2 position) {
    ::Stand(server.world, ClientOf(player), region, position);
  }
  // The veteran wins the raid in the hall.
  void FellKing() {
    // The veteran must be standing in the hall, since the zone is built from his place.
    practice::Zone zone(server.world, *ClientOf(veteran).place);
    for (const auto* spawn : practice::spawnTable->GetDatas()) {
      // Takes the first raid boss among the hall's spawn rows and puts it into the zone directly.
      // Other rows, and monsters that aren't raid bosses, are passed over.
      const auto king = spawn->regionCode == hall ? practice::ZoneMonster::Make(*spawn) : nullptr;
      if (!king || !king->IsRaidBoss()) continue;
      zone.Add(king);
      practice::ApplyDamage(
          zone, king->objectId,
          {.attackerId = veteran->location.objectId, .damage = 1e9f, .ignoresDefence = true});
      return;
    }
  }
  // Returns why Bori's way is refused, or `nullopt` if it leads to that region.
  std::optional<Refusal> AnswerTo(Packet& request, std::int32_t region) {
    const auto tickets = [this] { return bori->Leader().bag.Count(teleportTicket); };
    const auto before = tickets();
    traveller.world.Send(request);
    Frame(3);
    // A granted way leaves a pending warp. Taking it out keeps Bori where he stands, so the next
    // way is asked from the same spot and finds no leftover.
    if (const auto warp = std::exchange(bori->warp, std::nullopt)) {
      EXPECT_EQ(warp->region, region);
      return {};
    }
    EXPECT_EQ(tickets(), before);
    return Refusal{traveller.world.Await<Receive_Error>(SM_ERROR).errorCode};
  }

  WirePlayer traveller{server, "other"};
  std::shared_ptr<practice::Player> bori, veteran;
  std::shared_ptr<practice::Guild> guild;
};

TEST_F(Ways, AllGiveTheSameAnswerAndARefusalTakesNoTicket) {
  constexpr std::int32_t townsmanOfEmber = 1024, doorOfHall = 1113, doorOfShadow = 1215;
  constexpr std::uint32_t questInEmber = 11110, bySeals = 2;
  practice::FinishQuests(bori->Leader(), 11133);
  practice::AddToGuild(server.world, *guild, WealthType::guild_seal, 1'000);
  // Both requests share one packet type, and the order counts: a raid is unlocked before it is
  // opened. The seals added above are the means of payment.
  for (const auto id : {CM_GUILD_RAID_UNLOCK, CM_GUILD_RAID_OPEN}) {
    Request_GuildRaid_Open request(id);
    request.guildRaidID = guildRaid;
    request.costType = bySeals;
    player.world.Send(request);
  }
  practice::GiveCastle(server.world, guild, ember);
  practice::RunDebugCommand(server.world, "castle-siege");

  // Stored here and called later, in the second round of a case: each removes the obstacle that
  // the first round has shown.
  const auto joinGuild = [this] { practice::JoinGuild(server.world, guild, bori); };
  const auto openSeal = [this] { practice::RunDebugCommand(server.world, "raid-hour"); };
  const auto renewEntries = [this] { server.world.daysAhead += std::chrono::days(1); };
  // Each row names the refusal that Bori meets at first and the step that lifts it, followed by
  // the ways that exist for the region. For the hall: without the right, gate 107 and the menu say
  // GateSealed, with it both lead in; friend, spot and map say OnlyByEntrance in both rounds.
  const struct {
    std::int32_t region;
    Refusal withoutRight;
    std::function<void()> takeRight;
    std::int32_t gate, mapPoint; // 0: there is none
    bool isInMenu, hasEntrance;
  } cases[] = {{ember, Refusal::PlaceClosed, joinGuild, 117, townsmanOfEmber, true, false},
               {guildRaid, Refusal::PlaceClosed, joinGuild, 0, 0, false, false},
               {guildLobbyRegion, Refusal::PlaceClosed, joinGuild, 0, 0, false, false},
               {hall, Refusal::GateSealed, openSeal, 107, doorOfHall, true, true},
               {shadow, Refusal::NoEntryLeft, renewEntries, 121, doorOfShadow, false, true},
               {crater, Refusal::NoEntryLeft, renewEntries, 0, 0, true, true}};
  // Counts the shared positions, as each new one gets the next number: the spot of the fourth case
  // is 4.
  std::uint32_t spots = 0;
  for (const auto& [region, withoutRight, takeRight, gate, mapPoint, isInMenu, hasEntrance] : cases) {
    SCOPED_TRACE(region);
    // Undoes joinGuild of the case before, or the first round would already have the right.
    bori->guild.reset();
    const auto* portal = practice::portalTable->GetData(gate);
    Stand(bori, portal ? portal->departure_region : hill,
          portal ? vector2{portal->startPos.x, portal->startPos.z} : vector2{100, 100});
    // The friend and the shared spot lead to where the veteran stands, so he has to be in the
    // region before he shares his position.
    Stand(veteran, region, practice::StartOf(region));
    player.world.Send(About(CM_POSITION_SHARING, &Request_Position_Sharing::nChatType, 1));
    Frame(3);
    ++spots;

    auto enter = About(FIELD_CM_POTAL_WARP, &Request_PortalWarp::portalIndex_Event, gate);
    auto useMenu = About(CM_MAP_DUNGEON_PORTALWARP, &Request_DungeonPortalWarp::nRegionCode, region);
    auto useMap = About(FIELD_CM_ACTION_DIRECTMOVE, &Request_DirectMove::baseMapObjIndex, mapPoint);
    auto goForQuest = About(CM_QUEST_DIRECTMOVE, &Request_Quest_DirectMove::questID, questInEmber);
    auto goToFriend =
        About(FIELD_CM_PARTY_MOVETO_MEMBER, &Request_Party_Moveto_Member::partyMemberKey, veteran->key);
    auto goToSpot = About(CM_POSITION_SHARING_MOVE, &Request_Position_Sharing_Move::nRegistNo, spots);
    goToSpot.nChatType = 1;

    // Uses up three entries by the gate or, without one, by the menu. Clearing the visit after
    // each is needed, as an open visit would go on without taking another entry.
    for (int entry = 0; withoutRight == Refusal::NoEntryLeft && entry < 3; ++entry) {
      EXPECT_EQ(AnswerTo(gate ? static_cast<Packet&>(enter) : useMenu, region), std::nullopt);
      bori->Of<practice::LimitedVisit>() = {}; // as if he had been there
    }
    for (const bool hasRight : {false, true}) {
      SCOPED_TRACE(hasRight);
      if (hasRight) takeRight();
      const auto answer = hasRight ? std::nullopt : std::optional(withoutRight);
      // For a region with an entrance a ticket is refused whether he has the right or not;
      // elsewhere it gets the same answer as the other ways.
      const auto answerToTickets = hasEntrance ? std::optional(Refusal::OnlyByEntrance) : answer;
      EXPECT_EQ(AnswerTo(goToFriend, region), answerToTickets);
      EXPECT_EQ(AnswerTo(goToSpot, region), answerToTickets);
      if (mapPoint) EXPECT_EQ(AnswerTo(useMap, region), answerToTickets);
      if (region == ember) EXPECT_EQ(AnswerTo(goForQuest, region), answer);
      if (gate) EXPECT_EQ(AnswerTo(enter, region), answer);
      if (isInMenu) EXPECT_EQ(AnswerTo(useMenu, region), answer);
    }
  }
}

TEST_F(Ways, ATicketToMonstersEndsWhereNoneOfThemAttacks) {
  const practice::TwoKeyTable<TableDataBaseMapObject> mapPoints("Kestrix/BaseMapObject");
  for (const auto* point : mapPoints->GetAllList()) {
    if (point->monster_id == 0) continue;
    const TableDataPortal& way = practice::portalTable.Row(point->world_potal_id);
    Stand(veteran, way.arrival_region, {way.endPos.x, way.endPos.z});
    // Two seconds, in 20 steps of 0.1, give the monsters time to pick a target if the arrival
    // point lies within their reach.
    Frame(20, 0.1);
    const practice::Zone zone(server.world, *ClientOf(veteran).place);
    for (const auto& monster : zone.All<practice::ZoneMonster>())
      EXPECT_NE(monster->targetId, veteran->location.objectId) << way.reference_id;
  }
}

TEST_F(Ways, AMemberWhoMayNotEnterStaysBehindAndReadsWhy) {
  const TableDataPortal& gate = *practice::portalTable->GetData(121);
  const vector2 door{gate.startPos.x, gate.startPos.z};
  Stand(veteran, shore, door);
  Stand(bori, shore, door);
  // Uses up his entries without walking through the gate. The visit is cleared each time, or the
  // three would be one visit that goes on.
  for (int entry = 0; entry < 3; ++entry) {
    practice::NoteGate(server.world, *bori, gate);
    bori->Of<practice::LimitedVisit>() = {};
  }
  player.world.Send(About(FIELD_CM_POTAL_WARP, &Request_PortalWarp::portalIndex_Event, 121));
  traveller.world.Await(SM_PORTAL_PARTYMOVE_ASK);
  traveller.world.Send(About(CM_PORTAL_PARTYMOVE_REPLY, &Request_Portal_PartyMove_Reply::reply, 1));
  EXPECT_EQ(Refusal{traveller.world.Await<Receive_Error>(SM_ERROR).errorCode}, Refusal::NoEntryLeft);
  player.world.Await(FIELD_SM_PORTAL_WARP);
  EXPECT_FALSE(bori->warp);
}

TEST_F(Ways, EachPartyHasADungeonOfItsOwnWhereLatecomersFindIt) {
  WirePlayer third(server, "third");
  third.EnterTown("Ida");
  const auto ida = server.realm.FindPlayer(1, "Ida");
  // Everyone enters the same region, but the place also depends on the party: the veteran and Bori
  // share one, Ida is in another.
  for (const auto& visitor : {veteran, ida, bori}) Stand(visitor, shadow, practice::StartOf(shadow));
  EXPECT_EQ(server.world.PlaceOf(*veteran), server.world.PlaceOf(*bori));
  EXPECT_NE(server.world.PlaceOf(*veteran), server.world.PlaceOf(*ida));

  practice::LeaveParty(server.world, bori, ePARTYLEAVE_TYPE::LEAVE);
  ASSERT_TRUE(practice::JoinParty(server.world, ida, bori)); // she invites him from there
  Stand(bori, shore, {100, 100});
  Stand(bori, shadow, practice::StartOf(shadow));
  EXPECT_EQ(server.world.PlaceOf(*bori), server.world.PlaceOf(*ida));
}

TEST_F(Ways, ARaidPaysWhoeverWasReadyAlsoIfHisConnectionIsLost) {
  // Optional, so that reset() can end the connection in the middle of the raid while `ida` keeps
  // the player herself.
  auto third = std::make_optional<WirePlayer>(server, "third");
  third->EnterTown("Ida");
  const auto ida = server.realm.FindPlayer(1, "Ida");
  ASSERT_TRUE(practice::JoinParty(server.world, veteran, ida));
  for (const auto& visitor : {veteran, bori, ida}) Stand(visitor, hall, practice::StartOf(hall));
  player.world.Send(Request_Indun_Ready(FIELD_CM_INDUN_READY)); // Bori isn't: his last run has ended here
  third->world.Send(Request_Indun_Ready(FIELD_CM_INDUN_READY));
  // She has to be ready for a while before she goes. The second Wait lets the server notice the
  // loss, which the ASSERT makes sure of.
  Wait(32);
  third.reset();
  Wait(1);
  ASSERT_FALSE(server.world.ClientOf(*ida));
  const std::uint64_t before = ida->Leader().totalExp, borisBefore = bori->Leader().totalExp;

  FellKing();
  const auto success = player.world.Await<Receive_Indun_Success>(FIELD_SM_INDUN_SUCCESS);
  // One entry for each player who is paid: the veteran and Ida. Bori stood there too but wasn't
  // ready, so he gets nothing.
  EXPECT_EQ(success.lst_itemInfo.size(), 2u);
  EXPECT_GT(ida->Leader().totalExp, before);
  EXPECT_EQ(bori->Leader().totalExp, borisBefore);
}

TEST_F(Ways, AnEntryPaysForOneRaidOnlyAlsoIfAFriendBeginsAnother) {
  for (const auto& visitor : {veteran, bori}) Stand(visitor, hall, practice::StartOf(hall));
  for (const bool isFirst : {true, false}) {
    traveller.world.Send(Request_Indun_Ready(FIELD_CM_INDUN_READY));
    Wait(1);
    player.world.Send(Request_Indun_Ready(FIELD_CM_INDUN_READY)); // again after a lost connection
    Wait(32);
    FellKing();
    const auto success = traveller.world.Await<Receive_Indun_Success>(FIELD_SM_INDUN_SUCCESS);
    // In the first raid both have an unspent entry. Then Bori goes out and comes in with a new one
    // while the veteran stays, so the second raid pays Bori alone.
    EXPECT_EQ(success.lst_itemInfo.size(), isFirst ? 2u : 1u);
    Stand(bori, shore, {100, 100});
    Stand(bori, hall, practice::StartOf(hall)); // with another entry
  }
}

// Lost connections, and new starts of the game, which begin in the town.
TEST_F(Ways, AnInterruptedVisitGoesOnWithoutAnotherEntry) {
  auto useMenu = About(CM_MAP_DUNGEON_PORTALWARP, &Request_DungeonPortalWarp::nRegionCode, crater);
  // Asks the server as the client would. An empty list means that no entry is counted.
  const auto entriesUsed = [&] {
    traveller.world.Send(Request_FieldPlayInfo(CM_PORTAL_FIELDPLAY_INFO));
    const auto list = traveller.world.Await<Receive_FieldPlayInfo>(SM_PORTAL_FIELDPLAY_INFO);
    return list.listInfo.empty() ? 0 : list.listInfo.front().nPlayCount;
  };
  const auto secondsLeft = [&] {
    return traveller.world.Await<ReceiveHeroRegionTimerInfo>(SM_HERO_REGION_TIMER_INFO).remainTime;
  };
  // Asked twice without arriving: AnswerTo drops the first warp, which must not cost an entry.
  ASSERT_EQ(AnswerTo(useMenu, crater), std::nullopt); // the connection is lost on the way
  ASSERT_EQ(AnswerTo(useMenu, crater), std::nullopt);
  Stand(bori, crater, {100, 100});
  EXPECT_EQ(secondsLeft(), 290);
  // 100 frames of one second take the timer from 290 to about 190; the tolerance covers the frames
  // spent on waiting.
  Frame(100, 1);
  practice::Zone(server.world, *ClientOf(bori).place).Load(ClientOf(bori)); // as after a lost connection
  EXPECT_NEAR(secondsLeft(), 190, 2);

  // Leaving and arriving with the region set by hand stands for a restart. Bori didn't walk out,
  // so the visit stays open.
  server.world.Leave(ClientOf(bori));
  bori->whereabouts = {.region = townRegion,
                       .position = {100, 100}}; // the game has ended, and was started again
  server.world.Arrive(ClientOf(bori));
  ASSERT_EQ(AnswerTo(useMenu, crater), std::nullopt);
  EXPECT_EQ(entriesUsed(), 0) << "the interrupted visit goes on";
  Stand(bori, crater, {100, 100});
  EXPECT_NEAR(secondsLeft(), 190, 2);
  // The list shows 0 while he is on the way back and 1 once he is inside: both halves of the visit
  // cost one entry.
  EXPECT_EQ(entriesUsed(), 1);

  Stand(bori, townRegion, {100, 100}); // now he leaves it himself
  ASSERT_EQ(AnswerTo(useMenu, crater), std::nullopt);
  Stand(bori, crater, {100, 100});
  EXPECT_EQ(entriesUsed(), 2);
}

TEST_F(Ways, AnInterruptedRaidGoesOnWithTheTimeThatWasLeft) {
  const auto* gate = practice::portalTable->GetData(121);
  // One run from the gate to the start, returning the seconds that the start message grants: 600
  // for a new run, about 500 after a restart that followed 100 seconds of play.
  const auto run = [&] {
    practice::NoteGate(server.world, *bori, *gate);
    Stand(bori, shadow, practice::StartOf(shadow));
    traveller.world.Send(Request_Indun_Ready(FIELD_CM_INDUN_READY));
    return traveller.world.Await<Receive_Indun_Start>(FIELD_SM_INDUN_START).play_time;
  };
  EXPECT_EQ(run(), 600u);
  Frame(100, 1);
  server.world.Leave(ClientOf(bori));
  bori->whereabouts = {.region = townRegion, .position = {100, 100}}; // he has started the game again
  server.world.Arrive(ClientOf(bori));
  EXPECT_NEAR(run(), 500, 3);

  Stand(bori, townRegion, {100, 100}); // now he leaves it himself
  EXPECT_EQ(run(), 600u);
}

TEST_F(Ways, AFriendWhoseRaidWasInterruptedTakesNobodysTime) {
  for (const auto& visitor : {veteran, bori}) {
    practice::NoteGate(server.world, *visitor, *practice::portalTable->GetData(121));
    Stand(visitor, shadow, practice::StartOf(shadow));
  }
  // As if his raid had been broken off with 20 seconds left. He reports ready first, and still the
  // raid gets the 600 of Bori's fresh entry.
  veteran->Of<practice::LimitedVisit>().left = 20;
  player.world.Send(Request_Indun_Ready(FIELD_CM_INDUN_READY));
  Wait(1);
  traveller.world.Send(Request_Indun_Ready(FIELD_CM_INDUN_READY));
  EXPECT_EQ(traveller.world.Await<Receive_Indun_Start>(FIELD_SM_INDUN_START).play_time, 600u);
}

TEST_F(Ways, AHerosQuestBringsTicketsOnceWhenAnotherHeroHasUsedUpTheFreePlays) {
  constexpr std::int32_t firstVictory = 11103;
  constexpr std::uint32_t boss = 11113;
  bori->Leader().totalExp = practice::ExpOfLevel(10); // a grown hero would have won the boss's stage
  // Belongs to the player and not to a single hero, so another hero may have used up the free
  // plays.
  practice::Entries& story = practice::EntriesOf(*bori, SingleDungeonType::STORY);
  const auto tickets = [&] { return bori->Leader().bag.Count(story.ticket); };
  practice::FinishQuests(bori->Leader(), firstVictory);
  traveller.world.Send(About(CM_QUEST_PROGRESS, &Request_Quest_Progress::questID, boss));
  Frame(3);
  EXPECT_EQ(tickets(), 0) << "he has free plays";
  story.freePlays = 0;
  bori->Leader().bag.size = 0; // the bag is full
  // The first look at the quests brings 3 tickets in spite of the full bag, the second none, as
  // the gift is made once.
  for (const int expected : {3, 0}) { // the boss is the third stage
    traveller.world.Send(Request_Quest_Info(CM_QUEST_INFO));
    Frame(3);
    EXPECT_EQ(tickets(), expected);
    // Takes the tickets out again, so the second round counts from 0 and shows that spent ones
    // aren't replaced.
    bori->Leader().bag.AddToStack(story.ticket, -tickets());
  }
}

TEST_F(Ways, AWayPointThatAnotherHeroFindsCountsForARunningQuest) {
  constexpr std::int32_t before = 11101, meadow = 2001;
  constexpr std::uint32_t wayPoint = 11102, inMeadow = 2;
  practice::FinishQuests(bori->Leader(), before);
  traveller.world.Send(About(CM_QUEST_PROGRESS, &Request_Quest_Progress::questID, wayPoint));
  Frame(3);
  // Makes a second hero the leader for a while. The quest runs with the first, whose type is kept
  // to switch back.
  const std::uint32_t first = std::exchange(bori->leader, static_cast<std::uint32_t>(E_CHARACTER::BOW));
  bori->heroes.push_back(practice::NewHero(static_cast<std::int32_t>(E_CHARACTER::BOW)));
  Stand(bori, meadow, {107, 104});
  traveller.world.Send(About(FIELD_CM_WAYPOINT_ARRIVE, &Request_WayPointArrive::nWayPointIndex, inMeadow));
  Frame(3);
  bori->leader = first;
  traveller.world.Send(Request_Quest_Info(CM_QUEST_INFO));
  Frame(3);
  const auto& running = practice::QuestsOf(bori->Leader()).running;
  const auto quest = std::ranges::find(running, wayPoint, &CSPACKET_QUESTVALUE::ID);
  ASSERT_NE(quest, running.end());
  // The first hero hasn't been at the way point, so this 1 comes from the other.
  EXPECT_EQ(quest->value, 1u);
}

TEST_F(Ways, WhoHasLeftInsideAGateComesBackInFrontOfIt) {
  constexpr std::int32_t toShore = 103;
  const Vec3 gate = practice::portalTable.Row(toShore).startPos;
  // Puts him on the very point from which the gate's distance is measured below, so coming back
  // unmoved would give 0.
  Stand(bori, practice::portalTable.Row(toShore).departure_region, {gate.x, gate.z});
  bori->NotePlace();
  bori->whereabouts.reset(); // he has signed out
  WirePlayer again(server, "other");
  again.EnterTown();
  // He must stand about 10 away from the gate, between 8 and 12, instead of inside it.
  EXPECT_NEAR(practice::Distance(bori->location.position, {gate.x, gate.z}), 10, 2);
}

} // namespace
