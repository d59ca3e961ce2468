/*
 * Walks a hero up to the gates of a town and checks name tags, questions and the warp itself. A
 * gate reacts in two steps, first with its name and further in with a question. The answer sets
 * isWarp, which holds him until the server replies. The question shares its window with plain
 * notices, so a gate has to know whether the open one is its own before it closes it. Later tests
 * break the sequence by lost answers, unknown warps or an open menu, and expect a hero who is free
 * again.
 */
#include "core/settings/present_region.h"
#include "engine/host/input.h"
#include "engine/host/store.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/world_map_packet_manager.h"
#include "protocol/field/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "ui/hub/open_windows.h"
#include "ui/popups/questions.h"
#include "ui/popups/ui_common.h"
#include "world/travel/point_info.h"
#include "world/travel/portal_trigger.h"
#include "world/travel/way_point_triggers.h"
#include "world/travel/world_map_portal_manager.h"

namespace {

class TownPortals : public TownGame {
 public:
  static void StandAt(float x, float z) {
    // Moves just the figure, which is enough for names and questions. A test that goes through by
    // the server has to set the position in Client().player as well.
    Hero()->Object().SetPosition({x, 0, z});
    Wait(0.4);
  }
  static bool Asks() { return IsShown("ButtonOK"); }
};

TEST_F(TownPortals, AGateShowsItsNameAndAsksWhileTheHeroStandsInIt) {
  // In and out again: the name appears between 20.1 and 19.9, and the question somewhere between
  // 14 and 11. On the way back each must vanish at its own distance.
  const std::tuple<float, bool, bool> approach[] = {{20.1f, false, false},
                                                    {19.9f, true, false},
                                                    {11, true, true},
                                                    {14, true, false},
                                                    {20.1f, false, false}};
  const auto gate = WorldMap_PortalManager::instance->dic_portal.at(112);
  for (const auto& [x, named, asks] : approach) {
    StandAt(x, 100);
    // The label may not exist before the name is first shown, so a missing one counts as empty.
    EXPECT_EQ(gate->potalLable ? gate->potalLable->Text() : "", named ? "Guild Lobby" : "") << x;
    EXPECT_EQ(Asks(), asks) << x;
    EXPECT_EQ(WorldMap_PortalManager::instance->IsPortalTriggerStay(), asks ? gate : nullptr) << x;
  }
  EXPECT_FALSE(Hero()->isWarp);

  StandAt(11, 100);
  // The notice takes the place of the question in the same window. When he steps out, the gate
  // would close its question, but must leave this alone.
  CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = "Title", .text = "Text"});
  Frame(2);
  StandAt(14, 100);
  EXPECT_TRUE(Asks()) << "a notice stays";
}

TEST_F(TownPortals, TheQuestionStopsHimBeforeHeHasWalkedOnThroughTheGate) {
  StandAt(183, 100);
  PostInput(KeyEvent{Key::Right, true});
  ASSERT_TRUE(InTime(Asks));
  // The key is still held all this time. If the question didn't stop him, he would walk out on the
  // other side and it would close.
  Wait(2);
  EXPECT_TRUE(Asks());
  // The key has to be let go, or it would count as held in what comes after.
  PostInput(KeyEvent{Key::Right, false});
}

TEST_F(TownPortals, AQuestionThatAChangeOfSceneClosedTakesNoNoticeAlong) {
  StandAt(11, 100);
  UI_Common::instance->AllClosePopUp(); // as a change of scene does
  // The gate has to see in these frames that its question is gone. If it still believed in it, his
  // step out to 14 would close the notice that opens next.
  Frame(2);
  EXPECT_FALSE(Asks());
  CommonMethod::CreateEventOpenTitlePopup_OneBtn({.title = "Title", .text = "Text"});
  Frame(2);
  StandAt(14, 100);
  EXPECT_TRUE(Asks());
}

TEST_F(TownPortals, SayingYesLeadsThrough) {
  StandAt(11, 100);
  Client().player->location.position = {11, 100}; // the server has put him there, and he hasn't moved since
  TapWhenShown("ButtonOK");
  ASSERT_TRUE(InTime([] { return ActiveScene() == "Level_GuildLobby_A(KW)" && Hero(); }));
  EXPECT_EQ(Store().GetInt("PortalIndex"), 112);
  EXPECT_EQ(PresentRegion(), 1100);
  EXPECT_TRUE(WorldMap_PacketManager::instance->isLobby);
}

