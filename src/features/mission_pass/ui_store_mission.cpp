/*
 * Fills the page of one mission package in the store. Show looks up the package's mission row and
 * the row by which it is sold, and goes on only if both exist; it sets the texts and pictures,
 * then ShowReward, ShowBuyButton and ShowMissions fill their own parts. ShowReward keeps the id of
 * the reward it drew, and a touch on the card reads that id later. A click on the button is passed
 * on to the store manager.
 */
#include "features/mission_pass/ui_store_mission.h"

#include "core/resources/asset_bundle_manager.h"
#include "core/settings/game_option.h"
#include "engine/base/replaced.h"
#include "engine/widgets/label.h"
#include "engine/widgets/picture.h"
#include "engine/widgets/scroll_view.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"
#include "features/shop/goods_price.h"
#include "features/shop/ui_store_manager.h"
#include "gear/rewards/ui_quest_reward_slot.h"
#include "tables/local_text.h"
#include "ui/popups/ui_common.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_StoreMission);

using PackageState = StoreData::PackageState;
using enum StoreData::MissionType;

void UI_StoreMission::Describe(Kind<UI_StoreMission>& kind) {
  using Self = UI_StoreMission;
  kind.Widget("ImmediatelyReward", &Self::card);
  kind.Widget("ImmediatelyReward/LabelName", &Self::name);
  kind.Widget("ImmediatelyReward/LabelHeadLine", &Self::headline);
  kind.Widget("ImmediatelyReward/TextureIcon", &Self::picture);
  kind.Widget("ImmediatelyReward/BuyButton", &Self::buyButton);
  kind.Widget("ImmediatelyReward/Reward", &Self::reward);
  kind.Widget("ImmediatelyReward/BuyButton/Price", &Self::price);
  kind.Widget("LabelRepurchase", &Self::repurchase);
  kind.Widget("LabelBuyType", &Self::buyType);
  kind.Widget("List", &Self::list);
  kind.Widget("List/Days", &Self::days);
  kind.Widget("List/Rows", &Self::rows);
  kind.Widget("List/Pairs", &Self::pairs);
  kind.Widget("MainReward", &Self::mainReward);
  kind.Widget("TextureBG", &Self::ground);
  kind.Operation("OnClickBuy", &Self::OnClickBuy);
  kind.Operation("OnClickItem", &Self::OnClickItem);
}

void UI_StoreMission::OnClickBuy() {
  // No package id is passed, so the manager must know by itself which package is chosen.
  UI_StoreManager::instance->EventClickedBuyMissionItemButton();
}

void UI_StoreMission::OnClickItem() {
  constexpr float besidePage = 170;
  if (rewardId > 0 && UI_Common::instance)
    UI_Common::instance->OpenPopupSimpleItemInfoUI(rewardId, Object(), besidePage);
}

void UI_StoreMission::Show(int packageId) {
  const Mission* package = StoreData::FindMission(packageId);
  const auto* sold = StoreData::PackageOf(packageId);
  // The page is shown or hidden before the early return, so an id without both rows hides the page
  // instead of leaving the previous package visible.
  Object().SetActive(package && sold);
  if (!package || !sold) return;
  name->SetText(Text(sold->name));
  CommonMethod::SetSprite(picture, sold->packageImage);
  const std::string path = Replaced(sold->bgImage, "[n]", GameOption::GetNationCode());
  ground->texture = AssetBundleManager::Load<Texture>(path);
  repurchase->SetText(StoreData::GetLabelRepurcahse(sold));
  buyType->SetText(StoreData::GetLabelBuyType(sold));
  ShowReward(*package, *sold);
  ShowBuyButton(packageId);
  ShowMissions(*package);
}

