#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ref.h"

class SceneObject;
template <class R>
class RecordMembers;

// An object below the animator that clips can move.
struct Joint {
  static void Describe(RecordMembers<Joint>& members);

  std::string name; // name by which clips refer to this joint
  std::string at; // path of the joint's object, below the animator
  // Resting position, if clips move the joint; 0: the joint stays where its template puts it.
  Vec3 position{0};
  // Name of an earlier joint that carries this one without being its parent, such as the hand for a weapon.
  std::string follows;
};

struct JointPose {
  Vec3 turn{0}; // degrees; may be more than a full turn
  Vec3 move{0}; // relative to the resting position
};

// A movement of all joints. It has no length: it is stretched to the length of the state that uses it.
struct PoseClip {
  struct Key {
    float at = 0; // time from 0 to 1
    std::vector<JointPose> joints; // in the order of the joints in the file; missing ones are at rest
  };

  JointPose At(float part, std::size_t joint) const;

  std::string name;
  std::vector<Key> keys; // in the order of their times
};

// A moment of a clip. Only valid during a call. If `clip` is null, all joints are at rest.
struct ClipMoment {
  const PoseClip* clip = nullptr;
  float part = 0;
};

// The joints of one figure.
class Skeleton {
 public:
  // Ignores joints that the figure lacks.
  Skeleton(const SceneObject& figure, const std::vector<Joint>& joints);

  void Pose(const ClipMoment& from, const ClipMoment& to, float blend) const;
  // Returns true if a visible component is on a joint or below one.
  bool Carries() const;

 private:
  struct Bone {
    Ref<SceneObject> object, carrier;
    std::optional<Vec3> rest;
  };
  std::vector<Bone> bones;
  std::vector<Ref<SceneObject>> topmost;
};
