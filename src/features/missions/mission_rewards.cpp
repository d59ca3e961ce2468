/*
 * Turns the rewards in the mission tables into items and shows them after a claim. ShowGetItemList
 * finds the row of each id, and gathers the rewards of all rows in one list of items for one
 * popup.
 */
#include "features/missions/mission_rewards.h"

#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_info.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/hero_class.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/popups/item_popups.h"
#include "ui/popups/quest_popups.h"

namespace {

// Each type but ACHIVEMENTS is looked up in the table of periods. The result may be null, so check
// it before use.
const QuestMission* Find(QuestType type, std::int32_t id) {
  if (type == QuestType::ACHIVEMENTS) return TableManager::instance->tableDataQuestAchieve.GetData(id);
  return TableManager::instance->tableDataQuestPeriod.GetData(id);
}

SharedItem ItemOf(const RewardLine& reward) {
  const ProductType type{reward.type};
  // For equipment, the id in the table is exchanged for the one that matches the leader's
  // character type; other rewards keep theirs.
  const std::int32_t id =
      type == ProductType::Equip
          ? GameItem::GetItemID_CharacterType(reward.id, UserInfo::instance().Account().LeaderCharater)
          : reward.id;
  return std::make_shared<CommonClass::ItemInfo>(type, std::int64_t(id), id, std::int32_t(reward.count));
}

} // namespace

std::vector<RewardLine> RewardsOf(const QuestMission& row) {
  std::vector<RewardLine> rewards;
  for (const auto& [type, id, count] : row.Rewards()) rewards.push_back({type, id, count});
  return rewards;
}

void ShowGetItemList(QuestType type, const MissionProgress::Ids& ids) {
  SharedItems items;
  for (const std::int32_t id : ids) {
    const QuestMission* row = Find(type, id);
    if (row) std::ranges::transform(RewardsOf(*row), std::back_inserter(items), ItemOf);
  }
  // Ids without a row or without rewards add nothing, and an empty list opens no popup.
  if (items.empty()) return;
  if (ids.size() > 1)
    return CommonMethod::CreateEventOpenDirectGetItem(std::move(items),
                                                      [] { ShowTooltipText("SysMsg_Reward_Post_Send"); });
  // Exactly one id is left here, and `items` is not empty, so its row was found above and Find
  // can't return null.
  const std::string title = CommonMethod::GetQuestLocalText(Find(type, ids.front())->localize_title);
  CommonMethod::CreateEventOpenQuestReward(std::move(items), "[" + title + "]" + Text("SysMsg_Complete"),
                                           Text("SysMsg_Reward_Post_Send"));
}
