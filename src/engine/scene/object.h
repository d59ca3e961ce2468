#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/kind.h"

// Layers have a number and a name. After ListLayers, an unlisted name is logged as an error, but still gets
// the next free number.
int LayerNamed(std::string_view name);
std::string LayerName(int layer);
// Sets the complete list of layers. With an empty list, all names are allowed again.
void ListLayers(const std::vector<std::string>& names);

enum class KeepPose { World, Local };

// An object in the scene, with a position, children and components. Widgets are such objects, too.
class SceneObject final : public Entity {
 public:
  explicit SceneObject(std::string name = {});
  ~SceneObject() override;

  std::string name;
  std::string tag;
  int layer = 0;

  // Active returns the object's own flag. Shown returns true if the object is in the scene, and all objects
  // above it are active, too.
  bool Active() const { return active; }
  bool Shown() const { return shown; }
  // Returns true if the object or one above it is inactive. Also works for templates, which
  // aren't in the scene.
  bool Hidden() const;
  void SetActive(bool show);

  // The tree.
  Ref<SceneObject> Parent() const { return parent; }
  SceneObject& Root();
  void SetParent(Ref<SceneObject> newParent, KeepPose keep = KeepPose::World);
  std::size_t ChildCount() const { return children.size(); }
  SceneObject& Child(std::size_t index) const { return *children[index]; }
  // Returns a copy of the list, so that the tree may change during a loop.
  std::vector<Ref<SceneObject>> Children() const;
  std::size_t SiblingIndex() const;
  void SetSiblingIndex(std::size_t index);
  bool IsBelow(const SceneObject& other) const; // also returns true for the same object
  // Finds an object by a path below this one, such as "A/B/C". Also finds hidden objects.
  Ref<SceneObject> Find(std::string_view path) const;
  // Returns the first object with that name, starting with this one.
  Ref<SceneObject> FindNamed(std::string_view name);
  // Returns the path from the scene's root: "Canvas/Window/Button".
  std::string Path() const;
  void SetLayerOfAll(int newLayer);

  // Position, rotation and scale, relative to the parent and in the world.
  const Vec3& LocalPosition() const { return position; }
  const Quat& LocalRotation() const { return rotation; }
  const Vec3& LocalScale() const { return scale; }
  Vec3 LocalEuler() const { return ToEuler(rotation); }
  void SetLocalPosition(const Vec3& local) { position = local; }
  void SetLocalRotation(const Quat& local) { rotation = Normalized(local); }
  void SetLocalEuler(const Vec3& degrees) { rotation = FromEuler(degrees); }
  void SetLocalScale(const Vec3& local) { scale = local; }
  Vec3 Position() const;
  Quat Rotation() const;
  Vec3 Euler() const { return ToEuler(Rotation()); }
  Vec3 Scale() const;
  void SetPosition(const Vec3& world);
  void SetRotation(const Quat& world);
  void SetEuler(const Vec3& degrees) { SetRotation(FromEuler(degrees)); }
  void LookAt(const Vec3& world);
  Vec3 Forward() const { return Rotation() * forward; }
  Vec3 Right() const { return Rotation() * right; }
  Vec3 Up() const { return Rotation() * up; }
  Mat4 Matrix() const;
  Mat4 LocalMatrix() const;
  // Returns the matrix from this object to an object above it.
  Mat4 MatrixIn(const SceneObject& above) const;
  Vec3 ToWorld(const Vec3& local) const;
  Vec3 ToLocal(const Vec3& world) const;

