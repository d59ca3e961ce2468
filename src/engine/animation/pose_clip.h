#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/ref.h"

class SceneObject;
template <class R>
class RecordMembers;

// An object below the animator that clips pose.
struct Joint {
  static void Describe(RecordMembers<Joint>& members);

  std::string name; // as keys call it
  std::string at; // its path
  Vec3 position{0}; // at rest, of one that clips move; one that has none stays where its template put it
  std::string follows; // an earlier joint that carries it, though it isn't its parent: the hand of a weapon
};

struct JointPose {
  Vec3 turn{0}; // degrees, and more than a full turn if need be
  Vec3 move{0}; // from where it rests
};

// A motion of all joints. It has no length of its own: it is stretched over the state that names it.
struct PoseClip {
  struct Key {
    float at = 0; // 0 to 1
    std::vector<JointPose> joints; // in the order of their file; those beyond are at rest
  };

  JointPose At(float part, std::size_t joint) const;

  std::string name;
  std::vector<Key> keys; // in the order of their times
};

// A moment of a clip, for the length of a call. Without a clip all joints are at rest.
struct ClipMoment {
  const PoseClip* clip = nullptr;
  float part = 0;
};

// The joints of one figure.
class Skeleton {
 public:
  // Joints that the figure lacks are left out.
  Skeleton(const SceneObject& figure, const std::vector<Joint>& joints);

  void Pose(const ClipMoment& from, const ClipMoment& to, float blend) const;
  // Whether a component is shown on a joint or below one.
  bool Carries() const;

 private:
  struct Bone {
    Ref<SceneObject> object, carrier;
    std::optional<Vec3> rest;
  };
  std::vector<Bone> bones;
  std::vector<Ref<SceneObject>> topmost;
};
