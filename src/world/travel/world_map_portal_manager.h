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

// The portals of a scene. Also looks up where every portal leads, and takes the last step of a warp: it saves
// the destination and loads the scene. A portal's own row is called its departure. The row of the portal at
// the other end is called its arrival.
class WorldMap_PortalManager : public Component {
 public:
  enum RegionType { PrivateLobby = 1, GuildLobby, SharedWorld };
  static constexpr const char* portalKey = "PortalIndex"; // the store's key for the portal that was used last

  static inline Ref<WorldMap_PortalManager> instance;

  static void Describe(Kind<WorldMap_PortalManager>& kind);
  void OnCreate() override { instance = *this; }
  // `index` is the portal by which the hero has come.
  void Initialize(int index);

  // Both functions find the portal in which the hero stands. The second one also uses the portal for him, as
  // if he had just entered it.
  Ref<PortalTrigger> IsPortalTriggerStay() const;
  E_SceneType IsInPortalCollider() const;

  // Warps. Call LeadsToScene before leaving the server, or the hero may never arrive.
  static bool LeadsToScene(int portalIndex);
  static void RegionPortal(const Receive_PortalWarp& portalWarp, WorldMap_CM_Protocol /*checkoutProtocol*/);
  void Warp(int index) const; // doesn't need the server
  static void ReturnToMMOLobby();
  // Returns the scene of a region type, or "" if there is none. If it is one of the two lobbies, also loads
  // it.
  static std::string GetLastRegion(int index, std::int32_t baseRegion);

  // Lookups in the tables (portal_queries.cpp). They return null, -1 or "" if something is missing, usually
  // with a warning in the log.
  static const TableDataPortal* GetDeparturePortalData(int portalIndex);
  // the portal's own row if it has no target
  static const TableDataPortal* GetArrivalPortalData(int portalIndex);
  static Vec3 GetOutPortalPosition(int portalIndex);
  static int GetOutPortalArea(int portalIndex, bool isDepartureInfo); // counted from 0
  static bool ChangeScene(int portalIndex);
  static bool CheckRegionTrans(int portalIndex);
  static E_SceneType GetPortalSceneType(int portalIndex, bool isDepartureInfo);
  static std::int32_t GetResion_PortalDest(int portalIndex, bool isDepartureInfo);
  static std::string GetAreaName_DestPortalArea(int startPortalID);
  static std::string GetFieldSceneName(); // scene behind the portal that was used last
  static int GetFieldSceneNumber(bool stcurrentportaldata);
  static bool GetIsDungeon(int portalIndex, bool isDepartureInfo);
  static std::int32_t GetDungeonID(int sceneRefID);
  static std::int32_t GetDungeonID_PortalIndex(int portalIndex, bool isDepartureInfo);
  static std::int32_t GetRegionIncludeDungeon(std::int32_t regionCode);
  static std::vector<Vec3> GetRegionTypePos(std::int32_t regionCode, int sceneTotalID, int zoneArea,
                                            PathType ePathType);

  OrderedMap<int, Ref<PortalTrigger>> dic_portal; // by index; if two portals share one, the first is kept
  bool isPrivateLobby = false;
  Vec3 startPosition{0};

 private:
  std::string ip;
  int port = 0;
};
