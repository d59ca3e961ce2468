/*
 * Follows one guild war through the client's war window while a practice server keeps the war
 * itself. The fixture signs a guild leader in, warps him to the guild lobby, moves the war on by
 * one phase and opens the window from the server's reply. The tests then compare two states: what
 * the window has taken into the static UI_GuildWarData, and what the server holds, reached through
 * War() or the hero's purse and bag. A phase changes either by the server's clock or by GoOn(), so
 * the order of these calls decides what the window allows.
 */
#include "engine/widgets/tap_target.h"
#include "entry/steps/entry_manager.h"
#include "kit/look.h"
#include "kit/reconnect.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records/guild_war_records.h"
#include "player/social/guild_data.h"
#include "practice/guilds/war.h"
#include "practice/world/debug_commands.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/travel/travel.h"
#include "protocol/guild/guild_info.h"
#include "protocol/guild/guild_war.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "stage/guild_war/ui_guild_war_manager.h"
#include "stage/run/in_game_manager.h"
#include "tables/known_ids.h"
#include "ui/hub/scene_change.h"
#include "ui/hub/ui_popup_exit.h"

namespace {

using enum WorldMap_CM_Protocol;
using Data = UI_GuildWarData;

// The veteran leads a guild whose war is in its preparation phase, and looks at the war's window.
class GuildWarWindow : public TownGame {
 public:
  // The phase is moved on before the window opens, so that the first data it gets already belongs
  // to the preparation. Each fatal check is wrapped, because a failed ASSERT only leaves the
  // helper it stands in.
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    practice::SendRegionWarp(server.world, Client(), guildLobbyRegion, {100, 100});
    ASSERT_TRUE(InTime([] { return ActiveScene() == "Level_GuildLobby_A(KW)" && Hero(); }));
    GoOn();
    ASSERT_NO_FATAL_FAILURE(Enter());
  }
  // Opens the war's window, as the lobby's button does.
  void Enter() {
    // The reply must be in GuildData before the war is asked for.
    SendRequest(Request_Guild_Info(CM_GUILD_INFO));
    ASSERT_TRUE(InTime([] { return GuildData::GetMyEntity() != nullptr; }));
    // The scene is loaded only if Initialize accepts the reply. Otherwise the wait for
    // "GuildSetting" below runs out and fails the test.
    const auto enter = [](const Receive_Guild_War_Participation_Info& war) {
      if (Data::Initialize(RES_GuildWarParticipationInfoDataContainer(war), true))
        CommonMethod::LoadLevel("GuildSetting", false);
    };
    AskOnce(Request_Guild_War_Participation_Info(CM_GUILD_WAR_PARTICIPATION_INFO),
            {std::nullopt, enter, Nothing});
    ASSERT_TRUE(InTime([] { return ActiveScene() == "GuildSetting" && IsShown("Status/Head"); }));
    Frame(5);
  }
  void GoOn() {
    // Each call moves the war on by one step. SetUp's call leads to MAINTENANCE, the next to
    // BATTLE, and one more ends the war.
    practice::RunDebugCommand(server.world, "guild-war");
    Frame(5);
  }
  // This is the server's own war, not the client's copy. The player must be in a guild that has a
  // war, as neither pointer is checked.
  practice::GuildWar& War() { return *practice::WarOf(*Client().player->guild.lock()); }
  // Reads the list the client received, so it works only after Enter(). The number isn't checked
  // against the length of the list.
  static std::string Enemy(std::size_t number = 0) { return Data::GetOppenentMembers()[number].nick_name; }
  void Choose(const std::string& nickname) {
    UI_GuildWarManager::instance->EventClickedUser(nickname);
    Frame(3);
  }
};

TEST_F(GuildWarWindow, GoesThroughAllPhasesByTheServersClock) {
  EXPECT_EQ(Data::GetGuildWarState(), GuildWarState::MAINTENANCE);
  Choose(Enemy());
  Tap("CombatSituation/CombatButton");
  Frame(3);
  EXPECT_EQ(server.world.TimesReceived(CM_GUILD_WAR_BATTLE_START), 0); // the battle hasn't begun
  Back();
  Frame(3);
  EXPECT_FALSE(IsShown("CombatSituation"));

  // GoOn() isn't used here: the server's clock alone has to start the battle, and the window has
  // to notice.
  ASSERT_TRUE(Within(700, [] { return Data::GetGuildWarState() == GuildWarState::BATTLE; }, 0.2));
  GoOn();
  ASSERT_TRUE(InTime([] { return IsShown("UI_TitlePopup_OneButton/Frame"); }));
  Wait(0.5);
  Tap("UI_TitlePopup_OneButton/Frame/SpriteFrame/ButtonOK");
  EXPECT_TRUE(InTime([] { return ActiveScene() == "Level_GuildLobby_A(KW)" && Hero(); }));
}

