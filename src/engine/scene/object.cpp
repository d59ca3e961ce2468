/*
 * Implements the tree of scene objects: layers, parents and children, poses, components, copies
 * and destruction. An object stores its pose relative to its parent, so world values are computed
 * by walking up the tree at each call. Tree changes go through Lifecycle: methods set the data
 * first and call Lifecycle::UpdateShown last, so that anything it starts sees the finished state.
 * Templates are trees outside the scene that can be copied; their root is recognised by having no
 * parent while `inScene` is false, and it can't be moved or destroyed.
 */
#include "engine/scene/object.h"

#include <algorithm>
#include <map>

#include "engine/base/game_time.h"
#include "engine/base/log.h"
#include "engine/scene/event_listener.h"
#include "engine/scene/guard.h"
#include "engine/scene/scene.h"

namespace {

std::vector<std::string>& LayerNames() {
  static std::vector<std::string> names{"Default", "TransparentFX", "Ignore Raycast", "", "Water", "UI"};
  return names;
}

std::vector<std::string>& ListedLayers() {
  static std::vector<std::string> names;
  return names;
}

} // namespace

int LayerNamed(std::string_view name) {
  if (auto& listed = ListedLayers(); !listed.empty() && std::ranges::find(listed, name) == listed.end()) {
    LogError("The layer {} is not listed", name);
    listed.emplace_back(name); // add the name, so that the error is logged only once
  }
  auto& names = LayerNames();
  // A layer's number is its position here. Names are only appended, so a number stays valid once
  // given. Water is 4, and the first new name gets 6.
  if (std::ranges::find(names, name) == names.end()) names.emplace_back(name);
  return static_cast<int>(std::ranges::find(names, name) - names.begin());
}

void ListLayers(const std::vector<std::string>& names) {
  ListedLayers() = names;
  for (const std::string& name : names) LayerNamed(name);
}

std::string LayerName(int layer) {
  const auto& names = LayerNames();
  return layer >= 0 && layer < static_cast<int>(names.size()) ? names[static_cast<std::size_t>(layer)] : "";
}

SceneObject::SceneObject(std::string name) : name(std::move(name)) {}
SceneObject::~SceneObject() = default;

bool SceneObject::Hidden() const {
  // In the scene, `shown` already covers the objects above. For templates it stays false, so their
  // `active` flags are checked up to the root instead.
  if (inScene) return !shown;
  for (const SceneObject* object = this; object; object = object->parent) {
    if (!object->active) return true;
  }
  return false;
}

void SceneObject::SetActive(bool show) {
  active = show;
  Lifecycle::UpdateShown(*this);
}

SceneObject& SceneObject::Root() {
  return parent ? parent->Root() : *this;
}

void SceneObject::SetParent(Ref<SceneObject> newParent, KeepPose keep) {
  // IsBelow is also true for the object itself, so this refuses both the object and its
  // descendants as the new parent. Otherwise the tree would contain a loop.
  if (destroyed || (newParent && newParent->IsBelow(*this))) return;
  if (!parent && !inScene) return LogError("the template {} can't have a parent: use a copy of it", name);
  if (newParent.Get() == parent) return;
  // Read the world pose while the old parent is still set, because these methods use whatever
  // parent the object has now.
  const Vec3 worldPosition = Position();
  const Quat worldRotation = Rotation();
  const Vec3 worldScale = Scale();
  Lifecycle::Adopt(Lifecycle::Detach(*this), newParent.Get());
  if (keep == KeepPose::World) {
    SetPosition(worldPosition);
    SetRotation(worldRotation);
    // The scale is divided per axis: a world scale of 6 below a parent with 2 becomes 3. Where the
    // parent has 0, the world value is taken as it is, to avoid a division by zero.
    const Vec3 above = parent ? parent->Scale() : Vec3(1);
    for (int i = 0; i < 3; ++i) scale[i] = above[i] == 0 ? worldScale[i] : worldScale[i] / above[i];
  }
  Lifecycle::UpdateShown(*this);
}