  // Components. Searches for a base class also find derived classes. Searches in the tree skip hidden objects
  // unless `hiddenToo`.
  template <class T>
  Ref<T> Get() const;
  template <class T>
  std::vector<Ref<T>> GetAll() const;
  template <class T>
  Ref<T> GetBelow(bool hiddenToo = false) const;
  template <class T>
  std::vector<Ref<T>> GetAllBelow(bool hiddenToo = false) const;
  template <class T>
  Ref<T> GetAbove(bool hiddenToo = false) const;
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(KindOf<T>()));
  }
  template <class T>
  T& GetOrAdd() {
    const Ref<T> found = Get<T>();
    return found ? *found : Add<T>();
  }
  Component& Add(const KindInfo& kind);
  std::vector<Ref<Component>> Components() const;

  // Calls the operation on all components of this object that have it, in their order. Returns
  // true if there was one.
  bool Send(std::string_view operation, const Value& argument = {});
  // Calls the operation like Send, but logs an error if no component has it.
  void SendRequired(std::string_view operation, const Value& argument = {});

  // Copies this object, or a template, with everything below it. The copy is put into the scene, or below a
  // parent. There it keeps its local position, or is put at the parent's position with Place::Zero.
  Ref<SceneObject> Copy();
  Ref<SceneObject> Copy(const Vec3& world, const Quat& worldRotation = noRotation);
  enum class Place { Own, Zero };
  Ref<SceneObject> CopyUnder(Ref<SceneObject> newParent, Place place = Place::Own);

  // Removes the object from the tree and from all look-ups at once. Its last hooks run at the end of the
  // frame, when it is deleted.
  void Destroy();
  void Destroy(double afterSeconds);
  // Runs the last hooks now. References to the object are null when this returns.
  void DestroyNow();
  bool Destroyed() const { return destroyed; }
  // Returns true if this object or one above it is destroyed, and only exists until the end of the frame.
  bool Leaving() const;
  void SurviveSceneChanges();

 private:
  friend class Lifecycle;
  friend class TemplateReader;

  // Copies this object and its components into `copy`. Their fields follow with CopyMap::CopyFields.
  void CloneInto(SceneObject& copy, CopyMap& copies) const;
  Component& Attach(const KindInfo& kind);
  Ref<SceneObject> MakeCopy(Ref<SceneObject> newParent, const std::function<void(SceneObject&)>& place) const;
  template <class Visit>
  bool WalkBelow(bool hiddenToo, const Visit& visit) const;

  SceneObject* parent = nullptr; // owner of this object, until the object is destroyed
  std::vector<std::unique_ptr<SceneObject>> children;
  std::vector<std::unique_ptr<Component>> components;
  Vec3 position{0};
  Quat rotation = noRotation;
  Vec3 scale{1};
  bool active = true;
  bool shown = false; // false in templates
  bool inScene = false;
  bool survives = false;
  bool destroyed = false;
};

// Creates an object in the scene or below a parent, and takes over the parent's layer.
SceneObject& NewObject(std::string name, Ref<SceneObject> parent = {});

template <class T>
Ref<T> SceneObject::Get() const {
  for (const auto& component : components) {
    if (component->removed) continue;
    if (T* found = dynamic_cast<T*>(component.get())) return found;
  }
  return {};
}

template <class T>
std::vector<Ref<T>> SceneObject::GetAll() const {
  std::vector<Ref<T>> all;
  for (const auto& component : components) {
    if (component->removed) continue;
    if (T* found = dynamic_cast<T*>(component.get())) all.push_back(found);
  }
  return all;
}

// Visits this object and everything below it, from the top, until the visitor returns true.
template <class Visit>
bool SceneObject::WalkBelow(bool hiddenToo, const Visit& visit) const {
  if (!hiddenToo && !active) return false;
  if (visit(*this)) return true;
  for (const auto& child : children) {
    if (child->WalkBelow(hiddenToo, visit)) return true;
  }
  return false;
}

template <class T>
Ref<T> SceneObject::GetBelow(bool hiddenToo) const {
  Ref<T> found;
  if (!hiddenToo && Hidden()) return found;
  WalkBelow(hiddenToo, [&](const SceneObject& object) { return (found = object.Get<T>()) != nullptr; });
  return found;
}

template <class T>
std::vector<Ref<T>> SceneObject::GetAllBelow(bool hiddenToo) const {
  std::vector<Ref<T>> all;
  if (!hiddenToo && Hidden()) return all;
  WalkBelow(hiddenToo, [&](const SceneObject& object) {
    for (const Ref<T>& component : object.GetAll<T>()) all.push_back(component);
    return false;
  });
  return all;
}

template <class T>
Ref<T> SceneObject::GetAbove(bool hiddenToo) const {
  for (const SceneObject* object = this; object; object = object->parent) {
    if (!hiddenToo && object->Hidden()) continue;
    if (Ref<T> found = object->Get<T>()) return found;
  }
  return {};
}
