#pragma once
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/kind.h"
#include "ui/hub/back_entry.h"
#include "world/maps/world_map_records.h"

class UI_WorldMapItem;
struct ReceiveCastleUserCountInfo;

// The world map. Its widgets are made once; entries count from 1.
class WorldMapWindow : public Component {
 public:
  static inline Ref<WorldMapWindow> instance;

  static void Describe(Kind<WorldMapWindow>& kind);
  void OnCreate() override { instance = *this; }

  void OpenWorldMap();
  void CloseWorldMap() { backEntry.Close(); }
  void BackButton();
  bool WorldMapPopupDataSetting(); // whether the tables know where the hero is
  bool CreateWorldMapPopup();
  void WoldMapViewSetting(WorldMapState level);
  void TopButtonNameSetting();
  void ExceptionMapSetting();
  void MainWorldButton();
  void WorldButton();
  void SubWorldButton();
  void RegionButton() {} // it is only seen on its own level
  void MainWorldMapItemClick(int id);
  void WorldMapItemClick(int id);
  void RegionMapItemClick(int id);
  void WorldMapDataReset(int idx);
  void RegionMapDataReset(int idx);
  void BaseMapDataReset(int idx);
  void NodeItemClear();
  void UserIconClear();

  WorldMapPopupObj worldMapPopupObject;
  WorldMapTableData worldmapTableInfo;
  CurrWorldMap currWorldMapData;
  WorldMapState WorldMapPopupViewState = WorldMapState::MAX;

  // The upper levels (upper_levels.cpp).
  void MainWorldMapUISetting();
  void WorldMapUISetting();
  void SubWorldUISetting();
  void MainWorldMapDataSetting();
  void WorldMapDataSetting();
  void RegionMapDataSetting();
  void QuestDataSetting();
  static std::int32_t getBaseMapId(std::int32_t baseMapObjId);
  static std::int32_t getRegionMapId(std::int32_t baseMapid);
  static std::int32_t GetWorldMaId(std::int32_t regionMapId);
  static void AreaNameSetting(Label& label, std::string_view MapName, int MinLv, int MaxLv);
  void RefreshCastleUserCountInfo(const ReceiveCastleUserCountInfo& counts);
  worldMapData* GetWorldmapData(std::int32_t regionCode); // good until the level is built again
  static std::string GetWorldMapNameWithComplexity(std::string_view worldMapName, Complexity complexity);

  std::vector<worldMapData> mainWorldmapInfo, worldmapInfo;
  std::vector<regionMapData> regionmapInfo;
  std::vector<Ref<UI_WorldMapItem>> NodeItems;
  std::vector<WorldmapQuestData> worldmapQuestLst;

  // The lowest level (base_map_level.cpp, monster_info_panel.cpp). Objects are named by their nodes.
  void BaseMapUISetting();
  void baseMapDataSetting();
  void BaseMapPlayerSetting();
  // For whoever edits their table: reads the field areas anew.
  static void LoadFieldAreaInfo();
  static Vec2 GetUserMinimapPosition(const Vec3& position); // in the hero's area
  void SetUserIcon(Vec2 position, bool isLocalPlayer);
  void NpcButtonClick() { BaseMapNpcListSetting(NPC_Info_Type::NPC); }
  void MonsterButtonClick() { BaseMapNpcListSetting(NPC_Info_Type::MONSTER); }
  void OtherButtonClick() { BaseMapNpcListSetting(NPC_Info_Type::OTHER); }
  void BaseMapNpcListSetting(NPC_Info_Type type);
  void NpcInfoSetting(NPC_Info_Type type);
  baseMapNpcData ListedObject(std::int32_t node_idx) const; // none for what is only drawn
  void ListItemClick(std::int32_t id);
  void ListItemClear();
  void OnClick_MonsterInfo(std::int32_t id);
  void OnClick_PanelInfo_Previous();
  void OnClick_PanelInfo_Next();
  void OnClickPanelInfoClose() { infoEntry.Close(); }

  std::vector<baseMapNpcData> basemapNpcInfo;
  std::vector<NpcListItemData> ListItems;
  std::vector<std::int32_t> listitemindex; // the monsters that are listed
  std::int32_t SelectPanelInfoIdx = 0;
  std::array<Ref<SceneObject>, 3> ButtonQuestIcon;
  std::vector<Ref<SceneObject>> lstUserIcon;
  Ref<SceneObject> panel_info;

  // Walks and warps to the objects of maps (map_moves.cpp).
  void WorldMapItemMoveButtonClick(std::int32_t id);
  void SubPopupClose() { moveEntry.Close(); }
  void SubPopupCloseEvent();
  void MoveButtonClick(std::int32_t baseMapObjID) { MoveId = baseMapObjID; }
  void BaseMove();
  void WarpMove();
  void DirectWarp(); // names the price first
  void CastleMoveButtonClick(int id);
  // Into a castle's field; the player is told when it is shut.
  static void SendPacket_GoCastle(std::int32_t castle);
  static void FailCastleMove(std::int32_t castle);

  std::int32_t MoveId = 0; // the index of an object, or a castle's place in worldmapInfo
  bool AutoMoveCh = false; // a walk has begun from the map

 private:
  BackEntry backEntry, moveEntry, infoEntry;
};
