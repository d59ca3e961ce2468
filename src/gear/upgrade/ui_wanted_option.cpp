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
  kind.Widget("Table/LB_StatName", &UI_WantedOption::lb_StatName);
  kind.Widget("Table/LB_Min", &UI_WantedOption::lb_Min);
  kind.Widget("Table/LB_Max", &UI_WantedOption::lb_Max);
  kind.Widget("btn_check/spt_check", &UI_WantedOption::spt_check);
  kind.Operation("OnClick", &UI_WantedOption::OnClick);
}

void UI_WantedOption::Show(const TableDataRandomOption& option, Ref<UI_PanelChangeOption> owner,
                           bool isWanted) {
  optionId = option.reference_id;
  panel = owner;
  const auto* stat = TableManager::instance->tableDataStatusID.GetData(optionId);
  const auto text = [stat](std::int32_t value) {
    return stat ? CommonMethod::ExchangeToString(static_cast<double>(value), stat->type, 0.01, 0, "", 0) : "";
  };
  lb_StatName->SetText(StatName(optionId));
  lb_Min->SetText(text(option.basevalue_min));
  lb_Max->SetText(text(option.basevalue_max));
  spt_check->SetActive(isWanted);
}

void UI_WantedOption::OnClick() {
  if (panel) spt_check->SetActive(panel->ToggleWanted(optionId));
}
