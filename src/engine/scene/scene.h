#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

class TemplateReader;

// Look-ups in the scene: active objects only. A path "A/B/C" starts at a root; a plain name is found
// anywhere.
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

// A scene on its way. Its progress goes from 0 to 0.9 while it is read, and is 1 when it plays.
struct SceneLoading {
  SceneLoading();
  ~SceneLoading();

  std::string name;
  bool mayStart = true; // held back, the scene waits at 0.9
  float progress = 0;
  bool done = false;

  std::unique_ptr<TemplateReader> reader;
  bool slow = false;
  bool waited = false; // one frame at 0.9 at least, so that a loading screen can show it
};

const std::string& ActiveScene();

// Changes the scene at the end of this frame; the code after the call still runs in the old one. An unknown
// scene is logged, and the old one stays.
void LoadScene(std::string_view name);
// Reads the scene over several frames first.
std::shared_ptr<SceneLoading> LoadSceneSlowly(std::string_view name);

// The hooks of the frame, in the order in which the frame loop calls them.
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

  // Tells every component in the scene, hidden ones too.
  static void CallEverywhere(std::string_view hook, const std::function<void(Component&)>& tell);
  // Ends everything: hooks of disabling and destroying run, then nothing is left. For quitting and for tests.
  static void EndAll();

 private:
  friend class Component;
  friend class SceneObject;
  friend SceneObject& NewObject(std::string name, Ref<SceneObject> parent);
  friend std::vector<Ref<SceneObject>> SceneRoots();

  // Puts an object into the tree, or among the scene's roots, without running any hook.
  static SceneObject& Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent);
  static std::unique_ptr<SceneObject> Detach(SceneObject& object);
  static void UpdateShown(SceneObject& top);
  // Marks what is shown or hidden from now on; their hooks run when all are marked.
  static void MarkShown(SceneObject& top, std::vector<SceneObject*>& changed);
  static void CallShownHooks(const std::vector<SceneObject*>& changed);
  static void Create(Component& component);
  static void UpdateLive(Component& component);
  static void Join(Component& component); // the lists of the hooks that its kind has
  static void Remove(Component& component);
  static void DestroyLater(SceneObject& object);
  static void DestroyAfter(SceneObject& object, double seconds);
  // Runs the last hooks of a destroyed object and of all below it.
  static void RunDestroyHooks(SceneObject& top);
  static void RunDestroyHooks(Component& removed);
  // Its last hook, and the end of all that it has started.
  static void End(Component& component);
  static void ForgetAllOf(SceneObject& top);
  static void DestroyRoots(bool survivorsToo);
  template <auto hook>
  static void RunPhase(int phase, std::string_view name);
  static void StartScene(const std::string& name, std::unique_ptr<SceneObject> content);
};
