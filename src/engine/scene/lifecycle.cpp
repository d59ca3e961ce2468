/*
 * Keeps the tree of scene objects and takes their components through creation, enabling, start,
 * the hooks of each frame and destruction. Showing or hiding an object first marks its subtree and
 * calls hooks afterwards. A component that becomes live waits for RunStarts, and then joins the
 * hook lists of its phases. Destroyed objects and removed components are collected until
 * FreeDestroyed runs their last hooks and frees them. A scene change uses the same steps: it
 * destroys the old roots, then marks all new ones before their first hook. The state for this is
 * in one Tree.
 */
#include <algorithm>

#include "engine/base/game_time.h"
#include "engine/base/log.h"
#include "engine/scene/event_listener.h"
#include "engine/scene/guard.h"
#include "engine/scene/hook_list.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"

namespace {

// Index into Tree::hooks and Component::places. HooksOf must list its flags in the same order.
enum Phase { PhysicsPhase, FramePhase, TweenPhase, AnimatePhase, LateFramePhase, PhaseCount };

struct DelayedDestruction {
  Ref<SceneObject> object;
  double due;
};

struct Tree {
  std::vector<std::unique_ptr<SceneObject>> roots;
  // No longer in the tree, but kept alive here until FreeDestroyed has run their last hooks.
  std::vector<std::unique_ptr<SceneObject>> destroyed;
  std::vector<Ref<Component>> removed;
  std::vector<DelayedDestruction> destroyLater;
  // Objects have just been added to the scene; their event listeners are in `newListeners`.
  bool entering = false;
  std::vector<Ref<Component>> newListeners;
  // Objects that were in the scene before, and are shown for the first time.
  std::vector<Ref<SceneObject>> firstShown;
  std::vector<Ref<Component>> waitingForStart;
  std::array<HookList, PhaseCount> hooks;
  std::string activeScene;
  std::vector<std::shared_ptr<SceneLoading>> loading;
};

Tree& TheTree() {
  static Tree tree;
  return tree;
}

std::array<bool, PhaseCount> HooksOf(const KindInfo& kind) {
  return {kind.onPhysicsStep, kind.onFrame, kind.onTween, kind.onAnimate, kind.onLateFrame};
}

void DestroyWhatIsDue() {
  auto& waiting = TheTree().destroyLater;
  const auto due = [](const DelayedDestruction& later) { return later.due <= Time().time; };
  for (const DelayedDestruction& later : waiting) {
    // An entry whose object is already gone is skipped here, but still erased below once it is
    // due.
    if (due(later) && later.object) later.object->Destroy();
  }
  std::erase_if(waiting, due);
}

} // namespace

// Takes ownership and puts the object below the parent, or among the roots if the parent is null.
// It calls no hooks: the caller must mark the object and call its hooks afterwards.
SceneObject& Lifecycle::Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent) {
  SceneObject& adopted = *object;
  adopted.parent = parent;
  // An object that only moves within the scene doesn't enter it, so its listeners aren't collected
  // again.
  const bool inScene = !parent || parent->inScene, enters = inScene && !adopted.inScene;
  TheTree().entering |= enters;
  const auto mark = [inScene, enters](const auto& self, SceneObject& top) -> void {
    top.inScene = inScene;
    for (const auto& component : top.components) {
      if (enters && dynamic_cast<const EventListener*>(component.get()))
        TheTree().newListeners.emplace_back(*component);
    }
    for (const auto& child : top.children) self(self, *child);
  };
  mark(mark, adopted);
  (parent ? parent->children : TheTree().roots).push_back(std::move(object));
  return adopted;
}

// The object must still be in the list of its parent, or of the roots if it has no parent. Its
// flags and `parent` stay as they are.
std::unique_ptr<SceneObject> Lifecycle::Detach(SceneObject& object) {
  auto& siblings = object.parent ? object.parent->children : TheTree().roots;
  const auto found = std::find_if(siblings.begin(), siblings.end(),
                                  [&object](const auto& sibling) { return sibling.get() == &object; });
  auto detached = std::move(*found);
  siblings.erase(found);
  return detached;
}

// First marks all objects that change, then creates their components, then enables them, each from the top
// down. So a hook can find everything that appears at the same time.
void Lifecycle::UpdateShown(SceneObject& top) {
  std::vector<SceneObject*> changed;
  MarkShown(top, changed);
  CallShownHooks(changed);
}

