/*
 * Switches the lobby between the HUD, the main menu and the dungeon list, with one group visible
 * at a time. Opening the menu also hides the joystick and the chat, and closing it to the HUD
 * brings them back.
 */
#include "world/windows/ui_single_map.h"

#include "core/global_util.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/kind.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/widgets/ui_utility.h"
#include "world/private_lobby/lobby.h"

COMPONENT(UI_SingleMap);

void UI_SingleMap::Describe(Kind<UI_SingleMap>& kind) {
  kind.Member("arr_UIGroup", &UI_SingleMap::arr_UIGroup);
  kind.Operation("FadeIN_MainCategory", &UI_SingleMap::FadeIN_MainCategory);
  kind.Operation("FadeOUT_MainCategory", &UI_SingleMap::FadeOUT_MainCategory);
}

// In other scenes the groups stay as the layout has them.
void UI_SingleMap::OnStart() {
  const E_SceneType scene = GlobalUtil::GetApplicationLoaded_SceneType();
  if (scene == E_SceneType::PRIVATELOBBY || scene == E_SceneType::GUILDLOBBY) ShowOnly(COMMON_UI);
}

void UI_SingleMap::ShowOnly(Group shown) {
  for (std::size_t group = 0; group < arr_UIGroup.size(); ++group)
    SetShown(arr_UIGroup[group], group == static_cast<std::size_t>(shown));
}

void UI_SingleMap::FadeIN_MainCategory() {
  LogMgr::Log(LogEnum::Default, "FadeIN_MainCategory");
  if (Lobby::instance) Lobby::instance->Visible_Joystick(false);
  HideChat(true);
  ShowOnly(UI_MAINCATEGORY);
}

void UI_SingleMap::FadeOUT_MainCategory(bool openDungeon) {
  // The joystick and chat stay hidden behind the dungeon list.
  if (openDungeon) return ShowOnly(UI_SINGLEDUNGEON);
  ShowOnly(COMMON_UI);
  if (Lobby::instance) Lobby::instance->Visible_Joystick(true);
  // Another window may still be open, and the chat must not return over it.
  if (!IsWindowOpen()) HideChat(false);
}
