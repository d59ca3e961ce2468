// The icons on the minimap, which are updated twice a second.
#include <strings.h>

#include "core/global_util.h"
#include "engine/scene/scene.h"
#include "engine/widgets/picture.h"
#include "net/world_map_packet_manager.h"
#include "player/records_of.h"
#include "player/social/party.h"
#include "tables/rows/kinds/scene_kinds.h"
#include "tables/rows/map_tables.h"
#include "tables/table_manager.h"
#include "world/field/world_map_dungeon_info.h"
#include "world/field/world_map_field_manager.h"
#include "world/field/world_map_player_manager.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/maps/ui_world_mini_map.h"
#include "world/messages/receivers.h"
#include "world/town/world_map_lobby.h"
#include "world/travel/point_info.h"
#include "world/travel/world_map_portal_manager.h"

namespace {

using Map = UI_WorldMiniMap;

// Keeps one icon object for each unit or place near the hero, and moves or hides it as the world
// changes. UpdateIcons collects units through ListUnits, lets UpdateIconStatus create icons for
// new ids, then places and shows them all. ListIcon is the shared entry: it refreshes a known id
// in listIconUnit directly and puts an unknown one in iconList. Units must be listed again for
// each update or they are hidden, while gates are listed once by SetPosition_Gate and stay.
struct IconKind {
  eICON_TYPE type;
  std::string_view parent; // path below Full_Sprite
  std::string_view look; // path below IconList
};

// A type without an entry, such as NONE, gets no icon.
constexpr IconKind iconKinds[] = {
    {eICON_TYPE::PLAYER, "PC", "spt_pc"},
    {eICON_TYPE::PLAYER_OTHER, "PC_OTHER", "spt_pc_other"},
    {eICON_TYPE::PARTY, "PC_PARTY", "spt_pc_party"},
    {eICON_TYPE::NPC_PLAYER, "NPC", "spt_npc"},
    {eICON_TYPE::MONSTER, "MONSTER", "spt_monster"},
    {eICON_TYPE::BOSS_MONSTER, "MONSTER_BOSS", "spt_monster_boss"},
    {eICON_TYPE::RAIDBOSS_MONSTER, "MONSTER_RAIDBOSS", "spt_monster_raidboss"},
    {eICON_TYPE::GUARDIAN, "GUARDIAN", "spt_guardian"},
    {eICON_TYPE::BONGINSECK, "BONGINSECK", "spt_bonginseck"},
    {eICON_TYPE::BONGINSECK_KILL, "BONGINSECK_KILL", "spt_bonginseck_kill"},
    {eICON_TYPE::RAID_GADGET, "GADGET", "spt_gadget"},
    {eICON_TYPE::PORTAL, "PORTAL", "spt_portal"},
    {eICON_TYPE::WARPGATE, "WARPGATE", "spt_warpgate"},
    {eICON_TYPE::ISLAND, "ISLAND", "spt_island"},
    {eICON_TYPE::PORTAL_FIELD_RAID, "PORTAL_FIELD_RAID", "spt_portal_field_raid"},
    {eICON_TYPE::PORTAL_FIELD_DUNGEON, "PORTAL_FIELD_DUNGEON", "spt_portal_field_dungeon"},
    {eICON_TYPE::SINGLE_DUNGEON, "SINGLE_DUNGEON", "spt_single_dungeon"},
    {eICON_TYPE::WAYPOINT, "WAYPOINT", "spt_waypoint"},
    {eICON_TYPE::MINE, "MINE", "spt_gimick_mine"},
    {eICON_TYPE::GRASS, "GRASS", "spt_gimick_grass"},
    {eICON_TYPE::SKULL, "SKULL", "spt_gimick_skull"},
    {eICON_TYPE::QUEST_GIMMICK, "QUEST_GIMMICK", "spt_gimick_quest"},
};

struct GateKind {
  PathType path;
  eICON_TYPE type;
  // Gate i of a kind gets the id firstID + i, so the ranges of the kinds must be far enough apart
  // not to overlap.
  std::int32_t firstID;
};

// If two gates are in the same place, the kind that is listed first is shown.
constexpr GateKind gateKinds[] = {
    {PathType::PORTAL, eICON_TYPE::PORTAL, Map::uniqueID_Portal_Gate},
    {PathType::WARPGATE, eICON_TYPE::WARPGATE, Map::uniqueID_Warp_Gate},
    {PathType::ISLAND, eICON_TYPE::ISLAND, Map::uniqueID_Island},
    {PathType::WAYPOINT, eICON_TYPE::WAYPOINT, Map::uniqueID_Portal_Waypoint},
    {PathType::PORTAL_FIELD_RAID, eICON_TYPE::PORTAL_FIELD_RAID, Map::uniqueID_Portal_FieldRaid},
    {PathType::PORTAL_FIELD_DUNGEON, eICON_TYPE::PORTAL_FIELD_DUNGEON, Map::uniqueID_Portal_FieldDungeon},
    {PathType::SINGLE_DUNGEON, eICON_TYPE::SINGLE_DUNGEON, Map::uniqueID_Portal_SingleDungeon},
};

// Sets the icon's id apart from the spawn's own id: spawn 1203 gets the icon 1303.
constexpr std::int32_t brokenStoneOffset = 100; // added to the id of the stone's spawn

bool IsGate(const IconInfo& icon) {
  return std::ranges::count(gateKinds, icon.iconType, &GateKind::type) > 0;
}

bool IsSamePlace(const Vec3& a, const Vec3& b) {
  // Compares the squared distance, so places less than 0.00001 apart count as the same.
  return glm::dot(a - b, a - b) < 1e-10f;
}

// Returns the scene with the dungeon that this scene's seal stones open, or `nullopt`. Three scenes form a
// chain, and the last one has the dungeon.
std::optional<std::string> SealedFieldOf(const std::string& scene) {
  for (const std::string chain : {"Level_Mmo01_", "Level_Mmo02_"}) {
    for (const char field : {'A', 'B', 'C'}) {
      // Ignores case and returns the name in its standard form: "level_mmo01_a" gives
      // "Level_Mmo01_C".
      if (strcasecmp(scene.c_str(), (chain + field).c_str()) == 0) return chain + 'C';
    }
  }
  return {};
}

void ListParty(std::vector<IconInfo>& iconList) {
  const Party& party = ThisHero().Of<Party>();
  for (const PartyMemberInfo& member : party.Members()) {
    // An id of 0 can't be looked up and would not get an icon.
    if (member.objectID == 0 || !party.IsHere(member)) continue;
    const Ref<SceneObject> figure = PlayerObject(member.objectID);
    if (figure) ListIcon(iconList, eICON_TYPE::PARTY, member.objectID, figure->Position());
  }
}

} // namespace

