// Services of a field that concern the player's own hero.
#include "player/account/quest_info.h"
#include "player/account/user_info.h"
#include "tables/rows/kinds/quest_kinds.h"
#include "tables/rows/quest_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/panels/ui_user_info_mmo.h"
#include "world/travel/portal_trigger.h"
#include "world/travel/quest_guide.h"
#include "world/travel/way_point_object.h"
#include "world/travel/world_map_portal_manager.h"
#include "world/windows/ui_world_map.h"
#include "world/world_hooks.h"

namespace {

// Opens the board of a dungeon's gate again if the hero stands in the gate. Without this it stays closed,
// because the hero doesn't enter the gate again.
bool OpenGateBoard(std::int32_t portal) {
  const auto gate =
      WorldMap_PortalManager::instance ? WorldMap_PortalManager::instance->IsPortalTriggerStay() : nullptr;
  if (!gate || gate->portalIndex != portal || !WorldMap_PortalManager::GetIsDungeon(portal, true) ||
      !UI_WorldMap::instance)
    return false;
  OpenDungeonDialog(portal);
  return true;
}

// Returns true if the hero follows a hunt that needs no more monsters.
bool IsHuntFull() {
  const auto quest = QuestGuide::Followed();
  return quest && quest->Complete && quest->bFullCount;
}

template <class QuestRow>
void HuntFor(WorldMap_PC_Controller& hero, const QuestRow* quest) {
  using enum QuestTitleType;
  constexpr std::array hunts{BATTLE, MONSTER, SEALSTONE_PEACE, GATHERINGPOINT, GATHERING, GATHERINGLEVEL};
  if (!quest || hero.IsAuto() || IsHuntFull()) return;
  if (OpenGateBoard(quest->progress_npc_portalID)) return;
  const QuestTitleType type{quest->questType};
  // The hero may have stood at the shrine already: a window was open when he came, or he fought.
  if (type == WAYPOINT_REGIST && WayPointObject::reached) return WayPointObject::reached->Open();
  if (std::ranges::count(hunts, type)) hero.AutoStart(type, quest->exception_condition);
}

} // namespace

Ref<WorldMap_PC_Controller> WorldMap_FieldManager::GetLocalPlayerController() const {
  return playerMgr ? playerMgr->GetLocalPlayerController() : nullptr;
}

Vec3 WorldMap_FieldManager::GetLocalPlayerPosition() const {
  return playerMgr ? playerMgr->LocalPlayerPosition() : Vec3(0);
}

bool WorldMap_FieldManager::GetLocalPlayerBattleState() const {
  constexpr int cantUse = 2;
  const auto hero = GetLocalPlayerController();
  if (!hero || !hero->IsBattleState) return false;
  hero->BattleStateMessage(cantUse);
  return true;
}

bool WorldMap_FieldManager::GetLocalPlayerDie() const {
  const auto hero = GetLocalPlayerController();
  return hero && (hero->IsDead() || hero->IsDie || (hero->unitData && hero->unitData->hp == 0));
}

void WorldMap_FieldManager::NavStopAndAutoHunting() {
  const auto hero = GetLocalPlayerController();
  const std::int32_t questID = UserInfo::instance().GetCurrentQuestID();
  if (!hero || questID < 1) return;
  const TableManager& tables = *TableManager::instance;
  if (const auto* main = tables.tableDataQuestMMO.GetData(questID)) {
    HuntFor(*hero, main);
  } else if (const auto* scroll = tables.tableDataQuestScroll.GetData(questID)) {
    HuntFor(*hero, scroll);
  }
}

void WorldMap_FieldManager::SetSpeechBubble(const std::string& nick, const ChatMessage& message) {
  const std::uint32_t id = nick.empty() || !playerMgr ? 0 : playerMgr->GetPlayerObjectId(nick);
  const auto player = id == 0 ? nullptr : GetPlayerController(id);
  if (player && player->Object().Active()) player->SetSpeechBubble(message);
}

void WorldMap_FieldManager::UpdateUserProfile(int hp, int maxHp) {
  if (UI_UserInfo_mmo::instance) UI_UserInfo_mmo::instance->SetHp(hp, maxHp, true);
}

void WorldMap_FieldManager::ShowPlayerVictoryAction() {
  if (playerMgr) playerMgr->ShowPlayerVictoryAction();
}
