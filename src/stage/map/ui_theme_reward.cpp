/*
 * Fills and shows the reward panel of a finished theme. ReceiveReward stores the theme's ID and
 * runs Init for each item; Init looks the item up, KeepItem puts its name, grade and sprite into
 * fields, and Init copies these into the widgets. The confirm button hides the panel and hands the
 * stored ID to the callback, if one has been set.
 */
#include "stage/map/ui_theme_reward.h"

#include "engine/base/format.h"
#include "engine/scene/object.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "player/items/base_items.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/stage_event_info.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_ThemeReward);

void UI_ThemeReward::Describe(Kind<UI_ThemeReward>& kind) {
  using Self = UI_ThemeReward;
  kind.Member("colorHexCode", &Self::colorHexCode);
  kind.Widget("spt_RewardFrame/lbl_RewardName", &Self::rewardThemeNameLabel);
  kind.Widget("lbl_Desc", &Self::rewardDescLabel);
  kind.Widget("spt_RewardItem", &Self::itemIconSprite);
  kind.Widget("spt_RewardItem/spt_MiddleBG", &Self::itemGradeBgSprite);
  kind.Operation("OnClickOK", &Self::OnClickOK);
}

void UI_ThemeReward::OnCreate() {
  instance = *this;
  Object().SetActive(false);
}

void UI_ThemeReward::ReceiveReward(std::int32_t themeID, const std::vector<BaseItem>& rewardInfos) {
  Object().SetActive(true);
  const StageEventInfo& firstStage =
      TableManager::instance->stageEventBaseData.GetStageEventData(themeID + 1);
  for (const BaseItem& item : rewardInfos) Init(firstStage.themeTitle(), item.ID, item.Value);
  curCompleteTheme = themeID;
}

void UI_ThemeReward::Init(std::string_view /*_themeName*/, std::int32_t itemID, int itemCount) {
  Object().SetActive(true);
  const TableManager& tables = *TableManager::instance;
  // The upgrade table is read only if the first table has no row for the ID, so an ID in both
  // takes its data from the first.
  if (!UpdateItemData(tables.tableBaseItemInfo.GetData(itemID)))
    UpdateItemData(tables.tableDataUpgradeItem.GetData(itemID));
  rewardThemeNameLabel->SetText(Text("SysMsg_Complete_Reward"));
  rewardDescLabel->SetText(
      Text("IDS_Theme_Reward_Desc", fmt::format("{}{}[-]", colorHexCode.at(itemGrade), itemName), itemCount));
  // The stored grade counts from 0 but the sprite names from 1: grade 3 is kept as 2 and gives
  // "item_bg_grade_03".
  itemGradeBgSprite->SetName(Format("item_bg_grade_0{0}", itemGrade + 1));
  CommonMethod::SetSprite(itemIconSprite, spriteName);
}

bool UI_ThemeReward::UpdateItemData(const TableDataBaseItem* itemInfo) {
  if (itemInfo) KeepItem(itemInfo->name_kor, itemInfo->grade, itemInfo->spriteName);
  return itemInfo != nullptr;
}

bool UI_ThemeReward::UpdateItemData(const TableDataUpgradeItem* upgradeItem) {
  if (upgradeItem) KeepItem(upgradeItem->name_kor, upgradeItem->grade, upgradeItem->sprite_fullpath);
  return upgradeItem != nullptr;
}

void UI_ThemeReward::KeepItem(std::string_view nameKey, int grade, std::string_view sprite) {
  itemName = Text(nameKey);
  // Keeps the grade a valid index into colorHexCode, which must not be empty. With five colours,
  // grade 0 becomes 0, 3 becomes 2, and 9 becomes 4.
  itemGrade = std::clamp(grade, 1, static_cast<int>(colorHexCode.size())) - 1;
  spriteName = sprite;
}

void UI_ThemeReward::OnClickOK() {
  // Hides the panel before the callback runs, so a callback that shows it again isn't undone.
  Object().SetActive(false);
  if (completeReward) completeReward(curCompleteTheme);
}
