#pragma once
#include <optional>

#include "engine/scene/kind.h"
#include "features/rankings/ranking.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"
#include "ui/rewards/ui_pvp_gift_list_item.h"

class Label;
class ScrollView;

// Rankings with rewards, with their numbers in the table of rewards. The first two give a buff.
enum class RewardRankType : std::int32_t { None, TotalPower, GuildLevel, GuildWar, Raid };

// Returns the rewards that the popup shows, or `nullopt` if the ranking has none there.
std::optional<RewardRankType> RewardsOf(RankBoard board);

// Popup with the rewards for the places of a ranking. The player's own line is marked.
class UI_Rank_RewardPopup : public Component {
 public:
  static void Describe(Kind<UI_Rank_RewardPopup>& kind);
  void OpenPopup(RewardRankType type, std::int32_t myRank);
  void ClosePopup() { backEntry.Close(); }

 private:
  void Hide();

  Ref<Label> titleLabel;
  Ref<SceneObject> scrollGrid;
  Ref<ScrollView> scrollView;
  RowPool<UI_PvpGiftListItem> rows;
  BackEntry backEntry;
};
