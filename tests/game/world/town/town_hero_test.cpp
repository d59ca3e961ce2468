/*
 * Drives the town's hero controller on bare ground, without the rest of a town. The fixture makes
 * one local figure, which obeys the stick and sends requests, and tests add others that are not
 * local and move by relayed packets. Checks read the figure's place, its animation and the
 * requests sent. AllSent hands over the requests and forgets them, so many tests call it once to
 * clear the past before they count.
 */
#include "core/events/common_event.h"
#include "core/settings/present_region.h"
#include "engine/animation/animator.h"
#include "engine/scene/assets.h"
#include "hud/ui_buttons.h"
#include "kit/event_recorder.h"
#include "kit/ground_game.h"
#include "net/packet_handlers.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/social/guild_badge.h"
#include "protocol/field/moves.h"
#include "protocol/field/travel.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/hero_load.h"
#include "protocol/hero/skills.h"
#include "protocol/items/inventory.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "world/town/world_map_pc_lobby_controller.h"
#include "world/travel/nav_controller.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;
using Reason = eSTATUSPLAYER_AUTOPILOT;

namespace {

// The player's hero on an empty ground that belongs to the town's region.
class TownHero : public GroundGame {
 public:
  TownHero() {
    SetPresentRegion(2100);
    Connect().isLobby = true;
    LayGround();
    hero = Figure(true);
    // Time passes before any test begins, so the first one can tell that a standing hero has
    // reported nothing.
    Wait(0.3);
  }

  // Both kinds of figure come from the same template and differ by the local flag alone. The class
  // is part of the template's name: 10101001 loads Prefabs/Character/10101001_Lobby_Network.
  Ref<WorldMap_PC_LobbyController> Figure(bool local, std::uint32_t heroClass = 10101001) const {
    CSPACKET_LOBBY_HEROINFO record;
    record.character = heroClass;
    const auto figure =
        LoadTemplate(fmt::format("Prefabs/Character/{}_Lobby_Network", heroClass))->Copy({100, 0, 100});
    const auto controller = figure->Get<WorldMap_PC_LobbyController>();
    controller->Initialize(record, local);
    controller->nickNameLabel = NewObject("Tag", hud);
    return controller;
  }

  // Hands a packet straight to the figure, past the handlers. A zero direction means that the hero
  // has stopped, and the position is then where he must end.
  static void Relay(WorldMap_PC_LobbyController& figure, vector2 pos, vector2 dir,
                    WorldMap_SM_Protocol id = WorldMap_SM_Protocol::LOBBY_SM_HERO_MAPMOVE) {
    const auto move = std::make_shared<Receive_Move>(id);
    move->pos = pos;
    move->dir = dir;
    figure.PacketProcess(move);
  }

  void WalkTo(const Vec3& position, PathType kind) const {
    hero->Navgation_Add({.position = position, ._ePathTye = kind});
    // The walk needs a few frames to begin before a test can ask about it.
    Frame(3);
  }
  float From(const Vec3& point) const { return glm::distance(hero->Object().Position(), point); }

