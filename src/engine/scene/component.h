#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/ref.h"
#include "engine/base/value.h"
#include "engine/scene/routine.h"

class Collider;
class KindInfo;
class SceneObject;

// A part of a scene object. A component class overrides the hooks that it needs. It describes itself with
//   static void Describe(Kind<T>& kind);
// and with one line in its source file: COMPONENT(T)
class Component : public Entity {
 public:
  // Called when the component is added by code or by a template. Adds other parts that it needs, if
  // they don't exist yet.
  virtual void AddParts() {}

  // Called once, when the object is shown for the first time. Runs inside the call that creates
  // or shows the object.
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  // Called once, before the component's first frame. The code that created the component
  // has finished by then.
  virtual void OnStart() {}
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}
  virtual void OnPhysicsStep() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}

  // Trigger hooks are for contacts with triggers, contact hooks for contacts between solids.
  virtual void OnTriggerEnter(Collider&) {}
  virtual void OnTriggerStay(Collider&) {}
  virtual void OnTriggerExit(Collider&) {}
  virtual void OnContactEnter(Collider&) {}
  virtual void OnContactStay(Collider&) {}
  virtual void OnContactExit(Collider&) {}

  virtual void OnSceneLoaded(const std::string& /*scene*/) {}
  virtual void OnPause(bool /*paused*/) {}
  virtual void OnFocus(bool /*focused*/) {}
  virtual void OnQuit() {}

  // For components of the platform layer. Called when the object has been shown or hidden, before the other
  // hooks of all objects that change together with it.
  virtual void OnShown(bool /*shown*/) {}
  // Called in each frame, for tweens and animations.
  virtual void OnTween() {}
  virtual void OnAnimate() {}

  SceneObject& Object() const { return *object; }
  const KindInfo& GetKind() const { return *kind; }
  std::string KindName() const;

  // Returns the component's own flag. Disabled components get no frame hooks, but still get
  // contacts and calls.
  bool Enabled() const { return enabled; }
  void SetEnabled(bool enable);
  // Returns true if the component is enabled and its object is shown.
  bool Live() const { return live; }
  // Removes the component from its object's look-ups at once. Its last hooks run at the end of the frame,
  // when it is deleted.
  void Remove();

  RoutineHandle StartRoutine(Routine routine) { return ::StartRoutine(*this, std::move(routine)); }
  // Starts an operation that is a routine. StopRoutine can stop it by its name.
  RoutineHandle StartRoutine(std::string_view operation, const Value& argument = {});
  void StopRoutine(RoutineHandle routine) { routine.Stop(); }
  void StopRoutine(std::string_view operation) { StopRoutines(*this, operation); }
  void StopAllRoutines() { ::StopAllRoutines(*this); }
  void CallLater(std::string operation, double seconds) { ::CallLater(*this, std::move(operation), seconds); }
  void CallRepeating(std::string operation, double seconds, double interval) {
    ::CallLater(*this, std::move(operation), seconds, interval);
  }
  void CancelCalls(std::string_view operation) { ::CancelCalls(*this, operation); }
  void CancelCalls() { CancelAllCalls(*this); }

 private:
  friend class KindInfo;
  friend class SceneObject;
  friend class Lifecycle;

  // Object and kind exist longer than the component: the object owns it, and kinds are never deleted.
  SceneObject* object = nullptr;
  const KindInfo* kind = nullptr;
  bool enabled = true;
  bool created = false;
  bool live = false; // value for which OnEnable or OnDisable last ran
  bool started = false;
  bool removed = false;
  std::array<std::int32_t, 5> places{-1, -1, -1, -1, -1}; // positions in the lists of the frame's hooks
};
