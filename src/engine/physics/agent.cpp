#include "engine/physics/agent.h"

#include "engine/base/game_time.h"

COMPONENT(Agent);

void Agent::Describe(Kind<Agent>& kind) {
  kind.Name("agent");
  kind.Order(1000);
  kind.Member("speed", &Agent::speed);
  kind.Member("acceleration", &Agent::acceleration);
  kind.Member("turnSpeed", &Agent::turnSpeed);
  kind.Member("stoppingDistance", &Agent::stoppingDistance);
  kind.Member("offset", &Agent::offset);
  kind.Member("radius", &Agent::radius);
  kind.Member("height", &Agent::height);
  kind.Member("areas", &Agent::areas);
}

void Agent::GoTo(const Vec3& wanted) {
  pending = pending || path.state == PathState::None || wanted != destination;
  destination = wanted;
}

bool Agent::Follow(NavigationPath found) {
  if (found.corners.empty()) return false;
  destination = found.corners.back();
  path = std::move(found);
  place = {};
  pending = false;
  return true;
}

void Agent::ForgetPath() {
  path = {};
  pending = false;
  velocity = Vec3(0);
}

const NavigationPath& Agent::Path() {
  constexpr float placedAnew = 0.1f;
  const Vec3 foot = Foot();
  const bool isLeft = !path.corners.empty() && glm::distance(path.corners.front(), foot) > placedAnew;
  if (!pending && !isLeft) return path;
  pending = false;
  place = {};
  path = FindPath(foot, destination, areas);
  return path;
}

bool Agent::OnMesh() const {
  return NearestOnMesh(Foot(), 0.5f, areas).has_value();
}

void Agent::OnFrame() {
  const float delta = Time().delta;
  const float remaining = RemainingDistance() - stoppingDistance;
  if (stopped || path.corners.empty() || remaining <= 0 || delta <= 0) {
    velocity = Vec3(0);
    return;
  }
  const float now = std::min(glm::length(velocity) + acceleration * delta, speed);
  const Vec3 from = path.corners.front();
  const Vec3 way = Walk(std::min(now * delta, remaining)) - from;
  velocity = way / delta;
  Object().SetPosition(path.corners.front() + up * offset);
  const Quat rotation = Object().Rotation();
  Object().SetRotation(RotateTowards(rotation, LookRotation({way.x, 0, way.z}, rotation), turnSpeed * delta));
}

// Along the corners, of which the first is where it stands. The mesh gives the height only, so that no edge
// can hold up somebody who has a path.
Vec3 Agent::Walk(float distance) {
  auto& corners = path.corners;
  while (distance > 0 && corners.size() > 1) {
    const float next = glm::distance(corners[0], corners[1]);
    const Vec3 to =
        next <= distance ? corners[1] : corners[0] + (corners[1] - corners[0]) * (distance / next);
    const Vec3 onMesh = StepOnMesh(place, corners[0], to, areas).value_or(to);
    corners[0] = {to.x, onMesh.y, to.z};
    if (next <= distance) corners.erase(corners.begin() + 1);
    distance -= next;
  }
  return corners[0];
}

// A hidden unit forgets where it was going: its object may come back as another one.
void Agent::OnDisable() {
  velocity = Vec3(0);
  if (!Object().Shown()) ForgetPath();
}
