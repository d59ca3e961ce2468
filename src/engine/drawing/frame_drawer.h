#pragma once
#include "engine/drawing/renderer.h"
#include "engine/drawing/visual.h"

// Collects everything in the world that the camera sees.
void LookAtWorld(const Camera& camera, WorldPicture& picture);

// Draws a frame: the pictures of all cameras, one over the other.
class FrameDrawer {
 public:
  // Draws into the window whose OpenGL context is current. `window` is its size in pixels.
  void Draw(glm::ivec2 window);
  // Draws a frame, and returns what the player sees now.
  Bitmap Look();

  // Work of the last frame: for the world, and for the interface with everything else drawn over the world.
  struct Work {
    GpuWork world, interface;
  };
  static const Work& LastWork() { return lastWork; }

 private:
  static inline Work lastWork;

  Renderer renderer;
  // `worlds` and `canvas` are members only to reuse their memory.
  std::vector<WorldPicture> worlds; // one for each camera
  Canvas canvas;
};
