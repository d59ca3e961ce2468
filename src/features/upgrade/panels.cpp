// Not built yet: each of these panels of the character window gets a source file of its own.
#include "features/upgrade/ui_panel_transcendence.h"
#include "features/upgrade/ui_panel_transcendence_result.h"

COMPONENT(UI_PanelTranscendence);
COMPONENT(UI_PanelTranscendenceResult);
