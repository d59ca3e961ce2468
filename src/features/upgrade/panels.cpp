// Not built yet: each of these panels of the character window gets a source file of its own.
#include "features/upgrade/ui_panel_change_option.h"
#include "features/upgrade/ui_panel_transcendence.h"
#include "features/upgrade/ui_panel_transcendence_result.h"
#include "features/upgrade/ui_popup_upgrade_cost_item.h"

COMPONENT(UI_PanelChangeOption);
COMPONENT(UI_PanelTranscendence);
COMPONENT(UI_PanelTranscendenceResult);
COMPONENT(UI_PopupUpgradeCostItem);
