/*
 * Holds only the COMPONENT line of the stat panel, whose methods stand in the header.
 */
#include "features/hero/ui_panel_status_info.h"

COMPONENT(UI_PanelStatusInfo);
