/*
 * Shows an item that is to be combined into its next grade, and works out the chance of a new
 * option as materials are chosen. InitPopup has to come first, because the checks and the rate
 * read the item that it stores through SetInfoData. A change of the materials goes from
 * ChangeMaterialItem to SetOptionSuccessText, which gets the number from GetOptionSuccessRate. The
 * rate is only shown, while WhyNot decides whether the button can be used.
 */
#include "gear/upgrade/ui_popup_combine.h"

#include "engine/base/color.h"
#include "engine/widgets/label.h"
#include "gear/items/ui_item_status_info.h"
#include "gear/upgrade/ui_combine_item_info.h"
#include "gear/upgrade/ui_panel_transcendence.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/dim_button.h"
#include "ui/widgets/price.h"

COMPONENT(UI_PopupCombine);

namespace {

constexpr Color certainTop = FromRgb(255, 239, 162), certainBottom = FromRgb(230, 175, 84);

const TableDataItemLevelUpInfo* StepOf(const CommonClass::ItemInfo& item) {
  return TableManager::instance->tableDataItemLevelUpInfo.GetData(item.GetTableID());
}

// Returns how much the item adds to the chance as a material. Depends on its level.
int AddedRate(const CommonClass::ItemInfo& piece) {
  // The level table is keyed by exp_id plus level, so an exp_id of 1000 and a level of 5 read row
  // 1005. If either row is absent, the item adds 0.
  const auto* row = EquipmentRow(piece.GetTableID());
  const auto* level =
      row ? TableManager::instance->tableDataLevelUpExpItem.GetData(row->exp_id + piece.GetLevel()) : nullptr;
  return level ? level->addRate : 0;
}

// A stone whose option_type has no status row is worded as a rate stone, under its own name.
// Otherwise the text gives the stat and its value.
std::string StoneText(const TableDataUpgradeItem& stone) {
  const auto* stat = TableManager::instance->tableDataStatusID.GetData(stone.option_type);
  if (!stat) return Text("IDS_Stone_RateStone", Text(stone.name_kor));
  return Text("IDS_Stone_OptionStone", Text(stat->name_kor), stone.option_value);
}

// Takes percent: 0 is grey, 49.99 is still the darker orange, and 50 starts the lighter one. From
// 100 on the plain default is returned, because SetOptionSuccessText adds a gradient there.
Color ColorOf(float rate) {
  if (rate <= 0) return FromRgb(218, 218, 218);
  if (rate >= 100) return {};
  return rate < 50 ? FromRgb(255, 90, 0) : FromRgb(255, 168, 0);
}

} // namespace

void UI_PopupCombine::Describe(Kind<UI_PopupCombine>& kind) {
  using Self = UI_PopupCombine;
  kind.Extends<UI_PoupItemBase>();
  kind.Member("mainItemInfo", &Self::mainItemInfo);
  kind.Member("materialInfo", &Self::materialInfo);
  kind.Widget("Frame/CombineInfoGroup/LB_Rate", &Self::optionSuccessRateLabel);
  kind.Widget("Frame/CombineInfoGroup/LB_Text", &Self::subStoneOptionLabel);
  kind.Widget("Frame/Btn_Combine", &Self::combineButton);
  kind.Widget("Frame/Btn_Combine/Price", &Self::combineCostLabel);
}

void UI_PopupCombine::InitPopup(const SharedItem& item) {
  SetInfoData(item);
  mainItemInfo->InitItemStatusInfo(item);
  mainItemInfo->SetAddValue(false);
  materialInfo->InitInfoData(*item);
  if (const auto* step = StepOf(*item)) combineCostLabel->Show({WealthType::Gold, step->upgrade_goldCost});
  SetOptionSuccessText({});
  combineButton->AllowUnless([this] { return WhyNot(); });
}

// The order decides which reason the player reads if several apply: no next grade, then the item's
// own level, then the level for wearing the next grade, and last the stones.
std::string UI_PopupCombine::WhyNot() const {
  const auto* row = EquipmentRow(itemInfo->GetTableID());
  const auto* step = StepOf(*itemInfo);
  if (!row || !step) return Text("IDS_Inventory_Msg_ReachGradeLimit");
  if (itemInfo->GetLevel() < row->maxlv) return Text("IDS_Item_MustReachLevel", row->maxlv);
  if (const std::int32_t level = WornFrom(step->upgrade_id); level > 0)
    return Text("IDS_Combine_WornFrom", level);
  const Cost stones(step->upgrade_stone_id, step->upgrade_stone_value);
  return stones.CanPay() ? std::string() : Text("IDS_Inventory_Msg_NotEnoughMat");
}

void UI_PopupCombine::ChangeMaterialSoulStone(const SharedItem& stone) {
  materialInfo->SetMaterialSoulStone(stone);
}

void UI_PopupCombine::ChangeMaterialItem(const SharedItems& materials) {
  materialInfo->SetAddMaterialItem(materials);
  SetOptionSuccessText(materials);
}

// Adds up hundredths of a percent and returns percent, at most 100. With a base of 1000, stones
// worth 500, and pieces worth 300 at a revision_rate of 20000, the bonus is 300 * 20000 * 0.0001 =
// 600, and the result is 2100 * 0.01 = 21. It also writes the line about the stone, so a call
// changes the popup.
float UI_PopupCombine::GetOptionSuccessRate(const SharedItems& materials) {
  if (IsFull(Transcendence_Type::OPTION, *itemInfo->equip_item)) {
    subStoneOptionLabel->SetText(Text("IDS_Stone_EquipSlotErr"));
    return 0;
  }
  const auto* step = StepOf(*itemInfo);
  int stones = 0, pieces = 0;
  std::string text;
  for (const SharedItem& material : materials) {
    if (material->item_category == itemInfo->item_category) {
      pieces += AddedRate(*material);
    } else if (const auto* stone = UpgradeItemRow(material->GetTableID())) {
      stones += stone->option_rate;
      if (stones > 0) text = StoneText(*stone);
    }
  }
  const float bonus =
      step ? static_cast<float>(pieces) * static_cast<float>(step->revision_rate) * 0.0001f : 0;
  // No stone has set a text, so the line depends on whether the pieces add anything.
  if (text.empty()) text = Text(bonus > 0 ? "IDS_Stone_Equip" : "IDS_Stone_NotItem");
  subStoneOptionLabel->SetText(text);
  const float base = step ? static_cast<float>(step->base_success_rate) : 0;
  return std::min((base + static_cast<float>(stones) + bonus) * 0.01f, 100.0f);
}

void UI_PopupCombine::SetOptionSuccessText(const SharedItems& materials) {
  const float rate = GetOptionSuccessRate(materials);
  const bool isCertain = rate >= 100;
  optionSuccessRateLabel->SetText(fmt::format("{:.2f}%", rate));
  optionSuccessRateLabel->color = ColorOf(rate);
  // Sets the gradient in both cases, as the label would otherwise keep the gold of an earlier rate
  // of 100.
  optionSuccessRateLabel->style.gradientTop = isCertain ? certainTop : Color();
  optionSuccessRateLabel->style.gradientBottom = isCertain ? certainBottom : Color();
}
