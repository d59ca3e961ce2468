// Replaces the HUD by the main menu or the list of dungeons, for UI_WorldMap and UI_SingleMap.
#include "core/global_util.h"
#include "features/dungeons/ui_single_dungeon.h"
#include "features/quest/quest_guide_manager.h"
#include "features/quest/windows/ui_quest_alarm_over.h"
#include "features/tutorial/tutorial_manager.h"
#include "net/world_map_packet_manager.h"
#include "ui/hub/hub_hooks.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/tap_reply.h"
#include "ui/hub/ui_popup_exit.h"
#include "ui/widgets/ui_utility.h"
#include "world/private_lobby/lobby.h"
#include "world/windows/ui_world_map.h"
#include "world/windows/ui_world_map_field_drop.h"

namespace {

const DefineHook menuFade(FadeHudForMenu, [](bool faded) {
  const auto root = UI_WorldMap::instance;
  if (root) faded ? root->FadeIN_MainCategory() : root->FadeOUT_MainCategory();
});

} // namespace

void UI_WorldMap::FadeIN_MainCategory() {
  if (!GlobalUtil::IsCreateLocalPlayer()) return;
  // Don't open the menu over this popup: it would close the question whether to connect again.
  if (UI_PopupExit::instance) return;
  // Note the tap, or a tooltip would say that the menu isn't open yet.
  if (QuestGuideManager::instance && QuestGuideManager::instance->GetWaitResponseServer())
    return TapReply::Note();
  if (UI_WorldMap_FieldDrop::instance) UI_WorldMap_FieldDrop::instance->ReleaseAllReward();
  SetVisible_Joystick(false);
  HideChat(true);
  ShowOnly({UI_MAINCATEGORY});
}

void UI_WorldMap::FadeOUT_MainCategory() {
  SetShown(newMarks[COMMON_UI], true);
  SetShown(newMarks[UI_MAINCATEGORY], false);
  if (WorldMap_PacketManager::instance) {
    ShowHudOfScene();
  } else {
    if (Lobby::instance) Lobby::instance->Visible_Joystick(true);
    SetShown(TutorialManager::instance, true);
  }
  if (IsWindowOpen()) return;
  HideChat(false);
  if (UI_QuestAlarm_Over::instance) UI_QuestAlarm_Over::instance->OnClicked_Close();
}

void UI_WorldMap::FadeOutDungeonMainCategory(eEventDelegate action) {
  ShowOnly({});
  DungeonOpenEvent(action);
}

void UI_WorldMap::DungeonOpenEvent(eEventDelegate action) {
  using enum eEventDelegate;
  const Ref<SceneObject> group = newMarks[UI_SINGLEDUNGEON];
  if (!group || (action != DUNGEON_SINGLE && action != BOSS_EVENT_DUNGEON && action != SERVER_BATTLE)) return;
  group->SetActive(true);
  if (const auto list = group->Get<UI_SingleDungeon>()) list->EventOpen(action);
}
