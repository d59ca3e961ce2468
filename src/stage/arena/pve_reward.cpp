/*
 * Claims an arena reward and handles the reply: it marks the reward as claimed, stores the items,
 * opens the popup and then informs the caller.
 */
#include "stage/arena/pve_reward.h"

#include "net/ask_once.h"
#include "player/items/item_info.h"
#include "protocol/content/arena.h"
#include "protocol/wire/protocol_ids.h"
#include "stage/arena/pve_data.h"
#include "stage/run/stage_result_info.h"
#include "tables/rows/kinds/wealth_type.h"
#include "ui/popups/item_popups.h"

namespace {

// Shows the reward and stores its items. Currencies are only shown, because the server sends their new totals
// separately.
void PacketResultHeroCombatReward(const Receive_Game_Reward_Combat& reward) {
  const PVE_REWARD_TYPE type{reward.nRewardType};
  // LEVEL_UP and SEASON have no flag here, so for them only the items and the popup follow.
  if (type == PVE_REWARD_TYPE::DAY) PVE_Data::isGetDailyReward = true;
  if (type == PVE_REWARD_TYPE::WEEK) PVE_Data::isGetSeasonReward = true;

  SharedItems shown;
  for (const auto& [currency, amount] : {std::pair{WealthType::Gold, reward.nRewardGold},
                                         {WealthType::Crystal, reward.nRewardCashGreen},
                                         {WealthType::Cash, reward.nRewardCashRed}}) {
    const auto id = static_cast<std::int32_t>(currency);
    // Currencies with an amount of 0 are left out: 500 gold and nothing else gives one entry.
    if (amount != 0) shown.push_back(MakeItem(ProductType::Goods, id, id, static_cast<std::int64_t>(amount)));
  }
  // The gains are stored once, and the same shared items are then shown behind the currencies.
  const SharedItems items = KeepGains(reward.listEquip, reward.listCost, reward.listBooks);
  shown.insert(shown.end(), items.begin(), items.end());
  CommonMethod::CreateEventOpenDirectGetItem(std::move(shown));
}

} // namespace

void ClaimCombatReward(PVE_REWARD_TYPE type, std::function<void()> taken) {
  Request_Game_Reward_Combat request(WorldMap_CM_Protocol::CM_GAME_REWARD_COMBAT);
  request.nRewardType = static_cast<std::uint8_t>(type);
  AskOnce(request, {std::nullopt,
                    [taken = std::move(taken)](const Receive_Game_Reward_Combat& reward) {
                      // Comes before the callback, so that the caller already finds the flag set
                      // and the items stored. The callback may be empty, and calling an empty
                      // function would throw.
                      PacketResultHeroCombatReward(reward);
                      if (taken) taken();
                    },
                    Nothing});
}
