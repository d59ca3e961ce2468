#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "engine/scene/kind.h"

// Layers have a number and a name. Once they are listed, asking for another name is a logged error; it gets
// the next free number all the same.
int LayerNamed(std::string_view name);
std::string LayerName(int layer);
// These are all that there are. With none, any name will do again.
void ListLayers(const std::vector<std::string>& names);

enum class KeepPose { World, Local };

// A node of the scene with its place, its children and its components. Widgets are such objects too.
class SceneObject final : public Entity {
 public:
  explicit SceneObject(std::string name = {});
  ~SceneObject() override;

  std::string name;
  std::string tag;
  int layer = 0;

  // The object's own flag, and whether it and all above it are shown.
  bool Active() const { return active; }
  bool Shown() const { return shown; }
  // Its own flag or that of a parent is off. Templates read as if they stood in the scene.
  bool Hidden() const;
  void SetActive(bool show);

  // The tree.
  Ref<SceneObject> Parent() const { return parent; }
  SceneObject& Root();
  void SetParent(Ref<SceneObject> newParent, KeepPose keep = KeepPose::World);
  std::size_t ChildCount() const { return children.size(); }
  SceneObject& Child(std::size_t index) const { return *children[index]; }
  // A list of its own, so that the tree may change while it is walked.
  std::vector<Ref<SceneObject>> Children() const;
  std::size_t SiblingIndex() const;
  void SetSiblingIndex(std::size_t index);
  bool IsBelow(const SceneObject& other) const; // or the same
  // "A/B/C" below this object, hidden ones included.
  Ref<SceneObject> Find(std::string_view path) const;
  // The first of that name below this object, or this object itself.
  Ref<SceneObject> FindNamed(std::string_view name);
  // From the scene's root: "Canvas/Window/Button".
  std::string Path() const;
  void SetLayerOfAll(int newLayer);

  // Its place, relative to the parent and in the world.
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
  // Its place as seen from an object above it.
  Mat4 MatrixIn(const SceneObject& above) const;
  Vec3 ToWorld(const Vec3& local) const;
  Vec3 ToLocal(const Vec3& world) const;

  // Components. Asking for a base class finds derived ones; searches in the tree leave hidden objects out
  // unless asked.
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

  // Calls the operation on every component of this object that has it, in their order. True when one had.
  bool Send(std::string_view operation, const Value& argument = {});
  // The same, where a missing receiver is logged as an error.
  void SendRequired(std::string_view operation, const Value& argument = {});

  // A copy of this object, or of a template, with all below it: in the scene, or below a parent with its own
  // local values or put to the parent's place.
  Ref<SceneObject> Copy();
  Ref<SceneObject> Copy(const Vec3& world, const Quat& worldRotation = noRotation);
  enum class Place { Own, Zero };
  Ref<SceneObject> CopyUnder(Ref<SceneObject> newParent, Place place = Place::Own);

  // Out of the tree and all look-ups at once; its hooks run and its memory goes at the end of the frame.
  void Destroy();
  void Destroy(double afterSeconds);
  // The hooks run now, and references read as none when this returns.
  void DestroyNow();
  bool Destroyed() const { return destroyed; }
  // It or one above it is destroyed, and only there until the end of the frame.
  bool Leaving() const;
  void SurviveSceneChanges();

 private:
  friend class Lifecycle;
  friend class TemplateReader;

  // What this object is and has, into another one; their fields follow with CopyMap::CopyFields.
  void CloneInto(SceneObject& copy, CopyMap& copies) const;
  Component& Attach(const KindInfo& kind);
  Ref<SceneObject> MakeCopy(Ref<SceneObject> newParent, const std::function<void(SceneObject&)>& place) const;
  template <class Visit>
  bool WalkBelow(bool hiddenToo, const Visit& visit) const;

  SceneObject* parent = nullptr; // owns this object, or did until it was destroyed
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

// A new object, in the scene or below a parent, on whose layer it is.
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

// Visits this object and all below it, from the top, until the visitor says true.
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
