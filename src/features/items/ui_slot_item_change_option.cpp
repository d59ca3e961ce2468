/*
 * Draws one line that holds a rolled option, a faint hint that there is room for another, or an
 * offer to add one. ShowLock derives the lock icons and the text colour from the panel reference,
 * offersOption and isLock, so these must be up to date before it runs. A touch toggles the lock
 * and makes the panel work out its cost again, or on an offering line goes on to the character
 * window's panel.
 */
#include "features/items/ui_slot_item_change_option.h"

#include "core/common_method.h"
#include "core/settings/edition.h"
#include "engine/base/number.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "features/bag/ui_char_management.h"
#include "features/upgrade/ui_panel_change_option.h"
#include "player/items/base_items.h"
#include "player/items/game_item.h"
#include "tables/rows/enchant_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_SlotItemChangeOption);

using Grade = UI_PanelChangeOption::eSlotGrade;

namespace {

constexpr Color offerColor = FromRgb(197, 222, 233), lockedColor = FromRgb(125, 125, 125);
constexpr Color hintColor{0.5f, 0.5f, 0.5f, 0.3f};

// Where a value lies in its range, in five equal bands. An option that is always the same is at its best.
Grade BandOf(const TableDataRandomOption& row, float value) {
  // Equal bounds would also make the division below divide by zero.
  if (row.basevalue_max == row.basevalue_min) return Grade::LEGENDARY;
  static constexpr std::array edges{0.2f, 0.4f, 0.6f, 0.8f};
  const float share = (value - static_cast<float>(row.basevalue_min)) /
                      static_cast<float>(row.basevalue_max - row.basevalue_min);
  // Counts the edges at or below the share, then adds one. With a range of 10 to 20, a value of 15
  // gives 0.5, which passes two edges and becomes grade 3. The maximum passes all four and becomes
  // 5.
  return static_cast<Grade>(std::ranges::upper_bound(edges, share) - edges.begin() + 1);
}

} // namespace

void UI_SlotItemChangeOption::Describe(Kind<UI_SlotItemChangeOption>& kind) {
  kind.Widget("icon_number", &UI_SlotItemChangeOption::icon_number);
  kind.Widget("lb_option", &UI_SlotItemChangeOption::lb_option);
  kind.Widget("icon_lock", &UI_SlotItemChangeOption::icon_lock);
  kind.Widget("icon_unlock", &UI_SlotItemChangeOption::icon_unlock);
  kind.Operation("OnTouch_Lock", &UI_SlotItemChangeOption::OnTouch_Lock);
}

void UI_SlotItemChangeOption::InitSlot(int index, const RStatV& info, Ref<UI_PanelChangeOption> panel) {
  // Stored before the text is built, because SetOptionText adds the grade only when there is a
  // panel. isLock isn't reset here, so a reused line keeps its old lock until the owner changes
  // it.
  panel_changeOption = panel;
  slotIndex = index;
  optionId = info.ID;
  offersOption = false;
  SetOptionText(info);
  SetShown(icon_number, true);
  ShowLock();
}

std::string_view UI_SlotItemChangeOption::GetRandomOptionColor(int optionType, float value) {
  const auto* row = TableManager::instance->tableDataRandomOption.GetData(optionType);
  if (!row) return "";
  // The KW edition grades the whole part alone, so 3.9 counts as 3; otherwise the fraction counts
  // towards the band.
  return UI_PanelChangeOption::GradeColor(
      IsKwEdition() ? UI_PanelChangeOption::GetGrade(optionType, Truncate<std::int32_t>(value))
                    : BandOf(*row, value));
}

void UI_SlotItemChangeOption::SetOptionText(const RStatV& info) {
  std::string valueText;
  std::string text = GameItem::GetItemOptionText(info.ID, info.Value, true, true, valueText);
  if (const auto color = GetRandomOptionColor(info.ID, info.Value); !color.empty())
    text = fmt::format("{}{}{}", color, text, valueText);
  // Inserted after the colouring, so the grade stands in front of the colour mark.
  if (panel_changeOption)
    text.insert(0, UI_PanelChangeOption::GetGradeText(info.ID, Truncate<std::int32_t>(info.Value)));
  lb_option->SetText(text);
  optionValue = info.Value;
}

// Without a panel there is nothing to lock.
void UI_SlotItemChangeOption::ShowLock() {
  const bool locks = panel_changeOption && !offersOption;
  SetShown(icon_lock, locks && isLock);
  SetShown(icon_unlock, locks && !isLock);
  lb_option->color = locks && isLock ? lockedColor : Color();
}

void UI_SlotItemChangeOption::ShowHint(int index) {
  slotIndex = index;
  optionId = 0;
  offersOption = true;
  ShowLock();
  lb_option->SetText(CommonMethod::GetLocalText("IDS_Item_Option_Status"));
}

void UI_SlotItemChangeOption::SetAddOptionText(int index) {
  // Without a panel, ShowLock hides both lock icons and OnTouch_Lock returns at once, so the line
  // can only be read.
  panel_changeOption = nullptr;
  ShowHint(index);
  // Must follow ShowHint, whose call to ShowLock resets the label's colour.
  lb_option->color = hintColor;
  SetShown(icon_number, false);
}

void UI_SlotItemChangeOption::InitAddOptionSlot(int index) {
  ShowHint(index);
  lb_option->color = offerColor;
}

void UI_SlotItemChangeOption::OnTouch_Lock() {
  if (!panel_changeOption) return;
  if (offersOption) return OnTouch_AddOption();
  isLock = !isLock;
  ShowLock();
  panel_changeOption->CalculateCost();
}

void UI_SlotItemChangeOption::OnTouch_AddOption() {
  const auto window = UI_CharManagement::instance;
  if (window && window->panel_itemChangeOption) window->panel_itemChangeOption->OnClick_AddOption();
}