void UI_StoreMission::ShowReward(const Mission& package, const RES_ShopPackageGoodsEntity& sold) {
  constexpr int none = -1;
  // A type of -1 marks an empty reward, and goods given at purchase win over the final reward.
  // With goodsType[0] = 3 and productId1 = 5 the goods of type 3 appear as the reward for buying;
  // with -1 and 5 it is the final reward; with -1 and -1 both headline and reward are hidden.
  const bool isAtOnce = sold.goodsType[0] != none, isLast = package.productId1 != none;
  headline->SetText(Text(isAtOnce ? "SysMsg_Buy_Reward" : "SysMsg_All_Reward"));
  SetShown(headline, isAtOnce || isLast);
  SetShown(reward, isAtOnce || isLast);
  const RewardLine shown = isAtOnce ? RewardLine{sold.goodsType[0], sold.goodsValue[0], sold.goodsCount[0]}
                                    : RewardLine{package.productId1, package.rewardId1, package.rewardCount1};
  // If there is no reward, `shown` holds the package's empty entry, so its id must not be used.
  // The 0 also turns off the touch on the card below.
  rewardId = isAtOnce || isLast ? shown.id : 0;
  if (rewardId != 0) reward->Show(shown);
  card->SetEnabled(rewardId > 0);
}

void UI_StoreMission::ShowBuyButton(int packageId) {
  const PackageState state = StoreData::CheckPackageState(packageId);
  // The button stays usable in every state but None, so also in EnableReceive, where its text
  // offers the reward instead of a price.
  buyButton->Allow(state != PackageState::None, "IDS_WhyNot_Bought");
  if (state != PackageState::EnablePurchase)
    return price->Say(
        Text(state == PackageState::EnableReceive ? "IDS_Shop_Package_Get_Btn_1" : "SysMsg_Sell_Complete"));
  if (const auto goods = StoreData::FindMissionPackage(packageId)) price->Show(*goods);
}

void UI_StoreMission::ShowMissions(const Mission& package) {
  const StoreData::MissionType type{package.packageType};
  std::vector<const Mission*> missions;
  // Both ends belong to the range, and ids without a row are skipped: from 11 to 14 without a row
  // 13, the list is 11, 12, 14. The ids rise, so the last element is the mission with the highest
  // id.
  for (int id = package.missionMinId; id <= package.missionMaxId; ++id) {
    if (const Mission* mission = StoreData::FindMission(id)) missions.push_back(mission);
  }
  // The last mission moves out of the list only if another remains there. Of 11, 12, 14, mission
  // 14 goes to `mainReward` and two stay; a single mission stays in the list.
  const bool hasMainReward = (type == Type2 || type == Type4) && missions.size() > 1;
  SetShown(mainReward, hasMainReward);
  if (hasMainReward) {
    mainReward->Show(*missions.back(), type);
    missions.pop_back();
  }
  SetShown(days, type == Type1);
  SetShown(pairs, type == Type6);
  SetShown(rows, type != Type1 && type != Type6);
  if (type == Type1) {
    // All days count from one date, the update date of the first mission's progress. Without such
    // progress they get a default DateTime.
    const auto* first = StoreData::ProgressOf(package.missionMinId);
    dayCells.Fill(missions, "Prefabs/OutGame/Store/StoreUI/UI_MissionStoreType1ScrollViewItem", *days,
                  [purchase = first ? first->updateDate : DateTime()](auto& cell, const Mission* mission) {
                    cell.Show(*mission, purchase);
                  });
  } else {
    // Both pools hold the same component but fill from different prefabs, so their rows can't be
    // shared.
    auto& pool = type == Type6 ? missionPairs : missionRows;
    pool.Fill(
        missions,
        type == Type6 ? "Prefabs/OutGame/Store/StoreUI/UI_MissionStoreType6ScrollViewItem"
                      : "Prefabs/OutGame/Store/StoreUI/UI_MissionStoreScrollViewItem",
        type == Type6 ? *pairs : *rows,
        [type](UI_MissionStoreScrollViewItem& row, const Mission* mission) { row.Show(*mission, type); });
  }
  // Scrolls back only when another package is shown, so redrawing the same one keeps the player's
  // place. The exchange stores the new id in either case.
  if (std::exchange(shownPackage, package.missionPackageId) != package.missionPackageId) list->Reset();
}
