/*
 * Registers itself as the current instance when the scene creates it, starts the music routine and
 * copies the listed templates. It remembers each copy and destroys them with itself, so the copies
 * live no longer than this component.
 */
#include "core/helpers/log_mgr.h"
#include "engine/scene/kind.h"
#include "engine/scene/scene.h"
#include "world/field/scene_setup.h"

// Starts a field's music, and creates the additional objects that its scene lists.
class WorldMap_Field_Main : public Component {
 public:
  static inline Ref<WorldMap_Field_Main> instance;

  static void Describe(Kind<WorldMap_Field_Main>& kind) {
    kind.Member("lst_prefab", &WorldMap_Field_Main::lst_prefab);
  }

  void OnCreate() override {
    instance = *this;
    StartRoutine(LoadSoundManager());
    for (std::size_t i = 0; i < lst_prefab.size(); ++i) {
      const Ref<SceneObject> prefab = lst_prefab[i];
      LogMgr::Log(LogEnum::Default, "{}, lst_prefab i : {}, value : {}", Object().name, i,
                  prefab ? prefab->name : "");
      // Empty list entries are skipped. The copy takes its template's name.
      if (prefab) createdObjects.emplace_back(prefab->Copy())->name = prefab->name;
    }
  }

  void OnDestroy() override {
    for (const Ref<SceneObject>& made : createdObjects) {
      // A copy may already have been destroyed elsewhere during the scene.
      if (made) made->Destroy();
    }
  }

 private:
  std::vector<Ref<SceneObject>> lst_prefab, createdObjects;
};

COMPONENT(WorldMap_Field_Main);
