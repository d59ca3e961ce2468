// The button above the NPC beside the hero.
#include "core/helpers/log_mgr.h"
#include "features/crafting/ui_normal_make_item.h"
#include "features/quest/windows/ui_boss_info.h"
#include "features/quest/windows/ui_world_quest_alarm.h"
#include "features/shop/go_shop.h"
#include "ui/hub/page.h"
#include "world/town/npc_lobby_controller.h"
#include "world/town/ui_quest_mark.h"

namespace {

// The checks don't exclude each other: after a reaction has opened its window, a shopCategory
// other than 0 still opens the shop.
const DefineHook npcButton(UseNpcButton, [](NPC_REACTION reaction, int shopCategory) {
  using enum NPC_REACTION;
  using Npc = NPC_LobbyController;
  if (reaction == NONE) { // also without a mark, or the button would be dead
    LogMgr::Log(LogEnum::Default, "[Clicked] New Alarm");
    if (UI_WorldQuest_Alarm::instance) UI_WorldQuest_Alarm::instance->OnClicked_QuestInfo();
  }
  // The smith and the boss guide are read for their npcID, so without one of them its reaction
  // opens nothing. Storage needs no NPC.
  if (reaction == MAKEITEM && Npc::smith) UI_NormalMakeItem::AskWhatFor(Npc::smith->npcID);
  if (reaction == BOSSINFO && Npc::bossGuide) UI_BossInfo::Open(Npc::bossGuide->npcID);
  if (reaction == STORAGE) Open(Page::Storage);
  if (shopCategory != 0) CommonMethod::GoShop(false, shopCategory);
});

} // namespace