// Changes only flags and calls no hook. Appends the changed objects from the top down, each with
// the same new state.
void Lifecycle::MarkShown(SceneObject& top, std::vector<SceneObject*>& changed) {
  const bool show = top.inScene && top.active && (!top.parent || top.parent->shown);
  if (show == top.shown) return;
  const auto mark = [&changed, show](const auto& self, SceneObject& object) -> void {
    // When showing, an inactive child keeps everything below it hidden. When hiding, a part that
    // is already hidden doesn't change and gets no hooks.
    if (show ? !object.active : !object.shown) return;
    object.shown = show;
    changed.push_back(&object);
    for (const auto& child : object.children) self(self, *child);
  };
  mark(mark, top);
}

void Lifecycle::CallShownHooks(const std::vector<SceneObject*>& changed) {
  // Take both out before the first hook runs, because a hook may show other objects and so get
  // here again.
  const bool enters = std::exchange(TheTree().entering, false);
  const auto listeners = std::exchange(TheTree().newListeners, {});
  const bool show = !changed.empty() && changed.front()->shown;
  for (SceneObject* object : changed) {
    for (const auto& component : object->components) {
      // A removed component is still told that it is hidden, but no longer that it is shown.
      if (component->GetKind().onShown && !(show && component->removed)) component->OnShown(show);
    }
  }

  // Use an index, because hooks may add components. Deleted ones stay in memory until the end of the frame.
  if (show) {
    for (SceneObject* object : changed) {
      // Must be checked before Create, which sets `created`.
      const auto isNew = [](const auto& component) { return !component->created; };
      if (!enters && std::ranges::any_of(object->components, isNew))
        TheTree().firstShown.emplace_back(*object);
      // Stops when a hook hides the object. The remaining components are created when it is shown
      // again.
      for (std::size_t i = 0; i < object->components.size() && object->shown; ++i)
        Create(*object->components[i]);
    }
  }
  // Event listeners are created even if their object is hidden. Create skips those that the loop
  // above has already created.
  for (const Ref<Component>& listener : listeners) {
    if (listener && !listener->object->Leaving()) Create(*listener);
  }
  // UpdateLive reads the present flags, so a component whose object was hidden again in the
  // meantime isn't enabled.
  for (SceneObject* object : changed) {
    for (std::size_t i = 0; i < object->components.size(); ++i) UpdateLive(*object->components[i]);
  }
  if (show) return;
  for (SceneObject* object : changed) {
    // An OnDisable hook may have shown the object again. Its routines then go on.
    if (object->shown) continue;
    for (std::size_t i = 0; i < object->components.size(); ++i) StopAllRoutines(*object->components[i]);
  }
}

void Lifecycle::Create(Component& component) {
  if (component.created || component.removed) return;
  // Set before the hook, so OnCreate runs only once, even if it leads back here or throws.
  component.created = true;
  Guard(component, "OnCreate", [](Component& c) { c.OnCreate(); });
}

// Compares the state that the flags ask for with the stored one, so extra calls do nothing and
// each change gives one OnEnable or OnDisable.
void Lifecycle::UpdateLive(Component& component) {
  const bool live = component.created && component.enabled && component.object->shown;
  if (live == component.live) return;
  component.live = live;
  const KindInfo& kind = component.GetKind();
  if (live && !component.started) {
    // Joins the hook lists only after OnStart, so OnFrame can't come before it. A component that
    // is hidden and shown again before its start is listed twice; RunStarts skips the second
    // entry.
    TheTree().waitingForStart.emplace_back(component);
  } else if (live) {
    Join(component);
  } else {
    const auto hooks = HooksOf(kind);
    for (int phase = 0; phase < PhaseCount; ++phase) {
      std::int32_t& place = component.places[static_cast<std::size_t>(phase)];
      // A negative place means that the component isn't in this list, for example because it was
      // disabled before its start.
      if (!hooks[static_cast<std::size_t>(phase)] || place < 0) continue;
      TheTree().hooks[static_cast<std::size_t>(phase)].Leave(place, kind.order);
      place = -1;
    }
  }
  if (live) {
    Guard(component, "OnEnable", [](Component& c) { c.OnEnable(); });
  } else {
    Guard(component, "OnDisable", [](Component& c) { c.OnDisable(); });
  }
}

