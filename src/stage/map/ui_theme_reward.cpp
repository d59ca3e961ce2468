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
  kind.Widget("spt_RewardFrame/lbl_RewardName", &Self::lbl_RewardThemeName);
  kind.Widget("lbl_Desc", &Self::lbl_RewardDesc);
  kind.Widget("spt_RewardItem", &Self::spt_ItemIcon);
  kind.Widget("spt_RewardItem/spt_MiddleBG", &Self::spt_ItemGradeBG);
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

void UI_ThemeReward::Init(std::string_view /*_themeName*/, std::int32_t _itemID, int _itemCount) {
  Object().SetActive(true);
  const TableManager& tables = *TableManager::instance;
  if (!UpdateItemData(tables.tableBaseItemInfo.GetData(_itemID)))
    UpdateItemData(tables.tableDataUpgradeItem.GetData(_itemID));
  lbl_RewardThemeName->SetText(Text("SysMsg_Complete_Reward"));
  lbl_RewardDesc->SetText(Text("IDS_Theme_Reward_Desc",
                               fmt::format("{}{}[-]", colorHexCode.at(itemGrade), itemName), _itemCount));
  spt_ItemGradeBG->SetName(Format("item_bg_grade_0{0}", itemGrade + 1));
  CommonMethod::SetSprite(spt_ItemIcon, spriteName);
}

bool UI_ThemeReward::UpdateItemData(const TableDataBaseItem* _itemInfo) {
  if (_itemInfo) KeepItem(_itemInfo->name_kor, _itemInfo->grade, _itemInfo->spriteName);
  return _itemInfo != nullptr;
}

bool UI_ThemeReward::UpdateItemData(const TableDataUpgradeItem* _upgradeItem) {
  if (_upgradeItem) KeepItem(_upgradeItem->name_kor, _upgradeItem->grade, _upgradeItem->sprite_fullpath);
  return _upgradeItem != nullptr;
}

void UI_ThemeReward::KeepItem(std::string_view nameKey, int grade, std::string_view sprite) {
  itemName = Text(nameKey);
  itemGrade = std::clamp(grade, 1, static_cast<int>(colorHexCode.size())) - 1;
  spriteName = sprite;
}

void UI_ThemeReward::OnClickOK() {
  Object().SetActive(false);
  if (completeReward) completeReward(curCompleteTheme);
}
