/*
 * Turns clips into joint poses and writes them to the objects of a figure. Skeleton::Pose asks
 * PoseClip::At for each bone's pose at two moments, blends the two and sets the object. Joints are
 * known by their number alone, so the list given to Skeleton must have the order with which the
 * clips' keys were read.
 */
#include "engine/animation/pose_clip.h"

#include "engine/scene/object.h"

namespace {

JointPose PoseIn(const PoseClip::Key& key, std::size_t joint) {
  return joint < key.joints.size() ? key.joints[joint] : JointPose();
}

JointPose PoseIn(const ClipMoment& moment, std::size_t joint) {
  return moment.clip ? moment.clip->At(moment.part, joint) : JointPose();
}

} // namespace

void Joint::Describe(RecordMembers<Joint>& members) {
  members.Member("name", &Joint::name);
  members.Member("at", &Joint::at);
  members.Member("position", &Joint::position);
  members.Member("follows", &Joint::follows);
}

JointPose PoseClip::At(float part, std::size_t joint) const {
  if (keys.empty()) return {};
  const auto next = std::ranges::upper_bound(keys, part, {}, &Key::at);
  if (next == keys.begin()) return PoseIn(keys.front(), joint);
  if (next == keys.end()) return PoseIn(keys.back(), joint);
  const Key& last = *std::prev(next);
  // upper_bound puts `next` after `part` and `last` at or before it, so the two times differ and
  // smoothstep can't divide by zero. With keys at 0 and 0.5, part 0.125 is a quarter of the way,
  // eased to about 0.16.
  const float eased = glm::smoothstep(last.at, next->at, part);
  const JointPose from = PoseIn(last, joint), to = PoseIn(*next, joint);
  return {Blend(from.turn, to.turn, eased), Blend(from.move, to.move, eased)};
}

Skeleton::Skeleton(const SceneObject& figure, const std::vector<Joint>& joints) {
  for (const Joint& joint : joints) {
    // A joint without an object still gets a bone, so that bone i stays joint i.
    Bone& bone = bones.emplace_back();
    bone.object = figure.Find(joint.at);
    if (joint.position != Vec3(0)) bone.rest = joint.position;
    const auto carrier = std::ranges::find(joints, joint.follows, &Joint::name);
    if (carrier != joints.end()) bone.carrier = figure.Find(carrier->at);
    const auto isAbove = [&bone](const Ref<SceneObject>& top) { return bone.object->IsBelow(*top); };
    if (bone.object && std::ranges::none_of(topmost, isAbove)) topmost.push_back(bone.object);
  }
}

void Skeleton::Pose(const ClipMoment& from, const ClipMoment& to, float blend) const {
  for (std::size_t i = 0; i < bones.size(); ++i) {
    const Bone& bone = bones[i];
    if (!bone.object) continue;
    JointPose pose = PoseIn(to, i);
    Quat turn = FromEuler(pose.turn);
    if (blend < 1) {
      const JointPose before = PoseIn(from, i);
      turn = Blend(FromEuler(before.turn), turn, blend);
      pose.move = Blend(before.move, pose.move, blend);
    }
    // Uses the carrier's current place, so the carrier's own joint must come earlier in the list.
    if (bone.carrier) {
      bone.object->SetPosition(bone.carrier->ToWorld(pose.move));
      bone.object->SetRotation(bone.carrier->Rotation() * turn);
      continue;
    }
    bone.object->SetLocalRotation(turn);
    if (bone.rest) bone.object->SetLocalPosition(*bone.rest + pose.move);
  }
}

bool Skeleton::Carries() const {
  return std::ranges::any_of(topmost,
                             [](const Ref<SceneObject>& top) { return top && top->GetBelow<Component>(); });
}
