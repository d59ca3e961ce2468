/*
 * Shows a castle war: the ranking of the guilds, the own guild's points, the number of players,
 * the time left and the result. InitializeData sets everything up from the server's full list, and
 * later packets only change the points of guilds already known. guildInfos holds the data by guild
 * index, while guildIndexes remembers the order of arrival. After points change, UpdateGuildRank
 * must run before the list is drawn, because the rows are sorted by the stored ranks.
 */
#include "world/panels/ui_world_map_castle_occupation.h"

#include "core/helpers/widgets_by_path.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "player/social/guild_data.h"
#include "protocol/guild/castles.h"
#include "tables/local_text.h"
#include "ui/widgets/clock_text.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_WorldMapCastleOccupation);

namespace CM = CommonMethod;
using Occupation = UI_WorldMapCastleOccupation;

void Occupation::Describe(Kind<Occupation>& kind) {
  kind.Widget("Reward", &Occupation::reward);
  kind.Widget("Rank/Frame", &Occupation::fold);
  kind.Widget("Rank/Frame/btn_open", &Occupation::openButton);
  kind.Widget("Rank/Frame/OccupationPoint/Label", &Occupation::ownPoints);
  kind.Widget("PlayerCount/PlayerCount/UserCount/txt_MemberCount", &Occupation::userCount);
  kind.Widget("PlayerCount/PlayerCount/UserCount/txt_Time", &Occupation::time);
  kind.Member("maxUserCount", &Occupation::maxUserCount);
  kind.Operation("OnClick_btnOpen", &Occupation::OnClick_btnOpen);
}

void Occupation::Initialize() {
  // The exchange sets the flag at once, so later calls, such as those from InitializeData, do
  // nothing.
  if (std::exchange(isInit, true)) return;
  reward->SetActive(false);
  ownPoints->SetText(Text("IDS_Occup_Point", "0"));
  InitScroll();
}

void Occupation::InitScroll() {
  listView.m_ItemList = Object().Find("Rank/Frame/RankInfo/ScrollView");
  // An item that is already set is kept. If none is found either, the list is left without
  // callbacks and isn't started.
  if (!listView.m_Item) listView.m_Item = Object().Find("Rank/Frame/RankInfo/ScrollView/GuildListItem");
  if (!listView.m_Item) return;
  listView.OnUpdateItem = [this](int index, SceneObject& row) { OnUpdateItem(index, row); };
  listView.OnGetItemCount = [this] { return OnGetItemCount(); };
  listView.Init();
}

void Occupation::InitializeData(const Receive_CastleOccupyWarInfo& war) {
  Initialize();
  reward->SetActive(false);
  guildInfos.clear();
  guildIndexes.clear();
  for (const auto& guild : war.lst_pointInfo) {
    // Only a new index is added to guildIndexes. A guild sent twice keeps its last data and gets
    // one row, and both containers hold the same indexes, which GetRankIndex relies on.
    if (guildInfos.insert_or_assign(guild.guildIdx, GuildRank{guild.guildName, 0, guild.guildTotalPoint})
            .second)
      guildIndexes.push_back(guild.guildIdx);
    LogMgr::Log(LogEnum::Default, "GuildName = {0}, Guild Point = {1}", guild.guildName,
                guild.guildTotalPoint);
  }
  UpdateGuildRank();
  InitScroll();
  UpdateOccupationTime(war.startTime, war.endTime);
}

void Occupation::UpdateGuildData(const Receive_CastleOccupyWarPointChange& change) {
  const auto known = guildInfos.find(change.pointInfo.guildIdx);
  if (known == guildInfos.end()) return;
  GuildRank& guild = known->second;
  // An empty name in the packet means that the known name stays.
  if (!change.pointInfo.guildName.empty()) guild.guildName = change.pointInfo.guildName;
  guild.guildPoint = change.pointInfo.guildTotalPoint;
  UpdateGuildRank();
  listView.RefreshOnly();
  LogMgr::Log(LogEnum::Default, "Guild Name = {0}, Guild Point = {1}", guild.guildName, guild.guildPoint);
}

void Occupation::UpdateGuildRank() {
  // Ranks depend on all the points, so one guild's change means that every rank is worked out
  // again. The points must all be in place before this.
  for (auto& [index, guild] : guildInfos) {
    guild.guildRank = GetCurrentRank(guild.guildPoint);
    // Update the own guild's points here, since its row in the list may not be visible.
    if (!guild.guildName.empty() && guild.guildName == GuildData::GuildName())
      ownPoints->SetText(Text("IDS_Occup_Point", std::to_string(guild.guildPoint)));
  }
}

