#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/helpers/hook.h"
#include "engine/scene/object.h"
#include "tables/rows/kinds/scene_type.h"

class VehicleManager;
class WorldMap_NickNameManager;
enum class WorldMap_CM_Protocol : std::uint32_t;
struct CSPACKET_HEROINFO;
struct CSPACKET_LOBBY_HEROINFO;
struct CSPACKET_MOBINFO;
struct TableDataSafeZone;
struct TableDataSceneInfo;

struct GlobalDefine {
  struct Time {
    static constexpr float BUTTON_CLICK = 0.25f; // seconds between two presses that count
  };
};

// Where the player is, and the shape of the world there. The functions of a topic stand in a source file of
// their own.
class GlobalUtil {
 public:
  // Scenes, by their names in the scene table, whatever the letter case. Without a name it is the one that
  // plays. In towns and fields the field area decides what kind of scene it is.
  static E_SceneType GetApplicationLoaded_SceneType(std::string_view name = {});
  static E_FIELDSCENE_SUBTYPE GetApplicationLoaded_SubSceneType(std::string_view name, bool isCurrentScene);
  static std::string GetApplicationLoaded_SceneBgmName();
  static std::int32_t GetApplicationLoaded_Region(std::string_view name = {}); // -1 when unknown
  static const TableDataSceneInfo* GetApplicationLoaded_SceneInfo(std::string_view name = {});
  static std::int32_t GetApplicationLoaded_SceneIndex(std::string_view name = {}); // -1 when unknown
  // Towns and fields, where the world map is at hand.
  static bool GetCheckWorldmap();
  // What the account leaves the scene before this one with.
  static WorldMap_CM_Protocol GetCheckOutProtocol();
  // Whether the action camera shows the world, or another one.
  static bool GetUseFreeCamera();

  // Where a portal stands, and where it leads to.
  static E_SceneType GetPortalIndexSceneType(std::int32_t portalIndex, bool isDepartureInfo);
  static std::string GetPortalIndex_SceneName(std::int32_t portalIndex, bool isTargetScene);

  // What the owner of the scene holds.
  static inline constinit Hook<bool()> IsCreateLocalPlayer;
  static inline constinit Hook<Vec3()> HeroPosition; // in a town or field; (0, 0, 0) elsewhere
  static Ref<VehicleManager> GetVehicleManager();
  static Ref<VehicleManager> GetVehicleManager(E_SceneType scene);
  static std::shared_ptr<WorldMap_NickNameManager> GetNickNameManager();
  static std::vector<Ref<SceneObject>> GetActiveMonster();

  // The ground under a point; the point itself where there is no ground, or one high above.
  static Vec3 GetWorldPosition(float x, float y, float z);
  static Vec3 GetWorldPosition(float x, float z);
  // Without a position it is the start.
  static Vec3 GetWorldMapStartPosition(const Vec3& pos, const Vec3& startPosition, float height);
  static Vec3 GetNavMeshPosition(float x, float z);
  // A region without safe zones is safe everywhere.
  static bool IsSafeZone(std::int32_t regionCode, const Vec3& pos);
  static bool IsSafeZone(std::span<const TableDataSafeZone* const> zones, const Vec3& pos);
  static bool IsSafeZone_Circle(const TableDataSafeZone& zone, const Vec3& pos);
  static bool IsSafeZone_Polygon(const TableDataSafeZone& zone, const Vec3& pos);

  // Units that the server tells of, each at its place on the ground, or else at the start point. `path` is
  // that of the template, which is loaded when none is given.
  static Ref<SceneObject> CreateWorldMapUnit(std::uint32_t objectID, std::int32_t unitID, float x, float z,
                                             const Ref<SceneObject>& parent,
                                             const Ref<SceneObject>& startPoint, std::string_view nickName,
                                             std::string_view path);
  static Ref<SceneObject> CreateWorldMapUnit(std::uint32_t objectID, const Ref<SceneObject>& prefab, float x,
                                             float z, const Ref<SceneObject>& parent,
                                             const Ref<SceneObject>& startPoint, std::string_view nickName,
                                             std::string_view path);
  static Ref<SceneObject> CreateWorldMapUnit(const Ref<SceneObject>& prefab,
                                             const CSPACKET_LOBBY_HEROINFO& hero,
                                             const Ref<SceneObject>& parent,
                                             const Ref<SceneObject>& startPoint, std::string_view path);
  static Ref<SceneObject> CreateWorldMapUnit(const Ref<SceneObject>& prefab, const CSPACKET_HEROINFO& hero,
                                             const Ref<SceneObject>& parent,
                                             const Ref<SceneObject>& startPoint, std::string_view path);
  static Ref<SceneObject> CreateNickName(Ref<SceneObject> parent = {});

  // Seconds until an effect has played; 200 for one that never ends.
  static float GetParticleSystemDuration(const Ref<SceneObject>& object);
  // No widget of that interface takes touches while it is locked.
  static void ClickLocked(std::string_view uiRootName, bool isLock);

  // Damage that is dealt in several attacks.
  static std::vector<int> ElementDamageSetting(std::span<const int> values, int attCount);
  // Coloured by how many levels somebody lies below the hero.
  static std::string GetApplyColorName(int levelGap, std::string_view name);
  // The item of that code for the leader's class; -1 for what is no item's code.
  static std::int32_t Convert_BaseInfoItem(std::string_view itemID);
};
