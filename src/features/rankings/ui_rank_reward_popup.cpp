/*
 * Decides which rankings have a popup with rewards, and fills it from the table of rewards. The
 * board passes the type from RewardsOf to OpenPopup, together with the player's rank. OpenPopup
 * keeps the rows of that type and marks those whose range of ranks contains the player's. Closing
 * goes through the back entry, which has Hide as its callback.
 */
#include "features/rankings/ui_rank_reward_popup.h"

#include "engine/widgets/label.h"
#include "engine/widgets/scroll_view.h"
#include "player/items/game_item.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"
#include "tables/table_manager.h"

COMPONENT(UI_Rank_RewardPopup);

namespace {

std::string BandOf(const TableDataResultRankBoardReward& row) {
  // A row for ranks 1 to 1 gives "1", and one for ranks 4 to 10 gives "4~10".
  const std::string ranks = row.minRank == row.maxRank ? std::to_string(row.minRank)
                                                       : fmt::format("{}~{}", row.minRank, row.maxRank);
  return Text("IDS_Guild_Main_RankUnit", ranks);
}

std::string_view TitleOf(RewardRankType type) {
  // RewardsOf returns only guild wars and raids, so the second title is the one for raids.
  return type == RewardRankType::GuildWar ? "IDS_Ranking_Reward_Title_01" : "IDS_Ranking_Reward_Title_02";
}

} // namespace

std::optional<RewardRankType> RewardsOf(RankBoard board) {
  if (board == RankBoard::GUILDWAR) return RewardRankType::GuildWar;
  if (board == RankBoard::RAID) return RewardRankType::Raid;
  return {};
}

void UI_Rank_RewardPopup::Describe(Kind<UI_Rank_RewardPopup>& kind) {
  kind.Widget("Body/LabelTitle", &UI_Rank_RewardPopup::titleLabel);
  kind.Widget("Body/ScrollView", &UI_Rank_RewardPopup::scrollView);
  kind.Widget("Body/ScrollView/Grid", &UI_Rank_RewardPopup::scrollGrid);
  kind.Operation("ClosePopup", &UI_Rank_RewardPopup::ClosePopup);
}

void UI_Rank_RewardPopup::OpenPopup(RewardRankType type, std::int32_t myRank) {
  titleLabel->SetText(Text(TitleOf(type)));
  // `auto` makes this a list of its own, so erasing from it leaves the table as it is. The rows
  // stay pointers into the table.
  auto rewards = TableManager::instance->tableDataResultRankBoardReward.GetDatas();
  std::erase_if(rewards, [type](const auto* row) { return RewardRankType{row->rankingType} != type; });
  // Both ends of a range count as inside: rank 10 marks the row for 4 to 10. Rank 0, for a player
  // without a place, marks none that starts at 1.
  rows.Fill(rewards, "Prefabs/OutGame/PVP/UI_PvpGiftListItem", *scrollGrid,
            [myRank](UI_PvpGiftListItem& item, const TableDataResultRankBoardReward* row) {
              const std::int32_t reward = row->rewardItemType;
              item.Show({.condition = BandOf(*row),
                         .name = GameItem::GetItemName(GameItem::GetItemType_ProductType(reward), reward),
                         .icon = row->rewardFileName,
                         .amount = row->itemValue,
                         .isOwn = row->minRank <= myRank && myRank <= row->maxRank});
            });
  Object().SetActive(true);
  scrollView->Reset();
  backEntry.Open(UI_POPUP_STATE::RANK_INFO, {this, &UI_Rank_RewardPopup::Hide});
}

// To be reached through ClosePopup: a direct call would hide the popup but leave its back entry
// open.
void UI_Rank_RewardPopup::Hide() {
  Object().SetActive(false);
}
