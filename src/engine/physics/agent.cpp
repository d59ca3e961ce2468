#include "engine/physics/agent.h"

#include "engine/base/game_time.h"

COMPONENT(Agent);

namespace {

constexpr float nearEnough = 0.001f;
constexpr float yieldingSpeed = 1.5f; // metres per second, for agents that stand

// Positions of all agents before the first one moved in this frame, sorted by x.
class Crowd {
 public:
  void Add(Agent& agent) { members.push_back({agent}); }
  void Remove(Agent& agent) {
    std::erase_if(members, [&agent](const Member& member) { return member.agent.Get() == &agent; });
  }

  // Returns how far the agent has to move away from others. Each of two agents moves half of the distance.
  // Two at the same place step to the sides, so that they can walk on next to one another.
  Vec3 WayOut(const Agent& agent, const Vec3& at) {
    if (std::exchange(frame, Time().frame) != Time().frame) LookAround();
    const float reach = agent.radius + largestRadius;
    Vec3 way(0);
    bool isFirst = false; // the agent stands before `other` in the list
    auto other = std::ranges::lower_bound(members, at.x - reach, {}, &Member::X);
    for (; other != members.end() && other->X() < at.x + reach; ++other) {
      if (other->agent.Get() == &agent) isFirst = true;
      const float room = agent.radius + other->radius;
      const Vec3 between = at - other->position;
      if (std::abs(between.z) >= room || std::abs(between.y) >= agent.height) continue;
      if (other->agent.Get() == &agent || other->radius <= 0) continue;
      const float distance = std::hypot(between.x, between.z);
      const Vec3 side = (isFirst ? agent : *other->agent).Object().Rotation() * right;
      const Vec3 away = distance > nearEnough ? Vec3(between.x, 0, between.z) / distance
                        : isFirst             ? -side
                                              : side;
      way += away * (std::max(room - distance, 0.0f) / 2);
    }
    return way;
  }

 private:
  struct Member {
    float X() const { return position.x; }
    Ref<Agent> agent;
    Vec3 position{std::numeric_limits<float>::max()}; // far away until the agent has been looked up
    float radius = 0;
  };

  void LookAround() {
    largestRadius = 0;
    for (auto& [agent, position, radius] : members) {
      position = agent->Object().Position();
      radius = agent->radius;
      largestRadius = std::max(largestRadius, radius);
    }
    std::ranges::sort(members, {}, &Member::X);
  }

  std::vector<Member> members;
  float largestRadius = 0;
  std::int64_t frame = -1;
};

Crowd& TheCrowd() {
  static Crowd crowd;
  return crowd;
}

} // namespace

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
  kind.Member("yields", &Agent::yields);
  kind.Member("areas", &Agent::areas);
}

void Agent::GoTo(const Vec3& wanted) {
  pending = pending || path.corners.empty() || wanted != destination;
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
  if (stopped || delta <= 0) {
    Path();
    velocity = Vec3(0);
    return;
  }
  // Do this before the agent walks: the crowd remembers the positions from before this frame, and two agents
  // with the same way would push one another forward.
  if (yields && radius > 0) KeepApart(delta);
  Advance(delta);
  if (path.Length() <= stoppingDistance + nearEnough) path.corners.clear();
}

void Agent::Advance(float seconds) {
  const float remaining = RemainingDistance() - stoppingDistance;
  if (path.corners.empty() || remaining <= 0) {
    velocity = Vec3(0);
    return;
  }
  const float now = std::min(glm::length(velocity) + acceleration * seconds, speed);
  const Vec3 from = path.corners.front();
  const Vec3 way = Walk(std::min(now * seconds, remaining)) - from;
  velocity = way / seconds;
  Object().SetPosition(path.corners.front() + up * offset);
  const Quat rotation = Object().Rotation();
  Object().SetRotation(
      RotateTowards(rotation, LookRotation({way.x, 0, way.z}, rotation), turnSpeed * seconds));
}

// Follows the path's corners; the first one is the agent's present position. Only uses the mesh for the
// height, so that no edge can stop an agent that has a path.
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

// Moves the agent away from others. While it walks, this is slower than its walking speed, so that a
// crowd can't stop it.
void Agent::KeepApart(float seconds) {
  const Vec3 way = TheCrowd().WayOut(*this, Object().Position());
  if (glm::length(way) <= nearEnough) return;
  const bool walks = !Path().corners.empty();
  const float most = (walks ? glm::length(velocity) / 2 : yieldingSpeed) * seconds;
  const Vec3 foot = Foot();
  if (!walks) place = {}; // other code may have moved the agent
  const auto aside = StepOnMesh(place, foot, MoveTowards(foot, foot + way, most), areas);
  if (!aside) return;
  if (walks) path.corners.front() = *aside;
  Object().SetPosition(walks ? *aside + up * offset : Vec3(aside->x, foot.y + offset, aside->z));
}

void Agent::OnEnable() {
  TheCrowd().Add(*this);
}

void Agent::OnDisable() {
  TheCrowd().Remove(*this);
  ForgetPath();
  stopped = false;
}
