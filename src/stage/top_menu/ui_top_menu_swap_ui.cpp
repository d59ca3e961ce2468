#include "stage/top_menu/ui_top_menu_swap_ui.h"

#include "core/helpers/widgets_by_path.h"
#include "engine/scene/kind.h"
#include "engine/widgets/button.h"
#include "engine/widgets/child_layout.h"
#include "engine/widgets/sprite.h"
#include "engine/widgets/toggle.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/guide_tables.h"
#include "tables/table_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/menu/ui_main_category.h"
#include "ui/popups/alerts.h"
#include "ui/widgets/touch_beside.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_TopMenuSwapUI);

void UI_TopMenuSwapUI::Describe(Kind<UI_TopMenuSwapUI>& kind) {
  kind.Member("currentUIType", &UI_TopMenuSwapUI::currentUIType);
  kind.Widget("Slots", &UI_TopMenuSwapUI::slotsBG);
  kind.Widget("Slots/Table", &UI_TopMenuSwapUI::slotsTable);
  kind.Widget("Slots/Table/slotObj", &UI_TopMenuSwapUI::slot);
  kind.Widget("ButtonMenu", &UI_TopMenuSwapUI::menu);
}

void UI_TopMenuSwapUI::OnCreate() {
  bool offered = true;
  for (const auto* entry : TableManager::instance->tableDataUIMainCategory.GetDatas()) {
    const bool isOwn = eEventDelegate{entry->event_delegate} == currentUIType;
    if (entry->swapUse == 0 && isOwn) offered = false;
    if (entry->swapUse == 1 && !isOwn) listSwap.push_back(entry);
  }
  // One pass is enough to sort the list, because at most single entries of the table are out of order.
  for (std::size_t later = 1; later < listSwap.size(); ++later) {
    if (listSwap[later]->swapOrder < listSwap[later - 1]->swapOrder)
      std::swap(listSwap[later], listSwap[later - 1]);
  }
  for (const auto* entry : listSwap) AddRow(*entry);
  slotsBG->SetHeight(slot->Height() * static_cast<float>(listSwap.size()));
  slotsTable->Reposition();
  // While the list is open, the back key closes only the list.
  menu->change.Add(*this, [this](bool isOpen) {
    isOpen ? listEntry.Open(UI_POPUP_STATE::NONE, {this, &UI_TopMenuSwapUI::CloseList}) : listEntry.Remove();
  });
  Object().SetActive(offered);
}

void UI_TopMenuSwapUI::AddRow(const TableDataUIMainCategory& entry) {
  const Ref<SceneObject> row = slot->Object().CopyUnder(slotsTable->Object());
  row->name = std::to_string(entry.reference_id);
  row->SetActive(true);
  CommonMethod::UpdateUILabel(*row, "Label", Text(entry.name));
  row->Get<Button>()->click.Add(*this, [this, row] { OnClickSwapUI(row); });
}

// Hides the button for the list if the scene has no main menu, because the menu opens the listed windows.
// This happens if the bag is opened before a stage.
void UI_TopMenuSwapUI::OnEnable() {
  SetShown(menu, UI_MainCategory::instance != nullptr);
}

void UI_TopMenuSwapUI::OnFrame() {
  if (menu->On() && IsTouchedBeside(menu->Object(), slotsBG->Object())) CloseList();
}

void UI_TopMenuSwapUI::OnDisable() {
  CloseList(); // or the list would be open the next time
  listEntry.Remove();
}

void UI_TopMenuSwapUI::CloseList() {
  menu->Set(false);
}

void UI_TopMenuSwapUI::OnClickSwapUI(Ref<SceneObject> obj) {
  const auto* entry = TableManager::instance->tableDataUIMainCategory.GetData(std::atoi(obj->name.c_str()));
  if (!entry) return;
  if (UserInfo::instance().GetLevel() < entry->unlockLevel)
    return ShowTooltipText("SysMsg_Character_Level_short");
  CloseUIAll();
  if (UI_MainCategory::instance) RunMenuEntry(eEventDelegate{entry->event_delegate});
}
