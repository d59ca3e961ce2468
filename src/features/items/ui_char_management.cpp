#include "features/items/ui_char_management.h"

COMPONENT(UI_CharManagement);
