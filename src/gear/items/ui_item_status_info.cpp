/*
 * Shows the stats of a piece of equipment: main stat, sub stats, attribute and level limit, beside
 * a slot with its icon. InitItemStatusInfo is the entry: it prepares the layout once, then fills
 * everything from the item. The comparison arrows are set apart from this, either against the worn
 * piece or between a present and a next value. Text and arrow share a line, so a change to the
 * main stat or its arrow ends in FitMain, and a sub stat's arrow sets the width of its text.
 */
#include "gear/items/ui_item_status_info.h"

#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "engine/base/color.h"
#include "engine/widgets/label.h"
#include "engine/widgets/progress_bar.h"
#include "gear/bag/ui_char_management.h"
#include "gear/items/ui_compare_value.h"
#include "gear/items/ui_item_object_slot.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/items/item_rows.h"
#include "tables/known_ids.h"
#include "tables/local_text.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/status_option_type.h"
#include "tables/rows/status_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_ItemStatusInfo);

namespace {

// The gap between a stat's name and value, the leftmost place of the main arrow, and how far the
// panel moves if it has no gauge.
constexpr float valueGap = 10, markerPlace = 94, shiftWithoutGauge = 20;
// Room for a stat's text, beside an arrow or without one.
constexpr float besideMainMarker = 172, besideMarker = 150, wholeLine = 236;
constexpr Color tooHigh = FromRgb(255, 90, 90);

// Cuts off the fraction, so that whole numbers are compared. A stat that is not in the list counts
// as 0.
float WholeValue(const std::vector<StatV>& stats, std::int32_t statusId) {
  const auto stat = std::ranges::find(stats, statusId, &StatV::ID);
  return stat == stats.end() ? 0 : std::trunc(stat->Value);
}

void Move(SceneObject& object, float up) {
  object.SetLocalPosition(object.LocalPosition() + Vec3(0, up, 0));
}

} // namespace

// Returns a copy in which stats above the enchant level have ID 0. They are not erased, because
// the index of a stat is also the index of its line and arrow. At enchant level 5, with required
// levels 3 and 6, the first stat stays and the second gets ID 0. Stats without a required level
// stay as they are.
std::vector<StatV> UnlockedStats(const BaseEquipItem& piece) {
  std::vector<StatV> stats = piece.Abilitys;
  const auto* row = EquipmentRow(piece.ItemID);
  for (std::size_t i = 0; row && i < std::min(stats.size(), row->apply_option_enchantlevel.size()); ++i) {
    if (piece.enchant_level < row->apply_option_enchantlevel[i]) stats[i].ID = 0;
  }
  return stats;
}

// Attack and defense of an element share a color. Every other stat gets the default one.
Color AttributeColor(std::int32_t statusId) {
  using enum StatusOptionType;
  switch (StatusOptionType{statusId}) {
    case ATTRIBUTE_FIRE_ATT:
    case ATTRIBUTE_FIRE_DEF:
      return FromRgb(255, 94, 94);
    case ATTRIBUTE_WATER_ATT:
    case ATTRIBUTE_WATER_DEF:
      return FromRgb(122, 219, 255);
    case ATTRIBUTE_EARTH_ATT:
    case ATTRIBUTE_EARTH_DEF:
      return FromRgb(255, 226, 148);
    default:
      return FromRgb(207, 195, 230);
  }
}

void UI_ItemStatusInfo::Describe(Kind<UI_ItemStatusInfo>& kind) {
  using Self = UI_ItemStatusInfo;
  kind.Widget("Item_Parent", &Self::itemParent);
  kind.Widget("LB_Status", &Self::mainStatLabel);
  kind.Widget("LB_StatusNum", &Self::mainStatNumLabel);
  kind.Member("listSubStat", &Self::listSubStat);
  kind.Widget("ItemOption_4/LB_Option", &Self::mainStatKW);
  kind.Widget("NoneSubNumGroup", &Self::notSubStat);
  kind.Widget("AddValue_Main", &Self::compareValueMain);
  kind.Member("listSubCompareValue", &Self::listSubCompareValue);
  kind.Widget("Attribute/AttributeName", &Self::attributeNameLabel);
  kind.Widget("Attribute/AttributePoint", &Self::attributePointLabel);
  kind.Widget("Gaugebar", &Self::gauge);
  kind.Widget("Gaugebar/Gauge0", &Self::baseGauge);
  kind.Widget("Gaugebar/Gauge1", &Self::plusGauge);
  kind.Widget("Gaugebar/LabelValue", &Self::itemExpGaugeLabel);
  kind.Widget("LB_LimitLevel", &Self::levelLimitLabel);
  kind.Widget("LB_LimitLevelNum", &Self::levelLimitValueLabel);
}

