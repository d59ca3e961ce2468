/*
 * Keeps the list of enabled cameras and converts between world, screen and viewport. Cameras enter
 * the list when enabled and leave it when disabled; the lookups also skip those whose objects are
 * leaving. The projection and the conversions share the screen size and the same enlargement for
 * narrow screens, so that a point found on the screen matches what is drawn there.
 */
#include "engine/drawing/camera.h"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/widgets/interface_view.h"

COMPONENT(Camera);
COMPONENT(InterfaceCamera);

namespace {

glm::ivec2 screenSize{1280, 720};

// Returns all enabled cameras.
std::vector<Ref<Camera>>& LiveCameras() {
  static std::vector<Ref<Camera>> cameras;
  return cameras;
}

float Aspect() {
  return static_cast<float>(screenSize.x) / static_cast<float>(screenSize.y);
}

// On a narrow screen, enlarges the view like the interface, so that nothing is lost at the sides.
float Grown(float halfHeight) {
  return halfHeight * InterfaceSize().y / interfaceHeight;
}

// Returns half of the visible height at a distance of 1.
float HalfHeight(float fieldOfView) {
  return Grown(std::tan(glm::radians(fieldOfView) / 2));
}

} // namespace

glm::ivec2 ScreenSize() {
  return screenSize;
}
void SetScreenSize(glm::ivec2 pixels) {
  // At least one pixel each way, so that neither the aspect nor FromScreen divides by zero.
  screenSize = glm::max(pixels, 1);
}

void Camera::Describe(Kind<Camera>& kind) {
  kind.Name("camera");
  kind.Member("layers", &Camera::layers);
  kind.Member("order", &Camera::order);
  kind.Member("clear", &Camera::clear);
  kind.Member("background", &Camera::background);
  kind.Member("fieldOfView", &Camera::fieldOfView);
  kind.Member("nearest", &Camera::nearest);
  kind.Member("farthest", &Camera::farthest);
  kind.Member("halfHeight", &Camera::halfHeight);
  kind.Member("highRange", &Camera::highRange);
}

Ref<Camera> Camera::Main() {
  for (const Ref<Camera>& camera : LiveCameras()) {
    if (camera->Object().tag == "MainCamera" && !camera->Object().Leaving()) return camera;
  }
  return {};
}

std::vector<Ref<Camera>> Camera::All() {
  std::vector<Ref<Camera>> cameras = LiveCameras();
  std::erase_if(cameras, [](const Ref<Camera>& camera) { return camera->Object().Leaving(); });
  // The sort is stable, so cameras of equal order draw in the order in which they were enabled.
  std::stable_sort(cameras.begin(), cameras.end(),
                   [](const Ref<Camera>& a, const Ref<Camera>& b) { return a->order < b->order; });
  return cameras;
}

void Camera::OnEnable() {
  LiveCameras().emplace_back(*this);
}
void Camera::OnDisable() {
  std::erase(LiveCameras(), Ref<Camera>(*this));
}

// Ignores the scale of the objects above the camera.
Mat4 Camera::View() const {
  // The view undoes the camera's placement: it moves the world by the negative position first,
  // then turns it back.
  const Mat4 turn = glm::mat4_cast(glm::inverse(Object().Rotation()));
  return glm::translate(turn, -Object().Position());
}

Mat4 Camera::Projection() const {
  // Grown must scale the height, not the angle, so HalfHeight takes the tangent and this turns the
  // result back into an angle.
  if (halfHeight <= 0)
    return glm::perspective(2 * std::atan(HalfHeight(fieldOfView)), Aspect(), nearest, farthest);
  const float high = Grown(halfHeight), wide = high * Aspect();
  return glm::ortho(-wide, wide, -high, high, nearest, farthest);
}

Vec3 Camera::ToScreen(const Vec3& world) const {
  const Vec4 seen = View() * Vec4(world, 1);
  const Vec4 clip = Projection() * seen;
  // With perspective, a point in the plane of the camera has w 0. Dividing by 1 instead keeps the
  // result finite.
  const float w = clip.w == 0 ? 1 : clip.w;
  return {(Vec2(clip) / w + 1.0f) * 0.5f * Vec2(screenSize), seen.z};
}

// Reverses ToScreen for a point at distance `screen.z`. The middle of the screen gives `part` 0,
// and so a point straight ahead.
Vec3 Camera::FromScreen(const Vec3& screen) const {
  const Vec2 part = Vec2(screen) / Vec2(screenSize) * 2.0f - 1.0f;
  // With perspective the visible height grows with the distance; without it, it is the same
  // everywhere.
  const float high = halfHeight > 0 ? Grown(halfHeight) : HalfHeight(fieldOfView) * screen.z;
  return Object().Position() + Object().Rotation() * Vec3(part.x * high * Aspect(), part.y * high, screen.z);
}

Vec3 Camera::ToViewport(const Vec3& world) const {
  // The 1 leaves z as it is, a distance in world units.
  return ToScreen(world) / Vec3(screenSize, 1);
}

Vec3 Camera::FromViewport(const Vec3& viewport) const {
  return FromScreen(viewport * Vec3(screenSize, 1));
}

InterfaceCamera::InterfaceCamera() {
  halfHeight = 1;
  // The range from -1000 to 1000 also takes in widgets behind the camera's position.
  nearest = -farthest;
  order = 10;
  clear = ClearMode::Depth;
  layers = LayerMask::Of("UI");
}

void InterfaceCamera::Describe(Kind<InterfaceCamera>& kind) {
  kind.Extends<Camera>();
  kind.Name("interfaceCamera");
  kind.Member("touches", &InterfaceCamera::touches);
}

Ref<InterfaceCamera> InterfaceCamera::Of(const SceneObject& object) {
  // On an interface layer, the root above the object decides by its own layer which camera counts.
  const auto root = TakesInterfaceLayer(object.layer) ? object.GetAbove<InterfaceRoot>(true) : nullptr;
  const int layer = root ? root->Object().layer : object.layer;
  Ref<InterfaceCamera> first;
  for (const Ref<Camera>& camera : LiveCameras()) {
    // The lowest order wins, and among equals the camera enabled first.
    if (!camera->layers.Has(layer) || (first && first->order <= camera->order)) continue;
    const auto found = camera.As<InterfaceCamera>();
    if (found && !found->Object().Leaving()) first = found;
  }
  return first;
}
