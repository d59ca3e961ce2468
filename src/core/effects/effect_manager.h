#pragma once
#include <deque>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/effects/effect_type.h"
#include "core/helpers/hook.h"
#include "engine/scene/object.h"

template <class R>
class RecordMembers;
class WorldMap_PC_Controller;

// Hands out the effects of a scene and takes them back, so that hits and skills needn't make and destroy
// objects each time. An effect is known by its type, those of monsters and props also by the name of their
// template, the last part of its path. Scenes include Prefabs/InGame/EffectManager, which lists them all.
class EffectManager : public Component {
 public:
  struct EffectPool {
    static void Describe(RecordMembers<EffectPool>& members);

    EffectType effectType = EffectType::NONE;
    std::string PathName; // of the template
    int count = 0; // made with the scene; others appear when they are asked for
  };

  static inline Ref<EffectManager> instance;

  static void Describe(Kind<EffectManager>& kind);
  void OnCreate() override;
  void OnDestroy() override;

  // An effect that begins to play; none when the type or name isn't known. Whoever wants it to follow a unit
  // puts it under the unit. Unless it is released by itself after its time, the caller has to.
  Ref<SceneObject> Fetch(EffectType type, const Vec3& position, const Quat& rotation, bool isAutoRelease);
  Ref<SceneObject> Fetch(EffectType type, bool isAutoRelease);
  Ref<SceneObject> Fetch(std::string_view name, const Vec3& position, const Quat& rotation,
                         bool isAutoRelease);
  // With the path of the template for a type that has none yet.
  Ref<SceneObject> Fetch(EffectType type, std::string_view path, const Vec3& position, const Quat& rotation,
                         bool isAutoRelease);
  // Some effects stay hidden at the first blows of a hero.
  Ref<SceneObject> Fetch(EffectType type, const Vec3& position, const Quat& rotation,
                         const WorldMap_PC_Controller& hero, bool isAutoRelease);

  void Release(EffectType type, const Ref<SceneObject>& effect);
  void Release(std::string_view name, const Ref<SceneObject>& effect);
  // All that are handed out.
  void CompulsionRelease(EffectType type);
  void CompulsionRelease(std::string_view name) { CompulsionRelease(GetEffectType(name)); }
  std::vector<Ref<SceneObject>> GetActiveEffectList(EffectType type) const;

  // The template. Asking for it makes the effect ready for use.
  Ref<SceneObject> GetEffect(EffectType type);
  Ref<SceneObject> GetEffect(std::string_view name) { return GetEffect(GetEffectType(name)); }
  EffectType GetEffectType(std::string_view name); // NONE for an unknown one
  void MappingPathToEffectType(std::string_view name, EffectType type);

 private:
  struct Active {
    Ref<SceneObject> effect;
    RoutineHandle release;
  };
  struct Pool {
    Ref<SceneObject> prefab;
    Ref<SceneObject> holder;
    std::deque<Ref<SceneObject>> idle;
    std::vector<Active> active;

    Ref<SceneObject> Make() const;
  };

  Pool* FindPool(EffectType type);
  // None yet for an effect that is skipped.
  Pool* FindOrCreatePool(EffectType type, bool skips);
  // None when the effect has no template.
  Pool* CreatePool(EffectType type);
  Pool& CreatePool(EffectType type, std::string_view path);
  Ref<SceneObject> Take(EffectType type, Pool& pool, const Vec3& position, const Quat& rotation, bool show,
                        bool isAutoRelease);
  Routine ReleaseLater(EffectType type, Ref<SceneObject> effect);
  bool CheckSkipNum(EffectType type) const;
  bool CheckSkipNum(EffectType type, const WorldMap_PC_Controller& hero) const;

  Ref<SceneObject> folderParent;
  std::vector<EffectPool> effectPools;
  std::map<EffectType, Pool> dic_effectPool;
  std::map<std::string, EffectType, std::less<>> mapping_path_to_effecttype;
  std::vector<EffectType> skipEffectNum;
};

// Returns true in the first blows of a chain in a field, which some effects leave out.
inline constinit Hook<bool()> IsHeroStrikingFast;