void UI_ItemStatusInfo::SetUpOnce() {
  // Runs on each InitItemStatusInfo, so the flag is needed: a second pass would create another
  // slot and move the panel again.
  if (std::exchange(isInit, true)) return;
  itemSlot = UI_ItemObjectSlot::MakeUnder(*itemParent, ItemSlotSize::Small);
  if (CommandNumber(growthCommand) != 0) return;
  gauge->SetActive(false);
  Move(Object(), shiftWithoutGauge);
  // The slot's parent moves down as far as the whole panel moved up, so the icon keeps its place
  // while the stats rise.
  Move(*itemParent, -shiftWithoutGauge);
}

// The item must not be null and must have its `equip_item`. The setup comes first because it
// creates itemSlot.
void UI_ItemStatusInfo::InitItemStatusInfo(const SharedItem& item) {
  SetUpOnce();
  itemSlot->ShowViewOnly(item, ItemSlotSize::Small);
  SetStatus(*item->equip_item);
  InitItemGaugeBar(*item->equip_item);
}

void UI_ItemStatusInfo::SetStatus(const BaseEquipItem& piece) {
  const auto* row = EquipmentRow(piece.ItemID);
  if (!row) return;
  ShowMain(piece, row->option_main_type, IsKwEdition() && ItemKind{row->item_type} == ItemKind::MAPAE);
  ShowSubStats(piece);
  AttributeSetting(piece.Attribute);
  levelLimitValueLabel->SetText(std::to_string(row->item_equiplevel));
  // The color is set in both cases, as the label is used again for other items. A limit of 40 is
  // red for a player of level 39 and has the default color from level 40 on.
  levelLimitValueLabel->color = row->item_equiplevel > UserInfo::instance().GetLevel() ? tooHigh : Color();
  SetShown(levelLimitLabel, row->item_equiplevel != 1);
  SetShown(levelLimitValueLabel, row->item_equiplevel != 1);
}

// The kind of stat comes from the table and its value from the piece, so the number needs both.
// Fills the normal pair of labels and the horse tag's single line alike, and then shows the one
// that fits.
void UI_ItemStatusInfo::ShowMain(const BaseEquipItem& piece, std::int32_t statusId, bool isHorseTag) {
  const float value = piece.MainAbility ? piece.MainAbility->Value : 0;
  const bool hasMain = statusId >= 0 && piece.MainAbility;
  mainStatLabel->SetText(statusId >= 0 ? StatName(statusId) : "");
  mainStatLabel->TakeNaturalSize(); // the value follows the name
  mainStatNumLabel->SetText(hasMain ? GameItem::GetItemOptionText(statusId, value, {.name = false}) : "");
  mainStatNumLabel->TakeNaturalSize();
  // A horse tag has only one stat, which gets a line of its own.
  mainStatKW->SetText(hasMain ? GameItem::GetItemOptionText(statusId, value) : "");
  mainStatKW->TakeNaturalSize();
  // Must come before FitMain, which looks at whether this line is active to choose what it
  // measures.
  SetShown(mainStatKW->Object().Parent(), isHorseTag);
  FitMain();
}

// Scales the main stat down if it is too long. Without the arrow, it has the whole line.
void UI_ItemStatusInfo::FitMain() {
  SceneObject& marker = compareValueMain->Object();
  const float room = marker.Active() ? besideMainMarker : wholeLine;
  // Treats an empty text as 1 wide, to avoid dividing by 0, and never enlarges a short one.
  const auto scaleOf = [room](float width) { return std::min(room / std::max(width, 1.0f), 1.0f); };
  const bool isHorseTag = mainStatKW->Object().Parent()->Active();
  const float width = mainStatLabel->Width() + valueGap; // the name and a gap; the value follows
  const float whole = width + mainStatNumLabel->Width();
  // Beside the arrow, a name with its gap of 130 and a value of 85 make 215, so the scale is 172 /
  // 215 = 0.8. The value then starts 104 after the name's start and ends at 172.
  const float scale = scaleOf(whole), scaleKW = scaleOf(mainStatKW->Width());
  const Vec3 place = mainStatLabel->Object().LocalPosition();
  mainStatNumLabel->Object().SetLocalPosition({place.x + width * scale, place.y, 0});
  for (const auto& label : {mainStatLabel, mainStatNumLabel})
    label->Object().SetLocalScale(Vec3(isHorseTag ? 0 : scale));
  mainStatKW->Object().SetLocalScale(Vec3(scaleKW));
  const float end = isHorseTag ? mainStatKW->Object().LocalPosition().x + mainStatKW->Width() * scaleKW
                               : place.x + whole * scale;
  // The arrow follows the text but never stands left of markerPlace. If the text ends at 60 the
  // arrow is at 94, and if it ends at 172 it is there.
  marker.SetLocalPosition({std::max(markerPlace, end), marker.LocalPosition().y, 0});
}