void Lifecycle::Join(Component& component) {
  const KindInfo& kind = component.GetKind();
  const auto hooks = HooksOf(kind);
  for (std::size_t phase = 0; phase < PhaseCount; ++phase) {
    // A component that OnStart disables and enables again has already joined when RunStarts calls
    // this. A second entry would run its hook twice.
    if (hooks[phase] && component.places[phase] < 0) {
      component.places[phase] = TheTree().hooks[phase].Join(component, kind.order);
    }
  }
}

void Lifecycle::RunStarts() {
  auto& waiting = TheTree().waitingForStart;
  // OnStart may show further components, so repeat until none is waiting.
  while (!waiting.empty()) {
    auto now = std::exchange(waiting, {});
    std::erase_if(now, [](const Ref<Component>& component) { return !component; });
    // Equal orders keep the sequence in which the components became live: A, B and C with orders
    // 5, 0 and 5 start as B, A, C.
    std::stable_sort(now.begin(), now.end(), [](const Ref<Component>& a, const Ref<Component>& b) {
      return a->GetKind().order < b->GetKind().order;
    });
    for (const Ref<Component>& waits : now) {
      Component* component = waits.Get();
      // The component was hidden again before its start. It waits until it is shown.
      if (!component || !component->live || component->started) continue;
      component->started = true;
      Guard(*component, "OnStart", [](Component& c) { c.OnStart(); });
      // OnStart may have disabled its own component.
      if (component->live) Join(*component);
    }
  }
  // Objects count as first shown until the waiting components have started, so OnStart can still
  // ask for it.
  TheTree().firstShown.clear();
}

template <auto hook>
void Lifecycle::RunPhase(int phase, std::string_view name) {
  const auto index = static_cast<std::size_t>(phase);
  // Walk closes gaps before it calls hooks. The second function stores the new position, or a
  // later Leave would clear the entry of another component.
  TheTree().hooks[index].Walk(
      [name](Component& component) { Guard(component, name, [](Component& c) { (c.*hook)(); }); },
      [index](Component& component, std::int32_t place) { component.places[index] = place; });
}

void Lifecycle::RunPhysicsHooks() {
  RunPhase<&Component::OnPhysicsStep>(PhysicsPhase, "OnPhysicsStep");
}
void Lifecycle::RunFrameHooks() {
  RunPhase<&Component::OnFrame>(FramePhase, "OnFrame");
}
void Lifecycle::RunTweens() {
  RunPhase<&Component::OnTween>(TweenPhase, "OnTween");
}
void Lifecycle::RunAnimations() {
  RunPhase<&Component::OnAnimate>(AnimatePhase, "OnAnimate");
}
void Lifecycle::RunLateFrameHooks() {
  RunPhase<&Component::OnLateFrame>(LateFramePhase, "OnLateFrame");
}

// Only marks the component. It stays in its object until FreeDestroyed, so loops over the
// components aren't disturbed by a hook that removes one.
void Lifecycle::Remove(Component& component) {
  if (component.removed) return;
  component.removed = true;
  TheTree().removed.emplace_back(component);
}

// The object leaves the tree at once, so searches no longer find it, but its last hooks run in
// FreeDestroyed.
void Lifecycle::DestroyLater(SceneObject& object) {
  auto detached = Detach(object);
  object.destroyed = true;
  TheTree().destroyed.push_back(std::move(detached));
}

void Lifecycle::DestroyAfter(SceneObject& object, double seconds) {
  if (seconds <= 0) return object.Destroy();
  // The delay is in scaled game time: at a scale of 0.5, 2 seconds last 4 real ones. FreeDestroyed
  // checks it, normally at the end of a frame.
  TheTree().destroyLater.push_back({object, Time().time + seconds});
}

void Lifecycle::RunDestroyHooks(SceneObject& top) {
  top.active = false;
  top.inScene = false; // prevents the last hooks from showing the object again
  UpdateShown(top);
  const auto end = [](const auto& self, SceneObject& object) -> void {
    for (std::size_t i = 0; i < object.components.size(); ++i) End(*object.components[i]);
    // A hook may have moved a child away. That child stays alive, or is handled separately.
    for (const Ref<SceneObject>& child : object.Children()) {
      if (child && child->parent == &object && !child->destroyed) self(self, *child);
    }
  };
  end(end, top);
}

