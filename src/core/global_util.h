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
    static constexpr float BUTTON_CLICK = 0.25f; // minimum of seconds between two presses
  };
};

// Where the player is, and the shape of the world there. The functions for each topic are defined in a source
// file of their own.
class GlobalUtil {
 public:
  // Scenes, by their names in the scene table; upper and lower case are the same. Without a name, these use
  // the present scene. In towns and fields, the field area determines the type of the scene.
  static E_SceneType GetApplicationLoaded_SceneType(std::string_view name = {});
  static E_FIELDSCENE_SUBTYPE GetApplicationLoaded_SubSceneType(std::string_view name, bool isCurrentScene);
  static std::string GetApplicationLoaded_SceneBgmName();
  static std::int32_t GetApplicationLoaded_Region(std::string_view name = {}); // -1 when unknown
  static const TableDataSceneInfo* GetApplicationLoaded_SceneInfo(std::string_view name = {});
  static std::int32_t GetApplicationLoaded_SceneIndex(std::string_view name = {}); // -1 when unknown
  // Returns true in towns and fields, where the world map can be opened.
  static bool GetCheckWorldmap();
  // Returns the request that signs the account out of the previous scene's server.
  static WorldMap_CM_Protocol GetCheckOutProtocol();
  // Returns true if the action camera shows the world.
  static bool GetUseFreeCamera();

  // The scene in which a portal stands, or the one to which it leads.
  static E_SceneType GetPortalIndexSceneType(std::int32_t portalIndex, bool isDepartureInfo);
  static std::string GetPortalIndex_SceneName(std::int32_t portalIndex, bool isTargetScene);

  // The hero and other objects in the present scene.
  static inline constinit Hook<bool()> IsCreateLocalPlayer;
  static inline constinit Hook<Vec3()> HeroPosition; // in a town or field; (0, 0, 0) elsewhere
  static Ref<VehicleManager> GetVehicleManager();
  static Ref<VehicleManager> GetVehicleManager(E_SceneType scene);
  static std::shared_ptr<WorldMap_NickNameManager> GetNickNameManager();
  static std::vector<Ref<SceneObject>> GetActiveMonster();

  // Returns the ground below a point. If there is no ground, returns the point itself, or for the second
  // function a point high above.
  static Vec3 GetWorldPosition(float x, float y, float z);
  static Vec3 GetWorldPosition(float x, float z);
  // Returns the ground below `pos`, or the start position if `pos` is 0.
  static Vec3 GetWorldMapStartPosition(const Vec3& pos, const Vec3& startPosition, float height);
  static Vec3 GetNavMeshPosition(float x, float z);
  // In a region without safe zones, every place is safe.
  static bool IsSafeZone(std::int32_t regionCode, const Vec3& pos);
  static bool IsSafeZone(std::span<const TableDataSafeZone* const> zones, const Vec3& pos);
  static bool IsSafeZone_Circle(const TableDataSafeZone& zone, const Vec3& pos);
  static bool IsSafeZone_Polygon(const TableDataSafeZone& zone, const Vec3& pos);

  // Create units that the server has sent. Each is put on the ground at its position, or else at the start
  // point. `path` is the template's path, from which it is loaded if no template is given.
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

  // Returns how many seconds an effect plays, or 200 if it never ends.
  static float GetParticleSystemDuration(const Ref<SceneObject>& object);
  // While an interface is locked, none of its widgets takes touches.
  static void ClickLocked(std::string_view uiRootName, bool isLock);

  // Splits damage into several attacks.
  static std::vector<int> ElementDamageSetting(std::span<const int> values, int attCount);
  // Returns the name in a colour that shows how many levels somebody is below the hero.
  static std::string GetApplyColorName(int levelGap, std::string_view name);
  // Returns the item of that code for the leader's class, or -1 if no item has the code.
  static std::int32_t Convert_BaseInfoItem(std::string_view itemID);
};
