/*
 * Moves a player's figure about the field and checks its state, animation, position and the
 * messages it causes. The hero is driven by the stick or a route, and his requests are read back
 * with AllSent. Another player's figure gets server packets or direct state changes instead, and
 * packets that it can't act on yet wait in its que_State. Frame and Wait let the game run between
 * an input and its check. Checks without either in between demand an effect at once.
 */
#include "engine/animation/animator.h"
#include "engine/physics/mover.h"
#include "engine/physics/physics.h"
#include "kit/field_hero_game.h"
#include "player/account/user_info.h"
#include "player/social/guild_badge.h"
#include "player/social/guild_data.h"
#include "protocol/field/moves.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "world/hero/world_map_unit_detect_area.h"
#include "world/travel/point_info.h"

using enum E_PC_State;
using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

using FieldHeroTest = FieldHeroGame;
using enum E_CHARACTER;

// The two coordinates are x and z on the ground: {106, 101} ends up as Vec3(106, 0, 101). Starts
// and updates are passed on as the whole message, while SetMoveEndPacket takes just its move part.
Receive_MoveStart MoveOf(WorldMap_SM_Protocol id, vector2 pos, vector2 dir) {
  Receive_MoveStart message(id);
  message.move.pos = pos;
  message.move.dir = dir;
  return message;
}

TEST_F(FieldHeroTest, ReportsOneStartFewUpdatesAndOneEnd) {
  // Both rounds use the same hero, so the starting x is read anew each time. In a dungeon he may
  // report twice as often: up to 10 updates in a second of walking instead of 5.
  for (const auto [isDungeon, updates] : {std::pair(false, 5), std::pair(true, 10)}) {
    WorldMap_FieldManager::instance->IsDungeon = isDungeon;
    const float from = hero->Object().Position().x;
    PushStick({1, 0});
    Wait(1);
    EXPECT_TRUE(hero->animator->In("Move"));
    Release();
    Wait(0.5);
    EXPECT_TRUE(hero->animator->In("Idle"));
    EXPECT_NEAR(hero->Object().Position().x, from + 5, 0.3);

    // The second round expects a single start too, so this holds only if AllSent doesn't count the
    // first round's messages again.
    EXPECT_EQ(AllSent<Request_Move>(FIELD_CM_MOVE_START).size(), 1);
    const auto reports = std::ssize(AllSent<Request_Move>(FIELD_CM_UPDATE_POSITION));
    EXPECT_LE(reports, updates);
    // Two reports may be missing at the edges of the walk, which allows 3 to 5 outside and 8 to 10
    // in a dungeon.
    EXPECT_GE(reports, updates - 2);
    const auto ends = AllSent<Request_Move>(FIELD_CM_MOVE_END);
    ASSERT_EQ(ends.size(), 1);
    // The end has to name the very place where he stands, with no direction left, or others would
    // see him stop elsewhere or run on.
    EXPECT_FLOAT_EQ(ends[0].pos.x, hero->Object().Position().x);
    EXPECT_EQ(ends[0].dir.x, 0);
  }
}

TEST_F(FieldHeroTest, ReportsTheStepsOfARouteUntilTheStickTakesOver) {
  // The goal is 15 units away. At about 5 units a second he is still under way after the wait, and
  // his last report lies well past z = 102.
  hero->Navgation_Add({.position = {100, 0, 115}, ._ePathTye = PathType::POSITION});
  Wait(1);
  EXPECT_EQ(hero->GetState(), MOVE);
  const auto reports = AllSent<Request_Move>(FIELD_CM_UPDATE_POSITION);
  ASSERT_GE(reports.size(), 3);
  EXPECT_GT(reports.back().dir.z, 0);
  EXPECT_GT(reports.back().pos.z, 102);

  // The stick wins over a route that isn't finished, and does so within three frames.
  PushStick({1, 0});
  Frame(3);
  EXPECT_FALSE(hero->IsNavigation());
}

TEST_F(FieldHeroTest, AnotherRunsAheadOfHisReportsAndEndsAtHisStop) {
  Template(R"(<template name="Wall"><surface layer="Fence" area="-1" position="103 1 100" size="1 4 20"/>
    </template>)")
      ->Copy(); // doesn't stop him: the server has him on the other side
  auto& other = Other(); // at the hero's position, because players don't block each other
  other.MoveStart(MoveOf(FIELD_SM_MOVE_START, {100, 100}, {1, 0}));
  for (float x = 100; x < 105; ++x) {
    other.SetPacket(MoveOf(FIELD_SM_UPDATE_POSITION, {x, 100}, {1, 0}));
    Frame(12); // 12 frames are a fifth of a second
    // He runs on at 5 units a second from the reported place, so a fifth of a second adds one
    // unit: after the packet for x = 102 he is near 103, where the next packet expects him.
    EXPECT_NEAR(other.Object().Position().x, x + 1, 0.3);
  }
  // These updates arrive faster than he can use them. They must not pile up before the end, so a
  // single entry is left in the queue.
  for (int late = 0; late < 4; ++late) other.SetPacket(MoveOf(FIELD_SM_UPDATE_POSITION, {105, 100}, {1, 0}));
  other.SetMoveEndPacket(MoveOf(FIELD_SM_MOVE_END, {106, 101}, {}).move);
  EXPECT_EQ(other.que_State.size(), 1);
  Wait(1);
  EXPECT_EQ(other.GetState(), IDLE);
  // The stop lies one unit beside his line, so he has to walk to it and not just halt where he is.
  EXPECT_LT(glm::distance(other.Object().Position(), Vec3(106, 0, 101)), 0.11);
  // Figures of others share the hero's movement code, but their moves must not be sent to the
  // server as his.
  EXPECT_TRUE(AllSent<Request_Move>(FIELD_CM_MOVE_START).empty());
}

