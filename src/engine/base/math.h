#pragma once
#include <cmath>
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

// Coordinates are left-handed: x right, y up, z forward. Units are metres and degrees.
using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;

inline constexpr Vec3 right{1, 0, 0};
inline constexpr Vec3 up{0, 1, 0};
inline constexpr Vec3 forward{0, 0, 1};
inline const Quat noRotation{1, 0, 0, 0};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  bool operator==(const Color&) const = default;
};

// Four zeros mean no rotation.
Quat Normalized(const Quat& rotation);
// Rotates about z, then x, then y.
Quat FromEuler(const Vec3& degrees);
// Returns degrees from 0 to 360.
Vec3 ToEuler(const Quat& rotation);
// Returns the rotation that looks in that direction, or `otherwise` if the direction has no length.
Quat LookRotation(const Vec3& direction, const Quat& otherwise = noRotation);

// Clamps the factor to 0 to 1.
template <class T>
T Blend(const T& from, const T& to, float factor) {
  return from + (to - from) * glm::clamp(factor, 0.0f, 1.0f);
}
Quat Blend(const Quat& from, const Quat& to, float factor);
Color Blend(const Color& from, const Color& to, float factor);

// Returns a value one step nearer to the target. Never goes past it.
Vec3 MoveTowards(const Vec3& from, const Vec3& to, float step);
Quat RotateTowards(const Quat& from, const Quat& to, float degrees);

// Returns the degrees between two directions, 0 to 180. Returns 0 if one of them has no length.
float Angle(const Vec3& a, const Vec3& b);
