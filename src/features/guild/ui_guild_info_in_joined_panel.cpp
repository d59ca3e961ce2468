/*
 * Fills the panel from a guild's record, with the level table supplying the experience that the
 * bar is measured against. GuildRankText also serves the rows of the guild search.
 */
#include "features/guild/ui_guild_info_in_joined_panel.h"

#include "engine/widgets/label.h"
#include "player/records/guild_records.h"
#include "tables/local_text.h"
#include "tables/rows/guild_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_progress_bar.h"

COMPONENT(UI_GuildInfoInJoinedPanel);

void UI_GuildInfoInJoinedPanel::Describe(Kind<UI_GuildInfoInJoinedPanel>& kind) {
  using Self = UI_GuildInfoInJoinedPanel;
  kind.Widget("GuildExp", &Self::exp);
  kind.Widget("GuildRank/LabelValue", &Self::rank);
  kind.Widget("GuildMaster/LabelValue", &Self::master);
  kind.Widget("GuildPoint/LabelValue", &Self::warRank);
}

void UI_GuildInfoInJoinedPanel::Show(const RES_GuildEntity& guild) {
  const auto* level = TableManager::instance->tableDataGuildLevel.GetData(guild.level);
  // If the table has no row for the guild's level, the bar gets 0 of 0, because there is no limit
  // to measure against.
  exp->SetValue(level ? static_cast<int>(guild.exp) : 0, level ? level->exp : 0);
  // The text takes the present size first and the limit second, such as "12" and "30".
  const std::vector<std::string> members{std::to_string(guild.memberCnt), std::to_string(guild.memberMaxCnt)};
  rank->SetText(GuildRankText(guild.expRank) + Text("IDS_CheckGuild_MaxMembers", members));
  master->SetText(EscapeMarkup(guild.masterUserNickname));
  warRank->SetText(GuildRankText(guild.warRank));
}

std::string GuildRankText(std::uint32_t rank) {
  // Rank 0 stands for no rank and would mislead as a number.
  return Text("IDS_Guild_Main_RankUnit", rank == 0 ? "-" : std::to_string(rank));
}
