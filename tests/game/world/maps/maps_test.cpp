/*
 * Plays the map windows as a player would: a test puts the hero somewhere, taps the paths of scene
 * objects in order, and then looks at icons, texts, positions and what he has paid. State is set
 * by hand where an exact one is needed, such as a listed icon, a quest or a count of users. A
 * button such as Grid/5/btn_Move belongs to a row that was tapped just before, so the order of the
 * taps matters. The tests of walks, the boat and way points wait until the hero has arrived before
 * they check the outcome.
 */
#include "core/settings/game_option.h"
#include "engine/widgets/tap_target.h"
#include "features/quest/windows/ui_world_quest_manager.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "kit/field_game.h"
#include "kit/window_game.h"
#include "player/account/quest_info.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "practice/world/trade.h"
#include "protocol/guild/castles.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"
#include "world/maps/ui_world_mini_map.h"
#include "world/maps/world_map_window.h"

namespace {

class Maps : public FieldGame {
 public:
  static SupportManager& Hub() { return *SupportManager::instance; }
  static UI_WorldMiniMap& MiniMap() { return *UI_WorldMiniMap::instance; }
  static int Tickets() { return GameItem::instance->GetItemAmount_UniqueID(teleportTicket); }
  // Taps the paths one after another. The two frames after each tap let the window react before
  // the next path is looked up.
  static void TapAll(std::initializer_list<std::string_view> paths) {
    for (const std::string_view path : paths) {
      Tap(path);
      Frame(2);
    }
  }
};

TEST_F(Maps, TheMinimapFollowsTheHeroAndKeepsOnlyIconsThatStand) {
  Wait(1);
  EXPECT_EQ(TextAt("lbl_PkState"), "No duels");
  // The portal is at 190 100.
  EXPECT_EQ(MiniMap().listIconUnit.at(90001).tran_ui->LocalPosition(), Vec3(230, 0, 0));
  EXPECT_TRUE(IsShown("WAYPOINT/170000"));

  ASSERT_TRUE(TravelTo(hill, {125, 75}));
  Wait(1);
  // The minimap has 2.56 units per metre, counted from the middle at 100 100: 25 * 2.56 = 64. The
  // picture below moves by the opposite amount, so the hero stays in the middle of the view.
  EXPECT_EQ(FindShown("PC/Player")->LocalPosition(), Vec3(64, -64, 0));
  EXPECT_EQ(FindShown("Full_Sprite")->LocalPosition(), Vec3(-64, 64, 0));
  EXPECT_TRUE(MiniMap().IsAreaContain({200, 0}));

  // Of these two, only the icon with a real type gets an object. UpdateIcons empties the list, so
  // an icon that isn't listed again disappears with the next update.
  ListIcon(MiniMap().iconList, eICON_TYPE::MONSTER, 7000, {50, 0, 50});
  ListIcon(MiniMap().iconList, eICON_TYPE::NONE, 7001, {50, 0, 50});
  MiniMap().UpdateIcons();
  EXPECT_TRUE(IsShown("MONSTER/7000"));
  EXPECT_TRUE(MiniMap().iconList.empty());
  ASSERT_TRUE(IsShown("PORTAL/90000"));
  MiniMap().SetZoneNumber(1); // the garden has no portal
  MiniMap().UpdateIcons();
  EXPECT_FALSE(IsShown("MONSTER/7000"));
  EXPECT_FALSE(IsShown("PORTAL/90000"));
  EXPECT_TRUE(IsShown("WARPGATE/80000"));
}

TEST_F(Maps, TheWorldMapMarksQuestsAndCrowds) {
  // The quest is looked up by its target on the world map, so the test doesn't depend on the id of
  // a quest.
  const auto quests = TableManager::instance->tableDataQuestMMO.GetDatas();
  const auto hunt = std::ranges::find(quests, 1002, &TableDataQuestMMO::WorldMapTargetID);
  ASSERT_NE(hunt, quests.end());
  UI_WorldQuest_Manager::instance->listQuestInfo = {
      std::make_shared<QuestInfo>(QuestInfo{.QuestID = (*hunt)->reference_id})};
  TapAll({"btn_WorldMap"});
  EXPECT_TRUE(IsShown("btn_Monster/img_Quest"));
  EXPECT_EQ(TextAt("Grid/11/Name"), "Edna (Miller)");
  EXPECT_EQ(FindShown("Player_01")->LocalPosition(), Vec3(256, -256, 0));
  const Ref<SceneObject> list = FindShown("Grid/11")->Parent();
  TapAll({"btn_Monster"});
  Tap(list->Child(0).Path());
  const auto monsters = list->Children();
  EXPECT_GT(monsters.size(), 1);
  // Only the row that was tapped offers its button, although the list has several rows.
  EXPECT_EQ(std::ranges::count_if(monsters, [](const auto& row) { return row->Find("btn_Info")->Active(); }),
            1);
  TapAll({"btn_NPC"});

  TapAll({"Info/SubWorldName", "Region_1/3"});
  EXPECT_EQ(TextAt("Grid/14/Name"), "Maren (Ferrywoman)");
  TapAll({"Info/SubWorldName", "Region_1/5"});
  EXPECT_TRUE(IsShown("Frame/Empty")); // there are no monsters in the mine
  TapAll({"Info/SubWorldName", "Region_1/4", "btn_Monster", "Grid/1", "Grid/1/btn_Info"});
  // Another region is shown now than the one where the hero stands, so his mark has to be gone.
  EXPECT_FALSE(IsShown("Player_01") || IsShown("Frame/Empty"));
  EXPECT_EQ(FindShown("ScrollView/Table")->ChildCount(), 19);
  GoBack();
  TapAll({"Info/WorldName"});
  Frame(5);
  EXPECT_TRUE(IsShown("World_1/1/AreaItem/img_Quest"));
  // 24 and 25 lie on both sides of the border between quiet and busy. The name must keep its range
  // of levels whichever word is added.
  for (const auto& [users, word] : {std::pair{24, "quiet"}, {25, "busy"}, {40, "crowded"}, {50, "full"}}) {
    ReceiveCastleUserCountInfo crowds(WorldMap_SM_Protocol::SM_CASTLE_USERCOUNT_INFO);
    crowds.listCastleUserCountInfos = {{4001, static_cast<std::uint16_t>(users), 100}};
    Handle(crowds);
    const std::string name = TextAt("World_1/2/AreaItem/AreaName");
    EXPECT_TRUE(name.find("Lv30-60") != name.npos && name.find(word) != name.npos) << name;
  }
  TapAll({"World_1/2"});
  EXPECT_EQ(WorldMapWindow::instance->WorldMapPopupViewState, WorldMapState::WORLD);
}

TEST_F(Maps, SpecialFieldsShowOnlyTheirOwnMap) {
  constexpr std::int32_t mine = 100001, arena = 100002;
  GameOption::instance->servermode = e_Server_Mode::KW;
  ASSERT_TRUE(TravelTo(mine, {100, 30}));
  Wait(1);
  TapAll({"btn_WorldMap"});
  EXPECT_EQ(TextAt("WorldName/txt_MapName"), Text("IDS_Region_1"));
  EXPECT_FALSE(IsShown("Info/SubWorldName"));
  EXPECT_TRUE(IsShown("Grid/3")); // an ore vein, although this edition has no tab for ore
  EXPECT_FALSE(IsShown("btn_Other"));
  TapAll({"Btn_Back"});

  ASSERT_TRUE(TravelTo(arena, {100, 170}));
  const auto rival = Stranger("Rook", {104, 170});
  Wait(1);
  EXPECT_TRUE(IsShown(fmt::format("PC_OTHER/{}", rival->location.objectId)));
}

TEST_F(Maps, AWarpNeedsPeaceAndATicketButAWalkIsFree) {
  TapAll({"btn_WorldMap", "btn_Other", "Grid/5", "Grid/5/btn_Move"});
  const int tickets = Tickets();
  // In battle the warp is refused: the button stays and no ticket is spent.
  Hero()->IsBattleState = true;
  TapAll({"Body/btn_Warp"});
  EXPECT_TRUE(IsShown("Body/btn_Warp"));
  EXPECT_EQ(Tickets(), tickets);

  Hero()->IsBattleState = false;
  // Pays all his tickets away at the practice server, so that the next warp is refused for want of
  // one and not because of a battle.
  ASSERT_TRUE(
      practice::Trade(server.world, Client(), {.price = {practice::ItemAmount(teleportTicket, tickets)}}));
  Frame(3);
  TapAll({"Body/btn_Warp"});
  ASSERT_TRUE(IsOpen(Page::WorldMap));

  TapAll({"Body/btn_Move"});
  EXPECT_FALSE(Hub().IsPopup());
  Wait(3);
  EXPECT_LT(Hero()->Object().Position().x, 95); // the herbs are in the west
  EXPECT_TRUE(IsShown("FX_CH_GuideMarkBlue"));
  // The guide mark has to last as long as the walk, so the test first sees it and then waits for
  // the end.
  ASSERT_TRUE(InTime([] { return !Hero()->IsNavigation(); }));
  EXPECT_FALSE(IsShown("FX_CH_GuideMarkBlue"));
}

TEST_F(Maps, AWalkToTheIsleTakesTheBoat) {
  ASSERT_TRUE(TravelTo(shore, {140, 180}));
  Wait(1);
  EXPECT_TRUE(IsShown("ISLAND/100000"));
  EXPECT_LT(Owner().GetCollectTarget()->Position().z, 200); // the target isn't on the island
  TapAll({"btn_WorldMap", "btn_Other", "Grid/12", "Grid/12/btn_Move", "Body/btn_Move"});
  const auto standsAt = [](float x, float z) {
    return glm::distance(Hero()->Object().Position(), Vec3(x, 0, z)) < 1;
  };
  // Being at the place isn't enough, because he could still be on his way through it. The
  // navigation has to be over too.
  ASSERT_TRUE(InTime([&] { return standsAt(140, 232) && !Hero()->IsNavigation(); }));
  // Sets him down on the isle in the server's record and in the scene, so that both agree where he
  // is. From z 221 the boat then takes him back to z 190 on the shore.
  Client().player->location.position = {140, 221};
  Hero()->Object().SetPosition({140, 0.1f, 221});
  EXPECT_TRUE(InTime([&] { return standsAt(140, 190); }));
}

TEST_F(Maps, AWayPointIsDiscoveredAndLeadsToAnotherForItsFee) {
  // Standing at a way point opens its page and discovers it. Both are visited first, because a
  // journey needs a second one that is known.
  for (const std::int32_t region : {shore, meadow}) {
    ASSERT_TRUE(TravelTo(region, {107, 104}));
    ASSERT_TRUE(Soon([] { return IsOpen(Page::WayPoints); }));
    GoBack();
    Wait(0.5);
  }
  ASSERT_TRUE(TravelTo(meadow, {107, 104}));
  ASSERT_TRUE(Soon([] { return IsOpen(Page::WayPoints); }));
  TapAll({"Grid/4"});
  EXPECT_FALSE(IsShown("Grid/4/btn_Move"));
  // Read before the journey, since the fee is checked as an exact difference of 300.
  const auto gold = UserInfo::instance().GetGold();
  TapAll({"Grid/3"});
  Tap("Grid/3/btn_Move");
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(ActiveScene(), "Level_Mmo01_B");
  EXPECT_EQ(UserInfo::instance().GetGold(), gold - 300);
  EXPECT_FALSE(IsWindowOpen());
}

} // namespace
