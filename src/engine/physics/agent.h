#pragma once
#include "engine/physics/navigation.h"
#include "engine/scene/object.h"

// Walks over the navigation mesh. While it is enabled and has a way to go it moves and turns its object; code
// may place the object in between. Its turn comes after the game's own per-frame hooks. Agents that stand in
// one another step apart. One that has arrived has no way any more; one that is switched off forgets its way
// and its stop.
class Agent : public Component {
 public:
  static void Describe(Kind<Agent>& kind);

  // Goes there while it is enabled, or as near as the mesh lets it.
  void GoTo(const Vec3& wanted);
  // The same along a path that was found before. False when that has no corners.
  bool Follow(NavigationPath found);
  // Stands still, and later goes on along the same path.
  void Stop() { stopped = true; }
  void Resume() { stopped = false; }
  void ForgetPath();

  const Vec3& Destination() const { return destination; }
  // The path to its destination isn't known yet: it will be in this frame, or when somebody asks for it.
  bool Pending() const { return pending; }
  // From where it stands now. Without a path, nothing remains.
  const NavigationPath& Path();
  float RemainingDistance() { return Path().Length(); }
  bool OnMesh() const;
  const Vec3& Velocity() const { return velocity; }

  void OnFrame() override;
  void OnEnable() override;
  void OnDisable() override;

  float speed = 3.5f;
  float acceleration = 8;
  float turnSpeed = 120; // degrees a second
  float stoppingDistance = 0;
  float offset = 0; // of its object above the mesh
  float radius = 0.5f, height = 2; // that it keeps free of other agents; the mesh is the same for all
  bool yields = true; // to other agents, unless it is stopped
  AreaMask areas = allAreas;

 private:
  Vec3 Foot() const { return Object().Position() - up * offset; }
  void Advance(float seconds);
  Vec3 Walk(float distance);
  void KeepApart(float seconds);

  Vec3 destination{0};
  Vec3 velocity{0};
  bool stopped = false;
  bool pending = false;
  NavigationPath path;
  MeshPlace place;
};
