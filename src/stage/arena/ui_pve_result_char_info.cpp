#include "stage/arena/ui_pve_result_char_info.h"

#include "hud/hud_widgets.h"
#include "player/account/user_info.h"
#include "tables/local_text.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PVE_ResultCharInfo);

void UI_PVE_ResultCharInfo::Describe(Kind<UI_PVE_ResultCharInfo>& kind) {
  kind.Widget("icon_face", &UI_PVE_ResultCharInfo::icon_face);
  kind.Widget("icon_leader", &UI_PVE_ResultCharInfo::icon_leader);
  kind.Widget("lb_kill", &UI_PVE_ResultCharInfo::lb_kill);
  kind.Widget("lb_lv", &UI_PVE_ResultCharInfo::lb_lv);
}

void UI_PVE_ResultCharInfo::InitInfo(int charId, int level, int kill_count) {
  if (const auto* look = TableManager::instance->tableResources.GetData(charId))
    CommonMethod::SetSprite(icon_face, look->spriteName);
  SetText(lb_lv, std::to_string(level));
  UserInfo& user = UserInfo::instance();
  SetShown(icon_leader, user.HasAccount() && charId == user.Account().LeaderCharater);
  SetText(lb_kill, Text("IDS_Arena_Kills", kill_count));
}
