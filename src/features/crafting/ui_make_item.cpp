/*
 * Registers a component whose one operation writes a log line when called; it crafts nothing
 * itself.
 */
#include "features/crafting/ui_make_item.h"

#include "core/helpers/log_mgr.h"

COMPONENT(UI_MakeItem);

void UI_MakeItem::Describe(Kind<UI_MakeItem>& kind) {
  kind.Operation("OnClickMake", &UI_MakeItem::OnClickMake); // no layout calls this
}

void UI_MakeItem::OnClickMake() {
  LogMgr::Log(LogEnum::Default, "[UI_MakeItem : OnclickMake] Click");
}
