#pragma once
#include <map>

#include "engine/scene/object.h"
#include "tables/rows/kinds/scene_type.h"
#include "world/maps/icon_info.h"

template <class T>
class Kind;
class Label;
class Picture;
class Sprite;
class WorldMap_PC_Controller;
class WorldMap_PC_LobbyController;
enum class PathType : std::int32_t;
struct TableDataWorldMiniMap;

struct IconUnit {
  IconInfo iconInfo;
  Ref<SceneObject> rectTran; // parent of all icons of this kind
  Ref<SceneObject> tran_ui{};
};

// The part of the world that a zone's picture shows. The `y` of these vectors is the world's z.
struct MiniMapInfo {
  void Reset() { *this = {}; } // nothing calls this

  Vec2 Size{0};
  Vec2 Offset_Axis{0}; // the south-west corner
  Vec2 Offset_Image{0}; // offset between the centre of the picture and that of a picture of 1024 pixels
  Vec2 Offset_UV{0}, OffsetIcon_UV{0}; // as shares of the map
  Vec2 AreaMin{0}, AreaMax{0};
};

// The small map of the hero's surroundings. The picture moves below the hero's marker, with north at the top.
class UI_WorldMiniMap : public Component {
 public:
  // First ids for the icons of each kind of gate.
  static constexpr std::int32_t uniqueID_Warp_Gate = 80000, uniqueID_Portal_Gate = 90000,
                                uniqueID_Island = 100000, uniqueID_Portal_FieldRaid = 140000,
                                uniqueID_Portal_FieldDungeon = 150000, uniqueID_Portal_SingleDungeon = 160000,
                                uniqueID_Portal_Waypoint = 170000;

  static inline Ref<UI_WorldMiniMap> instance;

  static void Describe(Kind<UI_WorldMiniMap>& kind);
  void OnCreate() override;
  void OnEnable() override;
  void OnLateFrame() override;
  void OnDisable() override;
  void OnDestroy() override { ClearUI(); }

  void Enable_SceneChange();
  void ClearUI();
  void SetZoneNumber(int zoneID);
  bool IsAreaContain(Vec2 point) const;

  void UpdateSafeZone(bool isSafe);
  void SetAreaName(const std::string& areaName, int icon);
  std::string GetAreaName() const;
  void EnableMapView() { ShowMapView(true); }
  void DisableMapView() { ShowMapView(false); }
  void WoldMapOpen();

  // Converts a position in the world to one on the picture.
  static Vec2 ConvertPositionToTexel(const Vec3& position, Vec2 sizeZone, Vec2 offsetAxis, Vec2 sizeMinimap,
                                     Vec2 offsetImage, Vec2 offsetUV);
  // Sets the geometry of the picture that is shown. It is stored apart from `FieldMapInfo`, because the next
  // zone's picture may fail to load.
  void SetAdjustImage();
  void SetAdjustImage(Vec2 size, Vec2 offsetAxis, Vec2 startOffset, Vec2 offsetUV, Vec2 offsetIconUV);
  void AdjustImage();

  // Icons (mini_map_icons.cpp). An icon that isn't listed again before the next update is hidden, except for
  // gates.
  void UpdateIcons();
  bool UpdateIconUnit(std::int32_t id, const Vec3& position); // moves the icon; false if there is none
  void SetPosition_Gate(int zone);
  void SetBonginseokDungeonID();

  MiniMapInfo FieldMapInfo;
  std::vector<IconInfo> iconList; // icons for the next update
  std::map<std::int32_t, IconUnit> listIconUnit;
  std::int32_t Bonginseok_DungeonID = 0;
  bool isDisplaying = true;

 private:
  void ShowMapView(bool shown);
  void LoadMinimapTexture(std::int32_t sceneID, const TableDataWorldMiniMap& zone);
  void ForgetHero();
  void FollowHero();
  Vec3 PlaceOnPicture(const Vec3& position) const;

  void ListUnits();
  void UpdateSealStones();
  void ListGates(PathType path, eICON_TYPE type, std::int32_t firstID, int zone);
  void UpdateIconStatus();
  IconUnit CreateComponentIconUnit(const IconInfo& icon, const std::string& name) const;
  void DestroyIcons();

  Ref<SceneObject> titleObject, mapObject, buttonObject, containerObject, playerObject;
  Ref<Sprite> lobbyIconSprite;
  Ref<Label> areaNameLabel, pkStateLabel;
  Ref<Picture> mapTexture;
  Color safeColor, dangerColor;

  Vec2 mapSize{0}, axisOffset{0}, imageOffset{0}, uvOffset{0}, iconOffset{0};
  std::int32_t currentSceneId = 0, currentZoneId = 0; // zone whose picture was requested last
  E_SceneType eCurrentSceneType = E_SceneType::NONE;
  E_FIELDSCENE_SUBTYPE eCurrentSceneSubType = E_FIELDSCENE_SUBTYPE::NONE;
  Ref<WorldMap_PC_LobbyController> townHero;
  Ref<WorldMap_PC_Controller> fieldHero;
  Vec3 playerLocalPos{0}; // zero until the hero is found
  float playerLocalRot = 0;
};
