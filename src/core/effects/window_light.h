#pragma once
#include <memory>

#include "engine/base/color.h"

class DarkWorld;

// Light for a window that shows a scene of its own. While this object exists, the world's lights and camera
// are off:
//   std::optional<WindowLight> light;
class WindowLight {
 public:
  explicit WindowLight(const Color& ambient = FromRgb(45, 45, 45));
  WindowLight(const WindowLight&) = delete;
  WindowLight& operator=(const WindowLight&) = delete;
  ~WindowLight();

 private:
  std::shared_ptr<DarkWorld> world; // keeps the world's lights off; shared by all WindowLights
  Color ambientBefore;
};