// One more than the number of guilds with more points, so equal guilds share a rank: 900, 700, 700
// and 400 points give 1, 2, 2 and 4.
std::int32_t Occupation::GetCurrentRank(std::uint64_t points) const {
  const auto isBetter = [points](const auto& entry) { return entry.second.guildPoint > points; };
  return static_cast<std::int32_t>(1 + std::ranges::count_if(guildInfos, isBetter));
}

std::vector<std::uint64_t> Occupation::GetRankIndex() const {
  auto order = guildIndexes;
  // The sort is stable, so guilds of equal rank stay in the order in which the server sent them.
  std::ranges::stable_sort(order, {}, [this](std::uint64_t index) { return guildInfos.at(index).guildRank; });
  return order;
}

void Occupation::OnUpdateItem(int index, SceneObject& row) {
  // A row past the end gets a blank GuildRank, whose empty name hides it in the next step.
  const GuildRank guild = index < OnGetItemCount() ? guildInfos.at(GetRankIndex()[index]) : GuildRank();
  row.SetActive(!guild.guildName.empty());
  UpdateGuildRankUI(guild, row);
}

void Occupation::UpdateGuildRankUI(const GuildRank& guild, const SceneObject& row) {
  CM::UpdateUILabel(row, "txt_Rank", std::to_string(guild.guildRank));
  CM::UpdateUILabel(row, "txt_Name", EscapeMarkup(guild.guildName));
  CM::UpdateUILabel(row, "txt_Point", std::to_string(guild.guildPoint));
}

void Occupation::UpdateUserCount(int count) {
  userCount->SetText(Text("IDS_Occup_Entry_Member", count, maxUserCount));
}

// Both values are spans in seconds: start counts from now, and end counts from the start. At a
// clock time of 1000, 60 and 1800 give a war from 1060 to 2860.
void Occupation::UpdateOccupationTime(std::uint64_t start, std::uint64_t end) {
  warStart = RealTime() + static_cast<double>(start);
  warEnd = warStart + static_cast<double>(end);
}

void Occupation::OnFrame() {
  if (warEnd == 0) return; // the server hasn't sent the times yet
  const double now = RealTime();
  if (now < warStart) return time->SetText(Text("IDS_Occup_Latency"));
  if (now >= warEnd) return time->SetText(Text("IDS_Guild_Occup_End"));
  constexpr double most = std::numeric_limits<int>::max();
  // Rounding up shows 1 second while 0.2 are left, so 0 never appears before the end. The limit is
  // needed because converting a double too large for an int is undefined.
  const auto left = static_cast<int>(std::min(std::ceil(warEnd - now), most));
  time->SetText(Text("IDS_Occup_War_EndsIn", MinutesAndSeconds(left)));
}

void Occupation::FinishOccupation(const Receive_CastleOccupyWarWinnerNotify& winner) {
  const auto guild = guildInfos.find(winner.winnerIdx);
  // A winner who isn't in the list, or no winner at all, is shown as a failed occupation.
  const bool success = guild != guildInfos.end();
  const std::string name = success ? guild->second.guildName : "";
  LogMgr::Log(LogEnum::Default, "Winner IDX = {2}, Win Guild = {0}, Success = {1}", name, success,
              winner.winnerIdx);
  FinishOccupation(success, name);
}

void Occupation::FinishOccupation(bool success, const std::string& guildName) {
  reward->SetActive(true);
  // Restart the animations, which may have run to their end at an earlier result. The panel then
  // stays until InitializeData hides it.
  for (const auto& tween : reward->GetAllBelow<Tween>(true)) tween->Restart();
  CM::UpdateUILabel(
      *reward, "Frame/Bg_images/LabelReward",
      success ? Text("IDS_Castle_Occup_Success", EscapeMarkup(guildName)) : Text("IDS_Castle_Occup_Fail"));
}

void Occupation::OnClick_btnOpen() {
  // The animation and the arrow need the state before the click, so isOpen is turned over only
  // after them. onFold then gets the new state.
  fold->Play(isOpen);
  openButton->SetLocalEuler({0, 0, isOpen ? 180 : 0});
  isOpen = !isOpen;
  if (onFold) onFold(isOpen);
}

void Occupation::FoldAway() {
  // The click handler toggles, so calling it on a closed list would open it.
  if (isOpen) OnClick_btnOpen();
}
