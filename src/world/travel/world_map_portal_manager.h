#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ordered_map.h"
#include "engine/scene/component.h"
#include "tables/rows/kinds/scene_type.h"

template <class T>
class Kind;
class PortalTrigger;
enum class PathType : std::int32_t;
enum class WorldMap_CM_Protocol : std::uint32_t;
struct Receive_PortalWarp;
struct TableDataPortal;
struct TableDataSceneInfo;

// Knows the portals of a scene and where every portal leads, and takes the last step of a warp: it notes
// where the hero goes and loads that scene. A portal's own row is its departure; the row of the portal at the
// other end is its arrival.
class WorldMap_PortalManager : public Component {
 public:
  enum RegionType { PrivateLobby = 1, GuildLobby, SharedWorld };
  static constexpr const char* portalKey = "PortalIndex"; // in the store: the portal used last
  static constexpr const char* regionKey = "RegionCode";

  static inline Ref<WorldMap_PortalManager> instance;

  static void Describe(Kind<WorldMap_PortalManager>& kind);
  void OnCreate() override { instance = *this; }
  // Takes the portal by which the hero has come.
  void Initialize(int index);

  // The portal in which the hero stands, and its use without another step.
  Ref<PortalTrigger> IsPortalTriggerStay() const;
  E_SceneType IsInPortalCollider() const;

  // Warps. Whoever leaves the server for one asks first whether the tables know where it ends.
  static bool LeadsToScene(int portalIndex);
  static void RegionPortal(const Receive_PortalWarp& portalWarp, WorldMap_CM_Protocol checkoutPortocol);
  void Warp(int index) const; // without a word of the server
  static void ReturnToMMOLobby();
  // The scene of a region type; "" for none. The two lobbies are loaded at once.
  static std::string GetLastRegion(int index, std::int32_t baseRegion);

  // What the tables say (portal_queries.cpp). What is missing gives none, -1 or "", mostly with a warning.
  static const TableDataPortal* GetDeparturePortalData(int portalIndex);
  static const TableDataPortal* GetArrivalPortalData(int portalIndex); // its own row when it has no target
  static Vec3 GetOutPortalPosition(int portalIndex);
  static int GetOutPortalArea(int portalIndex, bool isDepartureInfo); // from 0
  static bool ChangeScene(int portalIndex);
  static bool CheckRegionTrans(int portalIndex);
  static E_SceneType GetPortalSceneType(int portalIndex, bool isDepartureInfo);
  static std::int32_t GetResion_PortalDest(int portalIndex, bool isDepartureInfo);
  static std::string GetAreaName_DestPortalArea(int start_portalID);
  static std::string GetFieldSceneName(); // behind the portal used last
  static int GetFieldSceneNumber(bool stcurrentportaldata);
  static bool GetIsDungeon(int portalIndex, bool isDepartureInfo);
  static std::int32_t GetDungeonID(int sceneRefID);
  static std::int32_t GetDungeonID_PortalIndex(int portalIndex, bool isDepartureInfo);
  static std::int32_t GetRegionIncludeDungeon(std::int32_t regionCode);
  static std::vector<Vec3> GetRegionTypePos(std::int32_t regionCode, int sceneTotalID, int zoneArea,
                                            PathType ePathType);

  OrderedMap<int, Ref<PortalTrigger>> dic_portal; // of two with one index, the first
  bool isPrivateLobby = false;
  Vec3 startPosition{0};

 private:
  std::string ip;
  int port = 0;
};