void ListIcon(std::vector<IconInfo>& iconList, eICON_TYPE type, std::uint32_t id, const Vec3& position) {
  const auto key = static_cast<std::int32_t>(id);
  // A known icon is moved at once and doesn't enter the list. That is why iconList holds mostly
  // newcomers.
  if (Map::instance && Map::instance->UpdateIconUnit(key, position)) return;
  iconList.push_back({.iconType = type, .position = position, ._objectID = key, ._status = true});
}

bool UI_WorldMiniMap::UpdateIconUnit(std::int32_t id, const Vec3& position) {
  const auto resultIconUnit = listIconUnit.find(id);
  if (resultIconUnit == listIconUnit.end()) return false;
  resultIconUnit->second.iconInfo.position = position;
  // Marks the unit as seen in this update. Without it, UpdateIcons would hide the icon.
  resultIconUnit->second.iconInfo._status = true;
  return true;
}

// The order matters: listing sets `_status`, drawing reads it, and the loop then clears it for the
// next round.
void UI_WorldMiniMap::UpdateIcons() {
  if (!mapObject || !mapTexture) return;
  ListUnits();
  UpdateIconStatus();
  for (auto& [id, unit] : listIconUnit) {
    unit.tran_ui->SetLocalPosition(PlaceOnPicture(unit.iconInfo.position));
    unit.tran_ui->SetActive(unit.iconInfo._status);
    // A unit that isn't listed next time stays false and is hidden, but its object is kept for its
    // return. Gates are exempt, because no update lists them again.
    if (!IsGate(unit.iconInfo)) unit.iconInfo._status = false;
  }
}

void UI_WorldMiniMap::ListUnits() {
  const auto field = WorldMap_FieldManager::instance;
  const E_SceneType scene = eCurrentSceneType;
  if (field && fieldHero && eCurrentSceneSubType == E_FIELDSCENE_SUBTYPE::PVP)
    field->GetPlayerPos_Other(iconList);
  ListParty(iconList);
  if (IsPublicTown(scene) && WorldMapLobby::instance) WorldMapLobby::instance->ActiveNPC_PosList(iconList);
  // Party members and a town's NPCs are listed before this check, because they don't need the
  // field manager.
  if (!field) return;
  if (scene == E_SceneType::FIELD && field->playerMgr) field->playerMgr->ActiveNPC_PosList(iconList);
  if (WorldMap_PacketManager::instance && IsField(scene)) field->ActivateMonsterPosList(iconList);
  UpdateSealStones();
  if (scene == E_SceneType::DUNGEON) field->ActivateGadgetPosList(iconList);
  if (fieldHero) field->GetGadgetPos(iconList);
}

