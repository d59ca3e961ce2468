#include "gear/items/ui_slot_item_change_option.h"

#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/touch_area.h"
#include "gear/upgrade/ui_panel_change_option.h"
#include "player/items/base_items.h"
#include "player/items/game_item.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_SlotItemChangeOption);

namespace {

constexpr Color offerColor = FromRgb(197, 222, 233), lockedColor = FromRgb(125, 125, 125);
constexpr Color hintColor = FromRgb(150, 158, 176);

} // namespace

void UI_SlotItemChangeOption::Describe(Kind<UI_SlotItemChangeOption>& kind) {
  kind.Widget("icon_number", &UI_SlotItemChangeOption::icon_number);
  kind.Widget("lb_option", &UI_SlotItemChangeOption::lb_option);
  kind.Widget("icon_lock", &UI_SlotItemChangeOption::icon_lock);
  kind.Widget("icon_unlock", &UI_SlotItemChangeOption::icon_unlock);
  kind.Operation("OnTouch_Lock", &UI_SlotItemChangeOption::OnTouch_Lock);
}

void UI_SlotItemChangeOption::InitSlot(int index, const RStatV& info, Ref<UI_PanelChangeOption> panel) {
  panel_changeOption = panel;
  slotIndex = index;
  optionId = info.ID;
  offersOption = false;
  SetOptionText(info);
  SetShown(icon_number, true);
  ShowLock();
}

std::string_view UI_SlotItemChangeOption::GetRandomOptionColor(int optionType, float value) {
  if (!TableManager::instance->tableDataRandomOption.GetData(optionType)) return "";
  return UI_PanelChangeOption::GradeColor(UI_PanelChangeOption::GetGrade(optionType, value));
}

void UI_SlotItemChangeOption::SetOptionText(const RStatV& info) {
  std::string valueText;
  std::string text = GameItem::GetItemOptionText(info.ID, info.Value, valueText);
  if (const auto color = GetRandomOptionColor(info.ID, info.Value); !color.empty())
    text = fmt::format("{}{}{}", color, text, valueText);
  if (panel_changeOption) text.insert(0, UI_PanelChangeOption::GetGradeText(info.ID, info.Value));
  lb_option->SetText(text);
  optionValue = info.Value;
}

// Shows the lock only if the line belongs to the panel that rerolls options.
void UI_SlotItemChangeOption::ShowLock() {
  const bool locks = panel_changeOption && !offersOption;
  SetShown(icon_lock, locks && isLock);
  SetShown(icon_unlock, locks && !isLock);
  Object().Get<TouchArea>()->SetEnabled(panel_changeOption != nullptr);
  lb_option->color = Color();
  lb_option->shade =
      locks && isLock ? lockedColor : Color(); // colour tags in the text would override its own colour
}

void UI_SlotItemChangeOption::ShowHint(int index) {
  slotIndex = index;
  optionId = 0;
  offersOption = true;
  ShowLock();
  lb_option->SetText(Text("IDS_Item_Option_Status"));
}

void UI_SlotItemChangeOption::SetAddOptionText(int index) {
  panel_changeOption = nullptr;
  ShowHint(index);
  lb_option->color = hintColor;
  SetShown(icon_number, false);
}

void UI_SlotItemChangeOption::InitAddOptionSlot(int index, Ref<UI_PanelChangeOption> panel) {
  panel_changeOption = panel;
  ShowHint(index);
  lb_option->color = offerColor;
}

void UI_SlotItemChangeOption::SetDot(std::string_view spriteName) {
  icon_number->SetName(spriteName);
}

void UI_SlotItemChangeOption::OnTouch_Lock() {
  if (!panel_changeOption) return;
  if (offersOption) return panel_changeOption->OnClick_AddOption();
  isLock = !isLock;
  ShowLock();
  panel_changeOption->CalculateCost();
}