std::vector<Ref<SceneObject>> SceneObject::Children() const {
  std::vector<Ref<SceneObject>> list;
  list.reserve(children.size());
  for (const auto& child : children) list.emplace_back(*child);
  return list;
}

std::size_t SceneObject::SiblingIndex() const {
  if (!parent) return 0;
  const auto& siblings = parent->children;
  return static_cast<std::size_t>(std::find_if(siblings.begin(), siblings.end(),
                                               [this](const auto& child) { return child.get() == this; }) -
                                  siblings.begin());
}

void SceneObject::SetSiblingIndex(std::size_t index) {
  if (!parent || destroyed) return;
  auto& siblings = parent->children;
  const auto from = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
  const auto to = siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
  // The objects in between keep their order. With A, B, C, D, moving A to index 2 gives B, C, A,
  // D, and moving D to index 1 gives A, D, B, C.
  if (from < to) {
    std::rotate(from, from + 1, to + 1);
  } else {
    std::rotate(to, from, from + 1);
  }
}

bool SceneObject::IsBelow(const SceneObject& other) const {
  for (const SceneObject* object = this; object; object = object->parent) {
    if (object == &other) return true;
  }
  return false;
}

Ref<SceneObject> SceneObject::Find(std::string_view path) const {
  if (path.empty()) return const_cast<SceneObject*>(this);
  const auto slash = path.find('/');
  const auto first = path.substr(0, slash);
  for (const auto& child : children) {
    if (child->name != first) continue;
    if (slash == std::string_view::npos) return *child;
    // Siblings may share a name, so if the rest of the path isn't below this child, the next one
    // is tried.
    if (const auto found = child->Find(path.substr(slash + 1))) return found;
  }
  return {};
}

Ref<SceneObject> SceneObject::FindNamed(std::string_view wanted) {
  Ref<SceneObject> found;
  WalkBelow(true, [&](const SceneObject& object) {
    if (object.name != wanted) return false;
    found = const_cast<SceneObject*>(&object);
    return true;
  });
  return found;
}

std::string SceneObject::Path() const {
  return parent ? parent->Path() + "/" + name : name;
}

void SceneObject::SetLayerOfAll(int newLayer) {
  layer = newLayer;
  for (const auto& child : children) child->SetLayerOfAll(newLayer);
}

Vec3 SceneObject::Position() const {
  return parent ? parent->ToWorld(position) : position;
}
Quat SceneObject::Rotation() const {
  return parent ? parent->Rotation() * rotation : rotation;
}
Vec3 SceneObject::Scale() const {
  // Multiplies per axis and ignores rotations between the levels. Below a rotated object with
  // unequal scales, the result can therefore differ from what Matrix does to a shape.
  return parent ? parent->Scale() * scale : scale;
}

void SceneObject::SetPosition(const Vec3& world) {
  position = parent ? parent->ToLocal(world) : world;
}

void SceneObject::SetRotation(const Quat& world) {
  rotation = Normalized(parent ? glm::inverse(parent->Rotation()) * Normalized(world) : world);
}

void SceneObject::LookAt(const Vec3& world) {
  SetRotation(LookRotation(world - Position(), Rotation()));
}

Mat4 SceneObject::Matrix() const {
  return parent ? parent->Matrix() * LocalMatrix() : LocalMatrix();
}

Mat4 SceneObject::LocalMatrix() const {
  const glm::mat3 turn = glm::mat3_cast(rotation);
  return {Vec4(turn[0] * scale.x, 0), Vec4(turn[1] * scale.y, 0), Vec4(turn[2] * scale.z, 0),
          Vec4(position, 1)};
}

Mat4 SceneObject::MatrixIn(const SceneObject& above) const {
  // The recursion ends at `above` with the identity, so the matrix of `above` is left out and the
  // result leads into its local space.
  return this == &above || !parent ? Mat4(1) : parent->MatrixIn(above) * LocalMatrix();
}