TEST_F(GuildWarWindow, LeadsIntoADuelAndBackToTheEnemysField) {
  GoOn();
  const std::string target = Enemy();
  Choose(target);
  Tap("CombatSituation/CombatButton");
  const auto until = [](const std::function<bool()>& holds) { return Within(60, holds, 0.05); };
  ASSERT_TRUE(until([] { return InGameManager::instance && InGameManager::instance->GetPlayTime() > 0; }));
  // Only the connection is cut. The stage goes on running on the client, so the score and the time
  // can still be set after the reconnect.
  Client().Close(); // the duel continues anyway
  ASSERT_NO_FATAL_FAILURE(Reconnect());
  InGameManager::instance->SetScore(2);
  // The clock ends a duel shortly after 179, so the exit button comes well within the 60 that
  // until() allows.
  InGameManager::instance->SetPlayTime(179);
  ASSERT_TRUE(until([] { return IsShown("btn_exit"); }));
  Wait(2);
  // The fault must be set before the tap. The first tap's request for the war then stays without a
  // reply, and the second tap, 10.5 seconds later, has to work all the same.
  server.world.Misbehave({practice::Fault::Kind::missing, "SM_GUILD_WAR_PARTICIPATION_INFO"});
  Tap("btn_exit");
  Wait(10.5);
  Tap("btn_exit");
  ASSERT_TRUE(InTime([] { return IsShown("EnumyScrollView") && !IsShown("FriendlyScrollView"); }));
  // The 2 is the score set above, and the 1 is this single duel.
  EXPECT_EQ(std::pair(Data::GetLoseScore(target), Data::GetCurBattleCout()), std::pair(2, 1));
}

TEST_F(GuildWarWindow, NobodyLeavesOnTheWayIntoADuel) {
  GoOn();
  Choose(Enemy());
  // The reply is held back by 3, and both back keys and the wait of 1 fall into that gap. Outside
  // it, the first key would close CombatSituation.
  server.world.Misbehave({practice::Fault::Kind::late, "SM_GUILD_WAR_BATTLE_START", 3});
  Tap("CombatSituation/CombatButton");
  Back();
  Back();
  Wait(1);
  EXPECT_EQ(ActiveScene(), "GuildSetting");
}

TEST_F(GuildWarWindow, TakesInWhoWasAwayWhenTheBattleBegan) {
  // Taken before the player leaves, since War() finds the war through the signed-in player. The
  // wait below watches the server's state, because the client has no war window open then.
  const practice::GuildWar& war = War();
  EntryManager::GoToLogin();
  ASSERT_TRUE(Within(700, [&war] { return war.state == GuildWarState::BATTLE; }, 0.2));
  SignIn(Who::Veteran);
  TapWhenShown("ButtonTouch");
  TapWhenShown("Btn_Select");
  ASSERT_TRUE(InTime([] { return Hero() != nullptr; }));
  ASSERT_NO_FATAL_FAILURE(Enter());
  EXPECT_EQ(Data::GetGuildWarState(), GuildWarState::BATTLE);
  // He opens the window soon after the battle has begun, so most of its time must still be left.
  EXPECT_GT(Data::GetRemaindTime(), std::chrono::minutes(50));
}

TEST_F(GuildWarWindow, KnowsAfterAReconnectWhatHappenedMeanwhile) {
  GoOn();
  const std::string target = Enemy();
  practice::GuildWar& war = War();
  // Kept here so that the duel can be ended for this player while the client is disconnected.
  const std::shared_ptr<practice::Player> player = Client().player;
  Client().Close();
  // The duel must not end before the client has noticed the loss, or the news could still arrive
  // over the old connection.
  ASSERT_TRUE(InTime([] { return TakeExitPopup() == EXIT_POPUP_TYPE::RECONNECT; }));
  practice::EndDuel(server.world, war, *player, server.realm.FindPlayer(1, target), {2, 5000});
  WorldMap_PacketManager::instance->DefaultReconnect();
  // The 2 is the score passed to EndDuel. The window has to learn it without its scene being
  // loaded again.
  EXPECT_TRUE(InTime([&] { return Data::GetLoseScore(target) == 2; }));
  EXPECT_EQ(ActiveScene(), "GuildSetting");
}

