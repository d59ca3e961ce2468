// Experience of equipment, and how much more materials would give.
#include "gear/items/item_growth.h"

#include "engine/base/number.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "gear/items/ui_item_object_slot.h"
#include "gear/items/ui_item_status_info.h"
#include "player/items/item_info.h"
#include "player/items/item_rows.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/item_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"

using CommonClass::ItemInfo;

namespace {

// How far the gauge moves in each frame, for each level that it passes.
constexpr float previewStep = 0.05f, confirmedStep = 0.1f;

// The rows of an item's levels have consecutive ids from exp_id on: with an exp_id of 1000, level
// 5 is row 1005. Returns null if the item or the level has no row, which also ends the loops
// below.
const TableDataLevelUpExpItem* ExpRow(std::int32_t itemId, std::int32_t level) {
  const auto* row = EquipmentRow(itemId);
  return row ? TableManager::instance->tableDataLevelUpExpItem.GetData(row->exp_id + level) : nullptr;
}

// An item without a row counts as not at its highest level, so loops also need the check for a
// missing level row.
bool IsAtMost(std::int32_t itemId, std::int32_t level) {
  const auto* row = EquipmentRow(itemId);
  return row && level >= row->maxlv;
}

// Returns the progress within a level. Levels that need no experience count as full.
float ShareOf(std::int64_t exp, const TableDataLevelUpExpItem* level) {
  // 30 of 120 points give 0.25. Surplus experience is capped at 1, and so is a level without a
  // row.
  return level && level->needExp > 0 ? std::min(Share<std::int64_t>(exp, level->needExp), 1.0f) : 1;
}

} // namespace

// The value depends on the material's level alone; progress within that level adds nothing.
std::int64_t ExpAsMaterial(const ItemInfo& item) {
  const auto* row = ExpRow(item.GetTableID(), item.GetLevel());
  return row ? row->giveExp : 0;
}

// Starts below zero by the experience already gathered, then adds the need of each level left. At
// level 8 of 10 with 30 points, and needs of 100 and 120, the result is 190.
std::int64_t ExpToLastLevel(const ItemInfo& item) {
  std::int64_t exp = -item.GetExp();
  std::int32_t level = item.GetLevel();
  for (const auto* row = ExpRow(item.GetTableID(), level); row && !IsAtMost(item.GetTableID(), level);
       row = ExpRow(item.GetTableID(), ++level))
    exp += row->needExp;
  return exp;
}

// A running animation would overwrite the new values, so it is stopped first. levelsShown and
// shareShown record what the gauge shows, counted from the item's own level, and later animations
// start from them. IsMaxLv has to be set before ShowExp, which reads it.
void UI_ItemStatusInfo::InitItemGaugeBar(const BaseEquipItem& piece) {
  StopAllRoutines();
  IsMaxLv = IsAtMost(piece.ItemID, piece.ItemLevel);
  levelsShown = 0;
  shareShown = IsMaxLv ? 1 : ShareOf(piece.ItemExp, ExpRow(piece.ItemID, piece.ItemLevel));
  ShowGauge(shareShown);
  plusGauge->SetValue(0);
  ShowExp(piece.ItemLevel, shareShown);
}

