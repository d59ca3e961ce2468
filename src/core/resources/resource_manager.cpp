/*
 * Loads templates on first use and keeps them in static pools, by kind and id, or in a map by
 * path. `ResourceLoad` renews an entry's time at each hit, while `OnFrame` runs an idle check
 * about every five seconds that ages skills and monsters, but only in the lobby scenes. Failed
 * loads aren't stored, so the next request tries again. The pools are shared by all instances, and
 * only the registered one clears them when it is destroyed.
 */
#include "core/resources/resource_manager.h"

#include <algorithm>

#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "core/helpers/scene_name.h"
#include "engine/base/unicode.h"
#include "engine/host/input.h"
#include "engine/scene/assets.h"

COMPONENT(ResourceManager);

namespace {

constexpr float idleCheckSeconds = 5;

struct KindOfPool {
  E_PoolType type;
  ResourceManager::Pool& pool;
  std::string_view name; // name in the log
};

// `TYPE_OBJECT` has no row, so `ResourceLoad` returns nothing for it. Each row refers to the real
// pool, so clearing it through the table takes effect there.
const KindOfPool kinds[] = {
    {E_PoolType::TYPE_SKILL, ResourceManager::dic_skillPool, "SKILL"},
    {E_PoolType::TYPE_MONSTER, ResourceManager::dic_MonsterPool, "MONSTER"},
    {E_PoolType::TYPE_STATEEFFECT, ResourceManager::dic_EffectPool, "EFFEECT"},
    {E_PoolType::TYPE_GADGET, ResourceManager::dic_GadgetPool, "GADGET"},
    {E_PoolType::TYPE_CHARACTER, ResourceManager::dic_Character, "CHARACTER"},
    {E_PoolType::TYPE_VEHICLE, ResourceManager::dic_VehiclePool, "VEHICLE"},
};

bool IsInLobby() {
  const std::string scene = LowerCase(ActiveScene());
  return scene == LowerCase(SceneName::LOBBY) || scene == LowerCase(SceneName::STAGE_SELECT);
}

// Dropping comes before counting down. An entry with a time of 1 falls to 0 at the first check and
// goes at the second, so a template used just before a check survives that check.
void Age(ResourceManager::Pool& pool) {
  std::erase_if(pool, [](const auto& entry) { return entry.second->_time <= 0; });
  for (const auto& [key, entry] : pool) entry->_time -= 1;
}

void LogFailedLoad(std::string_view path) {
  LogMgr::Log(LogEnum::Default, "ResourceManager - LoadPrefabWithAssets - Prefab Load Failed : {0}", path);
}

} // namespace

ResourceManager& ResourceManager::instance() {
  // The search comes before the creation, so that a manager placed in the scene is used instead of
  // a second one.
  if (!instance_) instance_ = FindInScene<ResourceManager>();
  if (!instance_) instance_ = NewObject("ResourceManager").Add<ResourceManager>();
  return *instance_;
}

void ResourceManager::Describe(Kind<ResourceManager>& kind) {
  kind.Member("AddTime", &ResourceManager::AddTime);
}

void ResourceManager::OnCreate() {
  if (!BecomeLastingInstance(*this, instance_)) Object().Destroy();
}

void ResourceManager::OnDestroy() {
  // A rejected duplicate is destroyed too, and must not empty the pools that the registered
  // instance uses.
  if (instance_.Get() != this) return;
  for (const KindOfPool& kind : kinds) kind.pool.clear();
  dic_prefabs.clear();
}

void ResourceManager::OnFrame() {
  if (KeyPressed(Key{'0'})) UnloadUnusedAssets();
  if (poolCheckTime < idleCheckSeconds) {
    poolCheckTime += Time().delta;
    return;
  }
  if (IsInLobby()) DeletePool();
  // Also reset outside the lobby, so no overdue check waits for the player's return.
  poolCheckTime = 0;
}

Ref<SceneObject> ResourceManager::ResourceLoad(E_PoolType resourcetype, std::int32_t key,
                                               std::string_view prefabname) {
  const auto kind = std::ranges::find(kinds, resourcetype, &KindOfPool::type);
  if (kind == std::end(kinds)) return {};
  if (const auto known = kind->pool.find(key); known != kind->pool.end()) {
    known->second->_time = AddTime;
    return known->second->_object;
  }
  const Ref<SceneObject> prefab = LoadTemplate(prefabname);
  if (!prefab) {
    LogMgr::LogError(LogEnum::Default, "NO {} PREFAPS NAME : {}", kind->name, prefabname);
    return {};
  }
  kind->pool[key] = std::make_shared<PoolClass>(PoolClass{AddTime, prefab});
  return prefab;
}

// The key alone decides a hit; `prefabnames` only matters at the first load. The caller shares
// ownership, so its skill stays valid after the pool drops the entry.
std::shared_ptr<PoolClass> ResourceManager::ResourceLoad_CharacterSkillPool(
    E_PoolType, std::int32_t key, const std::vector<std::string>& prefabnames) {
  if (const auto known = dic_skillPool.find(key); known != dic_skillPool.end()) return known->second;
  std::vector<Ref<SceneObject>> effects;
  for (const std::string& name : prefabnames) {
    if (name == "0") continue;
    // Gives up before anything is stored in the pool, so no incomplete skill remains. The names
    // "a", "0", "b" give two effects.
    if (!effects.emplace_back(LoadTemplate(name))) return nullptr;
  }
  const PoolClass skill{AddTime, LoadTemplate("Prefabs/Skill/ParentSkillObject"), std::move(effects)};
  return dic_skillPool[key] = std::make_shared<PoolClass>(skill);
}

Ref<SceneObject> ResourceManager::ResourceAdd_CharacterSkillfx(std::int32_t key,
                                                               std::string_view prefabname) {
  const auto skill = dic_skillPool.find(key);
  const Ref<SceneObject> effect = skill == dic_skillPool.end() ? nullptr : LoadTemplate(prefabname);
  if (effect) skill->second->_fxChilds.push_back(effect);
  return effect;
}

void ResourceManager::AllDeletePool() {
  for (const KindOfPool& kind : kinds) {
    if (kind.type != E_PoolType::TYPE_CHARACTER) kind.pool.clear();
  }
}

void ResourceManager::DeletePool() {
  Age(dic_skillPool);
  Age(dic_MonsterPool);
}

Ref<SceneObject> ResourceManager::LoadPrefabWithAssets(std::string_view path) {
  if (const auto known = dic_prefabs.find(path); known != dic_prefabs.end()) return known->second;
  const Ref<SceneObject> prefab = LoadTemplate(path);
  if (prefab) {
    dic_prefabs.emplace(path, prefab);
  } else {
    LogFailedLoad(path);
  }
  return prefab;
}

void ResourceManager::ClearRes() {
  // Must come first: templates that the map still holds would count as used.
  dic_prefabs.clear();
  UnloadUnusedAssets();
}
