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

// Lends out the effects of a scene and takes them back, so that hits and skills don't create and destroy
// objects each time. An effect is identified by its type. Effects of monsters and props can also be found by
// the name of their template, the last part of its path. Scenes include Prefabs/InGame/EffectManager, which
// lists all effects.
class EffectManager : public Component {
 public:
  struct EffectPool {
    static void Describe(RecordMembers<EffectPool>& members);

    EffectType effectType = EffectType::NONE;
    std::string PathName; // path of the template
    int count = 0; // copies that are created with the scene; others are created when they are needed
  };

  static inline Ref<EffectManager> instance;

  static void Describe(Kind<EffectManager>& kind);
  void OnCreate() override;
  void OnDestroy() override;

  // Returns an effect that begins to play, or null if the type or name is unknown. To let it follow a unit,
  // put it below the unit. With `isAutoRelease`, it is released automatically at its end. Otherwise the
  // caller has to release it.
  Ref<SceneObject> Fetch(EffectType type, const Vec3& position, const Quat& rotation, bool isAutoRelease);
  Ref<SceneObject> Fetch(EffectType type, bool isAutoRelease);
  Ref<SceneObject> Fetch(std::string_view name, const Vec3& position, const Quat& rotation,
                         bool isAutoRelease);
  // Returns an effect that begins to play. If the type has no pool yet, creates one for the template at
  // `path`.
  Ref<SceneObject> Fetch(EffectType type, std::string_view path, const Vec3& position, const Quat& rotation,
                         bool isAutoRelease);
  // Returns an effect of a hero's attack. Some types stay hidden during the first hits of his attack chain.
  Ref<SceneObject> Fetch(EffectType type, const Vec3& position, const Quat& rotation,
                         const WorldMap_PC_Controller& hero, bool isAutoRelease);

  void Release(EffectType type, const Ref<SceneObject>& effect);
  void Release(std::string_view name, const Ref<SceneObject>& effect);
  // Releases all effects of that type that are in use.
  void CompulsionRelease(EffectType type);
  void CompulsionRelease(std::string_view name) { CompulsionRelease(GetEffectType(name)); }
  std::vector<Ref<SceneObject>> GetActiveEffectList(EffectType type) const;

  // Returns the template. This also prepares the effect for use.
  Ref<SceneObject> GetEffect(EffectType type);
  Ref<SceneObject> GetEffect(std::string_view name) { return GetEffect(GetEffectType(name)); }
  EffectType GetEffectType(std::string_view name); // NONE if the name is unknown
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
  // Returns null for an effect that is skipped and has no pool yet.
  Pool* FindOrCreatePool(EffectType type, bool skips);
  // Returns null if the effect has no template.
  Pool* CreatePool(EffectType type);
  Pool& CreatePool(EffectType type, std::string_view path);
  Ref<SceneObject> Take(EffectType type, Pool& pool, const Vec3& position, const Quat& rotation, bool show,
                        bool isAutoRelease);
  Routine ReleaseLater(EffectType type, Ref<SceneObject> effect);
  bool SkipsEffect(EffectType type) const;
  bool SkipsEffect(EffectType type, const WorldMap_PC_Controller& hero) const;

  Ref<SceneObject> folderParent;
  std::vector<EffectPool> effectPools;
  std::map<EffectType, Pool> poolsByType;
  std::map<std::string, EffectType, std::less<>> effectTypes;
  std::vector<EffectType> skipEffectNum;
};

// Returns true during the first hits of an attack chain in a field, for which some effects are skipped.
inline constinit Hook<bool()> IsHeroStrikingFast;