Vec3 SceneObject::ToWorld(const Vec3& local) const {
  // Scale, then rotate, then move, as in LocalMatrix. With scale 2, no rotation and position 1, a
  // local 3 becomes 7. ToLocal undoes this in reverse: (7 - 1) / 2 = 3.
  const Vec3 outer = position + rotation * (scale * local);
  return parent ? parent->ToWorld(outer) : outer;
}

Vec3 SceneObject::ToLocal(const Vec3& world) const {
  const Vec3 turned = glm::inverse(rotation) * ((parent ? parent->ToLocal(world) : world) - position);
  Vec3 local;
  // Scale 0 puts all points of an axis in one place, so the local value can't be recovered and 0
  // is used.
  for (int i = 0; i < 3; ++i) local[i] = scale[i] == 0 ? 0 : turned[i] / scale[i];
  return local;
}

// Only stores the component and links it to this object. Add then binds fields and calls hooks,
// while CloneInto leaves the fields to a later pass.
Component& SceneObject::Attach(const KindInfo& kind) {
  components.push_back(kind.Make());
  components.back()->object = this;
  return *components.back();
}

Component& SceneObject::Add(const KindInfo& kind) {
  Component& component = Attach(kind);
  for (const auto& field : kind.fields) {
    if (!field->Bind(component)) LogError("{}: {} finds nothing at {}", Path(), kind.name, field->name);
  }
  component.AddParts();
  // In a hidden object of the scene, only event listeners are created now. Other components there,
  // and all components in templates, get no Lifecycle call here.
  if (shown) {
    if (kind.onShown) component.OnShown(true);
    Lifecycle::Create(component);
    Lifecycle::UpdateLive(component);
  } else if (inScene && dynamic_cast<const EventListener*>(&component)) {
    Lifecycle::Create(component);
  }
  return component;
}

std::vector<Ref<Component>> SceneObject::Components() const {
  return GetAll<Component>();
}

bool SceneObject::Send(std::string_view operation, const Value& argument) {
  const std::size_t hash = KindInfo::Hash(operation);
  bool received = false;
  // Use an index, because an operation may add components.
  for (std::size_t i = 0; i < components.size(); ++i) {
    // The list holds pointers, so this reference stays valid when the list grows during the call.
    // Components added meanwhile are reached too, because the size is read again each time.
    Component& component = *components[i];
    if (component.removed) continue;
    const auto* found = component.GetKind().FindOperation(operation, hash, argument);
    if (!found) continue;
    received = true;
    Guard(component, operation, [&](Component& c) { found->call(c, argument); });
  }
  return received;
}

void SceneObject::SendRequired(std::string_view operation, const Value& argument) {
  if (!Send(operation, argument)) LogError("{}: no component accepts the operation {}", Path(), operation);
}

void SceneObject::CloneInto(SceneObject& copy, CopyMap& copies) const {
  // Records which copy belongs to which original, as AddComponent does below. Fields can't be
  // copied yet, because they may refer to parts of the tree that have no copy so far.
  copies.Add(*this, copy);
  copy.tag = tag;
  copy.layer = layer;
  copy.position = position;
  copy.rotation = rotation;
  copy.scale = scale;
  copy.active = active;
  copy.components.reserve(copy.components.size() + components.size());
  for (const auto& component : components) {
    if (component->removed) continue;
    Component& made = copy.Attach(*component->kind);
    made.enabled = component->enabled;
    copies.AddComponent(*component, made);
  }
  copy.children.reserve(copy.children.size() + children.size());
  for (const auto& child : children) {
    auto& made = copy.children.emplace_back(std::make_unique<SceneObject>(child->name));
    made->parent = &copy;
    child->CloneInto(*made, copies);
  }
}

Ref<SceneObject> SceneObject::Copy() {
  return CopyUnder({});
}

Ref<SceneObject> SceneObject::Copy(const Vec3& world, const Quat& worldRotation) {
  return MakeCopy({}, [&](SceneObject& copy) {
    copy.position = world;
    copy.rotation = Normalized(worldRotation);
  });
}

