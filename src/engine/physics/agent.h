#pragma once
#include "engine/physics/navigation.h"
#include "engine/scene/object.h"

// Moves its object along paths on the navigation mesh. While it is enabled and has a path, it moves and
// turns the object. Other code may also move the object. Agents run after the game's own frame hooks.
// Agents that overlap move apart. An agent that arrives has no path any more. A disabled agent forgets its
// path and its stop.
class Agent : public Component {
 public:
  static void Describe(Kind<Agent>& kind);

  // Walks to `wanted`, or as near as the navigation mesh allows. The agent only walks while it is enabled.
  void GoTo(const Vec3& wanted);
  // Walks along a known path. Returns false if the path is empty.
  bool Follow(NavigationPath found);
  // Stands still. Resume continues on the same path.
  void Stop() { stopped = true; }
  void Resume() { stopped = false; }
  void ForgetPath();

  const Vec3& Destination() const { return destination; }
  // Returns true if the path to the destination isn't known yet. It is calculated in this frame, or
  // when Path is called.
  bool Pending() const { return pending; }
  // Returns the path from the agent's present position. The remaining distance is 0 if there is no path.
  const NavigationPath& Path();
  float RemainingDistance() { return Path().Length(); }
  bool OnMesh() const;
  const Vec3& Velocity() const { return velocity; }

  void OnFrame() override;
  void OnEnable() override;
  void OnDisable() override;

  float speed = 3.5f;
  float acceleration = 8;
  float turnSpeed = 120; // degrees per second
  float stoppingDistance = 0;
  float offset = 0; // height of the object above the mesh
  float radius = 0.5f, height = 2; // space without other agents; the mesh is the same for all agents
  bool yields = true; // moves out of the way of other agents, unless it is stopped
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
