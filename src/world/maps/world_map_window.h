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

// The world map. Its widgets are created once. The ids of entries begin at 1.
class WorldMapWindow : public Component {
 public:
  static inline Ref<WorldMapWindow> instance;

  static void Describe(Kind<WorldMapWindow>& kind);
  void OnCreate() override { instance = *this; }

  void OpenWorldMap();
  void CloseWorldMap() { backEntry.Close(); }
  void BackButton();
  bool WorldMapPopupDataSetting(); // false if the tables don't know where the hero is
  bool CreateWorldMapPopup();
  void WoldMapViewSetting(WorldMapState level);
  void TopButtonNameSetting();
  void ExceptionMapSetting();
  void MainWorldButton();
  void WorldButton();
  void SubWorldButton();
  void RegionButton() {} // does nothing: the button is only visible on its own level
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
  static void AreaNameSetting(Label& label, std::string_view mapName, int minLevel, int maxLevel);
  void RefreshCastleUserCountInfo(const ReceiveCastleUserCountInfo& counts);
  worldMapData* GetWorldmapData(std::int32_t regionCode); // null if there is none; don't store the pointer
  static std::string GetWorldMapNameWithComplexity(std::string_view worldMapName, Complexity complexity);

  std::vector<worldMapData> mainWorldmapInfo, worldmapInfo;
  std::vector<regionMapData> regionmapInfo;
  std::vector<Ref<UI_WorldMapItem>> NodeItems;
  std::vector<WorldmapQuestData> worldmapQuestLst;

  // The lowest level (base_map_level.cpp, monster_info_panel.cpp). Its objects are identified by the index of
  // their node.
  void BaseMapUISetting();
  void baseMapDataSetting();
  void BaseMapPlayerSetting();
  // Reloads the table of field areas, for developers who edit it.
  static void LoadFieldAreaInfo();
  static Vec2 GetUserMinimapPosition(const Vec3& position); // place on the picture of the hero's area
  void SetUserIcon(Vec2 position, bool isLocalPlayer);
  void NpcButtonClick() { BaseMapNpcListSetting(NPC_Info_Type::NPC); }
  void MonsterButtonClick() { BaseMapNpcListSetting(NPC_Info_Type::MONSTER); }
  void OtherButtonClick() { BaseMapNpcListSetting(NPC_Info_Type::OTHER); }
  void BaseMapNpcListSetting(NPC_Info_Type type);
  void NpcInfoSetting(NPC_Info_Type type);
  baseMapNpcData ListedObject(std::int32_t nodeIndex) const; // null if the object is only drawn
  void ListItemClick(std::int32_t id);
  void ListItemClear();
  void OnClick_MonsterInfo(std::int32_t id);
  void OnClick_PanelInfo_Previous();
  void OnClick_PanelInfo_Next();
  void OnClickPanelInfoClose() { infoEntry.Close(); }

  std::vector<baseMapNpcData> basemapNpcInfo;
  std::vector<NpcListItemData> ListItems;
  std::vector<std::int32_t> listitemindex; // nodes of the monsters in the list
  std::int32_t SelectPanelInfoIdx = 0;
  std::array<Ref<SceneObject>, 3> ButtonQuestIcon;
  std::vector<Ref<SceneObject>> lstUserIcon;
  Ref<SceneObject> panel_info;

  // Walks and warps to the objects on maps (map_moves.cpp).
  void WorldMapItemMoveButtonClick(std::int32_t id);
  void SubPopupClose() { moveEntry.Close(); }
  void SubPopupCloseEvent();
  void MoveButtonClick(std::int32_t baseMapObjID) { MoveId = baseMapObjID; }
  void BaseMove();
  void WarpMove();
  void DirectWarp(); // asks the player to pay first
  void CastleMoveButtonClick(int id);
  // Asks the server for a warp into a castle's field. Tells the player if the castle is closed.
  static void SendPacket_GoCastle(std::int32_t castle);
  static void FailCastleMove(std::int32_t castle);

  std::int32_t MoveId = 0; // index of the chosen object, or of the chosen castle in `worldmapInfo`

 private:
  BackEntry backEntry, moveEntry, infoEntry;
};