TEST_F(GuildWarWindow, PurseAndStacksFollowWhatIsBoughtThere) {
  constexpr std::uint32_t potion = 54001001;
  practice::Hero& hero = Client().player->Leader();
  // Spend() changes the server's purse only, and SendWealth then tells the client. The checks
  // compare the client with the server instead of with fixed amounts.
  ASSERT_TRUE(hero.purse.Spend(WealthType::Gold, 50));
  practice::SendWealth(server.world, Client(), WealthType::Gold);
  practice::ChangeItems(server.world, Client(), potion, -1);
  Frame(3);
  EXPECT_EQ(UserInfo::instance().GetGold(), hero.purse.Amount(WealthType::Gold));
  EXPECT_EQ(GameItem::instance->GetItemAmount_UniqueID(potion), hero.bag.Count(potion));
}

// One unit is dragged to its place. The other one is chosen first, and then its place is touched.
TEST_F(GuildWarWindow, ALeaderPlacesTheDefence) {
  const std::string place = "PanelTowers/Tower4", unit = "Units/Grid/GuildWarPreparedScrollItem(Clone)";
  UI_GuildWarManager::instance->EventClickedMyGuildAllocatePanelOpenButton();
  ASSERT_TRUE(InTime([&] { return IsShown(unit); }));
  ExpectGoodLooks("Defence");
  // No unit is chosen yet, so touching the place must leave it empty.
  Tap(place);
  Tap("ButtonSettingComplete");
  EXPECT_EQ(server.world.TimesReceived(CM_GUILD_WAR_TOWER_SETTING), 0); // a tower is missing
  EXPECT_FALSE(IsShown(place + "/Tower/Unit"));

  // Move() takes a way and not a target, so this is the difference between the two points on the
  // screen.
  const Vec2 way = TapTarget(place).pixel - TapTarget(unit).pixel;
  Press(unit);
  Wait(0.3);
  Move(way);
  EXPECT_TRUE(IsShown("SpriteFrame/Dragged"));
  Release();
  EXPECT_TRUE(IsShown(place + "/Tower/Unit"));
  Tap(place + "/Soldier");
  EXPECT_TRUE(IsShown(place + "/Tower/Unit")) << "soldiers count only while they are listed";
  // Lists soldiers instead of towers. The same kind of list entry now fills the place's Soldier
  // part.
  Tap("ButtonSwitch");
  Tap(unit);
  Tap(place);
  EXPECT_TRUE(IsShown(place + "/Soldier/Unit"));
  Tap(unit); // soldiers stay chosen

  Tap("AllocatedGeneral3");
  ExpectGoodLooks("SelectGeneral");
  Tap("SelectGeneral/Frame/View/Grid/GuildWarPreparedGeneralScrollItem(Clone)");
  Tap("SelectGeneral/Frame/DecisionButton");
  Tap("ButtonSettingComplete");
  // Exactly one, because the earlier tap with a tower missing sent nothing.
  EXPECT_TRUE(InTime([this] { return server.world.TimesReceived(CM_GUILD_WAR_TOWER_SETTING) == 1; }));
  Frame(3);
  // A copy of what was just sent. The random placing that follows is never completed, so going
  // back must restore this.
  const auto saved = Data::GetAllocatedGeneral();
  Tap("ButtonRandomAllocate");
  Back();
  Frame(3);
  EXPECT_FALSE(IsShown("Defence"));
  EXPECT_EQ(Data::GetAllocatedGeneral(), saved);
}

TEST_F(GuildWarWindow, NobodyPlacesOnceTheBattleHasBegun) {
  UI_GuildWarManager::instance->EventClickedMyGuildAllocatePanelOpenButton();
  ASSERT_TRUE(InTime([] { return IsShown("ButtonSettingComplete"); }));
  // The choice of a general is opened first, to show that the start of the battle closes it even
  // while it is in use. The towers stay visible.
  Tap("AllocatedGeneral3");
  EXPECT_TRUE(IsShown("SelectGeneral/Frame"));
  GoOn();
  ASSERT_TRUE(InTime([] { return Data::GetGuildWarState() == GuildWarState::BATTLE; }));
  Frame(3);
  EXPECT_FALSE(IsShown("SelectGeneral/Frame"));
  EXPECT_FALSE(IsShown("ButtonSettingComplete"));
  EXPECT_TRUE(IsShown("PanelTowers/Tower4"));
}

TEST_F(GuildWarWindow, TellsWhoComesTooLateThatItIsOver) {
  // Empties the war's data, so that the scene opens with no war to show and must answer with the
  // popup.
  Data::SetInfo({});
  CommonMethod::LoadLevel("GuildSetting", false);
  EXPECT_TRUE(InTime([] { return IsShown("UI_TitlePopup_OneButton/Frame"); }));
}

TEST_F(GuildWarWindow, LooksGood) {
  ExpectGoodLooks();
  Choose(Enemy());
  ExpectGoodLooks();
  // LabelClass shows the member's nickname.
  EXPECT_EQ(TextAt("CombatSituation/LabelClass"), Enemy());
}

} // namespace
