// A guild of 150 members: opening its window, and a frame while a member's drawer slides.
#include <benchmark/benchmark.h>

#include "core/helpers/log_mgr.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "features/guild/guild_data.h"
#include "features/guild/guild_events.h"
#include "features/guild/ui_guild_manager.h"
#include "managers.h"
#include "player/records/guild_records.h"

namespace {

constexpr int memberCount = 150;

void JoinLargeGuild() {
  SetAssetFolders({"assets"});
  MakeManagers();
  RES_GuildInfoDataContainer guild;
  guild.guildEntity.guildIdx = 1;
  guild.guildEntity.level = 1;
  guild.guildEntity.name = "Larks";
  for (int i = 1; i <= memberCount; ++i) {
    const auto member = std::make_shared<RES_GuildMemberEntity>();
    member->userIdx = i;
    member->nickName = fmt::format("Member {}", i);
    member->charType = 10101001;
    guild.guildMemberList.push_back(member);
  }
  guild.guildMemberEntity = guild.guildMemberList.front();
  GuildData::SetData(guild);
  RunFrame(0.01);
}

void OpenGuild(benchmark::State& state) {
  JoinLargeGuild();
  for (auto _ : state) {
    RaiseGuild(GuildEvent::Open);
    RunFrame(1.0 / 60);
    RunFrame(1.0 / 60);
    state.PauseTiming();
    RaiseGuild(GuildEvent::Close);
    RunFrame(1.0 / 60);
    state.ResumeTiming();
  }
  Lifecycle::EndAll();
}
BENCHMARK(OpenGuild)->Unit(benchmark::kMillisecond);

void SlideDrawer(benchmark::State& state) {
  JoinLargeGuild();
  RaiseGuild(GuildEvent::Open);
  for (int i = 0; i < 5; ++i) RunFrame(1.0 / 60);
  std::int64_t frame = 0;
  for (auto _ : state) {
    if (frame++ % 12 == 0) RaiseGuild(GuildEvent::ClickedScrollItemGuildMember, 1 + frame / 12 % 5);
    RunFrame(1.0 / 60);
  }
  Lifecycle::EndAll();
}
BENCHMARK(SlideDrawer)->Unit(benchmark::kMillisecond);

} // namespace