void UI_WorldMiniMap::UpdateSealStones() {
  const auto hero = FieldHero();
  // Without a dungeon id above 0, which SetBonginseokDungeonID provides, no stones are marked.
  const auto* dungeon =
      hero && Bonginseok_DungeonID > 0 ? hero->Get_DungeonInfo(Bonginseok_DungeonID) : nullptr;
  if (!dungeon) return;
  for (const auto& stone : dungeon->Bonginseok) {
    const auto* spawn = TableManager::instance->tableDataWorldMapRP.GetData(stone.zenID);
    // Only terminated stones are added here. The spawn's height isn't used, so y is 0.
    if (spawn && stone.terminated)
      ListIcon(iconList, eICON_TYPE::BONGINSECK_KILL, stone.zenID + brokenStoneOffset,
               Vec3(spawn->respawnX, 0, spawn->respawnZ));
  }
}

// Creates or updates the listed icons. Then clears the list, because all objects are listed again for the
// next update.
void UI_WorldMiniMap::UpdateIconStatus() {
  for (const IconInfo& icon : iconList) {
    // An id that was listed twice in one round gets here: the first entry has created the unit,
    // and the second replaces its info.
    if (const auto known = listIconUnit.find(icon._objectID); known != listIconUnit.end()) {
      if (!IsSamePlace(known->second.iconInfo.position, Vec3(0))) known->second.iconInfo = icon;
    } else if (icon._objectID > 0 && !IsSamePlace(icon.position, Vec3(0))) {
      const IconUnit unit = CreateComponentIconUnit(icon, std::to_string(icon._objectID));
      // Only units with an object are stored, so UpdateIcons can use `tran_ui` without checking
      // it.
      if (unit.tran_ui) listIconUnit.emplace(icon._objectID, unit);
    }
  }
  iconList.clear();
}

// Leaves `tran_ui` null if there is no icon for that kind.
IconUnit UI_WorldMiniMap::CreateComponentIconUnit(const IconInfo& icon, const std::string& name) const {
  const auto* kind = std::ranges::find(iconKinds, icon.iconType, &IconKind::type);
  if (kind == std::end(iconKinds) || !containerObject) return {icon, {}};
  IconUnit unit{icon, containerObject->Find(kind->parent)};
  const Ref<SceneObject> look = mapObject->Find(fmt::format("IconList/{}", kind->look));
  if (!unit.rectTran || !look) return unit;
  // Takes over a child that already has this name, so one id doesn't get two objects under the
  // same parent.
  unit.tran_ui = unit.rectTran->Find(name);
  if (!unit.tran_ui) unit.tran_ui = look->CopyUnder(unit.rectTran, SceneObject::Place::Zero);
  unit.tran_ui->name = name;
  return unit;
}

void UI_WorldMiniMap::DestroyIcons() {
  for (const auto& [id, unit] : listIconUnit) {
    if (unit.tran_ui) unit.tran_ui->Destroy();
  }
  if (playerObject) std::exchange(playerObject, {})->Destroy();
  listIconUnit.clear();
  iconList.clear();
}

void UI_WorldMiniMap::SetPosition_Gate(int zone) {
  if (!WorldMap_PortalManager::instance) return;
  // ListGates looks for occupied places in iconList, so it must hold nothing but the gates of this
  // run.
  iconList.clear();
  // The old gates must be gone before the new ones are listed. Their ids are used again, and
  // ListIcon would just move a known icon instead of listing it with its type.
  std::erase_if(listIconUnit, [](const auto& entry) {
    const IconUnit& unit = entry.second;
    if (IsGate(unit.iconInfo)) unit.tran_ui->Destroy();
    return IsGate(unit.iconInfo);
  });
  for (const GateKind& kind : gateKinds) ListGates(kind.path, kind.type, kind.firstID, zone);
}

void UI_WorldMiniMap::ListGates(PathType path, eICON_TYPE type, std::int32_t firstID, int zone) {
  const auto gates = WorldMap_PortalManager::GetRegionTypePos(
      GlobalUtil::GetApplicationLoaded_Region(), GlobalUtil::GetApplicationLoaded_SceneIndex(), zone, path);
  for (int i = 0; i < std::ssize(gates); ++i) {
    const auto standsThere = [&](const IconInfo& icon) { return IsSamePlace(icon.position, gates[i]); };
    // With a portal and a waypoint in one place, the portal is listed first and the waypoint is
    // skipped. Ids follow the index in `gates`, so skipped gates leave gaps.
    if (std::ranges::none_of(iconList, standsThere)) ListIcon(iconList, type, firstID + i, gates[i]);
  }
}

void UI_WorldMiniMap::SetBonginseokDungeonID() {
  // Scenes outside the two chains leave Bonginseok_DungeonID as it is.
  const auto sealedField = SealedFieldOf(ActiveScene());
  if (!sealedField || !WorldMap_FieldManager::instance) return;
  // The dungeon is looked up in the region of the chain's last scene, not in that of the current
  // one: from Level_Mmo02_A, it is the region of Level_Mmo02_C.
  Bonginseok_DungeonID =
      WorldMap_PortalManager::GetRegionIncludeDungeon(GlobalUtil::GetApplicationLoaded_Region(*sealedField));
}
