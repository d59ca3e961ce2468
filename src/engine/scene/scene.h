#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

class TemplateReader;

// Finds only active objects. A path such as "A/B/C" starts at a root object; a plain name is found anywhere.
Ref<SceneObject> FindObject(std::string_view nameOrPath);
std::vector<Ref<SceneObject>> FindObjectsWithTag(std::string_view tag);
std::vector<Ref<SceneObject>> SceneRoots();

template <class T>
std::vector<Ref<T>> FindAllInScene(bool hiddenToo = false) {
  std::vector<Ref<T>> all;
  for (const Ref<SceneObject>& root : SceneRoots()) {
    for (const Ref<T>& found : root->GetAllBelow<T>(hiddenToo)) all.push_back(found);
  }
  return all;
}

template <class T>
Ref<T> FindInScene(bool hiddenToo = false) {
  for (const Ref<SceneObject>& root : SceneRoots()) {
    if (Ref<T> found = root->GetBelow<T>(hiddenToo)) return found;
  }
  return {};
}

// A scene that is being loaded. The progress goes from 0 to 0.9 while the file is read, and is 1 when the
// scene has started.
struct SceneLoading {
  SceneLoading();
  ~SceneLoading();

  std::string name;
  bool mayStart = true; // if false, the scene waits at 0.9
  float progress = 0;
  bool done = false;

  std::unique_ptr<TemplateReader> reader;
  bool slow = false;
  bool waited = false; // the scene has waited at 0.9 for one frame, so that a loading screen can show it
};

const std::string& ActiveScene();

// Changes the scene at the end of this frame. The code after this call still runs in the old scene. If the
// scene doesn't exist, logs an error and keeps the old one.
void LoadScene(std::string_view name);
// Changes the scene like LoadScene, but first reads it over several frames.
std::shared_ptr<SceneLoading> LoadSceneSlowly(std::string_view name);

// The hooks of a frame, in the order in which the frame loop calls them.
class Lifecycle {
 public:
  static void RunStarts();
  static void RunPhysicsHooks();
  static void RunFrameHooks();
  static void RunTweens();
  static void RunAnimations();
  static void RunLateFrameHooks();
  static void FreeDestroyed();
  static void ChangeScene();

  // Calls the function for every component in the scene, including hidden ones.
  static void CallEverywhere(std::string_view hook, const std::function<void(Component&)>& tell);
  // Disables and destroys everything in the scene. Used at the program's end and in tests.
  static void EndAll();

 private:
  friend class Component;
  friend class SceneObject;
  friend SceneObject& NewObject(std::string name, Ref<SceneObject> parent);
  friend std::vector<Ref<SceneObject>> SceneRoots();

  // Puts an object into the tree, or among the scene's roots. Doesn't run any hooks.
  static SceneObject& Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent);
  static std::unique_ptr<SceneObject> Detach(SceneObject& object);
  static void UpdateShown(SceneObject& top);
  // MarkShown marks all objects that are shown or hidden now. CallShownHooks runs their hooks when all are
  // marked.
  static void MarkShown(SceneObject& top, std::vector<SceneObject*>& changed);
  static void CallShownHooks(const std::vector<SceneObject*>& changed);
  static void Create(Component& component);
  static void UpdateLive(Component& component);
  static void Join(Component& component); // adds the component to the lists of its kind's hooks
  static void Remove(Component& component);
  static void DestroyLater(SceneObject& object);
  static void DestroyAfter(SceneObject& object, double seconds);
  // Runs the last hooks of a destroyed object and of everything below it.
  static void RunDestroyHooks(SceneObject& top);
  static void RunDestroyHooks(Component& removed);
  // Runs OnDestroy, and ends all routines and calls of the component.
  static void End(Component& component);
  static void ForgetAllOf(SceneObject& top);
  static void DestroyRoots(bool survivorsToo);
  template <auto hook>
  static void RunPhase(int phase, std::string_view name);
  static void StartScene(const std::string& name, std::unique_ptr<SceneObject> content);
};
