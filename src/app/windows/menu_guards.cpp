#include "ui/menu/menu_guards.h"

#include "core/global_util.h"
#include "player/social/guild_data.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/alerts.h"
#include "world/hero/common_hero.h"
#include "world/messages/receivers.h"
#include "world/private_lobby/lobby.h"
#include "world/private_lobby/pc_lobby_controller.h"
#include "world/town/world_map_pc_lobby_controller.h"

bool RequireGuild() {
  if (BlockedByPartyMove()) return false;
  CommonMethod::ResetNavController();
  if (!GuildData::IsGuild()) ShowTooltipText("IDS_Guild_Msg_AccessDenied");
  return GuildData::IsGuild();
}

void StopHeroNavigation(eSTATUSPLAYER_AUTOPILOT reason) {
  using enum E_SceneType;
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (scene == PRIVATELOBBY && Lobby::instance) {
    if (const auto hero = Lobby::instance->GetPCController()) hero->Navigation_Stop(reason);
  } else if (auto* hero = WorldHero(); hero && (IsPublicTown(scene) || scene == FIELD)) {
    hero->Navigation_Stop(reason);
  }
}