TEST_F(TownPortals, TheGateInWhichHeStandsCanBeUsedWithoutAQuestion) {
  EXPECT_EQ(WorldMap_PortalManager::instance->IsInPortalCollider(), E_SceneType::NONE);
  StandAt(189, 100);
  // The call does more than tell the kind of scene: inside a gate it also starts the warp, as the
  // next check shows. Outside it gives NONE and does nothing.
  EXPECT_EQ(WorldMap_PortalManager::instance->IsInPortalCollider(), E_SceneType::FIELD);
  EXPECT_TRUE(Hero()->isWarp);
}

TEST_F(TownPortals, WhoWalksByHimselfWaitsAtTheGateForTheOpenMenu) {
  TapWhenShown("btn_Extend");
  SceneObject& reveal = NewObject("Reveal"); // such as a card that is drawn
  // As long as this object lives, the back key can't close the menu. It has to be destroyed before
  // Back is pressed.
  DisableBackKeyWhile(reveal);
  StandAt(183, 100);
  PointInfo point;
  point.position = {190, 0, 100};
  point._ePathTye = PathType::PORTAL;
  Hero()->Navgation_Add(point);
  // Time enough for the seven units from 183 to 190, so he stands at the gate and it is the menu
  // that holds him.
  Wait(6);
  EXPECT_FALSE(Hero()->isWarp);
  reveal.Destroy();
  Wait(1);
  Back();
  Wait(0.5); // because a button of the menu may open another window
  EXPECT_FALSE(Hero()->isWarp);
  EXPECT_TRUE(InTime([] { return Hero()->isWarp; }));
}

TEST_F(TownPortals, AGateWhoseAnswerIsLostLeavesHimFreeAfterAReconnect) {
  // The server takes the request but never sends this answer. So isWarp stays set until the client
  // gives up and shows the popup, and reconnecting has to clear it.
  server.world.Misbehave({practice::Fault::Kind::silent, "LOBBY_SM_MAP_PORTALWARP"});
  StandAt(11, 100);
  Client().player->location.position = {11, 100};
  TapWhenShown("ButtonOK");
  ASSERT_TRUE(Hero()->isWarp);
  ASSERT_TRUE(Within(40, [] { return IsShown("UI_PopupExit"); }, 0.5));
  TapWhenShown("UI_PopupExit/Frame/Left");
  EXPECT_TRUE(InTime([] { return !Hero()->isWarp; }));
}

TEST_F(TownPortals, AWarpThatTheTablesDoNotKnowLeavesHimFree) {
  Hero()->SetIsWarp(true, 1);
  Receive_PortalWarp warp(WorldMap_SM_Protocol::LOBBY_SM_MAP_PORTALWARP);
  // An index without a row in the tables. The client must not check out for a place it can't load,
  // and must release the hero.
  warp.portalIndex = 999;
  Handle(warp);
  EXPECT_FALSE(Hero()->isWarp);
  EXPECT_FALSE(WorldMap_PacketManager::instance->sendCheckout);
}

TEST_F(TownPortals, TheWayPointOfTheTownIsNamed) {
  const auto shrine = FindAllInScene<WorldMap_Lobby_PotalTrigger>().at(0);
  StandAt(109, 98);
  ASSERT_TRUE(shrine->uiTransform);
  EXPECT_TRUE(shrine->uiTransform->Shown());
  EXPECT_EQ(shrine->potalLable->Text(), "Blossom Town");
}

TEST_F(TownPortals, WayPointsAndWarpGatesHaveTheirTagsFromTheStart) {
  // Builds both kinds of mark without the town's own. The tag starts switched off and the crossing
  // gets it as its label, so a text on it shows that the trigger has filled it in.
  const auto marks = Template(R"(<template name="Marks">
      <include template="Prefabs/OutGame/CommonLobby/WorldMap_ObjectTag" at="Tag" active="0"/>
      <WorldMap_Field_PotalTrigger at="Crossing" potalLable="Tag"/> <object at="Crossing/UITransform"/>
      <WarpTrigger at="Gate/Trigger" PotalIndex="1"/> <object at="Gate/WarpTarget"/>
    </template>)")
                         ->Copy({100, 0, 0}); // behind the camera
  Frame(2);
  const auto crossing = marks->GetBelow<WorldMap_Field_PotalTrigger>();
  EXPECT_EQ(crossing->potalLable->Text(), "Seal Hill");
  // Nobody stands near, so the crossing has its text ready but hides it, while the warp gate shows
  // its tag from the start.
  EXPECT_FALSE(crossing->uiTransform->Shown());
  EXPECT_TRUE(marks->GetBelow<WarpTrigger>()->uiTransform->Shown());

  // Kept aside, because the crossing can't be asked for it once it is destroyed. The tag must go
  // along with its mark and not stay behind on the screen.
  const auto tag = crossing->uiTransform;
  marks->Destroy();
  Frame(2);
  EXPECT_FALSE(tag);
}

} // namespace