void UI_ItemStatusInfo::ShowMainMarker(bool isShown) {
  // Must come before FitMain, because the room for the text depends on whether the arrow is
  // active.
  SetShown(compareValueMain, isShown);
  FitMain();
}

void UI_ItemStatusInfo::ShowSubStats(const BaseEquipItem& piece) {
  const std::vector<StatV> stats = UnlockedStats(piece);
  bool hasAny = false;
  for (std::size_t i = 0; i < listSubStat.size(); ++i) {
    // A locked stat has ID 0 here, so its line is hidden and the stats after it keep their own
    // lines.
    const bool shown = i < stats.size() && stats[i].ID > 0;
    hasAny = hasAny || shown;
    SetShown(listSubStat[i]->Object().Parent(), shown);
    if (shown) listSubStat[i]->SetText(GameItem::GetItemOptionText(stats[i].ID, stats[i].Value));
  }
  // Also shown if the piece has stats but all of them are still locked.
  notSubStat->SetActive(!hasAny);
}

void UI_ItemStatusInfo::AttributeSetting(const StatV& attribute) {
  SetShown(attributeNameLabel->Object().Parent(), attribute.ID != 0);
  if (attribute.ID == 0) return;
  if (!TableManager::instance->tableDataStatusID.GetData(attribute.ID))
    return LogMgr::LogError(LogEnum::Default,
                            "UI_ItemStatusInfo - AttributeSetting - TableDataStatusID is null {}",
                            attribute.ID);
  attributeNameLabel->SetText(StatName(attribute.ID));
  attributeNameLabel->color = AttributeColor(attribute.ID);
  attributePointLabel->SetText(Format("+{0}", attribute.Value));
}

void UI_ItemStatusInfo::SetAddValue(bool isShow) {
  // Hides all arrows first, so that the early returns below leave none from an earlier comparison.
  ShowMainMarker(false);
  for (std::size_t i = 0; i < listSubCompareValue.size(); ++i) ShowSubMarker(i, false);
  const auto window = UI_CharManagement::instance;
  if (!isShow || !window || !window->SelectedItem || !window->SelectEquipItem) return;
  const auto piece = window->SelectedItem->equip_item, worn = window->SelectEquipItem->equip_item;
  if (!piece || !worn || !piece->MainAbility || !worn->MainAbility) return;
  ShowMainMarker(true);
  // The shown piece comes first and the worn one second. Without fractions, 10.9 against 10.2
  // counts as equal.
  compareValueMain->InitCompareValue(std::trunc(piece->MainAbility->Value),
                                     std::trunc(worn->MainAbility->Value), worn->MainAbility->ID);
  const std::vector<StatV> stats = UnlockedStats(*piece), wornStats = UnlockedStats(*worn);
  for (std::size_t i = 0; i < std::min(stats.size(), listSubCompareValue.size()); ++i) {
    if (stats[i].ID <= 0) continue;
    ShowSubMarker(i, true);
    // The worn stat is found by its ID, not by its line: a 12 on the first line is compared with a
    // 9 on the worn piece's third line if the stat is the same. If the worn piece lacks the stat
    // or has it locked, the comparison is with 0. Stats that only the worn piece has get no arrow.
    listSubCompareValue[i]->InitCompareValue(std::trunc(stats[i].Value), WholeValue(wornStats, stats[i].ID),
                                             stats[i].ID);
  }
}

// Shows or hides the arrow. Without it, the stat's text has the whole line.
void UI_ItemStatusInfo::ShowSubMarker(std::size_t index, bool isShown) {
  SetShown(listSubCompareValue[index], isShown);
  // There can be more arrows than stat lines, so the index is checked for this list as well.
  if (index < listSubStat.size()) listSubStat[index]->SetWidth(isShown ? besideMarker : wholeLine);
}

void UI_ItemStatusInfo::SetMainAddValue(bool isShow, std::int32_t statusId, float now, float next) {
  ShowMainMarker(isShow);
  const auto* stat = TableManager::instance->tableDataStatusID.GetData(statusId);
  // The next value goes first, in the same order as in SetAddValue. The last argument is the type
  // from the stat's row, not the ID.
  if (isShow && stat) compareValueMain->InitCompareValue(next, now, stat->type);
}

void UI_ItemStatusInfo::SetSubAddValue(bool isShow, std::size_t index, std::int32_t statusId, float now,
                                       float next) {
  // An index without an arrow is ignored, so callers may pass one past the end of the list.
  if (index >= listSubCompareValue.size()) return;
  ShowSubMarker(index, isShow);
  if (isShow) listSubCompareValue[index]->InitCompareValue(next, now, statusId);
}
