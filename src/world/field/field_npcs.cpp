// The NPCs of a field, and the quests that lead to them.
#include "engine/scene/object.h"
#include "world/field/scene_setup.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/town/npc_lobby_controller.h"

// Creates the NPCs. Each is hidden until the hero comes near.
void WorldMap_PlayerManager::CreateNPCPlayer() {
  npcs.Create(npcPool);
  for (const auto& [id, npc] : npcs.dic_npcs) {
    if (npc) npc->Object().SetActive(false);
  }
}

int WorldMap_PlayerManager::GetNPCID_PlayerCloser() const {
  return GetLocalPlayerController() ? npcs.NearestTo(LocalPlayerPosition(), DETECT_NPC_RADIUS) : -1;
}

void WorldMap_PlayerManager::CreateQuestManager(int localPlayerLevel) {
  StartQuestGuide(localPlayerLevel);
}
