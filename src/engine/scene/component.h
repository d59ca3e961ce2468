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

// A part of a scene object. A component class overrides the hooks that it needs, and describes itself with
//   static void Describe(Kind<T>& kind);
// and one line in its source file: COMPONENT(T)
class Component : public Entity {
 public:
  // When code adds the component, or a template has it: adds what it needs on its object and isn't there yet.
  virtual void AddParts() {}

  // Once, when the object first becomes active, within the call that makes or shows it.
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  // Once, before the first frame, after the code that made the component has gone on.
  virtual void OnStart() {}
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}
  virtual void OnPhysicsStep() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}

  // Contacts with a trigger, and between solids.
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

  // For the platform layer's own components. The object has been shown or hidden; the other hooks of all that
  // changes together with it are still to come.
  virtual void OnShown(bool /*shown*/) {}
  // Their turn in the frame.
  virtual void OnTween() {}
  virtual void OnAnimate() {}

  SceneObject& Object() const { return *object; }
  const KindInfo& GetKind() const { return *kind; }
  std::string KindName() const;

  // The component's own flag. Off, it gets no frame hooks; contacts and calls still reach it.
  bool Enabled() const { return enabled; }
  void SetEnabled(bool enable);
  // Enabled, on an object that is shown.
  bool Live() const { return live; }
  // Out of its object's look-ups at once; its hooks run and its memory goes at the end of the frame.
  void Remove();

  RoutineHandle StartRoutine(Routine routine) { return ::StartRoutine(*this, std::move(routine)); }
  // Starts an operation that is a routine; it can be stopped by its name.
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

  // Both outlive the component: the object owns it, kinds are never dropped.
  SceneObject* object = nullptr;
  const KindInfo* kind = nullptr;
  bool enabled = true;
  bool created = false;
  bool live = false; // as last told to the component
  bool started = false;
  bool removed = false;
  std::array<std::int32_t, 5> places{-1, -1, -1, -1, -1}; // in the lists of the frame's hooks
};
