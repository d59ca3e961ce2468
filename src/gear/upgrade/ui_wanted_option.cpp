/*
 * Fills a row with an option's name and range, and passes clicks on to the panel that owns it. The
 * row keeps only the option's id and the panel. ToggleWanted decides whether the option is wanted,
 * and its result sets the check mark.
 */
#include "gear/upgrade/ui_wanted_option.h"

#include "engine/widgets/label.h"
#include "gear/upgrade/ui_panel_change_option.h"
#include "player/stats/number_texts.h"
#include "tables/local_text.h"
#include "tables/rows/enchant_tables.h"
#include "tables/rows/status_tables.h"
#include "tables/table_manager.h"

COMPONENT(UI_WantedOption);

void UI_WantedOption::Describe(Kind<UI_WantedOption>& kind) {
  kind.Widget("Table/LB_StatName", &UI_WantedOption::statNameLabel);
  kind.Widget("Table/LB_Min", &UI_WantedOption::minLabel);
  kind.Widget("Table/LB_Max", &UI_WantedOption::maxLabel);
  kind.Widget("btn_check/spt_check", &UI_WantedOption::checkSprite);
  kind.Operation("OnClick", &UI_WantedOption::OnClick);
}

void UI_WantedOption::Show(const TableDataRandomOption& option, Ref<UI_PanelChangeOption> owner,
                           bool isWanted) {
  optionId = option.reference_id;
  panel = owner;
  const auto* stat = TableManager::instance->tableDataStatusID.GetData(optionId);
  const auto text = [stat](std::int32_t value) {
    // Without a status row the value's format is unknown, so both bounds stay empty.
    return stat ? CommonMethod::ExchangeToString(static_cast<double>(value), stat->type, 0.01, 0, "", 0) : "";
  };
  statNameLabel->SetText(StatName(optionId));
  minLabel->SetText(text(option.basevalue_min));
  maxLabel->SetText(text(option.basevalue_max));
  checkSprite->SetActive(isWanted);
}

void UI_WantedOption::OnClick() {
  // A click does nothing until Show has supplied a panel.
  if (panel) checkSprite->SetActive(panel->ToggleWanted(optionId));
}
