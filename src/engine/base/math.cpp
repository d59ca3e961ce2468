/*
 * Converts between quaternions, Euler angles and directions, and moves values towards a target in
 * limited steps. Lengths are checked before divisions, and cosines are limited before `acos`, so
 * that rounding errors don't lead to NaN.
 */
#include "engine/base/math.h"

namespace {

constexpr float tiny = 1e-12f;

float Turn(float degrees) {
  // `fmod` keeps the sign, so -90 stays -90 here and becomes 270 below.
  const float turned = std::fmod(degrees, 360.0f);
  const float positive = turned < 0 ? turned + 360.0f : turned;
  // Return 0 instead of 360 for angles that are only slightly below 0.
  return positive > 359.9999f ? 0.0f : positive;
}

} // namespace

Quat Normalized(const Quat& rotation) {
  // This is the squared length, so the root is taken only for the division.
  const float length = glm::dot(rotation, rotation);
  return length < tiny ? noRotation : rotation / std::sqrt(length);
}

Quat FromEuler(const Vec3& degrees) {
  const Vec3 angles = glm::radians(degrees);
  return glm::angleAxis(angles.y, up) * glm::angleAxis(angles.x, right) * glm::angleAxis(angles.z, forward);
}

Vec3 ToEuler(const Quat& rotation) {
  const glm::mat3 m = glm::mat3_cast(rotation);
  // m[2] is the rotated forward axis. A positive x turns it down, hence the minus. Rounding can
  // push the value slightly past 1, where `asin` returns NaN.
  const float sinX = glm::clamp(-m[2][1], -1.0f, 1.0f);
  const float x = std::asin(sinX);
  float y = 0, z = 0;
  // Near 90 degrees, the cosine of x approaches 0, and so do both arguments of each `atan2`, which
  // makes y and z unreliable.
  if (std::abs(sinX) < 0.99999f) {
    y = std::atan2(m[2][0], m[2][2]);
    z = std::atan2(m[0][1], m[1][1]);
  } else {
    // The view is straight up or down, so express the whole rotation by y.
    y = std::atan2(-m[0][2], m[0][0]);
  }
  const Vec3 degrees = glm::degrees(Vec3(x, y, z));
  return {Turn(degrees.x), Turn(degrees.y), Turn(degrees.z)};
}

Quat LookRotation(const Vec3& direction, const Quat& otherwise) {
  const float length = glm::length(direction);
  if (length < 1e-6f) return otherwise;
  const Vec3 z = direction / length;
  const float flat = std::sqrt(z.x * z.x + z.z * z.z);
  // Straight up or down has no heading, so yaw is 0.
  const float yaw = flat < 1e-6f ? 0 : std::atan2(z.x, z.z);
  // The pitch is negated because a positive turn about x looks down. The result has no roll.
  return glm::angleAxis(yaw, up) * glm::angleAxis(-std::atan2(z.y, flat), right);
}

Quat Blend(const Quat& from, const Quat& to, float factor) {
  return Normalized(glm::slerp(from, to, glm::clamp(factor, 0.0f, 1.0f)));
}

Color Blend(const Color& from, const Color& to, float factor) {
  return {Blend(from.r, to.r, factor), Blend(from.g, to.g, factor), Blend(from.b, to.b, factor),
          Blend(from.a, to.a, factor)};
}

Vec3 MoveTowards(const Vec3& from, const Vec3& to, float step) {
  const float distance = glm::distance(from, to);
  // The second check prevents a division by zero if the step is negative and both points are
  // equal.
  return distance <= step || distance < 1e-6f ? to : from + (to - from) * (step / distance);
}

Quat RotateTowards(const Quat& from, const Quat& to, float degrees) {
  // The dot product is the cosine of half the angle, hence the 2. A quaternion and its negative
  // are the same rotation, so `abs` picks the shorter way.
  const float angle = glm::degrees(2 * std::acos(glm::min(1.0f, std::abs(glm::dot(from, to)))));
  // With 90 degrees to go and a step of 30, the factor is 1/3.
  return angle <= degrees ? to : Blend(from, to, degrees / angle);
}

float Angle(const Vec3& a, const Vec3& b) {
  const float lengths = std::sqrt(glm::dot(a, a) * glm::dot(b, b));
  return lengths < tiny ? 0 : glm::degrees(std::acos(glm::clamp(glm::dot(a, b) / lengths, -1.0f, 1.0f)));
}
