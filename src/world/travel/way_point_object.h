#pragma once
#include <vector>

#include "engine/scene/object.h"

// A shrine. The window of the way points opens when the hero comes, and closes when he leaves. During a
// fight, it does neither.
class WayPointObject : public Component {
 public:
  static void Describe(Kind<WayPointObject>& kind);
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

  // Returns true if the collider belongs to the player's own hero, and he doesn't fight.
  static bool PlayerCheck(const Collider& collider);
  // Opens the window, or finds the way point, unless the hero fights.
  void Open() const;

  static inline Ref<WayPointObject> reached; // the shrine at which the player's hero stands, or null
  int WAY_POINT_INDEX = 0;
};

// A route. Its points are all objects below it, in their order.
class WayPoint : public Component {
 public:
  static void Describe(Kind<WayPoint>&) {}
  void OnCreate() override;

  std::vector<Ref<SceneObject>> points;
};