void Lifecycle::RunDestroyHooks(Component& removed) {
  removed.SetEnabled(false);
  // The object itself stays shown, so no change of its state would tell the component.
  if (removed.object->shown && removed.GetKind().onShown) removed.OnShown(false);
  End(removed);
}

void Lifecycle::End(Component& component) {
  // Only components that had OnCreate get OnDestroy. Clearing `created` first prevents a second
  // call and makes UpdateLive treat the component as not live.
  if (std::exchange(component.created, false)) {
    UpdateLive(component); // OnDisable may have enabled the component again
    Guard(component, "OnDestroy", [](Component& c) { c.OnDestroy(); });
  }
  // Comes after OnDestroy, which may have started new routines or delayed calls.
  StopAllRoutines(component);
  CancelAllCalls(component);
}

void Lifecycle::ForgetAllOf(SceneObject& top) {
  for (const auto& component : top.components) component->Forget();
  for (const auto& child : top.children) ForgetAllOf(*child);
  top.Forget();
}

void Lifecycle::FreeDestroyed() {
  Tree& tree = TheTree();
  DestroyWhatIsDue();
  // Use an index, and continue until both lists are complete, because the last hooks may
  // destroy and remove more.
  std::size_t buried = 0, ended = 0;
  while (buried < tree.destroyed.size() || ended < tree.removed.size()) {
    if (buried < tree.destroyed.size()) {
      // The list may grow during this call, but the objects that it points to don't move.
      RunDestroyHooks(*tree.destroyed[buried++]);
    } else if (Component* component = tree.removed[ended++].Get()) {
      // If the object of this component was destroyed too, End has already run for it and
      // OnDestroy isn't repeated.
      RunDestroyHooks(*component);
    }
  }
  // Keeps the objects in memory until the function returns, so nothing is freed before the last
  // hooks of both lists have run.
  const auto destroyed = std::exchange(tree.destroyed, {});
  for (const auto& object : destroyed) ForgetAllOf(*object);
  for (const Ref<Component>& removed : std::exchange(tree.removed, {})) {
    if (!removed) continue;
    std::erase_if(removed->object->components, [](const auto& component) { return component->removed; });
  }
}

void Lifecycle::CallEverywhere(std::string_view hook, const std::function<void(Component&)>& tell) {
  for (const Ref<SceneObject>& root : SceneRoots()) {
    if (!root) continue;
    // A hook may destroy objects that are still to come, so each reference is checked just before
    // its use.
    for (const Ref<Component>& component : root->GetAllBelow<Component>(true)) {
      if (component) Guard(*component, hook, tell);
    }
  }
}

void Lifecycle::DestroyRoots(bool survivorsToo) {
  for (const Ref<SceneObject>& root : SceneRoots()) {
    if (root && (survivorsToo || !root->survives)) root->Destroy();
  }
  // Frees the objects now, so their last hooks are over before a new scene appears.
  FreeDestroyed();
}

// The last hooks of the old scene still see the old name in ActiveScene. OnSceneLoaded also
// reaches surviving objects. It comes after OnCreate and OnEnable of the new ones, but before
// their OnStart, which waits for the next RunStarts.
void Lifecycle::StartScene(const std::string& name, std::unique_ptr<SceneObject> content) {
  DestroyRoots(false);
  TheTree().activeScene = name;
  // Add all objects of the scene before the first hook runs.
  std::vector<SceneObject*> shown;
  // `content` is only a container: its children become roots.
  for (auto& root : std::exchange(content->children, {})) {
    MarkShown(Adopt(std::move(root), nullptr), shown);
  }
  CallShownHooks(shown);
  CallEverywhere("OnSceneLoaded", [&name](Component& component) { component.OnSceneLoaded(name); });
}

void Lifecycle::ChangeScene() {
  // Reading time per frame for a slow request. A step that has begun isn't interrupted, and other
  // requests are read to the end in one call.
  constexpr double budget = 0.005;
  auto& loading = TheTree().loading;
  if (loading.empty()) return;
  // Load one scene after the other, in the order of the requests.
  const std::shared_ptr<SceneLoading> first = loading.front();
  if (first->reader) {
    const double until = RealTime() + budget;
    bool more = true;
    while (more && (!first->slow || RealTime() < until)) more = first->reader->Step();
    // Reading counts for nine tenths: a reader that is half done gives 0.45. The value 1 means
    // that the scene has started.
    first->progress = 0.9f * first->reader->Progress();
    if (more) return;
  }
  // A slow request waits for one more call after reading, so others can notice that it is ready.
  if (first->slow && !std::exchange(first->waited, true)) return;
  // The request stays first in the list, so later ones wait too until it may start.
  if (!first->mayStart) return;
  // Erase it before the hooks of the new scene run, because they may request further scenes.
  // `first` keeps the request alive.
  std::erase(loading, first);
  StartScene(first->name, first->reader->Finish());
  first->progress = 1;
  first->done = true;
}

