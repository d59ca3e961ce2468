#pragma once
#include <optional>

#include "engine/scene/kind.h"
#include "features/rankings/ranking.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"
#include "ui/rewards/ui_pvp_gift_list_item.h"

class Label;
class ScrollView;

// The rankings that are rewarded, as the table of rewards numbers them. The first two earn a buff.
enum class RewardRankType : std::int32_t { None, TotalPower, GuildLevel, GuildWar, Raid };

// What the popup lists; none for boards without.
std::optional<RewardRankType> RewardsOf(RankBoard board);

// What the places of a ranking earn. The player's own line is marked.
class UI_Rank_RewardPopup : public Component {
 public:
  static void Describe(Kind<UI_Rank_RewardPopup>& kind);
  void OpenPopup(RewardRankType type, std::int32_t myRank);
  void ClosePopup() { backEntry.Close(); }

 private:
  void Hide();

  Ref<Label> lbl_title;
  Ref<SceneObject> scrollGrid;
  Ref<ScrollView> scrollView;
  RowPool<UI_PvpGiftListItem> rows;
  BackEntry backEntry;
};
