/*
 * Times the guild war screen while duels keep changing it. OpenWar builds a war between two
 * made-up camps, hands it to UI_GuildWarData and loads the scene that shows it. The benchmark then
 * changes that data once a frame, sends a change notice and runs the frame.
 */
#include <benchmark/benchmark.h>

#include "core/helpers/log_mgr.h"
#include "core/helpers/ui_server_time.h"
#include "engine/scene/assets.h"
#include "engine/scene/frame.h"
#include "engine/scene/scene.h"
#include "managers.h"
#include "player/changes.h"
#include "player/records/guild_war_records.h"
#include "player/social/guild_data.h"
#include "protocol/guild/guild_info.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/guild_war/ui_guild_war_data.h"

namespace {

constexpr int fighters = 30;

// Fills one side. Names are the camp's name and a number from 0, such as Our0, while userIdx
// starts at 1. Both camps use the same indices, so the names tell their members apart.
RES_GuildWarBattleInfoDataContainer Camp(const std::string& name) {
  RES_GuildWarBattleInfoDataContainer camp;
  camp.maxBattleCnt = 2;
  for (int i = 0; i < fighters; ++i) {
    auto& member = camp.guildMemberSummaryList.emplace_back();
    member.userIdx = i + 1;
    member.nickName = name + std::to_string(i);
    member.battlePower = 1000 * i;
  }
  // Two units with six slots each give twelve settings.
  for (const std::int16_t type : {2, 3}) {
    auto& unit = camp.guildWarUnitList.emplace_back();
    unit.warUnitType = type;
    unit.warUnitId = type;
    unit.warUnitLevel = 1;
    for (std::int16_t slot = 1; slot <= 6; ++slot) {
      auto& place = camp.guildWarSettingList.emplace_back();
      place.slot = slot;
      place.type = type;
      place.id = type;
    }
  }
  return camp;
}

// Returns false if the war can't be shown.
bool OpenWar() {
  SetAssetFolders({"assets"});
  LogMgr::LOG_LEVEL = eSHOW_LOG_LEVEL::ERROR;
  MakeManagers();
  Receive_Guild_Info guild(WorldMap_SM_Protocol::SM_GUILD_INFO);
  guild.m_GuildInfo.guildIdx = 1;
  // Index 1 is also that of Our0, the first fighter in the player's own camp.
  guild.m_MyInfo.userIdx = 1;
  guild.m_listMembers.push_back(guild.m_MyInfo);
  GuildData::SetData(guild);
  RES_GuildWarParticipationInfoDataContainer war;
  war.guildWarState = GuildWarState::BATTLE;
  // An end far ahead keeps the war from running out during the benchmark.
  war.guildWarMatchingInfoEntity.endDate = UI_ServerTime::UniversalNow() + std::chrono::days(30);
  war.guildWarBattleInfoDataContainer = Camp("Our");
  war.opponetGuildWarBattleInfoDataContainer = Camp("Their");
  // The data has to be in place before the scene that shows it is loaded.
  if (!UI_GuildWarData::Initialize(war, true)) return false;
  LoadScene("GuildSetting");
  for (int i = 0; i < 5; ++i) RunFrame(0.01);
  return true;
}

// A duel begins or ends in every frame, 60 a second. With 30 players on each side a frame must take less than
// 4 ms.
void BusyGuildWar(benchmark::State& state) {
  // No return is needed: after SkipWithError the loop below runs no rounds, and the clean-up still
  // happens.
  if (!OpenWar()) state.SkipWithError("the war isn't shown");
  int notice = 0;
  for (auto _ : state) {
    // Two notices in a row concern the same defender: 0 and 1 name Their0, 2 and 3 name Their1,
    // and 60 starts over with Their0.
    const std::string defender = "Their" + std::to_string(notice / 2 % fighters);
    UI_GuildWarData::UpdateDuringBattle(notice % 2 == 0, defender);
    // Even notices begin a duel and odd ones end it, so a score comes with the odd ones. The
    // increment sits in the condition and so happens in every round.
    if (notice++ % 2 == 1) UI_GuildWarData::UpdateUserScore("Our1", defender, 1, 3000);
    // Sent after the data has changed, so that whoever listens finds the new values.
    NotifyChanged(Change::GuildWar);
    RunFrame(1.0 / 60);
  }
  Lifecycle::EndAll();
}
BENCHMARK(BusyGuildWar)->Unit(benchmark::kMillisecond);

} // namespace
