/*
 * Handles the buttons of the lobby menus, which lead to stages, the private lobby or the world
 * map. Several handlers first check whether a party move blocks them, and PrepareToLeave combines
 * this check with a reset of the navigation. The actual move is left to Lobby, EnterContent or
 * CommonMethod, so the handlers mainly decide whether it happens and what must come before it.
 */
#include "features/guild_lobby/lobby_menus.h"

#include "core/helpers/log_mgr.h"
#include "net/server_requests.h"
#include "ui/hub/scene_change.h"
#include "ui/menu/enter_content.h"
#include "ui/menu/menu_guards.h"
#include "ui/popups/ui_common.h"
#include "world/private_lobby/lobby.h"

COMPONENT(UI_Lobby);
COMPONENT(UI_LobbyGuildMenu);

namespace CM = CommonMethod;

void UI_Lobby::Describe(Kind<UI_Lobby>& kind) {
  kind.Operation("OnClickEnterMap", &UI_Lobby::OnClickEnterMap);
}

void UI_Lobby::OnClickEnterMap() {
  EnterContent(SingleDungeonType::STORY);
}

void UI_LobbyGuildMenu::Describe(Kind<UI_LobbyGuildMenu>& kind) {
  kind.Member("lobby", &UI_LobbyGuildMenu::lobby);
  kind.Operation("OnClickStory", &UI_LobbyGuildMenu::OnClickStory);
  kind.Operation("OnClickSealedMemory", &UI_LobbyGuildMenu::OnClickSealedMemory);
  kind.Operation("OnClickSingleLobby", &UI_LobbyGuildMenu::OnClickSingleLobby);
  kind.Operation("OnClickWorldMap", &UI_LobbyGuildMenu::OnClickWorldMap);
  kind.Operation("OnClickWayOfTraning", &UI_LobbyGuildMenu::OnClickWayOfTraning);
  kind.Operation("OnClickProminenceHell", &UI_LobbyGuildMenu::OnClickProminenceHell); // no layout calls this
  kind.Operation("OnClickColosseum", &UI_LobbyGuildMenu::OnClickColosseum);
  kind.Operation("Disconnect_WorldMap", &UI_LobbyGuildMenu::Disconnect_WorldMap);
  // No layout calls this.
  kind.Operation("OnStory_Disconnect_WorldMap", &UI_LobbyGuildMenu::OnStory_Disconnect_WorldMap);
  kind.Operation("Naigation_Stop", &UI_LobbyGuildMenu::Naigation_Stop); // no layout calls this
}

bool UI_LobbyGuildMenu::OnClick_Exception() {
  return BlockedByPartyMove();
}

void UI_LobbyGuildMenu::ResetNavController() {
  CM::ResetNavController();
}

// The check comes first so that a refused click leaves the hero's walk as it is. A caller must
// stop on false, because nothing has been reset then.
bool UI_LobbyGuildMenu::PrepareToLeave() {
  if (OnClick_Exception()) return false;
  ResetNavController();
  return true;
}

void UI_LobbyGuildMenu::OnClickStory() {
  LogMgr::LogError(LogEnum::Default, "Not Use Web ============= OnClickStory");
}

void UI_LobbyGuildMenu::OnClickSingleLobby() {
  // lobby is tested before PrepareToLeave, so without a lobby the click neither resets the
  // navigation nor tells the player anything.
  if (!lobby || !PrepareToLeave()) return;
  lobby->OnClickSingleLobby();
  if (UI_Common::instance) UI_Common::instance->curLobbyType = UI_LOBBY_TYPE::PRIVATE;
}

void UI_LobbyGuildMenu::OnClickWorldMap() {
  // Only the party check is made here; this menu doesn't reset the navigation for the world map.
  if (lobby && !OnClick_Exception()) lobby->OnClickWorldMap();
}

void UI_LobbyGuildMenu::OnClickWayOfTraning() {
  EnterContent(SingleDungeonType::DAYDUNGEON);
}

void UI_LobbyGuildMenu::OnClickColosseum() {
  // EnterContent leaves the game server first
  if (PrepareToLeave()) EnterContent(SingleDungeonType::HEROCOMBAT);
}

void UI_LobbyGuildMenu::Disconnect_WorldMap() {
  CM::Disconnect_WorldMap();
}

// Adds the party check that Disconnect_WorldMap doesn't make itself.
void UI_LobbyGuildMenu::OnStory_Disconnect_WorldMap() {
  if (!OnClick_Exception()) Disconnect_WorldMap();
}

void UI_LobbyGuildMenu::Naigation_Stop() {
  StopHeroNavigation();
}