TEST_F(FieldHeroTest, MovesWaitUntilARollIsOver) {
  auto& other = Other();
  other.pcState->ChangeState(ROLL);
  other.SetPacket(MoveOf(FIELD_SM_UPDATE_POSITION, {110, 100}, {1, 0}));
  // Five frames are a twelfth of a second, too short for the roll to end, so the update is still
  // queued. Once the roll is over, it is taken up without a further packet.
  Frame(5);
  EXPECT_EQ(other.que_State.size(), 1);
  Wait(1);
  EXPECT_EQ(other.GetState(), MOVE);
}

TEST_F(FieldHeroTest, EveryStateThatEndsByItselfPlaysAndReturnsToIdle) {
  for (const E_CHARACTER heroClass : {LONG_SWARD, Macho, BOW, SORCERER}) {
    auto& other = Other(heroClass);
    for (const E_PC_State state :
         {HIT, ROLL, BOX_OPEN, DEMONFORM_START, DEMONFORM_END, KNOCKDOWN, KNOCKOUT, KNOCKFLOATAIR, PULLED}) {
      if (heroClass == Macho && state == ROLL) continue; // guards instead, until the guard time ends
      SCOPED_TRACE(fmt::format("{} {}", NameOf(heroClass), NameOf(state)));
      ASSERT_TRUE(other.pcState->ChangeState(state));
      // After 0.2 seconds even the shortest of these states must still be running, and 2 more
      // seconds must be enough for the longest.
      Wait(0.2);
      EXPECT_EQ(other.GetState(), state);
      EXPECT_FALSE(other.animator->In("Idle"));
      Wait(2);
      // The next state starts from this one, so a figure that got stuck would spoil the checks
      // that follow.
      ASSERT_EQ(other.GetState(), IDLE);
      EXPECT_TRUE(other.animator->In("Idle"));
    }
  }
}

TEST_F(FieldHeroTest, TheCeremonyEndsInItsPose) {
  hero->pcState->ChangeState(VICTORY);
  // The ceremony takes between one and two seconds. The interface stays hidden until the pose that
  // follows it.
  Wait(1);
  EXPECT_TRUE(hero->animator->In("VictoryCeremony"));
  EXPECT_FALSE(hero->pcState->isShowUI);
  Wait(1);
  EXPECT_TRUE(hero->animator->In("VictoryIdle"));
  EXPECT_TRUE(hero->pcState->isShowUI);
}

TEST_F(FieldHeroTest, ARollThatIsCutShortLeavesTheWorldSolid) {
  // Which layers collide is a setting of the whole physics world, not of the figure. A roll turns
  // it off for everyone, so whoever rolls has to turn it on again.
  const auto solid = [] { return LayersMeet(LayerNamed("Player"), LayerNamed("Enemy")); };
  auto& other = Other();
  other.pcState->ChangeState(ROLL);
  EXPECT_FALSE(solid());
  // The roll gets no frame in which to end normally, so the destruction itself must restore the
  // collision.
  other.Object().DestroyNow();
  EXPECT_TRUE(solid());
}

TEST_F(FieldHeroTest, TheGuardReportsItsWalk) {
  Play(Macho);
  // For this class ROLL is a guard in which he can walk, though slower: 1.5 units in half a
  // second, or 3 a second. At one report every fifth of a second, that leaves time for two
  // updates.
  hero->pcState->ChangeState(ROLL);
  PushStick({0, 1});
  Wait(0.5);
  Release();
  Frame(2);
  EXPECT_NEAR(hero->Object().Position().z, 101.5, 0.2);
  EXPECT_EQ(AllSent<Request_Move>(FIELD_CM_MOVE_START).size(), 1);
  EXPECT_EQ(AllSent<Request_Move>(FIELD_CM_UPDATE_POSITION).size(), 2);
  EXPECT_EQ(AllSent<Request_Move>(FIELD_CM_MOVE_END).size(), 1);
}

