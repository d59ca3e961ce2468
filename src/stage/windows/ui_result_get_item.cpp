/*
 * Gives the COMPONENT macro the item strip, a kind of UI_Sequence.
 */
#include "stage/windows/ui_result_get_item.h"

COMPONENT(UI_ResultGetItem);
