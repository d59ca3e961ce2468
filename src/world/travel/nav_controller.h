#pragma once
#include <deque>
#include <functional>
#include <optional>
#include <span>

#include "engine/physics/navigation.h"
#include "engine/scene/component.h"
#include "player/account/autopilot_status.h"
#include "world/travel/point_info.h"

template <class T>
class Kind;
class Agent;

// Walks a hero over the navigation mesh, to a point of the path guide or to a target. Remembers why the walk
// ended. After a stop, no new walk begins until NavRelease is called.
class NavController : public Component {
 public:
  struct NavPoint {
    std::function<bool()> CheckCondition{}; // the walk doesn't begin while this returns true
    PathType _ePathTye = PathType::NONE;
    Vec3 destination{0};
  };

  static void Describe(Kind<NavController>&) {}
  void OnCreate() override;
  void OnFrame() override;
  void Initialize(float radius, float height);

  void AddPoint(const PointInfo& point);
  void AddPoint(NavPoint point) { pointQueue.push_back(std::move(point)); }
  void NavStart(const Vec3& target, float moveSpeed, float stoppingDistance);
  void NavStop(eSTATUSPLAYER_AUTOPILOT reason);
  void NavRelease();

  void SetMoveSpeed(float speed);
  void ChangeMoveSpeed(float speed) { SetMoveSpeed(speed); }
  void SetRideSetting(std::int32_t vehicleID, bool isRide);

  // Returns true if the quest's walk should continue after this stop. GetDelayTime_AutoPilot returns after
  // how many seconds.
  bool IsReturnAutoPilot() const { return returnsToAutoPilot; }
  float GetDelayTime_AutoPilot() const;
  eSTATUSPLAYER_AUTOPILOT GetStatus_AutoPilot() const { return autoPilotStatus; } // nothing calls this
  void ResetReturnAutoPilot();

  int GetRemainPathWayCount() const { return latestPoint._remainPathWayCount; }
  float GetRemainDistance() const { return currentPath.Length(); } // length of the path when the walk began
  Vec3 GetCurrentNavMeshDestination() const;

  // Returns true even if the path is only partial. Returns false while the hero doesn't navigate.
  bool CalculatePath(const Vec3& to, NavigationPath& path) const;
  // If a path ends before its destination, leads it to a gate or a crossing.
  void ReCalculatePath(const Vec3& destination, std::span<const Vec3> corners, NavigationPath& path);
  static Vec3 GetPathEnd(std::span<const Vec3> corners) {
    return corners.size() < 2 ? Vec3(0) : corners.back();
  }
  // Returns true if the hero can walk all the way to that position.
  bool IsActive_FieldArea(const Vec3& pos) const;

  bool isMoving = false;
  float remainDistance = 0; // metres to the path guide's point

 private:
  static constexpr float offsetOnFoot = 0.03f;

  // Steps of a walk. One of them runs in each frame.
  void NormalUpdate();
  void CheckConditionUpdate();
  void CheckRemainDestinationUpdate();
  void CheckRemainDestinationUpdateTarget();

  void SetPoint();
  void NavStart();
  bool BeginWalk(bool turnCamera);
  void SetProperty();
  void TurnCameraBehind(bool turn) const;
  bool LeadToCrossing(const Vec3& pathEnd, const Vec3& destination, NavigationPath& path) const;
  bool HasArrived() const;
  eSTATUSPLAYER_AUTOPILOT ArrivalReason() const;
  void DropWalk();

  Ref<Agent> navMeshAgent; // disabled unless the hero navigates
  std::deque<NavPoint> pointQueue;
  std::optional<NavPoint> currentPoint;
  PointInfo latestPoint; // point that was added last
  NavigationPath currentPath;
  void (NavController::*currentUpdate)() = &NavController::NormalUpdate;
  bool stop = false;
  bool returnsToAutoPilot = false;
  eSTATUSPLAYER_AUTOPILOT autoPilotStatus = eSTATUSPLAYER_AUTOPILOT::NONE;
  float baseOffset = offsetOnFoot;
};
