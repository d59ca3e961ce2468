/*
 * Allows advertising only if the local player exists, the scene permits warps, and no fight, open
 * window or waiting news message would be disturbed.
 */
#include "features/shop/product_notice.h"

#include "core/global_util.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "ui/hub/alarm_message_manager.h"
#include "ui/hub/open_windows.h"
#include "world/hero/local_player.h"

bool MayAdvertise() {
  return GlobalUtil::IsCreateLocalPlayer() && AllowsWarps(GlobalUtil::GetApplicationLoaded_SceneType()) &&
         !CommonMethod::GetLocalPlayerBattleState() && !IsWindowOpen() &&
         !AlarmMessageManager::instance().HasNews();
}