// The percentage is cut, not rounded: a share of 0.4567 shows 45. At the highest level the text
// ignores both arguments.
void UI_ItemStatusInfo::ShowExp(std::int32_t level, float share) {
  // Round to thousandths first, since 0.29 times 100 is a little less than 29.
  const auto percent = Truncate<std::int32_t>(std::round(share * 100'000) / 1'000);
  itemExpGaugeLabel->SetText(IsMaxLv ? "MAX" : Format("LV{0}        {1} %", level, percent));
}

void UI_ItemStatusInfo::ShowGauge(float share) {
  SetShown(baseGauge, share > 0);
  baseGauge->SetValue(share);
}

void UI_ItemStatusInfo::SetPopupMaterialItem(const SharedItem& item, const SharedItems& materials) {
  if (!item || !item->equip_item) return;
  SetExp(item, materials);
  MoveToPreview();
}

// Adds up all experience and then pays for level after level. With 50 points at level 3, materials
// worth 300, and needs of 100, 200 and 400, the item passes two levels and keeps 50 points, a
// share of 0.125. At the highest level the rest is dropped and the share is 1.
ItemGrowth GrowthBy(const SharedItems& materials, const ItemInfo& item) {
  const std::int32_t id = item.GetTableID(), level = item.GetLevel();
  std::int64_t exp = item.GetExp();
  for (const SharedItem& material : materials) exp += ExpAsMaterial(*material);
  ItemGrowth growth;
  for (const auto* row = ExpRow(id, level);
       row && exp >= row->needExp && !IsAtMost(id, level + growth.levels);
       row = ExpRow(id, level + growth.levels)) {
    exp -= row->needExp;
    ++growth.levels;
  }
  const bool isFull = IsAtMost(id, level + growth.levels);
  growth.share = isFull ? 1 : ShareOf(exp, ExpRow(id, level + growth.levels));
  return growth;
}

// Keeps the growth in preview for ShowPreview and MoveToPreview, so it has to run before them.
void UI_ItemStatusInfo::SetExp(const SharedItem& item, const SharedItems& materials) {
  preview = GrowthBy(materials, *item);
  const std::int32_t level = item->GetLevel() + preview.levels;
  IsMaxLv = IsAtMost(item->GetTableID(), level);
  ShowExp(level, preview.share);
  if (const auto* row = EquipmentRow(item->GetTableID())) itemSlot->SetLevelText(level, row->grade, true);
  ShowPreview(*item);
}

// Raises the level of a copy and compares it with the item, which needs the copy to have its own
// equip_item. Values are cut to whole numbers as in the display: 10.9 and 11.2 appear as 10 and
// 11.
void UI_ItemStatusInfo::ShowPreview(const ItemInfo& item) {
  ItemInfo grown(item);
  grown.SetLevel(item.GetLevel() + preview.levels);
  SetStatus(*grown.equip_item);
  const BaseEquipItem &now = *item.equip_item, &next = *grown.equip_item;
  const bool grows = preview.levels > 0;
  if (now.MainAbility && next.MainAbility)
    SetMainAddValue(grows, now.MainAbility->ID, std::trunc(now.MainAbility->Value),
                    std::trunc(next.MainAbility->Value));
  // Stops at the shorter of the item's abilities and the lines on screen. The grown copy is read
  // at the same index, so it must list its abilities in the same order.
  for (std::size_t i = 0; i < std::min(now.Abilitys.size(), listSubStat.size()); ++i) {
    const bool isSeen = listSubStat[i]->Object().Parent()->Active();
    SetSubAddValue(grows && isSeen, i, now.Abilitys[i].ID, std::trunc(now.Abilitys[i].Value),
                   std::trunc(next.Abilitys[i].Value));
  }
}

void UI_ItemStatusInfo::MoveToPreview() {
  // Compares levels first and the share only within the same level. Removing materials makes the
  // gauge run backwards.
  const bool isLess =
      preview.levels < levelsShown || (preview.levels == levelsShown && preview.share < shareShown);
  // At the highest level the gauge stays full instead of starting the next level.
  if (IsMaxLv && preview.levels > 0) --preview.levels;
  shareShown = preview.share;
  StopAllRoutines();
  StartRoutine(
      MoveGauge(preview.share, std::abs(preview.levels - levelsShown), isLess ? -previewStep : previewStep));
}

// Expects IsMaxLv and shareShown to describe the item after its growth, as InitItemGaugeBar leaves
// them. At the highest level one step less is run, because the gauge ends full on the level
// before.
void UI_ItemStatusInfo::ItemExpAniStart(const BaseEquipItem& before, const BaseEquipItem& now) {
  const std::int32_t levels = std::max(now.ItemLevel - before.ItemLevel - (IsMaxLv ? 1 : 0), 0);
  // Counted from the new level, so growing from 4 to 6 starts at -2, and MoveGauge brings it back
  // to 0.
  levelsShown = -levels;
  ShowGauge(ShareOf(before.ItemExp, ExpRow(before.ItemID, before.ItemLevel)));
  StopAllRoutines();
  StartRoutine(MoveGauge(shareShown, levels, confirmedStep));
}

// Runs one segment for each level passed and a last one to the share. The step grows with the
// number of levels: three levels at 0.05 move by 0.2 a frame, so large gains don't take much
// longer.
Routine UI_ItemStatusInfo::MoveGauge(float share, std::int32_t levels, float way) {
  const float begin = way > 0 ? 0 : 1, step = std::abs(way) * static_cast<float>(levels + 1);
  for (std::int32_t segment = 0; segment <= levels; ++segment) {
    float value = segment == 0 ? baseGauge->Value() : begin;
    // Updated as each segment begins, so an animation that is stopped midway leaves the right
    // level for the next one.
    if (segment > 0) levelsShown += way > 0 ? 1 : -1;
    const float target = segment == levels ? share : 1 - begin;
    // While the gauge moves, the lighter bar behind it already shows the target.
    if (way > previewStep) plusGauge->SetValue(target);
    do {
      // The limit makes the value land exactly on the target, which the loop's comparison of
      // floats depends on.
      value = way > 0 ? std::min(value + step, target) : std::max(value - step, target);
      ShowGauge(value);
      co_await NextFrame();
    } while (value != target);
  }
  plusGauge->SetValue(0);
}