Ref<SceneObject> SceneObject::CopyUnder(Ref<SceneObject> newParent, Place place) {
  return MakeCopy(newParent, [place](SceneObject& copy) {
    if (place == Place::Own) return;
    copy.position = Vec3(0);
    copy.rotation = noRotation;
    copy.scale = Vec3(1);
  });
}

// The order matters: CopyFields needs the map of the whole tree, and `place` sets the local pose
// before the copy gets its parent. UpdateShown follows when fields, pose and parent are all set.
Ref<SceneObject> SceneObject::MakeCopy(Ref<SceneObject> newParent,
                                       const std::function<void(SceneObject&)>& place) const {
  CopyMap copies;
  auto copy = std::make_unique<SceneObject>(name + "(Clone)");
  CloneInto(*copy, copies);
  copies.CopyFields();
  place(*copy);
  SceneObject& placed = Lifecycle::Adopt(std::move(copy), newParent.Get());
  Lifecycle::UpdateShown(placed);
  return placed;
}

void SceneObject::Destroy() {
  if (destroyed) return;
  if (!parent && !inScene) return LogError("the template {} can't be destroyed", name);
  Lifecycle::DestroyLater(*this);
}

void SceneObject::Destroy(double afterSeconds) {
  Lifecycle::DestroyAfter(*this, afterSeconds);
}

void SceneObject::DestroyNow() {
  Destroy();
  // The flag is still false if Destroy refused a template. For an object destroyed earlier,
  // Destroy does nothing and the work continues here.
  if (!destroyed) return;
  Lifecycle::RunDestroyHooks(*this);
  Lifecycle::ForgetAllOf(*this);
}

bool SceneObject::Leaving() const {
  return destroyed || (parent && parent->Leaving());
}

void SceneObject::SurviveSceneChanges() {
  SetParent({});
  survives = true;
}

SceneObject& NewObject(std::string name, Ref<SceneObject> parent) {
  SceneObject& object = Lifecycle::Adopt(std::make_unique<SceneObject>(std::move(name)), parent.Get());
  if (parent) object.layer = parent->layer;
  Lifecycle::UpdateShown(object);
  return object;
}

void Binding::Run() const {
  if (target) target->SendRequired(operation, argument);
}

void RunGuarded(std::string_view what, const std::function<void()>& call) {
  try {
    call();
  } catch (const std::exception& error) {
    LogError("{}: {}", what, error.what());
  }
}

void ReportHookError(const Component& component, std::string_view hook, std::string_view error) {
  static std::map<std::string, std::int64_t> lastFrames; // last frame in which each error occurred
  const std::string line = fmt::format("{}.{}: {}", component.KindName(), hook, error);
  const auto [last, isNew] = lastFrames.try_emplace(line);
  // An error that repeats frame after frame is logged only when the streak begins: after errors in
  // frames 10, 11, 12 and 20, the log has those of 10 and 20. `isNew` is needed because a new
  // entry holds frame 0, which would make a first error in frame 1 look like a repeat.
  const bool comesBack = !isNew && Time().frame == last->second + 1;
  last->second = Time().frame;
  if (!comesBack) LogError("{}", line);
}

std::string Component::KindName() const {
  return kind ? kind->name : TypeName(typeid(*this));
}

void Component::SetEnabled(bool enable) {
  enabled = enable;
  Lifecycle::UpdateLive(*this);
}

void Component::Remove() {
  Lifecycle::Remove(*this);
}

RoutineHandle Component::StartRoutine(std::string_view operation, const Value& argument) {
  const auto* found = kind->FindOperation(operation, KindInfo::Hash(operation), argument);
  if (!found || !found->routine) {
    LogError("{} has no routine {}", KindName(), operation);
    return {};
  }
  // The `::` is needed because this method hides the free function. If the object is shown, the
  // routine's first step has already run when this returns.
  return ::StartRoutine(*this, found->routine(*this, argument), std::string(operation));
}
