/*
 * Draws one line of an item's option list and, if a panel is given, its lock. InitSlot,
 * SetAddOptionText and InitAddOptionSlot each choose a state by setting changeOptionPanel and
 * offersOption. ShowLock then derives the icons, the touch area and the label from these two and
 * isLock. A touch on an offering line asks the panel to add an option, and on other lines it flips
 * the lock and has the panel recalculate the cost.
 */
#include "gear/items/ui_slot_item_change_option.h"

#include <regex>

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"
#include "gear/upgrade/ui_panel_change_option.h"
#include "net/ask_once.h"
#include "player/items/base_items.h"
#include "player/items/game_item.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/table_manager.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_SlotItemChangeOption);

namespace {

constexpr Color offerColor = FromRgb(197, 222, 233), lockedColor = FromRgb(125, 125, 125);
constexpr Color hintColor = FromRgb(150, 158, 176);

// Removes the text's colour tags, which would override the label's colour.
std::string WithoutColors(const std::string& text) {
  // Matches "[-]" and brackets around exactly six or eight hex digits: "[A1A6AEFF]Power[-]"
  // becomes "Power", while "[Lv]" stays. Static, so that the pattern is compiled only once.
  static const std::regex color(R"(\[(-|[0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})\])");
  return std::regex_replace(text, color, "");
}

} // namespace

void UI_SlotItemChangeOption::Describe(Kind<UI_SlotItemChangeOption>& kind) {
  kind.Widget("icon_number", &UI_SlotItemChangeOption::numberIcon);
  kind.Widget("lb_option", &UI_SlotItemChangeOption::optionLabel);
  kind.Widget("icon_lock", &UI_SlotItemChangeOption::lockIcon);
  kind.Widget("icon_unlock", &UI_SlotItemChangeOption::unlockIcon);
  kind.Operation("OnTouch_Lock", &UI_SlotItemChangeOption::OnTouch_Lock);
}

void UI_SlotItemChangeOption::InitSlot(int index, const RStatV& info, Ref<UI_PanelChangeOption> panel) {
  // The panel must be set first, because SetOptionText and ShowLock both test it.
  changeOptionPanel = panel;
  slotIndex = index;
  optionId = info.ID;
  offersOption = false;
  SetOptionText(info);
  SetShown(numberIcon, true);
  ShowLock();
}

std::string_view UI_SlotItemChangeOption::GetRandomOptionColor(int optionType, float value) {
  if (!TableManager::instance->tableDataRandomOption.GetData(optionType)) return "";
  return UI_PanelChangeOption::GradeColor(UI_PanelChangeOption::GetGrade(optionType, value));
}

void UI_SlotItemChangeOption::SetOptionText(const RStatV& info) {
  std::string valueText;
  text = GameItem::GetItemOptionText(info.ID, info.Value, valueText);
  // Only a coloured text gets valueText appended. Without a colour, the text stays as
  // GetItemOptionText returned it.
  if (const auto color = GetRandomOptionColor(info.ID, info.Value); !color.empty())
    text = fmt::format("{}{}{}", color, text, valueText);
  // The grade goes in front of the colour tag, so the tag doesn't colour it.
  if (changeOptionPanel) text.insert(0, UI_PanelChangeOption::GetGradeText(info.ID, info.Value));
  optionValue = info.Value;
}

// Shows the lock only if the line belongs to the panel that rerolls options.
void UI_SlotItemChangeOption::ShowLock() {
  const bool locks = changeOptionPanel && !offersOption;
  SetShown(lockIcon, locks && isLock);
  SetShown(unlockIcon, locks && !isLock);
  // An offering line needs touches too, so this depends on the panel alone and not on `locks`.
  Object().Get<TouchArea>()->SetEnabled(changeOptionPanel != nullptr);
  const bool isGray = locks && isLock;
  optionLabel->color = isGray ? lockedColor : Color();
  optionLabel->SetText(isGray ? WithoutColors(text) : text);
}

void UI_SlotItemChangeOption::ShowHint(int index) {
  slotIndex = index;
  optionId = 0;
  offersOption = true;
  // ShowLock writes the line's previous text and resets the colour. The hint must therefore come
  // after it, and the callers set their own colour last.
  ShowLock();
  optionLabel->SetText(Text("IDS_Item_Option_Status"));
}

void UI_SlotItemChangeOption::SetAddOptionText(int index) {
  // Without a panel, ShowLock hides both lock icons and turns touches off.
  changeOptionPanel = nullptr;
  ShowHint(index);
  optionLabel->color = hintColor;
  SetShown(numberIcon, false);
}

void UI_SlotItemChangeOption::InitAddOptionSlot(int index, Ref<UI_PanelChangeOption> panel) {
  changeOptionPanel = panel;
  ShowHint(index);
  optionLabel->color = offerColor;
}

void UI_SlotItemChangeOption::SetDot(std::string_view spriteName) {
  numberIcon->SetName(spriteName);
}

void UI_SlotItemChangeOption::OnTouch_Lock() {
  if (!changeOptionPanel) return;
  if (offersOption) return changeOptionPanel->OnClick_AddOption();
  // A lock that is closed now wouldn't keep the option: the server may already have replaced it.
  if (IsAsked(WorldMap_CM_Protocol::CM_INVEN_EQUIP_OPTION_CHANGE))
    return ShowTooltipText("IDS_Jewelry_AutodelayTime_Desc");
  isLock = !isLock;
  ShowLock();
  // Comes after the flip, so that the panel sees the new state of the lock.
  changeOptionPanel->CalculateCost();
}