  Ref<WorldMap_PC_LobbyController> hero;
};

TEST_F(TownHero, RunsAtFullSpeedAndReportsFiveTimesASecondThenOneStop) {
  EXPECT_TRUE(AllSent<Request_Move>(LOBBY_CM_HERO_MAPMOVE).empty());
  PushStick({1, 0});
  Wait(1);
  EXPECT_TRUE(hero->animator->In("lobbyrun"));
  Release();
  // Two seconds at rest leave time for a needless second stop to show up in the count.
  Wait(2);
  // Five metres in one second: the full speed is 5.
  EXPECT_NEAR(hero->Object().Position().x, 105, 0.2);
  EXPECT_TRUE(hero->animator->In("lobbyidle"));

  const auto reports = AllSent<Request_Move>(LOBBY_CM_HERO_MAPMOVE);
  // Five reports while running, one every 0.2 seconds, and one for the stop.
  ASSERT_EQ(reports.size(), 6);
  // The first report leaves from the starting place, before the hero has moved.
  EXPECT_FLOAT_EQ(reports.front().pos.x, 100);
  EXPECT_FLOAT_EQ(reports[4].dir.x, 1);
  EXPECT_EQ(reports.back().dir.x, 0);
  // The stop carries the final place, so that others can let this hero end exactly there.
  EXPECT_FLOAT_EQ(reports.back().pos.x, hero->Object().Position().x);
}

TEST_F(TownHero, AnotherRunsOnUntilHisStopAndEndsThere) {
  // Steps through five classes, from 10101001 and 10102001 up to 10105001.
  for (std::uint32_t heroClass = 10101001; heroClass <= 10105001; heroClass += 1000) {
    const auto other = Figure(false, heroClass);
    Frame();
    Relay(*other, {90, 90}, {}, WorldMap_SM_Protocol::SM_HERO_WARP);
    Relay(*other, {100, 100}, {0, 1});
    // No further packet comes in this second, so the figure must keep running by itself.
    Wait(1);
    EXPECT_NEAR(other->Object().Position().z, 105, 0.3);
    // The figure is near (100, 105) by now, so it has to turn back about 2.2 metres to its stop.
    Relay(*other, {102, 104}, {});
    // Steps this long could carry it past the goal again and again. It must settle within 0.1
    // metres all the same.
    Frame(20, 0.1); // the hero moves half a metre in each frame
    EXPECT_LT(glm::distance(other->Object().Position(), Vec3(102, 0, 104)), 0.1);
    EXPECT_TRUE(other->animator->In("lobbyidle"));
  }
}

TEST_F(TownHero, OffTheMapAsksOnceToComeBackAndReportsNothing) {
  // At 5 metres a second he is over the edge well within the first second.
  hero->Object().SetPosition({119, 0, 100});
  PushStick({1, 0});
  Wait(1);
  // Drops the reports from the way to the edge, so that the next check covers just the time beyond
  // it.
  AllSent<Request_Move>(LOBBY_CM_HERO_MAPMOVE);
  Wait(1);
  EXPECT_TRUE(AllSent<Request_Move>(LOBBY_CM_HERO_MAPMOVE).empty());
  // Two seconds have passed off the map, yet the request must not be repeated.
  EXPECT_EQ(AllSent<Request_AdjustStartPosition>(CM_ADJUST_START_POSITION).size(), 1);
  Release();
  hero->AdjustPosition();
  EXPECT_FALSE(hero->IsUnderground());
}

TEST_F(TownHero, StandsDuringAWarpUntilItIsRefused) {
  hero->SetIsWarp(true, 1234);
  PushStick({1, 0});
  // A refused rest has nothing to do with the warp, so the hero must go on standing although the
  // stick is pushed.
  hero->ResetWarpFromPacketError(static_cast<int>(CM_HERO_RESTGAME));
  Wait(0.5);
  EXPECT_LT(From({100, 0, 100}), 0.01);
  // Either ID ends the warp: the one given to SetIsWarp, or that of the portal request.
  for (const int refused : {1234, static_cast<int>(LOBBY_CM_MAP_PORTALWARP)}) {
    hero->SetIsWarp(true, 1234);
    hero->ResetWarpFromPacketError(refused);
    EXPECT_FALSE(hero->GetIsWarp());
  }
}

TEST_F(TownHero, AsksToRestWhenIdleAndByTheButton) {
  // Puts the idle time close to its limit, so that three seconds are enough instead of ten
  // minutes.
  hero->fTimer = 599;
  Wait(3);
  EXPECT_EQ(AllSent<Request_HeroRest>(CM_HERO_RESTGAME).size(), 1);
  // A hero who rests already must not ask again, however long he stands.
  hero->isRest = true;
  hero->fTimer = 599;
  Wait(3);
  EXPECT_TRUE(AllSent<Request_HeroRest>(CM_HERO_RESTGAME).empty());
  UI_Buttons::GetEventListener(E_BUTTONS::REST)->click.Run();
  // While he rests, the same button asks to end the rest, so the flag is false.
  EXPECT_FALSE(AllSent<Request_HeroRest>(CM_HERO_RESTGAME).at(0).bisRest);
}

TEST_F(TownHero, ThePadSaysThatNobodyFightsHere) {
  EventRecorder events;
  events.Listen(eEventMainKey::EMK_COMMON_UI, CommonEvent::OpenSystemNotice, "notice");
  Tap("UI_InGameAction/Attack");
  Frame();
  // Comparing the whole list also proves that the notice comes once and no other comes with it.
  EXPECT_EQ(events.Taken(), std::vector{"notice: " + Text("IDS_Lobby_Msg_NotAttack")});
}

TEST_F(TownHero, AFirstPotionAsksForItsSlotAndTheLastOneEmptiesIt) {
  constexpr std::int32_t potion = 54001001;
  // Sends the new count through the town's handlers, the way a real change arrives.
  const auto count = [](std::uint32_t left) {
    const auto change = std::make_shared<Receive_ItemCountChanged>(LOBBY_SM_ITEM_COUNTCHANGED);
    change->itemID = potion;
    change->itemCount = left;
    PacketHandlers::OfTown().Handle(change);
  };
  count(3);
  EXPECT_EQ(WorldMap_PC_LobbyController::GetItemCount(potion), 3);
  // The potion has no slot yet, so the hero asks for slot 0. Reading the request also removes it,
  // which the last check of this test relies on.
  EXPECT_EQ(AllSent<Request_QuickSlot_Change>(LOBBY_CM_HERO_QUICKSLOTCHANGE).at(0).slotID, 0);

  const auto slots = std::make_shared<Receive_Hero_Quickslot_Infos>(SM_HERO_QUICKSLOT_INFOS);
  // The potion is listed for slots 0 and 9, but the hero takes just the first.
  slots->lst_quickInfo = {{0, potion, 0}, {9, potion, 0}};
  PacketHandlers::OfTown().Handle(slots);
  EXPECT_TRUE(hero->GetQuickSlotCheck(0));
  EXPECT_FALSE(hero->GetQuickSlotCheck(9));
  count(0);
  // An item that is used up counts as -1, not as 0.
  EXPECT_EQ(WorldMap_PC_LobbyController::GetItemCount(potion), -1);
  EXPECT_FALSE(hero->GetQuickSlotCheck(0));
  count(0); // used from the bag, while the slot is empty
  EXPECT_TRUE(AllSent<Request_QuickSlot_Change>(LOBBY_CM_HERO_QUICKSLOTCHANGE).empty());
}

TEST_F(TownHero, AGuildNameStaysWithItsFigure) {
  const auto other = Figure(false);
  // The name belongs to one figure and must not spread to another of the same template.
  other->SetGuild({1, "Herons", 1});
  EXPECT_EQ(other->guildName, "Herons");
  EXPECT_EQ(hero->guildName, "");
}

TEST_F(TownHero, WalksUpToAnNPCButIntoAPortal) {
  // The hero stops half a metre short of an NPC, but walks right onto the spot of a portal, and
  // the two walks end with different reasons.
  const std::tuple<PathType, float, Reason> walks[] = {{PathType::NPC, 0.5f, Reason::QUEST_NPC_POINT},
                                                       {PathType::PORTAL, 0, Reason::DEST_STOP}};
  Vec3 goal{100, 0, 100};
  for (const auto& [kind, gap, reason] : walks) {
    // Each goal lies 4 metres further on than the last, first at 104 and then at 108, which two
    // seconds of walking can cover.
    goal.z += 4;
    WalkTo(goal, kind);
    EXPECT_TRUE(hero->IsNavigation());
    Wait(2);
    EXPECT_NEAR(goal.z - hero->Object().Position().z, gap, 0.05);
    EXPECT_EQ(hero->navController->GetStatus_AutoPilot(), reason);
    EXPECT_TRUE(hero->animator->In("lobbyidle"));
    // The last report must be a stop, or others would see him walk on.
    EXPECT_EQ(AllSent<Request_Move>(LOBBY_CM_HERO_MAPMOVE).back().dir.z, 0);
  }
  // This goal lies far outside the ground, so no walk may begin.
  WalkTo({300, 0, 300}, PathType::POSITION);
  EXPECT_FALSE(hero->IsNavigation());
}

TEST_F(TownHero, TheStickPausesAQuestsWalkButEndsAnOrder) {
  // Lives outside the loop, because SetAutoPilot_GoTo is given its address.
  const PathGoTo order;
  for (const bool ordered : {false, true}) {
    // An order comes with the number -1, a quest's walk with no order and the number 7.
    UserInfo::instance().SetAutoPilot_GoTo(ordered ? &order : nullptr, ordered ? -1 : 7);
    WalkTo({100, 0, 115}, PathType::POSITION);
    PushStick({1, 0});
    Release();
    EXPECT_FALSE(hero->IsNavigation());
    // After the stick is used, a quest's walk can be taken up again, while an order is over for
    // good.
    EXPECT_EQ(hero->navController->IsReturnAutoPilot(), !ordered);
    EXPECT_FALSE(UserInfo::instance().IsAutoPilot_GoTo());
  }
}

} // namespace