TEST_F(FieldHeroTest, TheDeadRefuseAllAndTheRevivedWaitForTheirWarp) {
  hero->Die();
  Wait(1.5);
  EXPECT_TRUE(hero->IsDie);
  EXPECT_FALSE(hero->pcState->ChangeState(IDLE));
  // Not even a forced change brings the dead back. That takes PlayerRevival, which also refills
  // his hp.
  hero->pcState->ChangeStateForce(IDLE);
  EXPECT_TRUE(hero->IsDead());

  hero->PlayerRevival();
  EXPECT_EQ(hero->unitData->hp, 100);
  EXPECT_TRUE(UserInfo::instance().revival);
  // The stick stays pushed from here to the end. He ignores it while he waits for the warp, and
  // obeys it without a new push once the wait is called off.
  PushStick({1, 0});
  Wait(0.5);
  EXPECT_EQ(hero->GetState(), IDLE);
  hero->ResetWarpFromPacketError(1); // any refusal lets him move again
  Frame(2);
  EXPECT_EQ(hero->GetState(), MOVE);
}

TEST_F(FieldHeroTest, AnotherCatchesUpWithWhatHappenedOutOfSight) {
  auto& other = Other();
  other.Object().SetActive(false);
  // The move and the death both reach an inactive figure. On activation they must show at once,
  // with no frame in between: he lies at x = 110 and doesn't run there from 100.
  other.SetPacket(MoveOf(FIELD_SM_UPDATE_POSITION, {110, 100}, {1, 0}));
  other.Die();
  other.Object().SetActive(true);
  EXPECT_TRUE(other.IsDead());
  EXPECT_EQ(other.Object().Position().x, 110);
}

TEST_F(FieldHeroTest, APooledFigureKeepsNothingOfItsForerunner) {
  auto& other = Other();
  // Each of these would mislead if it outlived the reset: the murderer's mark, the ride and the
  // death. ResetUnit comes before Initialize, as when a figure is used for the next player.
  other.pkState = PKS_MURDERER;
  other.pcState->IsRide = true;
  other.Die();
  other.ResetUnit();
  other.Object().SetPosition(start);
  other.Initialize(Record(LONG_SWARD, 77), {});
  Frame(2);
  EXPECT_EQ(other.pkState, PKS_NORMAL);
  EXPECT_EQ(other.GetState(), IDLE);
  EXPECT_TRUE(other.animator->In("Idle"));
}

TEST_F(FieldHeroTest, AHostileGuildMakesEnemiesAsLongAsItIsHostile) {
  auto& other = Other();
  other.SetGuild({.id = 9});
  // The hostile guilds are shared by all figures, while pkState belongs to one and is brought up
  // to date by RefreshPKState. That is why each change of the list is followed by a call.
  GuildData::AddHostileGuild(9);
  other.RefreshPKState();
  EXPECT_EQ(other.pkState, PKS_HOSTILE_GUILD);
  GuildData::Reset();
  other.RefreshPKState();
  EXPECT_EQ(other.pkState, PKS_NORMAL);
}

TEST_F(FieldHeroTest, OffTheMapHeAsksOnceAfterASecond) {
  hero->Object().SetPosition({150, 0, 150});
  hero->controller->Move(-up);
  Wait(0.9);
  EXPECT_TRUE(AllSent<Request_AdjustStartPosition>(CM_ADJUST_START_POSITION).empty());
  // By now 4.4 seconds have passed. A request for every second off the map would make several, but
  // one has to do.
  Wait(3.5);
  EXPECT_EQ(AllSent<Request_AdjustStartPosition>(CM_ADJUST_START_POSITION).size(), 1);
}

TEST_F(FieldHeroTest, AWarpToNowhereLeavesHimWalking) {
  hero->InPortal(-5);
  EXPECT_FALSE(hero->GetIsWarp());
  // This time the warp has already begun when its goal turns out not to exist, so the flag has to
  // be taken back.
  hero->SetIsWarp(true, WorldMap_PC_Controller::warpWithoutRequest);
  hero->InPortal(-5, {100, 100});
  Frame();
  EXPECT_FALSE(hero->GetIsWarp());
}

TEST_F(FieldHeroTest, TheDetectAreaGivesTheNearestMonsterInReach) {
  const auto monster = [](float z) {
    return Template(R"(<template name="Monster">
      <capsuleCollider at="BodyCollider" tag="Enemy" layer="Enemy" radius="0.5" height="2"/>
    </template>)")
        ->Copy({100, 0, z});
  };
  // They stand 7 and 4 units from the hero, and a third at 15 is out of reach. The farther one is
  // made first, so that the order of creation can't pass for nearness.
  const auto far = monster(107), near = monster(104);
  monster(115);
  Wait(0.3);
  EXPECT_EQ(hero->targetDetectArea->GetWorldTarget(true), near);
  // A target that is switched off or destroyed must drop out at the next question, without waiting
  // for the area to look again.
  near->SetActive(false);
  EXPECT_EQ(hero->targetDetectArea->GetWorldTarget(true), far);
  far->DestroyNow();
  EXPECT_FALSE(hero->targetDetectArea->GetWorldTarget(true));
}

} // namespace
