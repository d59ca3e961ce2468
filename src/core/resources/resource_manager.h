#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

enum class E_PoolType : std::int32_t {
  TYPE_SKILL,
  TYPE_MONSTER,
  TYPE_OBJECT,
  TYPE_STATEEFFECT,
  TYPE_GADGET,
  TYPE_CHARACTER,
  TYPE_VEHICLE
};

// A template in a pool.
struct PoolClass {
  float _time = 0; // number of idle checks after which it is dropped
  Ref<SceneObject> _object;
  std::vector<Ref<SceneObject>> _fxChilds{}; // effects of a hero's skill
};

// Keeps templates that are copied often, by kind and id, or by path.
class ResourceManager : public Component {
 public:
  using Pool = std::map<std::int32_t, std::shared_ptr<PoolClass>>;

  // Finds the manager in the scene, or creates it. It outlives the scenes.
  static ResourceManager& instance();
  static void Describe(Kind<ResourceManager>& kind);

  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override;

  // Returns the template for that kind and key. Loads it from the path the first time.
  Ref<SceneObject> ResourceLoad(E_PoolType resourcetype, std::int32_t key, std::string_view prefabname);
  // Returns a hero's skill with its effects, or null if one of them is missing. "0" means that there is no
  // effect.
  std::shared_ptr<PoolClass> ResourceLoad_CharacterSkillPool(E_PoolType /*resourcetype*/, std::int32_t key,
                                                             const std::vector<std::string>& prefabnames);
  // Adds one more effect to a hero's skill that is in the pool. Returns null if the skill isn't, or if the
  // effect doesn't load.
  // Nothing calls this.
  Ref<SceneObject> ResourceAdd_CharacterSkillfx(std::int32_t key, std::string_view prefabname);
  // Called at a change of scene. Heroes and the templates by path stay.
  void AllDeletePool();
  // Runs an idle check: drops skills and monsters that haven't been used for several checks.
  void DeletePool();

  Ref<SceneObject> LoadPrefabWithAssets(std::string_view path);
  void ClearRes(); // drops the templates by path, and all unused assets

  static inline Pool dic_MonsterPool, dic_skillPool, dic_EffectPool, dic_GadgetPool, dic_VehiclePool;
  static inline Pool dic_Character;
  static inline std::map<std::string, Ref<SceneObject>, std::less<>> dic_prefabs;

 private:
  static inline Ref<ResourceManager> instance_;

  float poolCheckTime = 0; // seconds since the last idle check
  float AddTime = 1;
};
