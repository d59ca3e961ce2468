// Not built yet: each of these gets a source file of its own.
#include "features/bag/ui_panel_buy_inven_bag.h"
#include "features/bag/ui_panel_sell_item.h"

COMPONENT(UI_PanelBuyInvenBag);
COMPONENT(UI_PanelSellItem);