void Lifecycle::EndAll() {
  DestroyRoots(true);
  // Also destroy the objects that the last hooks have created.
  DestroyRoots(true);
  ForgetRoutinesAndCalls();
  // Comes last, because the hooks above still use the tree. Also drops waiting scene requests and
  // delayed destructions.
  TheTree() = {};
}

// Returns a list of its own, so callers may add or destroy roots while they go through it.
std::vector<Ref<SceneObject>> SceneRoots() {
  std::vector<Ref<SceneObject>> roots;
  for (const auto& root : TheTree().roots) roots.emplace_back(*root);
  return roots;
}

bool IsFirstShown(const SceneObject& object) {
  return std::ranges::find(TheTree().firstShown, Ref<const SceneObject>(object)) !=
         TheTree().firstShown.end();
}

const std::string& ActiveScene() {
  return TheTree().activeScene;
}

SceneLoading::SceneLoading() = default;
SceneLoading::~SceneLoading() = default;

// Reads the whole file at once, even for a slow request; only the reader's steps are spread over
// frames. Returns null if there is no such file, so callers of LoadSceneSlowly must check the
// result.
static std::shared_ptr<SceneLoading> Request(std::string_view name, bool slow) {
  auto loading = std::make_shared<SceneLoading>();
  loading->name = name;
  loading->slow = slow;
  const auto file = FindAssetFile(fmt::format("Scenes/{}", name), ".scene");
  const auto text = file ? ReadTextFile(*file) : std::nullopt;
  if (!text) {
    LogError("there is no scene {}", name);
    return nullptr;
  }
  loading->reader = std::make_unique<TemplateReader>(*text, file->string());
  TheTree().loading.push_back(loading);
  return loading;
}

void LoadScene(std::string_view name) {
  Request(name, false);
}
std::shared_ptr<SceneLoading> LoadSceneSlowly(std::string_view name) {
  return Request(name, true);
}

static Ref<SceneObject> FirstShown(SceneObject& object, std::string_view name) {
  if (!object.Shown()) return {};
  if (object.name == name) return object;
  // Searches the whole subtree of one child before the next child.
  for (std::size_t i = 0; i < object.ChildCount(); ++i) {
    if (const auto found = FirstShown(object.Child(i), name)) return found;
  }
  return {};
}

// Returns the visible object at the path. Names aren't unique, so a hidden object may have the same path.
static Ref<SceneObject> ShownAtPath(SceneObject& object, std::string_view path) {
  // For "Menu/Panel", this object must be called "Menu", and its children are searched for
  // "Panel". Without a slash, substr takes the whole text as the name.
  const auto slash = path.find('/');
  if (!object.Shown() || object.name != path.substr(0, slash)) return {};
  if (slash == std::string_view::npos) return object;
  for (std::size_t i = 0; i < object.ChildCount(); ++i) {
    if (const auto found = ShownAtPath(object.Child(i), path.substr(slash + 1))) return found;
  }
  return {};
}

Ref<SceneObject> FindObject(std::string_view nameOrPath) {
  // A plain name is found at any depth, but a path must begin at a root.
  const auto find = nameOrPath.find('/') == std::string_view::npos ? FirstShown : ShownAtPath;
  for (const auto& root : TheTree().roots) {
    if (const auto found = find(*root, nameOrPath)) return found;
  }
  return {};
}

std::vector<Ref<SceneObject>> FindObjectsWithTag(std::string_view tag) {
  std::vector<Ref<SceneObject>> found;
  const auto gather = [&](const auto& self, SceneObject& object) -> void {
    // Nothing below a hidden object is visible, so its whole subtree is left out.
    if (!object.Shown()) return;
    if (object.tag == tag) found.emplace_back(object);
    for (std::size_t i = 0; i < object.ChildCount(); ++i) self(self, object.Child(i));
  };
  for (const Ref<SceneObject>& root : SceneRoots()) gather(gather, *root);
  return found;
}
