/*
 * Tests the window of a guild war against the practice server, from the lobby to the battle. The
 * fixture makes the player a guild leader, sends him to the lobby, moves the war on by one step
 * and then loads the war's scene the way the lobby's button does. That order matters, because the
 * scene is loaded only once the server's information about the war has been accepted. The test
 * then tries to attack too early, lets the preparation run out and moves the war on again.
 */
#include "core/common_method.h"
#include "features/guild_war/guild_setting.h"
#include "features/guild_war/ui_guild_war_data.h"
#include "features/guild_war/ui_guild_war_manager.h"
#include "kit/look.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/packet_process_result.h"
#include "net/send_request.h"
#include "player/records/guild_war_records.h"
#include "practice/guilds/war.h"
#include "practice/world/news.h"
#include "practice/world/travel.h"
#include "protocol/guild/guild_war.h"
#include "tables/known_ids.h"

namespace {

using enum WorldMap_CM_Protocol;
using Data = UI_GuildWarData;

// The veteran leads a guild, whose war has just begun its preparation, and looks at it.
class GuildWarWindow : public TownGame {
 public:
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    practice::TellNews(server.world, "guild-leader");
    practice::SendRegionWarp(server.world, Guest(), guildLobbyRegion, {100, 100});
    ASSERT_TRUE(InTime([] { return ActiveScene() == "Level_GuildLobby_A(KW)" && Hero(); }));
    GoOn();
    ASSERT_NO_FATAL_FAILURE(Enter());
  }
  // As the lobby's button does.
  void Enter() {
    // The player's own entry in the guild must have arrived before the war's data are asked for
    // and taken in.
    ASSERT_TRUE(InTime([] { return GuildData::GetMyEntity() != nullptr; }));
    SendRequest(Request_Guild_War_Participation_Info(CM_GUILD_WAR_PARTICIPATION_INFO));
    PacketProcessResult::RegisterCallBack<Receive_Guild_War_Participation_Info>(
        "SM_GUILD_WAR_PARTICIPATION_INFO", std::nullopt, [](const auto& war) {
          // The scene is loaded only if the data were accepted; otherwise the wait below fails.
          if (Data::Initialize(RES_GuildWarParticipationInfoDataContainer(war), true))
            CommonMethod::LoadLevel("GuildSetting", false);
        });
    // The active scene alone isn't enough, as its widgets may appear later.
    ASSERT_TRUE(InTime([] { return ActiveScene() == "GuildSetting" && IsShown("Status/Head"); }));
    Frame(5);
  }
  // Moves the war on the server one step further and gives the client some frames to hear of it.
  void GoOn() {
    practice::TellNews(server.world, "guild-war");
    Frame(5);
  }
  // Refers to the server's war itself, so a change takes effect there. The player must be in a
  // guild that has a war.
  practice::GuildWar& War() { return *practice::WarOf(*Guest().player->guild.lock()); }
  static std::string Enemy(std::size_t number = 0) { return Data::GetOppenentMembers()[number].nick_name; }
  // Posts the event for a chosen member directly, without looking for him on the map.
  void Choose(const std::string& nickname) {
    PostGuildWar(GuildSettingEvent::GES_BUTTON_CLICKEDK_USER, nickname);
    Frame(3);
  }
};

TEST_F(GuildWarWindow, GoesThroughAllPhasesByTheServersClock) {
  EXPECT_EQ(Data::GetGuildWarState(), GuildWarState::MAINTENANCE);
  Choose(Enemy());
  Tap("CombatSituation/CombatButton");
  // During the preparation the tap must not even reach the server as a request.
  EXPECT_EQ(Heard(CM_GUILD_WAR_BATTLE_START), 0); // not yet
  Back();
  Frame(3);
  EXPECT_FALSE(IsShown("CombatSituation"));

  // The preparation's time is up, and the client asks whether that is so.
  War().until = 0;
  // The limit is generous, because the client has to find the end by its own clock and then have
  // it confirmed.
  ASSERT_TRUE(Within(620, [] { return Data::GetGuildWarState() == GuildWarState::BATTLE; }, 0.1));
  GoOn();
  ASSERT_TRUE(InTime([] { return IsShown("Btn_Ok") || IsShown("UI_PanelTitleOneButton"); }));
}

} // namespace
