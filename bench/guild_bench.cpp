// A guild of 150 members. Measures how long its window takes to open, and a frame while a member's drawer
// slides.
#include <benchmark/benchmark.h>

#include "core/helpers/log_mgr.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "features/guild/guild_member_list.h"
#include "features/guild/ui_guild_manager.h"
#include "managers.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_info.h"
#include "protocol/wire/protocol_ids.h"

namespace {

constexpr int memberCount = 150;

// Fills the guild data from a message made here instead of one from a server. The managers have to
// exist first, and the last frame lets them start.
void JoinLargeGuild() {
  SetAssetFolders({"assets"});
  MakeManagers();
  Receive_Guild_Info guild(WorldMap_SM_Protocol::SM_GUILD_INFO);
  guild.m_GuildInfo.guildIdx = 1;
  guild.m_GuildInfo.name = "Larks";
  for (std::uint32_t i = 1; i <= memberCount; ++i) {
    guild.m_listMembers.push_back(
        {.guildIdx = 1, .userIdx = i, .nickName = fmt::format("Member {}", i), .charType = 10101001});
  }
  // The player is the first member, with userIdx 1.
  guild.m_MyInfo = guild.m_listMembers.front();
  GuildData::SetData(guild);
  RunFrame(0.01);
}

void OpenGuild(benchmark::State& state) {
  JoinLargeGuild();
  for (auto _ : state) {
    UI_GuildManager::instance->Open();
    // The time covers opening the window and the first two frames that show it. Closing it, with a
    // frame to take effect, is left out.
    RunFrame(1.0 / 60);
    RunFrame(1.0 / 60);
    state.PauseTiming();
    UI_GuildManager::instance->Close();
    RunFrame(1.0 / 60);
    state.ResumeTiming();
  }
  Lifecycle::EndAll();
}
BENCHMARK(OpenGuild)->Unit(benchmark::kMillisecond);

void SlideDrawer(benchmark::State& state) {
  JoinLargeGuild();
  UI_GuildManager::instance->Open();
  // Lets the window settle, so that the cost of opening it doesn't fall into the timed frames.
  for (int i = 0; i < 5; ++i) RunFrame(1.0 / 60);
  const auto members = UI_GuildManager::instance->Object()
                           .Find("PanelGuild/MyGuildJoined/Scroll View/Table")
                           ->Get<GuildMemberList>();
  std::int64_t frame = 0;
  for (auto _ : state) {
    // Touches a member every 12 frames, which is 0.2 seconds, and goes through 1 to 5. The
    // condition has already raised frame: at 12 it becomes 13, and 1 + 13 / 12 % 5 = 2.
    if (frame++ % 12 == 0) members->Touch(1 + frame / 12 % 5);
    RunFrame(1.0 / 60);
  }
  Lifecycle::EndAll();
}
BENCHMARK(SlideDrawer)->Unit(benchmark::kMillisecond);

} // namespace
