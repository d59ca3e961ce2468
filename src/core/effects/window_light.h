#pragma once
#include <memory>

#include "engine/base/color.h"

class DarkWorld;

// The light of a window that shows a scene of its own, for as long as this lives. The world's lights and
// camera are off meanwhile:
//   std::optional<WindowLight> light;
class WindowLight {
 public:
  explicit WindowLight(const Color& ambient = FromRgb(45, 45, 45));
  WindowLight(const WindowLight&) = delete;
  WindowLight& operator=(const WindowLight&) = delete;
  ~WindowLight();

 private:
  std::shared_ptr<DarkWorld> world; // one for all
  Color ambientBefore;
};
