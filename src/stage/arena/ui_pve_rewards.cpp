// The rewards of the arena: claiming those for wins, and the list of all rewards.
#include "engine/widgets/button.h"
#include "engine/widgets/scroll_view.h"
#include "hud/hud_widgets.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "stage/arena/ui_pve.h"
#include "stage/arena/ui_pve_ready_rank_info.h"
#include "stage/top_menu/ui_top_menu.h"
#include "tables/local_text.h"
#include "tables/rows/result_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"

using enum PVE_REWARD_TYPE;

namespace {

// An amount of 0 with empty texts stands for a row that gives nothing.
struct Gift {
  int amount = 0;
  std::string name{}, icon{};
};

struct RewardLine {
  std::string condition;
  Gift gift;
  bool isOwn = false; // true for the tier or rank that the player has
};

// Returns the first item or currency in the row.
Gift SetTableRewardData(const TableDataResultRank& row) {
  // An item hides the currencies: a row with an item and 500 gold yields just the item.
  if (row.resultItemType >= 1) {
    const ProductType type{row.resultItemType};
    return {row.resultItemValue, GameItem::GetItemName(type, row.resultItemId),
            GameItem::GetItemIconPath(type, row.resultItemId, CommonClass::ItemInfo::IconProperty::Icon)};
  }
  // The order sets the priority. A row with 0 gold, 30 green rubies and 5 red ones yields the 30
  // green rubies.
  const Gift currencies[] = {
      {row.resultGoldValue, "IDS_CommonIcon_Gold", "UI/prefab/Item_BG/item_wealth_01"},
      {row.resultGreenRubyValue, "Wealth_name_1", "UI/Prefab/Goods_Icon/goods_icon_Gem_01"},
      {row.resultRedRubyValue, "Wealth_name_6", "UI/Prefab/Goods_Icon/goods_icon_RedGem_01"}};
  for (const auto& [amount, nameKey, icon] : currencies) {
    if (amount >= 1) return {amount, Text(nameKey), icon};
  }
  return {};
}

// Turns a range of season ranks into a line. With ranks 4 to 10, the text names both ends and a
// player of rank 7 owns the line; with equal ends, the text names one rank.
RewardLine LineOf(const TableDataResultRankSeason& row) {
  const Gift gift{row.redruby_value, Text(row.item_localize), row.reward_file_name};
  const int rank = PVE_Data::CombatSeasonRank, best = row.season_min_rank, worst = row.season_max_rank;
  // A non-zero value here makes an open-ended line. With 101, ranks 101 and 250 both own it, and
  // so does rank 0.
  if (row.season_etc_rank != 0)
    return {Text("IDS_Battle_Season_Value3"), gift, rank == 0 || rank >= row.season_etc_rank};
  const std::array ranks{std::to_string(best), std::to_string(worst)};
  return {
      best == worst ? Text("IDS_Battle_Season_Value1", ranks[0]) : Text("IDS_Battle_Season_Value2", ranks),
      gift, best <= rank && rank <= worst};
}

// Builds the list of one tab, starting with the highest row id. It relies on ids that run from 1
// to the number of rows; gaps are skipped.
std::vector<RewardLine> RewardDataSetting(PVE_REWARD_TYPE type) {
  const TableManager& tables = *TableManager::instance;
  std::vector<RewardLine> lines;
  for (int id = tables.tableDataResultRank.GetCount(); id >= 1; --id) {
    const auto* row = tables.tableDataResultRank.GetData(id);
    if (!row || PVE_REWARD_TYPE{row->resultType} != type) continue;
    lines.push_back({Text(row->desc), SetTableRewardData(*row), row->rankTierType == PVE_Data::curTierId});
  }
  // The season tab also gets the lines for ranks, placed after those for tiers.
  if (type != SEASON) return lines;
  for (const auto* row : tables.tableDataResultRankSeason.GetDatas()) lines.push_back(LineOf(*row));
  return lines;
}

} // namespace

