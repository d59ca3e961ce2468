// The guild's lobby against the practice server, whose answers are late, refused or lost.
#include "features/guild_lobby/ui_guild_lobby_manager.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/ask_once.h"
#include "net/world_map_packet_manager.h"
#include "player/social/guild_data.h"
#include "practice/guilds/war.h"
#include "practice/world/debug_commands.h"
#include "practice/world/travel/travel.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"

using enum practice::Fault::Kind;
using enum GuildWarState;

// Walks a guild's war from a request without a record, through refused and lost answers, to a
// reconnect. The steps build on one another: the participation that gets through in the loop is
// what the cancellation and the reconnect start from.
TEST_F(TownGame, AGuildsLobbyKeepsUpWithItsWar) {
  const auto guild = practice::FoundGuild(server.world, "Owls", Client().player);
  while (guild->members.size() < 5) practice::SeekGuild(server.world, guild);
  practice::SendRegionWarp(server.world, Client(), guildLobbyRegion, {100, 100});
  // The guild was founded on the server only, so the client has to hear of it before it counts as
  // leader.
  ASSERT_TRUE(InTime([] { return UI_GuildLobbyManager::instance && Hero() && GuildData::IsGuildLeader(); }));
  Hero()->fTimer = 599;
  Wait(3);
  // Idle heroes don't start to rest here, and no refusal appears without a request.
  EXPECT_EQ(TextAt("UI_Tooltip"), "");

  ++guild->wars; // a war that only the ranking counts has no result
  UI_GuildLobbyManager::instance->EventClickedGuildWarButton();
  EXPECT_TRUE(InTime([] { return TextAt("UI_Tooltip") == Text("IDS_GuildWar_Msg_NoAuthNoRecord"); }));
  EXPECT_FALSE(IsShown("GuildReward/ButtonOK"));
  ASSERT_TRUE(InTime([] { return IsShown("UI_PopupEvent"); }));
  Back();

  // True if the request is still pending after 60 seconds, looked at in steps of 0.1. Expecting
  // false therefore means that the request was settled in time, whatever became of its answer.
  const auto isAsked = [](WorldMap_CM_Protocol id) {
    return !Within(60, [id] { return !IsAsked(id); }, 0.1);
  };
  const auto isNoticed = [] { return IsShown("WarNotice/IntoWarButton"); };
  // Two taps in a row must lead to one choice. An ASSERT in here leaves only the lambda, hence the
  // ASSERT_NO_FATAL_FAILURE around the call.
  const auto choose = [] {
    for (int tap = 0; tap < 2; ++tap) UI_Shortcut_MMO::instance->OnClickGuildWarParticipation();
    ASSERT_TRUE(InTime([] { return IsShown("Participation/DecisionButton"); }));
    Tap("Participation/AllSelectButton");
    Frame(2);
    Tap("Participation/DecisionButton");
    Frame(3);
    EXPECT_FALSE(IsShown("Participation/DecisionButton"));
  };

  // The refusal comes first, because the lost answer leaves the guild taking part, and then the
  // notice would already be shown.
  for (const auto kind : {denied, missing}) {
    SCOPED_TRACE(NameOf(kind));
    server.world.Misbehave(
        {kind, kind == denied ? "CM_GUILD_WAR_PARTICIPATION" : "SM_GUILD_WAR_PARTICIPATION"});
    ASSERT_NO_FATAL_FAILURE(choose());
    EXPECT_FALSE(isAsked(WorldMap_CM_Protocol::CM_GUILD_WAR_PARTICIPATION));
    EXPECT_EQ(isNoticed(), kind == missing); // if the server refuses, it reports that itself
  }
  server.world.Misbehave({denied, "CM_GUILD_WAR_CANCEL"});
  Tap("WarNotice/IntoWarButton");
  EXPECT_FALSE(isAsked(WorldMap_CM_Protocol::CM_GUILD_WAR_CANCEL));

  // The war moves on twice while the client is cut off, so it can't have heard of either step.
  // After the reconnect its state has to equal the server's.
  Client().Close();
  ASSERT_TRUE(InTime([] { return TakeExitPopup() == EXIT_POPUP_TYPE::RECONNECT; }));
  practice::RunDebugCommand(server.world, "guild-war");
  practice::RunDebugCommand(server.world, "guild-war");
  WorldMap_PacketManager::instance->DefaultReconnect();
  EXPECT_TRUE(InTime([&] { return GuildData::GetGuildWarState() == guild->warState; }));
  EXPECT_TRUE(isNoticed());
}
