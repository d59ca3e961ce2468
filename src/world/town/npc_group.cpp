/*
 * Places the NPCs of a town or field and answers questions about them. Create copies a prefab for
 * each table row of the active scene and keeps the new controller in dic_npcs under the NPC's ID.
 * The lookups, the conversation check and the icon list work from that map alone, so they find
 * nothing until Create has run. An entry can hold null, which is why its readers test it.
 */
#include "world/town/npc_group.h"

#include <strings.h>

#include "core/helpers/log_mgr.h"
#include "core/helpers/nearest.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/table_manager.h"
#include "world/maps/icon_info.h"
#include "world/town/npc_lobby_controller.h"

namespace {

Ref<SceneObject> MakeNPC(const TableDataNPCPlayer& row, const Ref<SceneObject>& pool) {
  const Ref<SceneObject> prefab = LoadTemplate(row.prefabs);
  if (!prefab) {
    LogMgr::LogWarning(LogEnum::Default, "[WorldMapLobby : CreateNPCPlayer] Not Found Prefab Path.{}",
                       row.prefabs);
    return {};
  }
  const Ref<SceneObject> figure = prefab->CopyUnder(pool);
  figure->name = Text(row.localize_nickname);
  figure->SetPosition({row.pos_x, row.pos_y, row.pos_z});
  figure->SetEuler({0, row.rotation_y, 0});
  figure->SetLocalScale(Vec3(row.scale));
  if (const auto npc = figure->Get<NPC_LobbyController>()) {
    // The order matters. SetData_Label registers the name plate under the ID set here, and
    // SetData_Mark compares its radius with the one that SetData_Label gives to the collider.
    npc->SetData_ID(row.npcID);
    npc->SetData_Label(row.dialogRadius, figure->name, Text(row.localize_title));
    npc->SetData_Mark(NPC_STATUS::NONE, row.markRadius);
  }
  return figure;
}

} // namespace

void NpcGroup::Create(const Ref<SceneObject>& pool) {
  if (!TableManager::instance) return;
  for (const TableDataNPCPlayer* row : TableManager::instance->tableDataNPCPlayer.GetDatas()) {
    // The first row with an ID wins. A second call of Create therefore adds no copies of the NPCs
    // that are already in the map and warns about them instead.
    if (dic_npcs.contains(row->npcID)) {
      LogMgr::LogWarning(LogEnum::Default,
                         "[WorldMapLobby : CreateNPC] User Already Contains. Object Id -> {}", row->npcID);
      continue;
    }
    // Case is ignored, so "Town_01" in the table matches a scene named "town_01".
    if (strcasecmp(row->sceneName.c_str(), ActiveScene().c_str()) != 0) continue;
    // A missing prefab adds no entry, but a prefab without the controller adds a null one.
    if (const auto figure = MakeNPC(*row, pool)) dic_npcs[row->npcID] = figure->Get<NPC_LobbyController>();
  }
}

Ref<NPC_LobbyController> NpcGroup::Find(int npcID) const {
  const auto found = dic_npcs.find(npcID);
  // ID 0 stands for no NPC, even if the map has an entry for it.
  return npcID == 0 || found == dic_npcs.end() ? nullptr : found->second;
}

int NpcGroup::NearestTo(const Vec3& position, float reach) const {
  const auto nearest =
      Nearest(position, reach, dic_npcs | std::views::values, [](Ref<NPC_LobbyController> npc) {
        // A null result keeps missing and hidden NPCs out of the search.
        return npc && npc->Object().Active() ? Ref(npc->Object()) : nullptr;
      });
  return nearest ? nearest->Get<NPC_LobbyController>()->npcID : -1;
}

bool NpcGroup::IsConversation() const {
  return std::ranges::any_of(dic_npcs,
                             [](const auto& entry) { return entry.second && entry.second->isConversation; });
}

void NpcGroup::ListIcons(std::vector<IconInfo>& iconList) const {
  for (const auto& [id, npc] : dic_npcs) {
    if (npc && npc->Object().Active())
      ListIcon(iconList, eICON_TYPE::NPC_PLAYER, id, npc->Object().Position());
  }
}