void UI_PVE::OnClick_GetDailyReward() {
  if (!PVE_Data::isGetDailyReward) Claim(DAY, PVE_Data::curBattleRewardCnt, "IDS_Battle_Tooltip2");
}

// Claims the WEEK type. SEASON is a tab of the popup and is not claimed here.
void UI_PVE::OnClick_GetSeasonReward() {
  if (!PVE_Data::isGetSeasonReward) Claim(WEEK, PVE_Data::curSeasonRewardCnt, "IDS_Battle_Tooltip3");
}

void UI_PVE::Claim(PVE_REWARD_TYPE type, int wins, std::string_view refusalKey) {
  // The row whose id is the number of the reward's type contains the number of wins that are needed. It is
  // the same in all tiers.
  const auto* row = TableManager::instance->tableDataResultRank.GetData(static_cast<std::int32_t>(type));
  // With a condition of 5, 4 wins show the refusal and 5 send the claim. If there is no row, the
  // wins are not checked here.
  if (row && wins < row->resultCondition) return ShowTooltipText(refusalKey);
  // The window may be gone by the time the callback runs, so it keeps a Ref and tests it.
  ClaimCombatReward(type, [window = Ref(*this)] {
    if (!window) return;
    window->ShowClaims();
  });
}

// The flags are true once a reward has been claimed, hence the negation.
void UI_PVE::ShowClaims() {
  rankInfoPanel->EnableDailyBtn(!PVE_Data::isGetDailyReward);
  rankInfoPanel->EnableSeasonBtn(!PVE_Data::isGetSeasonReward);
}

// Hands PopupCloseEvent to the entry as its close handler. CloseRewardPopup therefore just closes
// the entry, and hiding the popup and restoring the camera stay in one place.
void UI_PVE::OpenRewardPopup() {
  SetShown(rewardPopup, true);
  SetCameraMove(false);
  ShowRewards(DAY);
  rewardEntry.Open(UI_POPUP_STATE::PVE_REWARD_POPUP, {this, &UI_PVE::PopupCloseEvent});
}

void UI_PVE::CloseRewardPopup() {
  rewardEntry.Close();
}

void UI_PVE::PopupCloseEvent() {
  SetShown(rewardPopup, false);
  // The camera may be dragged in the ranking row alone, so closing the popup must not allow it
  // elsewhere.
  SetCameraMove(curUIstate == PVE_READY_STATE::PVE_RANKING);
}

void UI_PVE::ShowRewards(PVE_REWARD_TYPE type) {
  PopupTabSetting(type);
  RewardPopupListSetting(type);
}

// The order of the tabs must match that of PopupTabButton and PopupTabLabel, which are indexed by
// the same number.
void UI_PVE::PopupTabSetting(PVE_REWARD_TYPE type) {
  constexpr std::array tabs{DAY, WEEK, SEASON};
  for (std::size_t tab = 0; tab < tabs.size(); ++tab) {
    const bool isChosen = tabs[tab] == type;
    PopupTabButton.at(tab)->SetSprite(Button::State::Normal, isChosen ? "btn_set_01" : "btn_set_02");
    PopupTabLabel.at(tab)->color = isChosen ? chosenTabText : otherTabText;
  }
}

void UI_PVE::RewardPopupListSetting(PVE_REWARD_TYPE type) {
  rewardRows.Fill(RewardDataSetting(type), "Prefabs/OutGame/PVP/UI_PvpGiftListItem", rewardGrid->Object(),
                  [](UI_PvpGiftListItem& row, const RewardLine& line) {
                    // These names bind by position, so they must follow the order of the members
                    // of RewardLine.
                    const auto& [condition, gift, isOwn] = line;
                    row.Show({condition, gift.name, gift.icon, gift.amount, isOwn});
                  });
  // Runs after the rows are filled, because the new list may differ in length from the last one.
  rewardScrollView->Reset();
}
