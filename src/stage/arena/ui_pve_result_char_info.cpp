/*
 * Fills one hero's entry with a face, a level and a kill count, and marks the hero who leads the
 * account.
 */
#include "stage/arena/ui_pve_result_char_info.h"

#include "hud/hud_widgets.h"
#include "player/account/user_info.h"
#include "tables/rows/system_tables.h"
#include "tables/table_manager.h"
#include "ui/widgets/sprites_and_widgets.h"

COMPONENT(UI_PVE_ResultCharInfo);

void UI_PVE_ResultCharInfo::Describe(Kind<UI_PVE_ResultCharInfo>& kind) {
  kind.Widget("icon_face", &UI_PVE_ResultCharInfo::faceIcon);
  kind.Widget("icon_leader", &UI_PVE_ResultCharInfo::leaderIcon);
  kind.Widget("lb_kill", &UI_PVE_ResultCharInfo::killLabel);
  kind.Widget("lb_lv", &UI_PVE_ResultCharInfo::levelLabel);
}

void UI_PVE_ResultCharInfo::InitInfo(int charId, int level, int killCount) {
  // An id without a resource row leaves the face as it was, while the other widgets are still set.
  if (const auto* look = TableManager::instance->tableResources.GetData(charId))
    CommonMethod::SetSprite(faceIcon, look->spriteName);
  SetText(levelLabel, std::to_string(level));
  UserInfo& user = UserInfo::instance();
  // HasAccount() is tested first, so Account() is not read when there is no account.
  SetShown(leaderIcon, user.HasAccount() && charId == user.Account().LeaderCharater);
  SetText(killLabel, fmt::format("{}KILL", killCount));
}
